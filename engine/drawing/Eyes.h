#pragma once

#include <array>

#include "engine/drawing/Picture.h"

namespace engine {

// A drawing of eyes that can look aside. In its SVG file the group of class "iris" slides on what
// lies below it, whose edge cuts it off, and the group of class "light" goes half as far.
class Eyes : public std::enable_shared_from_this<Eyes> {
 public:
  // All that show the same drawing share one.
  static std::shared_ptr<Eyes> Of(const Picture& drawing);

  // `way` is in picture units, upwards as in the world.
  std::shared_ptr<Picture> Looking(Vec2 way);
  bool Are(const Picture& drawing) const { return _path == drawing.path(); }

 private:
  class Turned;
  struct Layer {
    Box area;  // where there is something, from the upper left
    Pixels pixels;
  };
  struct Layers {
    Vec2 whole;  // pixels
    Layer white, iris, light;
  };

  const Layers& Drawn(Vec2 whole);

  std::string _path;
  Vec2 _size{0};
  std::vector<Layers> _layers;  // the last ones that were drawn
};

}  // namespace engine
