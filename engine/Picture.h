#pragma once

#include <memory>
#include <string>
#include <string_view>

#include "engine/Math.h"

namespace engine {

// A picture that can be shown: an SVG file, drawn sharp at the size it appears, a PNG file, or one
// that the program makes. 100 picture units are one world unit.
class Picture {
 public:
  // By its path below Resources/Pictures, without ending; none if there is no such file. The same
  // path gives the same picture as long as somebody holds it.
  static std::shared_ptr<Picture> Load(std::string_view path);
  // From pixels, row by row from the top, four bytes each: red, green, blue, opacity.
  static std::shared_ptr<Picture> FromPixels(std::string name, int width, int height,
                                             std::vector<uint8_t> pixels);

  virtual ~Picture() = default;
  const std::string& name() const { return _name; }  // the file's own name
  const std::string& path() const { return _path; }
  Vec2 size() const { return _size; }  // in picture units
  Vec2 pivot() const {
    return _pivot;
  }  // 0..1 from the lower left; its middle if the scene says none
  // At a point of the picture, 0..1 from the lower left, taken at its own size.
  float AlphaAt(Vec2 point) const;

 protected:
  std::string _name, _path;
  Vec2 _size{0}, _pivot{0.5f};
};

}  // namespace engine
