#include <gmock/gmock.h>

#include "engine/base/Resources.h"
#include "engine/drawing/Drawing.h"
#include "engine/drawing/Effects.h"
#include "engine/drawing/Eyes.h"
#include "engine/drawing/PictureFile.h"
#include "engine/drawing/PlainRenderer.h"
#include "engine/drawing/ScreenPainter.h"
#include "engine/drawing/Shape.h"
#include "engine/drawing/Strokes.h"
#include "engine/drawing/Svg.h"
#include "engine/scene/Scene.h"
#include "engine/scene/World.h"
#include "tests/support/Errors.h"

using namespace engine;
using testing::ElementsAre;

namespace {

const Colour kRed{1, 0, 0, 1}, kGreen{0, 1, 0, 1}, kBlue{0, 0, 1, 1}, kNone{0, 0, 0, 1};

// A screen of 40 by 20 pixels, ten of them a unit.
struct DrawingTest : testing::Test {
  DrawingTest() : camera(SceneObject::Make("Camera").Add<Camera>()) {
    Screen::SetSize(40, 20);
    camera.SetSize(1);
  }

  static std::shared_ptr<Picture> Plain(int width, int height) {
    return Picture::FromPixels("Plain", width, height,
                               std::vector<uint8_t>(width * height * 4, 255));
  }
  // White on its left half, see-through on its right one.
  static std::shared_ptr<Picture> LeftHalf() {
    std::vector<uint8_t> pixels(100 * 100 * 4);
    for (size_t i = 0; i < pixels.size(); ++i) pixels[i] = i / 4 % 100 < 50 ? 255 : 0;
    return Picture::FromPixels("LeftHalf", 100, 100, pixels);
  }
  static SpriteRenderer& Sprite(std::string name, Colour colour, SceneObject* parent = nullptr) {
    auto& sprite = SceneObject::Make(std::move(name), parent).Add<SpriteRenderer>();
    sprite.SetPicture(Plain(100, 100));
    sprite.SetColour(colour);
    return sprite;
  }
  // The colour at a point of the world, in tenths.
  Colour At(Vec2 world) const {
    const Pixels screen = Screenshot();
    const Vec2 at = camera.WorldToScreen(WithZ(world));
    const uint8_t* pixel =
        screen.At(static_cast<int>(at.x), screen.height - 1 - static_cast<int>(at.y));
    auto tenths = [&](int i) { return std::round(static_cast<float>(pixel[i]) / 25.5f) / 10; };
    return {tenths(0), tenths(1), tenths(2), tenths(3)};
  }

