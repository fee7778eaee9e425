// What is to be done is said again to a child who hasn't followed it.

#include "audio/AudioController.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/base/Trace.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/Game/XRayCabinet/XRayPlay.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

// Left alone at some step. The room's first line may be another one, and the third one tells what
// the finger does, if a hand shows it.
struct Left {
  const char* name;
  const char* scene;
  const char* line;
  const char* how = line;
  void (*before)(RoomPlay&) = [](RoomPlay&) {};
  const char* again = line;
};
void PrintTo(const Left& left, std::ostream* out) { *out << left.name; }

using TaskLines = testing::TestWithParam<Left>;
INSTANTIATE_TEST_SUITE_P(
    In, TaskLines,
    testing::Values(Left{"ARoom", "MeasurePressure", "measure-cuff", "how-tap"},
                    Left{"ItsNextStep", "MeasurePressure", "measure-pump", "how-tap",
                         [](RoomPlay& play) {
                           play.TapWhenShown("HalfLeft");
                           play.Wait(3);
                           play.Tap("HalfRight");
                         }},
                    Left{"ARoomWithThingsToCarry", "WashTheFloors", "qm_hosp-18", "how-carry"},
                    Left{"TheDentists", "DentistMicrobePanel", "dentist_microbes", "how-tap"},
                    Left{"TheHall", "HospitalHallFirstFloor", "hall-help", "yellow-button",
                         [](RoomPlay&) {}, "yellow-button"},
                    Left{"TheTutorial", "HospitalHallFirstFloorCutScene", "qm_hosp-109",
                         "how-carry", [](RoomPlay&) {}, "orange-door"},
                    Left{"ThePlayroom", "PlayroomGeneral", "playroom-choose"},
                    Left{"TheMap", "GeneralAmbulance", "map-coins", "how-tap"},
                    Left{"APlace", "BeachGeneral", "place-help", "how-tap"}),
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

  // Rarely from then on. A thumb that rests on the glass holds nothing back.
  const double second = Time::Now();
  play.WaitFor("its end", [&] { return !anybody(); });
  while (Time::Now() < second + 29.5) {
    ASSERT_FALSE(anybody()) << "after " << Time::Now() - second << " s";
    play.Wait(0.5f);
  }
  play.Press(Vec2(0, 4.9f));
  EXPECT_TRUE(
      play.WaitFor(left.how, [&] { return AudioController::IsSoundPlaying(left.how); }, 30));
}

