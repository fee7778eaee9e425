// What is to be done is said again to a child who hasn't followed it.

#include "audio/AudioController.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

// Left alone at some step. The room's first line may be another one.
struct Left {
  const char* name;
  const char* scene;
  const char* line;
  void (*before)(RoomPlay&) = [](RoomPlay&) {};
  const char* again = line;
};
void PrintTo(const Left& left, std::ostream* out) { *out << left.name; }

using TaskLines = testing::TestWithParam<Left>;
INSTANTIATE_TEST_SUITE_P(In, TaskLines,
                         testing::Values(Left{"ARoom", "MeasurePressure", "measure-cuff"},
                                         Left{"ItsNextStep", "MeasurePressure", "measure-pump",
                                              [](RoomPlay& play) {
                                                play.TapWhenShown("HalfLeft");
                                                play.Wait(3);
                                                play.Tap("HalfRight");
                                              }},
                                         Left{"ARoomWithoutAHand", "WashTheFloors", "qm_hosp-18"},
                                         Left{"TheDentists", "DentistMicrobePanel",
                                              "dentist_microbes"},
                                         Left{"TheHall", "HospitalHallFirstFloor", "hall-help",
                                              [](RoomPlay&) {}, "yellow-button"},
                                         Left{"ThePlayroom", "PlayroomGeneral", "playroom-choose"},
                                         Left{"TheMap", "GeneralAmbulance", "map-coins"},
                                         Left{"APlace", "BeachGeneral", "place-help"}),
                         testing::PrintToStringParamName());

TEST_P(TaskLines, AreSaidAgain) {
  const Left& left = GetParam();
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play(left.scene);
  left.before(play);
  const auto speaks = [&] { return AudioController::IsSoundPlaying(left.again); };
  const auto anybody = [] {
    return AudioController::GetGroup(StreamGroup::VOICE)->IsSoundPlayingAny();
  };
  play.Hear(left.line);
  play.WaitFor("its end", [&] { return !anybody(); });

  // With the second hand, or after a while; nothing else is said until then.
  const double first = Time::Now();
  ASSERT_TRUE(play.WaitFor("a voice", anybody, 25));
  EXPECT_TRUE(speaks());
  EXPECT_GT(Time::Now() - first, 2);

  // Rarely from then on, and never while a finger is down.
  const double second = Time::Now();
  play.WaitFor("its end", [&] { return !anybody(); });
  while (Time::Now() < second + 29.5) {
    ASSERT_FALSE(anybody()) << "after " << Time::Now() - second << " s";
    play.Wait(0.5f);
  }
  play.Press(Vec2(0, 4.9f));
  for (int i = 0; i < 20; ++i) {
    play.Wait(1);
    EXPECT_FALSE(anybody());
  }
  play.Lift();
  EXPECT_TRUE(play.WaitFor(left.again, speaks, 30));
}

TEST_P(TaskLines, AreSaidThreeTimesInAnEmptyRoom) {
  const Left& left = GetParam();
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play(left.scene);
  left.before(play);
  play.Hear(left.line);
  const auto speaks = [&] {
    return AudioController::IsSoundPlaying(left.line) ||
           AudioController::IsSoundPlaying(left.again);
  };
  int times = 1;
  for (bool spoke = true; Time::Now() < 300;) {
    play.Wait(0.25f);
    if (speaks() && !spoke) ++times;
    spoke = speaks();
  }
  EXPECT_EQ(times, 3);
  play.Tap(Vec2(0, 4.9f));
  EXPECT_TRUE(play.WaitFor(left.again, speaks, 35));
}

TEST(TaskLine, IsForgottenWhenTheRoomIsDone) {
  RoomPlay play("CardsByColor");
  play.Wait(1.5f);
  Playrooms::FileTheCards(play);
  play.WaitFor("WellDone/Prize/Next", 60);
  for (int i = 0; i < 60; ++i) {
    play.Wait(1);
    EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-13"));
  }
}

}  // namespace
}  // namespace Tavimor
