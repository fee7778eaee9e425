#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "tests/support/Play.h"

namespace DrawAndErase {
namespace {

class Painting : public testing::Test {
 protected:
  Painting() {
    // One unit across: a sixteenth of a picture of the book.
    book.SetEraseMaterial(Square());
    book.OnComplete += {&book, [this] { ++completed; }};
    scanner.OnComplete += {&book, [this] { ++completed; }};
  }
  static Brush Square() {
    return Picture::FromPixels("Square", 64, 64, std::vector<uint8_t>(64 * 64 * 4, 255));
  }
  static PaintedMask& MaskOf(const char* name) { return *FindObject(name)->Get<PaintedMask>(); }
  void Dab(const char* picture, int times) {
    for (int i = 0; i < times; ++i) play.Tap(Target(picture) + Vec2(i - 1.5f, 0.5f));
  }

  Play play{"Painting"};
  ControllerMask& book = *FindObject("Book")->Get<ControllerMask>();
  ControllerMaskAnotherSprite& scanner = *FindObject("Scanner")->Get<ControllerMaskAnotherSprite>();
  int completed = 0;
};

TEST_F(Painting, EndsOnceWhenEveryPictureHasItsShare) {
  book.EnableAction();
  book.EnableAction();
  ASSERT_EQ(book.cameraMasks().size(), 2u);
  CameraMask& left = *book.cameraMasks()[0];
  Dab("Left", 3);
  Dab("Left", 3);
  EXPECT_EQ(left.cleaningPersent(), 3 / 16.0f);
  EXPECT_EQ(MaskOf("Left").At({-7.5f, 0.5f}), 1);
  EXPECT_EQ(MaskOf("Left").At({-7.5f, -0.5f}), 0);

  book.DisableAction();
  Dab("Left", 4);
  book.SetEraseMaterial(Square());
  EXPECT_EQ(left.cleaningPersent(), 3 / 16.0f);
  Dab("Left", 4);
  EXPECT_TRUE(left.onComplete());
  EXPECT_EQ(completed, 0);
  Dab("Right", 4);
  EXPECT_EQ(completed, 1);
  EXPECT_LT(MaskOf("Right").least(), 0.5f) << "the room does not wait for the rest to appear";

  book.ContinueAction();
  book.SetEraseMaterial(Square());
  Dab("Right", 4);
  play.Wait(1);
  EXPECT_EQ(completed, 1);
  EXPECT_EQ(MaskOf("Right").least(), 1);

  book.EnableAction();
  EXPECT_EQ(MaskOf("Right").least(), 0);
  EXPECT_EQ(left.cleaningPersent(), 0);
  Dab("Left", 4);
  Dab("Right", 4);
  EXPECT_EQ(completed, 2);
}

TEST_F(Painting, OverOneSpriteRubsAnotherAway) {
  scanner.EnableAction();
  scanner.DisableInteractive();
  CameraMask& mask = *scanner.cameraMasks()[0];
  int on = 0, off = 0;
  float share = -1;
  mask.OnInteractiveWithSprite += {&mask, [&] { ++on; }};
  mask.OnDontInteractiveWithSprite += {&mask, [&] { ++off; }};
  mask.OnInteractiveMask += {&mask, [&](float now) { share = now; }};
  play.Hold("Body", 0.1f);
  EXPECT_EQ(on + off, 0);

  scanner.EnableInteractive();
  play.Hold("Cover", 0.1f);
  EXPECT_EQ(on, 0);
  EXPECT_GE(off, 5);
  EXPECT_EQ(share, 0);

  play.Hold(Target("Body") + Vec2(-0.5f, 0.5f), 0.1f);
  EXPECT_GE(on, 5);
  EXPECT_NEAR(share, kPi / 16, 0.01f);
  EXPECT_EQ(MaskOf("Cover").At({5.5f, 1}), 0);
  EXPECT_EQ(MaskOf("Cover").At({7.5f, 1}), 1);

  for (const float y : {0.5f, -0.5f}) {
    play.Drag(Target("Body") + Vec2(-0.9f, y), Target("Body") + Vec2(0.9f, y));
  }
  EXPECT_EQ(completed, 1);
  play.Wait(1.1f);
  EXPECT_EQ(FindObject("Cover")->Get<SpriteRenderer>()->tint().a, 0);
}

}  // namespace
}  // namespace DrawAndErase
