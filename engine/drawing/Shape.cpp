#include "engine/drawing/Shape.h"

namespace engine {
namespace {

// White, and as opaque as another picture.
class FlatPicture : public FilteredPicture {
  using FilteredPicture::FilteredPicture;

  void Filter(Pixels& pixels, float) const override {
    for (size_t i = 0; i < pixels.bytes.size(); ++i) {
      if (i % 4 != 3) pixels.bytes[i] = 255;
    }
  }
};

}  // namespace

std::shared_ptr<Picture> Shape::Changed(std::shared_ptr<Picture> picture, float&) {
  return Made<FlatPicture>(picture);
}

}  // namespace engine
