#include "Game/Scripts/Finger/FingerHelper.h"
#include "Game/Scripts/FingerTip/TapGuide.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"
#include "audio/AudioController.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

TEST(Finger, CallsBackWhoAskedLast) {
  Play play("Helpers");
  Finger& hand = *FindObject("Finger")->Get<Finger>();
  int swiped = 0, tapped = 0;
  hand.Show(FingerAnimation::SwipeLeft, 1).OnComplete({&hand, [&] { ++swiped; }});
  play.Wait(0.2f);
  hand.Show(FingerAnimation::Tap, 2).OnComplete({&hand, [&] { ++tapped; }});
  const float twice = 2 * Clip::Load("Hand/Tap")->length();
  play.Wait(twice - 0.1f);
  EXPECT_EQ(tapped, 0);
  play.Wait(0.3f);
  EXPECT_EQ(tapped, 1);
  EXPECT_EQ(swiped, 0);
  hand.Show(FingerAnimation::Tap, -1).OnComplete({&hand, [&] { ++tapped; }});
  play.Wait(5);
  EXPECT_EQ(tapped, 1) << "it was to go on";
}

TEST(Finger, ComesAfterFourSecondsWithoutATouch) {
  Play play("Helpers");
  play.Wait(3.9f);
  EXPECT_FALSE(play.Has("Finger"));
  play.Wait(0.3f);
  EXPECT_TRUE(play.Has("Finger"));
  play.Wait(2.4f);
  EXPECT_FALSE(play.Has("Finger"));

  auto& helper = *General::FingerHelper::instance;
  helper.EnablePause();
  play.Wait(5);
  EXPECT_FALSE(play.Has("Finger"));
  helper.DisablePause();
  helper.EnableTimer(FindObject("Helper"), 1, 2, FingerAnimation::Point_Up);
  play.Wait(4.1f);
  EXPECT_TRUE(play.Has("Finger"));
  EXPECT_EQ(FindObject("Finger")->transform().position(), Vec3(1, 2, 0));
  helper.SetStartPos(FindObject("Helper"));
  play.WaitFor("Afterimage", 3);
  EXPECT_EQ(play.PlaceOf("Afterimage"), Vec2(1, 2)) << "it fades where it has pointed";
  EXPECT_EQ(FindObject("Finger")->transform().position(), Vec3(0));
}

TEST(TapGuide, TapsAnyOfManyAfterFiveSecondsWithoutATouchAndGoesAlongWithIt) {
  for (const char* scene : {"DentistSweets", "DentistLaserMicrobes", "TreatingLungInfections"}) {
    RoomPlay play(scene);
    play.Wait(3);
    play.Tap(Vec2(8, 4.6f));
    play.Wait(4.9f);
    EXPECT_FALSE(play.HintShown()) << scene;
    play.WaitFor("the hand", [&] { return play.HintShown(); }, 4);
    const auto things = FindAllInScenes<IToBeTapped>();
    const auto tapped = std::ranges::find_if(things, [&](const auto& thing) {
      return thing->IsToBeTapped() && play.HintPointsAt(dynamic_cast<Component&>(*thing).object());
    });
    ASSERT_NE(tapped, things.end()) << scene;
    play.Wait(0.8f);
    const Vec2 place = dynamic_cast<Component&>(**tapped).transform().position();
    EXPECT_LT(Distance(play.Hints().at(0), place), 0.1f) << scene;
  }
}

TEST(PimsyHelper, PeeksInAndThinksOfTheNextStep) {
  Play play("Helpers");
  PimsyHelper& cat = *FindObject("Pimsy")->Get<PimsyHelper>();
  auto& timer = *cat.Get<PimsyHelperInactionTimer>();
  const float home = cat.transform().position().x;
  timer.StartTimerNEnableNextCloudItem();
  EXPECT_TRUE(FindObject("First")->active()) << "at once while it is hidden";
  play.Wait(4.9f);
  EXPECT_FALSE(cat.IsOut());
  play.Wait(1.5f);
  EXPECT_TRUE(cat.IsOut());
  EXPECT_TRUE(play.Has("First"));
  EXPECT_LT(cat.transform().position().x, home - 2);

  timer.StartTimerNEnableNextCloudItem();
  play.Wait(0.5f);
  EXPECT_TRUE(play.Has("First")) << "its thought doesn't change while it is seen";
  play.WaitFor("the cat to hide", [&] { return !cat.IsOut(); });
  EXPECT_EQ(cat.transform().position().x, home);
  play.WaitFor("the cat to come again", [&] { return cat.IsOut(); }, 6);
  EXPECT_TRUE(play.Has("Second"));
  EXPECT_FALSE(play.Has("First"));

  timer.StopTimer();
  play.WaitFor("the cat to hide", [&] { return !cat.IsOut(); });
  play.Wait(7);
  EXPECT_FALSE(cat.IsOut());
}

TEST(PimsyHelper, IsHeardEachTimeInAnotherPitch) {
  Play play("Helpers");
  PimsyHelper& cat = *FindObject("Pimsy")->Get<PimsyHelper>();
  float before = 0;
  for (int peek = 0; peek < 4; ++peek) {
    cat.ShowPimsy();
    play.Wait(0.1f);
    const auto waving = AudioController::GetGroup(JXT::StreamGroup::FX)->GetPlaying("PimsyWaving");
    ASSERT_TRUE(waving);
    EXPECT_NE(std::exchange(before, waving.Pitch()), waving.Pitch());
    play.WaitFor("the cat to hide", [&] { return !cat.IsOut(); });
  }
}

}  // namespace
}  // namespace Tavimor
