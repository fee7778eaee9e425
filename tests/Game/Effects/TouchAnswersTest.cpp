#include "Game/Scripts/PatientFace.h"
#include "audio/AudioController.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

struct TouchAnswers : testing::Test {
  // Whether the thing changes its size for a moment.
  bool Moves(const std::string& name) {
    const Transform& thing = play.Thing(name).transform();
    bool moved = false;
    for (int i = 0; i < 35; ++i) {
      play.Wait(0.02f);
      moved |= thing.localScale() != Vec3(1);
    }
    EXPECT_EQ(thing.localScale(), Vec3(1)) << name;
    return moved;
  }
  bool Sounds(const char* name) { return AudioController::IsSoundPlaying(name); }

  Play play{"Furnished"};
  const Vec2 teddy{-6, -1.2f}, hiddenBunny{-3, -1}, later{0, -1}, cat{4, -1};
};

TEST_F(TouchAnswers, WhatIsSeenUnderTheFingerAnswersATap) {
  play.Wait(0.1f);
  play.Tap(teddy);
  EXPECT_TRUE(Sounds("Teddy"));
  EXPECT_TRUE(Moves("Teddy"));
  play.Tap(hiddenBunny);
  EXPECT_FALSE(Sounds("Teddy"));
  EXPECT_FALSE(Moves("Bunny"));
}

TEST_F(TouchAnswers, ADragIsNoTap) {
  play.Drag(teddy, cat);
  EXPECT_FALSE(Moves("Teddy"));
}

TEST_F(TouchAnswers, WhatCannotBeUsedYetWigglesOverItsOwnMoves) {
  AudioController::PlaySound("Steps");  // somebody comes in meanwhile
  play.Wait(0.2f);
  play.Tap(later);
  EXPECT_TRUE(Sounds("NotNow"));
  EXPECT_TRUE(Moves("Later"));
  auto& thing = play.Thing("Later").transform();
  play.Tap(later);
  ScaleTo(thing, 2.0f, 0.1f);
  play.Wait(1);
  EXPECT_EQ(thing.localScale(), Vec3(2));
}

TEST_F(TouchAnswers, WhatCannotBeCarriedYetWiggles) {
  play.Wait(0.1f);
  play.Drag(later, later + Vec2(2, 1), 0.5f);
  EXPECT_TRUE(Sounds("NotNow"));
  EXPECT_TRUE(Moves("Later"));
}

TEST_F(TouchAnswers, WhoIsIllSaysOhAndWhoIsWellIsPleased) {
  const auto eyes = [&](const char* name) { return play.Thing(name).activeInScene(); };
  play.Wait(0.3f);
  play.Tap(cat);
  EXPECT_TRUE(Sounds("Oh1 - middle") || Sounds("Oh2 - middle"));
  EXPECT_TRUE(eyes("Cat/EyesWincing"));
  play.Wait(1.5f);
  EXPECT_FALSE(eyes("Cat/EyesWincing"));
  play.The<PatientFace>("Cat").GetWell();
  play.Wait(0.1f);
  play.Tap(cat);
  EXPECT_TRUE(Sounds("Wow - middle") || Sounds("Oops - middle"));
  EXPECT_TRUE(eyes("Cat/EyesGiggling"));
}

}  // namespace
}  // namespace Tavimor