  Camera& camera;
};

TEST_F(DrawingTest, WhatIsInFrontIsDrawnLastAndRanksHighest) {
  auto& first = Sprite("First", kRed);
  auto& second = Sprite("Second", kGreen);
  auto front = [&] {
    const bool seen = At({0, 0}) == kRed;
    EXPECT_EQ(DrawingRank(first.object()) > DrawingRank(second.object()), seen);
    return seen ? "first" : "second";
  };
  EXPECT_STREQ(front(), "second");  // the later one of two equals
  first.object().SetSiblingIndex(9);
  EXPECT_STREQ(front(), "first");
  second.transform().SetPosition(Vec3(0, 0, -1));
  EXPECT_STREQ(front(), "second");
  first.SetOrder(1);
  EXPECT_STREQ(front(), "first");
  second.SetSorting("Foreground");
  EXPECT_STREQ(front(), "second");
}

TEST_F(DrawingTest, AGroupIsOrderedAsOne) {
  auto& doll = SceneObject::Make("Doll");
  auto& group = doll.Add<SortingGroup>();
  Sprite("Face", kRed, &doll).SetOrder(50);
  Sprite("Back", kBlue, &doll).SetOrder(-50);
  auto& wall = Sprite("Wall", kGreen);
  wall.SetOrder(5);
  EXPECT_EQ(At({0, 0}), kGreen);
  group.SetOrder(6);
  EXPECT_EQ(At({0, 0}), kRed);
  group.SetEnabled(false);
  wall.SetOrder(60);
  EXPECT_EQ(At({0, 0}), kGreen);
}

TEST_F(DrawingTest, SpritesAreMirroredTurnedTintedAndCut) {
  auto& sprite = Sprite("Sprite", {1, 1, 0, 1});
  sprite.SetTint({1, 0, 1, 1});
  sprite.SetPicture(LeftHalf());
  const Vec2 left(-0.3f, -0.1f), right(0.3f, -0.1f), top(0, 0.3f), bottom(0, -0.3f);
  auto red = [&](Vec2 at) { return At(at) == kRed; };
  EXPECT_TRUE(red(left) && !red(right));

  sprite.SetFlipX(true);
  EXPECT_TRUE(red(right) && !red(left));
  EXPECT_TRUE(sprite.AlphaAt(right) == 1 && sprite.AlphaAt(left) == 0);
  sprite.SetFlipX(false);
  sprite.transform().SetLocalAngles({0, 180, 0});
  EXPECT_TRUE(red(right) && !red(left));
  EXPECT_TRUE(sprite.AlphaAt(right) == 1 && sprite.AlphaAt(left) == 0);
  sprite.transform().SetLocalAngles({0, 0, 0});
  sprite.transform().SetLocalScale({-1, 1, 0});
  EXPECT_TRUE(red(right) && !red(left));
  sprite.transform().SetLocalScale(1);
  sprite.transform().SetLocalAngles({0, 0, 90});
  EXPECT_TRUE(red({0.1f, -0.3f}) && !red({0.1f, 0.3f}));
  sprite.transform().SetLocalAngles({0, 0, 0});

  sprite.SetPicture(Plain(100, 100));
  sprite.SetHiddenTop(0.4f);
  sprite.SetHiddenRight(7);  // kept as it is written, and drawn as all of it
  EXPECT_EQ(sprite.hiddenRight(), 7);
  EXPECT_FALSE(red(left) || red(right) || red(top));
  sprite.SetHiddenRight(-7);
  EXPECT_TRUE(red(left) && red(right) && red(bottom) && !red(top));
  sprite.transform().SetLocalScale({0, 1, 1});
  EXPECT_FALSE(red({0, 0}));
  EXPECT_EQ(sprite.AlphaAt({0, 0}), 0);
}

TEST_F(DrawingTest, TilesThatTouchLeaveNoSeam) {
  camera.SetBackground(kBlue);
  camera.SetSize(1.07f);  // so that the tiles' edges lie between pixels
  for (int i = 0; i < 12; ++i) {
    auto& sprite = Sprite("Tile", kGreen);
    sprite.SetPicture(Plain(33, 50));
    sprite.transform().SetPosition(Vec3(-1.8f + 0.33f * i, 0, 0));
  }
  const Pixels screen = Screenshot();
  for (int x = 2; x < 38; ++x) EXPECT_EQ(screen.At(x, 10)[2], 0) << x;
}

TEST_F(DrawingTest, ALargePictureThatIsTurnedHasNoSeam) {
  Screen::SetSize(300, 300);
  camera.SetSize(1.7f);
  camera.SetBackground(kBlue);
  auto& sprite = Sprite("Leg", kGreen);
  sprite.SetPicture(Plain(400, 580));
  sprite.transform().SetAngles(Vec3(0, 0, 90));
  for (int step = 0; step < 12; ++step) {  // so that the edges of its pieces lie between pixels
    sprite.transform().SetPosition(Vec3(0.0137f * step, 0.0071f * step, 0));
    const Pixels screen = Screenshot();
    int blue = 0;
    for (size_t i = 2; i < screen.bytes.size(); i += 4) blue += screen.bytes[i] > 0;
    EXPECT_EQ(blue, 0) << step;
  }
}

TEST_F(DrawingTest, APictureOfAnySizeIsDrawnOrLeftOut) {
  Transform& sprite = Sprite("Vast", kRed).transform();
  for (const float degrees : {0.0f, 30.0f}) {
    sprite.SetLocalAngles({0, 0, degrees});
    for (const float scale : {1e3f, 1e5f, 1e9f, 1e30f}) {
      sprite.SetLocalScale(scale);
      EXPECT_EQ(At({0, 0}), scale < 1e6f ? kRed : kNone) << scale << " at " << degrees;
    }
  }
}

TEST_F(DrawingTest, ACloseViewShowsItsPartOfALargePicture) {
  auto& sprite = Sprite("Wall", kGreen);
  sprite.SetPicture(LeftHalf());
  sprite.transform().SetLocalScale(20);
  for (const float height : {-9.0f, 0.0f, 9.0f}) {
    sprite.transform().SetPosition({0, height, 0});
    EXPECT_EQ(At({-0.4f, 0}), kGreen) << height;
    EXPECT_EQ(At({0.4f, 0}), kNone) << height;
  }
}

TEST_F(DrawingTest, ALongPictureIsTurnedWhole) {
  Screen::SetSize(800, 800);
  auto& sprite = Sprite("Banner", kGreen);
  sprite.SetPicture(Plain(6000, 600));
  sprite.transform().SetLocalScale(0.0285f);
  sprite.transform().SetLocalAngles({0, 0, 45});
  for (const float at : {-0.55f, 0.0f, 0.55f}) EXPECT_EQ(At(Vec2(at)), kGreen) << at;
}

TEST(Strokes, AreOnlySeenWhereNothingSolidCoversThem) {
  Pixels solid(100, 100);
  std::ranges::fill(solid.bytes, 255);
  Pixels holed = solid;
  holed.At(70, 70)[3] = 254;
  PlainSheet wall(solid), fence(holed);
  const auto square = [](float degrees) {
    Corners corners{Vec2(0, 100), Vec2(0, 0), Vec2(100, 0), Vec2(100, 100)};
    for (Vec2& corner : corners) corner = Turned(corner - 50.0f, degrees) + 50.0f;
    return corners;
  };
  const Box all{Vec2(0), Vec2(1)}, screen{Vec2(0), Vec2(200)}, middle{Vec2(20), Vec2(60)};
  struct Case {
    const char* what;
    Stroke above;
    Box area;
    size_t seen;
  };
  const Case cases[] = {
      {"a wall", {&wall, square(0), true, all, ~0u, {}}, middle, 1},
      {"a turned wall", {&wall, square(30), false, all, ~0u, {}}, middle, 1},
      {"a plain area", {nullptr, square(0), true, all, ~0u, {}}, middle, 1},
      {"a veil", {&wall, square(0), true, all, 0xFEFFFFFF, {}}, middle, 2},
      {"beside the wall", {&wall, square(0), true, all, ~0u, {}}, {Vec2(80), Vec2(101)}, 2},
      {"a wall of which a part is seen", {&wall, square(0), true, all, ~0u, middle}, screen, 2},
      {"a fence", {&fence, square(0), true, all, ~0u, {}}, {Vec2(60), Vec2(80)}, 2},
      {"the fence where it has no hole", {&fence, square(0), true, all, ~0u, {}}, middle, 1},
  };
  for (const Case& each : cases) {
    Strokes strokes;
    strokes.Add({nullptr, {screen.min, {0, 200}, screen.max, {200, 0}}, true, all, ~0u, {}});
    strokes.Add(each.above);
    strokes.Show(screen, false);
    EXPECT_EQ(strokes.SeenIn(each.area).size(), each.seen) << each.what;
  }
}

TEST(Strokes, TellTheirSheetsWhetherAPictureCoversThem) {
  Pixels solid(10, 10);
  std::ranges::fill(solid.bytes, 255);
  PlainSheet room(solid), closeUp(solid);
  const Box all{Vec2(0), Vec2(1)}, screen{Vec2(0), Vec2(100)};
  const auto fill = [&](Sheet* sheet) {
    return Stroke{sheet, {Vec2(0, 100), Vec2(0), Vec2(100, 0), Vec2(100)}, true, all, ~0u, {}};
  };
  Strokes strokes;
  const auto isCovered = [&](std::initializer_list<Sheet*> above) {
    strokes.Add(fill(&room));
    for (Sheet* sheet : above) strokes.Add(fill(sheet));
    strokes.Show(screen, false);
    return room.covered;
  };
  Sheet* const veil = nullptr;
  EXPECT_FALSE(isCovered({}));
  EXPECT_FALSE(isCovered({veil}));
  EXPECT_TRUE(isCovered({&closeUp}));
  EXPECT_TRUE(isCovered({&closeUp, veil}));
  EXPECT_FALSE(closeUp.covered);
  EXPECT_FALSE(isCovered({}));
}

TEST(Strokes, StayWhereTheyAreUntilTheyHaveMovedByMoreThanAStep) {
  PlainSheet leaf(Pixels(10, 10));
  const Box screen{Vec2(0), Vec2(100)};
  Strokes strokes;
  const auto changes = [&](float moved, bool upright = false) {
    Corners corners{Vec2(20, 30), Vec2(21, 20), Vec2(31, 21), Vec2(30, 31)};
    for (Vec2& corner : corners) corner.x += moved;
    strokes.Add({&leaf, corners, upright, {Vec2(0), Vec2(1)}, ~0u, {}});
    return !strokes.Show(screen, false).empty();
  };
  EXPECT_TRUE(changes(0));
  EXPECT_FALSE(changes(0.2f) || changes(0.3f) || changes(-0.3f));
  EXPECT_TRUE(changes(0.5f));  // slow steps add up
  EXPECT_FALSE(changes(0.2f));
  EXPECT_TRUE(changes(0.2f, true));  // another shape
  EXPECT_TRUE(changes(0, true));     // it is sharp only there
}

// As a friend that sways while another one shuts its eyes, as a third one has.
TEST(Strokes, StayWhereTheyAreWhateverElseChanges) {
  PlainSheet open(Pixels(10, 10)), shut(Pixels(10, 10)), leaf(Pixels(10, 10));
  Strokes strokes;
  const auto changes = [&](Sheet& eyes, float moved) {
    for (const auto& [sheet, x] : {std::pair(&eyes, 0.0f), {&leaf, 200 + moved}, {&shut, 400}}) {
      const Corners corners{Vec2(x, 10), Vec2(x, 0), Vec2(x + 10, 0), Vec2(x + 10, 10)};
      strokes.Add({sheet, corners, true, {Vec2(0), Vec2(1)}, ~0u, {}});
    }
    return strokes.Show({Vec2(0), Vec2(500)}, false).size();
  };
  EXPECT_EQ(changes(open, 0.5f), 3u);
  EXPECT_EQ(changes(shut, 0.7f), 1u);
}

// A pixel as it is in the second frame: in the first there may be no copy.
uint32_t InCopy(const Stroke& stroke, int x, int y) {
  PlainCopies copies;
  copies.Of(stroke);
  copies.Tidy(100);
  return *copies.Of(stroke)->At(x, y);
}

TEST(PlainCopies, OfLessThanAPixelAtTheEdgeShowTheLastOne) {
  Pixels pixels(2, 1);
  pixels.bytes = {0, 0, 0, 255, 9, 9, 9, 255};
  PlainSheet sheet(pixels);
  const Stroke stroke{
      &sheet, {Vec2(0, 4), Vec2(0), Vec2(4, 0), Vec2(4)}, true, {{0.9f, 0}, Vec2(1)}, ~0u, {}};
  EXPECT_EQ(InCopy(stroke, 3, 3), 0xFF090909);
}

// As a boot that comes to rest.
TEST(PlainCopies, LookTheSameOnceTheStrokeIsUpright) {
  Pixels pixels(2, 1);
  std::ranges::fill(pixels.bytes, 255);
  std::fill_n(pixels.bytes.begin(), 3, 0);  // black beside white
  PlainSheet sheet(pixels);
  Stroke stroke{&sheet, {Vec2(0, 8), Vec2(0), Vec2(8, 0), Vec2(8)}, false, {Vec2(0), Vec2(1)}, ~0u,
                {}};
  const auto middle = [&] { return InCopy(stroke, 3, 4) & 255; };
  const uint32_t turned = middle();
  EXPECT_GT(turned, 50u);
  stroke.upright = true;
  EXPECT_NEAR(middle(), turned, 2);
}

TEST(PlainRenderer, WhatStaysLooksAsItDidAtFirst) {
  PlainRenderer renderer(nullptr);
  renderer.Begin(Vec2(20), nullptr);
  Pixels mixed(5, 5);
  for (size_t i = 0; i < mixed.bytes.size(); ++i) mixed.bytes[i] = static_cast<uint8_t>(i * 37);
  const auto sheet = renderer.Hold(mixed), screen = renderer.MakeTarget(20, 20);
  for (const float left : {2.0f, 15.0f}) {  // the latter is mirrored
    const float right = 17 - left;
    const auto seen = [&] {
      renderer.Begin({}, screen.get());
      renderer.Draw({sheet.get(),
                     {Vec2(left, 14), Vec2(left, 3), Vec2(right, 3), Vec2(right, 14)},
                     true,
                     {Vec2(0), Vec2(1)},
                     ~0u,
                     {}});
      renderer.End();
      return renderer.Read(*screen).bytes;
    };
    const auto atFirst = seen();
    renderer.Tidy();
    EXPECT_EQ(seen(), atFirst) << left;
  }
}

// Cells of the screen are drawn one by one, and no line may show between them.
TEST(PixelRows, WhatIsStretchedLooksTheSameInEachClip) {
  Pixels striped(41, 41);
  for (size_t i = 0; i < striped.bytes.size(); ++i) striped.bytes[i] = i / 20 % 2 ? 255 : 0;
  for (const float left : {0.25f, 99.75f}) {  // the latter is mirrored
    const float right = 100 - left;
    const Corners corners{Vec2(left, 99), Vec2(left, 1), Vec2(right, 1), Vec2(right, 99)};
    Pixels whole(100, 100), halves(100, 100);
    const auto draw = [&](Pixels& into, float from, float to) {
      LayStretched(PixelRows::Of(into), {Vec2(from, 1), Vec2(to, 99)}, PixelRows::Of(striped),
                   corners);
    };
    draw(whole, 0, 100);
    draw(halves, 0, 37);
    draw(halves, 37, 100);
    EXPECT_EQ(whole.bytes, halves.bytes) << left;
  }
}

// As a cloud, whose sheet is empty at its edges.
TEST(PlainRenderer, WhatDriftsKeepsItsWidth) {
  PlainRenderer renderer(nullptr);
  Pixels cloud(40, 3);
  std::fill_n(cloud.At(10, 1), 4 * 20, 255);
  const auto sheet = renderer.Hold(cloud), screen = renderer.MakeTarget(60, 3);
  struct Case {
    const char* what;
    float scale, longestStep;
  };
  for (const Case& each : {Case{"pixel by pixel", 1, 1.1f}, Case{"between pixels", 0.82f, 0.6f}}) {
    float before = 0;
    for (float left = 5; left < 9; left += 0.1f) {
      const float right = left + 40 * each.scale;
      renderer.Begin({}, screen.get());
      renderer.Draw({sheet.get(),
                     {Vec2(left, 3), Vec2(left, 0), Vec2(right, 0), Vec2(right, 3)},
                     true,
                     {Vec2(0), Vec2(1)},
                     ~0u,
                     {}});
      renderer.End();
      const Pixels seen = renderer.Read(*screen);
      float width = 0, middle = 0;
      for (int x = 0; x < seen.width; ++x) {
        const float share = seen.At(x, 1)[3] / 255.0f;
        EXPECT_TRUE(each.scale < 1 || share == 0 || share == 1) << x;
        width += share;
        middle += share * static_cast<float>(x);
      }
      middle /= width;
      EXPECT_NEAR(width, 20 * each.scale, 0.25f) << each.what << " at " << left;
      EXPECT_TRUE(left == 5 || middle - before < each.longestStep) << each.what << " at " << left;
      before = middle;
    }
  }
}

// A large one is drawn in strips, and as a whole if it doesn't say what is in view.
TEST(Svg, ALargePictureHasNoSeams) {
  const auto drawn = [](const char* view) {
    const std::string text =
        Join("<svg xmlns='http://www.w3.org/2000/svg' width='80' height='80' ", view,
             "><path d='M3 0 L80 77 L40 80 Z' fill='#C24243' "
             "stroke='#204060' opacity='0.5'/></svg>");
    return DrawSvg(text, {1501, 1499}, {Vec2(20, 100), Vec2(1450, 1400)}, "Flag").bytes;
  };
  const auto strips = drawn("viewBox=\"0 0 80 80\""), whole = drawn("");
  ASSERT_EQ(strips.size(), whole.size());
  int most = 0;
  for (size_t i = 3; i < whole.size(); i += 4)
    most = std::max(most, std::abs(strips[i] - whole[i]));
  EXPECT_LE(most, 2);
}

// The last two files hold less than they claim: a vast one is refused before that is noticed.
TEST_F(DrawingTest, APictureFromOutsideIsReadUnlessItIsVast) {
  const auto svg = [](const std::string& side) {
    return "<svg xmlns='http://www.w3.org/2000/svg' width='" + side + "' height='" + side + "'/>";
  };
  std::string png = EncodePicture(Pixels(20, 30), PictureFormat::Png);
  std::string jpeg = EncodePicture(Pixels(20, 30), PictureFormat::Jpeg);
  for (const std::string& file : {svg("20"), png, jpeg}) {
    const auto picture = ReadPicture(file, "Sheet");
    ASSERT_TRUE(picture);
    EXPECT_EQ(picture->size().x, 20);
  }

  const size_t height = jpeg.find("\xFF\xC0") + 5;
  png.replace(16, 8, std::string("\0\0\x7F\xFF\0\0\x7F\xFF", 8));
  jpeg.replace(height, 4, "\x7F\xFF\x7F\xFF");
  for (const std::string& file : {svg("20000"), png, jpeg, std::string("GIF89a")}) {
    EXPECT_FALSE(ReadPicture(file, "Sheet"));
  }
}

TEST_F(DrawingTest, WhatIsDrawnFromShapesHasTheirColours) {
  const auto picture = ReadPicture(
      "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='10'>"
      "<rect width='10' height='10' fill='#FF5000' fill-opacity='0.2'/>"
      "<rect x='10' width='10' height='10' fill='#204060'/></svg>",
      "Flag");
  ASSERT_TRUE(picture);
  const Pixels pixels = picture->Render(1);
  const auto at = [&](int x) { return std::vector<int>(pixels.At(x, 5), pixels.At(x, 5) + 4); };
  EXPECT_THAT(at(5), ElementsAre(255, 80, 0, 51));
  EXPECT_THAT(at(15), ElementsAre(32, 64, 96, 255));
  EXPECT_THAT(at(20), ElementsAre(32, 64, 96, 0));  // no dark edge where it is scaled
}

TEST_F(DrawingTest, PicturesAreReadFromTheirFiles) {
  ExpectError("leaves the resources");
  const auto head = Picture::Load("Patients/Cat/Head");
  ASSERT_TRUE(head);
  EXPECT_EQ(head, Picture::Load("Patients/Cat/Head"));
  EXPECT_EQ(head->name(), "Head");
  EXPECT_EQ(head->size(), Vec2(300, 240));
  EXPECT_EQ(head->AlphaAt({0.5f, 0.5f}), 1);
  EXPECT_EQ(head->AlphaAt({0.01f, 0.01f}), 0);
  EXPECT_EQ(head->AlphaAt({1.5f, 0.5f}), 0);
  EXPECT_EQ(head->Render(0.333f).width, 100);
  EXPECT_FALSE(Picture::Load("Patients/Nobody"));
  EXPECT_FALSE(Picture::Load("../../README"));
}

TEST_F(DrawingTest, APictureWhoseFileIsCutOffIsNamedAndNotShown) {
  ExpectError("Heart.svg is cut off");
  ExpectError("Heart.svg can't be drawn");
  const std::string heart = Resources::ReadText("Pictures/Rooms/Heart.svg").value();
  const std::string root = Folders::Persistent(), folder = root + "/Game/Resources/Pictures";
  std::filesystem::create_directories(folder);
  WriteFile(folder + "/Heart.svg", heart.substr(0, 300));
  setenv("HOSPITAL_DATA", root.c_str(), 1);
  const auto cut = Picture::Load("Heart");
  EXPECT_EQ(cut->Render(1).width, 0);
  const Pixels eyes = Eyes::Of(*cut)->Looking(Vec2(5, 0))->Render(1);
  EXPECT_THAT(eyes.bytes, testing::Each(0));
}

TEST_F(DrawingTest, CamerasDrawByDepthAndTheirLayers) {
  Sprite("Sprite", kRed);
  auto& second = SceneObject::Make("Second").Add<Camera>();
  second.SetSize(1);
  second.SetBackground(kBlue);
  second.SetDepth(-1);
  EXPECT_EQ(At({1, 0}), kBlue);
  EXPECT_EQ(At({0, 0}), kRed);
  second.SetDepth(1);
  second.transform().SetPosition(Vec3(5, 0, 0));
  EXPECT_EQ(At({0, 0}), kBlue);
}

TEST_F(DrawingTest, EyesLookAsideWithinTheirWhite) {
  for (const char* colour : {"Amber", "Blue", "Brown", "Green", "Grey", "Violet"}) {
    SCOPED_TRACE(colour);
    const auto drawing = Picture::Load(Join("Patients/Shared/Eyes", colour));
    const Pixels ahead = drawing->Render(2);
    for (const Vec2 way : {Vec2(7, 0), Vec2(-7, 0), Vec2(0, 7), Vec2(0, -7)}) {
      const Pixels aside = Eyes::Of(*drawing)->Looking(way)->Render(2);
      ASSERT_EQ(aside.bytes.size(), ahead.bytes.size());
      // The white of the left eye, which the iris has left on the other side.
      const Vec2 bared = Vec2(34, 36) - Vec2(22, -26) * way / 7.0f;
      const uint8_t* at = aside.At(static_cast<int>(bared.x * 2), static_cast<int>(bared.y * 2));
      EXPECT_THAT(std::vector(at, at + 4), testing::Each(testing::Gt(240)));
      int beyond = 0;
      for (size_t i = 3; i < ahead.bytes.size(); i += 4) {
        beyond += aside.bytes[i] > ahead.bytes[i] + 2;
      }
      EXPECT_EQ(beyond, 0);
    }
  }
}

TEST_F(DrawingTest, ACameraDrawsIntoAPictureThatStaysWhenItTurnsAway) {
  auto& sprite = Sprite("Sprite", kRed);
  sprite.transform().SetPosition(Vec3(10, 0, 0));
  auto& photographer = SceneObject::Make("Photographer").Add<Camera>();
  photographer.transform().SetPosition(Vec3(10, 0, 0));
  photographer.SetSize(1);
  auto& frame = Sprite("Frame", {1, 1, 1, 1});
  frame.SetPicture(photographer.DrawInto(100, 100));
  photographer.SetDepth(-1);
  EXPECT_EQ(At({0, 0}), kRed);
  EXPECT_EQ(At({0.4f, 0}), kNone);  // nothing was there
  photographer.DrawToScreen();
  photographer.SetEnabled(false);
  Destroy(sprite.object());
  World::Get().Frame(0.02f);
  EXPECT_EQ(At({0, 0}), kRed);
}

// Counts what it hears after its camera has drawn.
class Drawn : public Component, public IAfterDraw {
  SCENE(Drawn, Component)
 public:
  void OnDrawn() override { ++count; }
  int count = 0;
};

TEST_F(DrawingTest, TellsWhatComesIntoViewAndWhenACameraHasDrawn) {
  auto& drawn = camera.object().Add<Drawn>();
  auto& sprite = Sprite("Sprite", kRed);
  std::vector<std::string> heard;
  sprite.OnCameIntoView += {&sprite, [&] { heard.push_back("came"); }};
  sprite.OnLeftView += {&sprite, [&] { heard.push_back("left"); }};
  auto frames = [] {
    for (int i = 0; i < 3; ++i) World::Get().Frame(0.02f);
  };
  frames();
  sprite.transform().SetPosition(Vec3(2.6f, 0, 0));
  frames();
  camera.transform().SetPosition(Vec3(1, 0, -10));
  frames();
  sprite.object().SetActive(false);
  frames();
  EXPECT_THAT(heard, ElementsAre("came", "left", "came", "left"));
  EXPECT_EQ(drawn.count, 12);
}

TEST_F(DrawingTest, AMaskIsStampedCountedAndShown) {
  auto& sprite = Sprite("Sprite", kRed);
  sprite.SetPicture(LeftHalf());
  auto& mask = sprite.object().Add<PaintedMask>();
  EXPECT_EQ(mask.Share(), 0);
  EXPECT_EQ(At({-0.2f, 0.2f}), kRed);

  // A quarter of the picture is rubbed out: half of what can be seen. Twice counts once; a corner
  // without picture counts only for the whole.
  for (int i = 0; i < 2; ++i) mask.Stamp(*Plain(50, 100), {-0.25f, 0.5f}, Vec2(1), 0);
  EXPECT_EQ(mask.Share(), 0.5f);
  EXPECT_EQ(mask.Share(PaintedMask::Over::Whole), 0.25f);
  mask.Stamp(*Plain(50, 50), {0.5f, -0.5f}, Vec2(1), 0);
  EXPECT_EQ(mask.Share(), 0.5f);
  EXPECT_EQ(mask.Share(PaintedMask::Over::Whole), 0.3125f);
  EXPECT_EQ(mask.At({-0.2f, 0.2f}), 0);
  EXPECT_EQ(mask.At({-0.2f, -0.2f}), 1);
  EXPECT_EQ(At({-0.2f, 0.2f}), kNone);
  EXPECT_EQ(At({-0.2f, -0.2f}), kRed);

  // The brush follows a sprite that is turned, mirrored and larger.
  mask.Fill(0);
  sprite.transform().SetLocalAngles({0, 180, 90});
  sprite.transform().SetLocalScale(2);
  mask.Stamp(*Plain(100, 100), {-0.5f, 0.5f}, Vec2(1), 1);
  EXPECT_EQ(mask.At({-0.4f, 0.4f}), 1);
  EXPECT_EQ(mask.At({0.4f, 0.4f}), 0);
  EXPECT_EQ(mask.At({-0.4f, -0.4f}), 0);
  mask.SetLeast(1);
  EXPECT_EQ(mask.At({0.4f, 0.4f}), 0);
  EXPECT_EQ(At({-0.4f, -0.4f}) == kRed, sprite.AlphaAt({-0.4f, -0.4f}) == 1);
}

// Only what has changed goes to the screen again.
TEST_F(DrawingTest, AMaskTellsThePartThatHasChanged) {
  auto& sprite = Sprite("Sprite", kRed);
  auto& mask = sprite.object().Add<PaintedMask>();
  SpriteRenderer::Effect& effect = mask;
  float margin = 0;
  const auto shown = effect.Changed(sprite.picture(), margin);
  const uint32_t before = shown->version();
  mask.Stamp(*Plain(10, 10), {0.3f, 0.3f}, Vec2(1), 0);
  const Box changed = shown->ChangedSince(before);
  EXPECT_LT(changed.size().x, 16);
  EXPECT_TRUE(changed.Contains({80, 20}));
  EXPECT_EQ(shown->RenderPart(changed).At(8, 8)[3], 0);
}

TEST_F(DrawingTest, ASpriteGetsARimOrGrowsSoft) {
  auto& sprite = Sprite("Sprite", kRed);
  auto& outline = sprite.object().Add<Outline>();
  outline.SetColour(kGreen);
  outline.SetWidth(20);
  EXPECT_EQ(At({0, 0}), kRed);
  EXPECT_EQ(At({0.6f, 0}), kGreen);
  EXPECT_EQ(At({0.8f, 0}), kNone);
  outline.SetWidth(40);
  EXPECT_EQ(At({0.8f, 0}), kGreen);
  outline.SetEnabled(false);
  EXPECT_EQ(At({0.6f, 0}), kNone);

  sprite.object().Add<Blur>().SetRadius(30);
  EXPECT_GT(At({0, 0}).r, 0.95f);
  EXPECT_GT(At({0.45f, 0}).r, At({0.55f, 0}).r);
  EXPECT_GT(At({0.55f, 0}).r, 0.1f);
}

TEST_F(DrawingTest, AShapeHasTheSpritesColourAndEdge) {
  auto& sprite = Sprite("Sprite", kRed);
  sprite.object().Add<Shape>();
  sprite.SetColour(kGreen);
  EXPECT_EQ(At({0, 0}), kGreen);
  EXPECT_EQ(At({0.6f, 0}), kNone);
}

TEST_F(DrawingTest, ParticlesFlyAndEnd) {
  auto& thrower = SceneObject::Make("Stars").Add<Particles>();
  auto play = [](float seconds) {
    for (float t = 0; t < seconds - 0.001f; t += 0.02f) World::Get().Frame(0.02f);
  };
  thrower.SetRate(10);
  thrower.Play();
  play(0.5f);
  EXPECT_EQ(thrower.count(), 5);
  play(2);
  EXPECT_NEAR(thrower.count(), 10, 1);  // each lives for a second
  thrower.Emit(1000);
  EXPECT_EQ(thrower.count(), 100);  // never more
  thrower.Stop();
  EXPECT_TRUE(thrower.playing());
  play(1.1f);
  EXPECT_FALSE(thrower.playing());
  EXPECT_EQ(thrower.count(), 0);
}

}  // namespace