TEST_P(TaskLines, AreSaidThreeTimesInAnEmptyRoom) {
  const Left& left = GetParam();
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play(left.scene);
  left.before(play);
  play.Hear(left.line);
  const auto speaks = [&] {
    return std::ranges::any_of(std::array{left.line, left.again, left.how}, [](const char* line) {
      return AudioController::IsSoundPlaying(line);
    });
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

// Each tap comes where nothing is to be touched, or on what wants to be carried. Where a hand comes
// all the same, the third line tells what the finger does; on the right thing the second one does.
struct Vain {
  const char* name;
  const char* scene;
  Target where;
  std::string task, how = task;
  float held = 0.06f;  // seconds
  bool isRight = false;
};
void PrintTo(const Vain& vain, std::ostream* out) { *out << vain.name; }

using VainTaps = testing::TestWithParam<Vain>;
INSTANTIATE_TEST_SUITE_P(
    On, VainTaps,
    testing::Values(
        Vain{"TheWall", "HeightWeightMeasurement", Vec2(0, 3), "measure-scales", "how-carry"},
        Vain{"ThePatient", "HeightWeightMeasurement", "Mirtel", "measure-scales", "how-carry",
             0.06f, true},
        Vain{"TheWallWithoutAHand", "PlayroomGeneral", Vec2(-1, 3.5f), "playroom-choose"},
        Vain{"AnotherThing", "GarbageSorting", "Flask", "qm_hosp-16", "how-carry", 0.06f, true},
        Vain{"LongOnTheSky", "GarbageSorting", Vec2(0, 3.5f), "qm_hosp-16", "qm_hosp-16", 1.3f}),
    testing::PrintToStringParamName());

TEST_P(VainTaps, BringTheTaskAgainAndWhatTheFingerDoes) {
  const auto& [name, scene, where, task, how, held, isRight] = GetParam();
  std::vector<std::string> lines;
  std::vector<double> times;
  ListenToTrace([&](const std::string& kind, const std::string& what) {
    if (kind != "VOICE") return;
    lines.push_back(what);
    times.push_back(Time::Now());
  });
  RoomPlay play(scene, Character::Mirtel);
  while (Time::Now() < 240) {
    play.Hold(where, held);
    play.Wait(4);
  }
  ListenToTrace(nullptr);
  EXPECT_EQ(lines, isRight ? (std::vector{task, how, task, how, task, how})
                           : (std::vector{task, task, how, task, how, task}));
  for (size_t i = 3; i < times.size(); ++i) EXPECT_GT(times[i] - times[i - 1], 59) << i;
}

// However quickly the next thing is picked up.
TEST(TaskLine, AnswersTheThirdWrongChoiceInARow) {
  for (const bool inARow : {true, false}) {
    RoomPlay play("GarbageSorting");
    play.Wait(11);
    for (const char* bin : {"Paper", "Plastic"}) {
      play.Carry("AppleCore", bin);
      play.Wait(2);
    }
    if (!inARow) {
      play.Carry("AppleCore", "Leftovers");
      play.Wait(2);
    }
    play.Carry("Newspaper", "Plastic");
    play.Wait(1);
    EXPECT_EQ(AudioController::IsSoundPlaying("qm_hosp-16"), inARow);
    EXPECT_NE(AudioController::IsSoundPlaying("qm_hosp-14"), inARow);
  }
}

TEST(TaskLine, TellsWhoOnlyTapsTheButtonToHoldIt) {
  RoomPlay play("HeightWeightMeasurement", Character::Mirtel);
  play.Wait(3);
  play.Carry("Mirtel", "Scale");
  play.Hear("measure-height");
  EXPECT_TRUE(play.Hears("how-hold", 7, 2, [&] { play.Tap("Button"); }));
}

TEST(TaskLine, ComesToWhoCarriesAToolInVain) {
  RoomPlay play("FindAllergy", Character::Mirtel);
  play.Wait(5);
  const auto tries = [&] {
    play.Carry("Pipette", "Fish");
  };  // which takes it, and is the wrong one
  EXPECT_TRUE(play.Hears("allergy-find", 6, 1.5f, tries));
}

TEST(TaskLine, TellsWhoTapsOneThingAfterTheOtherToCarryThem) {
  RoomPlay play("CheckHandAllergy");
  play.Wait(5);
  int taps = 0;
  EXPECT_TRUE(play.Hears("how-carry", 8, 2, [&] { play.Tap(Join("Icon", 1 + taps++ % 4)); }));
}

TEST(TaskLine, ComesToWhoPullsInShortStrokes) {
  RoomPlay play("FillPharmacyShelves");
  play.Hear("shelves-fill");
  play.Wait(5);
  EXPECT_TRUE(play.Hears("shelves-fill", 20, 0.5f, [&] {
    play.Drag("HeartFlask", Target("HeartFlask") + Vec2(0, 1), 0.2f);
  }));
}

TEST(TaskLine, AsksForNothingThatHasJustBeenDone) {
  RoomPlay play("PharmacyMixture", Character::Mirtel);
  play.Wait(5);
  play.Tap("Magnifier");
  play.Wait(9);
  play.Carry("Magnifier", "Shelves/Shelf1");
  for (int i = 0; i < 20; ++i, play.Wait(0.1f)) {
    EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-86"));
  }
}

TEST(TaskLine, IsOverOnceTheToolHasDoneItsWork) {
  RoomPlay play("XRayCabinet", Character::Mirtel);
  play.Wait(10);
  PlayThroughXRay(play, "Mirtel");
  for (int i = 0; i < 20; ++i, play.Wait(0.2f)) {
    EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-71"));
  }
}

TEST(TaskLine, LeavesAChildAloneWhoseTapsPaint) {
  RoomPlay play("PlayroomColoringBook");
  play.Hear("qm_hosp-59");
  play.Wait(4);
  while (Time::Now() < 100) {
    play.Tap(Vec2(0));
    play.Wait(2);
    EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-59"));
  }
}

TEST(TaskLine, WaitsWhileTheChildHoldsAThing) {
  RoomPlay play("HeightWeightMeasurement", Character::Mirtel);
  play.Wait(8);
  play.Press("Mirtel");
  for (int i = 0; i < 40; ++i) {
    play.Wait(1);
    EXPECT_FALSE(AudioController::IsSoundPlaying("measure-scales"));
  }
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

TEST(TaskLine, FallsSilentOnceTheChildHasChosen) {
  RoomPlay play("PlayroomGeneral");
  play.Hear("playroom-choose");
  const auto line = AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying().front();
  play.Tap("Skeleton");
  play.Wait(0.6f);
  EXPECT_EQ(line.Volume(), 0);
}

}  // namespace
}  // namespace Tavimor
