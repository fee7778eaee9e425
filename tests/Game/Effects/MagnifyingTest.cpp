#include "engine/drawing/Painter.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(Magnifying, EnlargesWhatLiesUnderTheLens) {
  Screen::SetSize(400, 200);
  Play play("Empty");
  Camera& camera = SceneObject::Make("Camera").Add<Camera>();
  camera.SetSize(1);
  const auto show = [](int units, Colour colour) {
    auto& sprite = SceneObject::Make("Plain").Add<SpriteRenderer>();
    const std::vector<uint8_t> white(static_cast<size_t>(units) * units * 4, 255);
    sprite.SetPicture(Picture::FromPixels("Plain", units, units, white));
    sprite.SetColour(colour);
  };
  show(400, {0, 0, 1, 1});
  show(80, {1, 0, 0, 1});
  const auto isRed = [&](Vec2 at) {
    const Pixels screen = Screenshot();
    const Vec2 pixel = camera.WorldToScreen(WithZ(at));
    return screen.At(static_cast<int>(pixel.x), static_cast<int>(pixel.y))[0] > 200;
  };
  EXPECT_FALSE(isRed({0.6f, 0}));

  SceneObject& lens = Copy(*Template("Rooms/Lens"));
  play.Wait(0.1f);
  EXPECT_TRUE(isRed({0.6f, 0}));
  EXPECT_FALSE(isRed({0.75f, 0})) << "beyond the lens";
  lens.transform().SetPosition(Vec3(0.8f, 0, 0));  // what lies under its middle moves faster
  play.Wait(0.1f);
  EXPECT_FALSE(isRed({0.3f, 0}));
  EXPECT_TRUE(isRed({0, 0}));
}

}  // namespace
}  // namespace Tavimor
