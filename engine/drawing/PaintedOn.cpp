#include "engine/drawing/PaintedOn.h"

namespace engine {
namespace {

// What is left of a picture that is painted on another one.
class CutPicture : public FilteredPicture {
 public:
  // The places of its lower left, lower right and upper left corner, in units of the thing's
  // picture.
  using Place = std::array<Vec2, 3>;

  CutPicture(const std::shared_ptr<Picture>& whole, const std::shared_ptr<Picture>& thing,
             const Place& place)
      : FilteredPicture(whole), _thing(thing), _place(place) {}

  bool Is(const std::shared_ptr<Picture>& whole, const std::shared_ptr<Picture>& thing,
          const Place& place) const {
    return FilteredPicture::Is(whole) && _thing == thing && _place == place;
  }

 private:
  void Filter(Pixels& pixels, float) const override {
    const Vec2 across = (_place[1] - _place[0]) / static_cast<float>(std::max(pixels.width, 1));
    const Vec2 up = (_place[2] - _place[0]) / static_cast<float>(std::max(pixels.height, 1));
    for (int y = 0; y < pixels.height; ++y) {
      for (int x = 0; x < pixels.width; ++x) {
        uint8_t& alpha = pixels.At(x, y)[3];
        if (alpha == 0) continue;
        const Vec2 at = _place[0] + across * (x + 0.5f) + up * (pixels.height - y - 0.5f);
        alpha = static_cast<uint8_t>(std::lround(alpha * Covered(at)));
      }
    }
  }

  // How much of a unit around that point the thing takes, so that the edge is smooth.
  float Covered(Vec2 at) const {
    float covered = 0;
    for (const Vec2 aside : {Vec2(-1, -1), Vec2(-1, 1), Vec2(1, -1), Vec2(1, 1)}) {
      covered += _thing->AlphaAt((at + aside * 0.25f) / _thing->size()) / 4;
    }
    return covered;
  }

  std::shared_ptr<Picture> _thing;
  Place _place;
};

}  // namespace

std::shared_ptr<Picture> PaintedOn::Changed(std::shared_ptr<Picture> picture, float&) {
  const auto& thing = _thing->picture();
  if (!thing) return picture;
  const auto sprite = Get<SpriteRenderer>();
  auto place = [&](Vec2 corner) {
    return glm::round(_thing->ToPicture(sprite->FromPicture(corner)) * thing->size());
  };
  const CutPicture::Place places = {place({0, 0}), place({1, 0}), place({0, 1})};
  return Made<CutPicture>(picture, thing, places);
}

}  // namespace engine
