#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Math.h"

namespace engine {

// Colours in main memory, row by row from the top, four bytes each: red, green, blue, opacity.
struct Pixels {
  Pixels() = default;
  Pixels(int w, int h) : width(w), height(h), bytes(static_cast<size_t>(w) * h * 4) {}

  uint8_t* At(int x, int y) { return &bytes[(static_cast<size_t>(y) * width + x) * 4]; }
  const uint8_t* At(int x, int y) const { return &bytes[(static_cast<size_t>(y) * width + x) * 4]; }

  int width = 0, height = 0;
  std::vector<uint8_t> bytes;
};

constexpr float kPictureUnits = 100;  // in a world unit

// A picture that can be shown: an SVG file, drawn sharp at the size it appears, a PNG file, or one
// that the program makes.
class Picture {
 public:
  // By its path below Resources/Pictures, without ending; none if there is no such file. The same
  // path gives the same picture as long as somebody holds it.
  static std::shared_ptr<Picture> Load(std::string_view path);
  // From pixels, row by row from the top, four bytes each: red, green, blue, opacity.
  static std::shared_ptr<Picture> FromPixels(std::string name, int width, int height,
                                             std::vector<uint8_t> pixels);

  explicit Picture(std::string name = "", Vec2 size = Vec2(0));
  virtual ~Picture() = default;
  const std::string& name() const { return _name; }  // the file's own name
  const std::string& path() const { return _path; }
  Vec2 size() const { return _size; }        // in picture units
  Vec2 pivot() const { return Vec2(0.5f); }  // 0..1 from the lower left: always its middle
  // At a point of the picture, 0..1 from the lower left, taken at its own size, or smaller if it is
  // large.
  virtual float AlphaAt(Vec2 point) const;

  // For what draws it. All of the picture, with `scale` pixels for a picture unit where it is drawn
  // anew for each size; other pictures have one size.
  virtual Pixels Render(float scale) const = 0;
  virtual bool sharpAtAnySize() const { return false; }
  // How many pixels it has then, to the right and down.
  Vec2 PixelsAt(float scale) const { return glm::max(glm::round(_size * scale), Vec2(1)); }
  // Tells it apart from every other one, also from those that are gone.
  const std::shared_ptr<const uint64_t>& id() const { return _id; }

  // Where its pixels have changed since then, from their upper left; `version` grows with each
  // change.
  virtual uint32_t version() const { return 0; }
  virtual Box ChangedSince(uint32_t) const { return {}; }
  // The part of `Render` that `box` covers, in the same pixels: of one that changes, or that is
  // drawn from a file for each size.
  virtual Pixels RenderPart(Box, float = 1) const { return {}; }
  // Around these pixels it is empty then, if it knows.
  virtual std::optional<Box> FilledAt(float) const { return std::nullopt; }

 protected:
  std::string _name, _path;
  Vec2 _size;

 private:
  std::shared_ptr<const uint64_t> _id;
  mutable std::vector<uint8_t> _alpha;  // from the first question on
  mutable int _alphaWidth = 0, _alphaHeight = 0;
};

}  // namespace engine
