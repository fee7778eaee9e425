// A child that doesn't hurry hears that it has done well, and the star hides nobody.

#include "audio/AudioController.h"
#include "audio/Takes.h"
#include "engine/base/Trace.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

std::vector<Visit> OneOfEachRoom() {
  std::vector<Visit> visits = Visit::All();
  std::erase_if(visits, [](const Visit& each) {
    return each.wide || each.seed != each.room.seeds.front() ||
           each.room.scene.find("CutScene") != std::string::npos;  // the story goes on
  });
  return visits;
}

using Ending = testing::TestWithParam<Visit>;
INSTANTIATE_TEST_SUITE_P(Rooms, Ending, testing::ValuesIn(OneOfEachRoom()),
                         testing::PrintToStringParamName());

TEST_P(Ending, HasAWordThatIsWhole) {
  const std::string scene = GetParam().room.scene;
  RoomPlay play(scene, GetParam().Prepare());  // no patient here will be thanking in the hall
  play.betweenPictures = 1 / 20.0f;            // and a slow tablet changes nothing
  play.Wait(1.5f);
  play.Tap(Vec2(0, 4.9f));  // the ambulance gets there by itself
  GetParam().room.steps(play);
  const auto hasLeft = [&] { return Scene::Active().name() != scene; };
  const auto endsWith = [&](const char* what) { return play.Has(what); };
  play.WaitFor(
      "the end",
      [&] {
        return hasLeft() || endsWith("FinalPanel/WellDone") || endsWith("FinalHearts/Heart1");
      },
      60);
  if (hasLeft()) return;  // the patient has more rooms before it

  const double began = Time::Now();
  if (endsWith("FinalPanel/WellDone")) {
    play.Wait(1);
    const std::string face = play.patient + "/Head";
    if (play.Has(face)) {
      EXPECT_FALSE(play.ScreenArea("WellDone/Prize/Star").Overlaps(play.ScreenArea(face)));
    }
  }
  JXT::PlayingSound word;
  const auto isSaid = [&] {
    for (const auto& voice : AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying()) {
      static const std::set<std::string> kThanks{"qm_hosp-119", "qm_hosp-120", "qm_hosp-121",
                                                 "injection-brave"};
      const std::string name = JXT::Audio::LineOf(*voice.Clip());
      if (name.starts_with("praise-") || kThanks.contains(name)) word = voice;
    }
    return word.IsPlaying();
  };
  play.WaitFor("a word", isSaid, 5);
  EXPECT_GE(Time::Now() - began, 1);  // the joy has rung out
  const Object owner;
  bool isWhole = false;
  word.OnComplete({&owner, [&] { isWhole = true; }});
  if (endsWith("FinalPanel/WellDone")) {
    play.WaitFor("its end", [&] { return !word.IsPlaying(); });
    play.Tap("WellDone/Prize/Next");
  }
  play.WaitFor("the way on", hasLeft, 15);
  EXPECT_TRUE(isWhole);
}

// But Pimsy has a word for who was brave.
TEST(CuredPatient, ThanksInTheHallAndNotBefore) {
  RoomPlay play("Infection", Character::Frog, Need::Injection);
  StepsOf("Infection")(play);
  play.WaitFor("WellDone");
  std::string lines;
  ListenToTrace([&](const std::string& kind, const std::string& what) {
    if (kind == "VOICE") lines += what;
  });
  play.Wait(6);
  ListenToTrace(nullptr);
  EXPECT_EQ(lines, "injection-brave");
}

// Some rooms end by themselves.
using Untouched = testing::TestWithParam<const char*>;
INSTANTIATE_TEST_SUITE_P(Rooms, Untouched,
                         testing::Values("AmbulanceRoad", "DentistSweets", "DentistLaserMicrobes",
                                         "DentistXRayPhotos"),
                         [](const auto& room) { return std::string(room.param); });
TEST_P(Untouched, RoomsEndWithoutPraise) {
  RoomPlay play(GetParam());
  play.WaitFor("WellDone", 200);
  for (int i = 0; i < 60; ++i) {
    play.Wait(0.1f);
    EXPECT_FALSE(AudioController::GetGroup(JXT::StreamGroup::VOICE)->IsSoundPlayingAny());
  }
}

}  // namespace
}  // namespace Tavimor::WholeGame
