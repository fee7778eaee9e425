#include "engine/drawing/Shape.h"

namespace engine {
namespace {

// White, and as opaque as another picture.
class FlatPicture : public Picture {
 public:
  explicit FlatPicture(std::shared_ptr<Picture> whole) : _whole(std::move(whole)) {
    _name = _whole->name();
    _size = _whole->size();
  }

  bool Is(const Picture& whole) const { return _whole.get() == &whole; }
  bool sharpAtAnySize() const override { return _whole->sharpAtAnySize(); }

  Pixels Render(float scale) const override {
    Pixels pixels = _whole->Render(scale);
    for (size_t i = 0; i < pixels.bytes.size(); ++i) {
      if (i % 4 != 3) pixels.bytes[i] = 255;
    }
    return pixels;
  }

 private:
  std::shared_ptr<Picture> _whole;
};

}  // namespace

std::shared_ptr<Picture> Shape::Changed(std::shared_ptr<Picture> picture, float&) {
  if (!_made || !static_cast<FlatPicture&>(*_made).Is(*picture)) {
    _made = std::make_shared<FlatPicture>(std::move(picture));
  }
  return _made;
}

}  // namespace engine
