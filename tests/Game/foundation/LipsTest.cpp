/*
 * Checks that mouths move with the voice. Two tests look at the mouth frame by frame and count its
 * changes or openings, one for a patient and one for the guide in the cut scenes. The last needs
 * no scene and compares the stored lip signs with the length of each line.
 */
#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/PatientVoice.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

bool IsOpen(const Play& play, const std::string& figure) {
  return play.Thing(figure + "/MouthOpen").active() || play.Thing(figure + "/MouthRound").active();
}

TEST(Lips, OfAPatientGoByItsWordsAndCallsWhileItRejoices) {
  Play play("Cast");
  play.The<CharacterAnimatorController>("Frog").SetAnimation(AnimatorParameters::Joi);
  const auto changes = [&](float seconds) {
    int count = 0;
    bool before = IsOpen(play, "Frog");
    for (float at = 0; at < seconds; at += Play::kFrame) {
      play.Wait(Play::kFrame);
      const bool now = IsOpen(play, "Frog");
      // exchange hands back the last frame's state and stores the new one, so opening and closing
      // count separately: 6 changes are three openings and three closings.
      count += std::exchange(before, now) != now;
    }
    return count;
  };
  const auto& frog = PatientVoice::Of(play.Thing("Frog"));
  play.Wait(0.1f);
  EXPECT_EQ(changes(2), 0) << "it laughs";
  frog.Say("qm_hosp-121");
  EXPECT_GE(changes(1.5f), 6);
  play.Wait(1);
  EXPECT_EQ(changes(2), 0);
  frog.Call("Wow");
  EXPECT_GE(changes(1), 2);
}

struct Said {
  const char* scene;
  int lines;
};
void PrintTo(const Said& said, std::ostream* out) { *out << said.scene; }

using PimsysLips = testing::TestWithParam<Said>;
INSTANTIATE_TEST_SUITE_P(In, PimsysLips,
                         testing::Values(Said{"StreetCutScene", 1}, Said{"HospitalHallCutScene", 3},
                                         Said{"TraumatologCutScene", 1}),
                         testing::PrintToStringParamName());

// In the first sentences that a child hears in the game.
TEST_P(PimsysLips, MoveAsLongAsSheIsHeard) {
  RoomPlay play(GetParam().scene);
  std::map<std::string, int> opened;
  bool before = false;
  // The 15 s end the loop if the scene does not go on by itself.
  while (Scene::Active().name() == GetParam().scene && Time::Now() < 15) {
    play.Wait(Play::kFrame);
    const bool opens = IsOpen(play, "Guide/Figure") && !before;
    before = IsOpen(play, "Guide/Figure");
    const auto lines = AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying();
    // A closed mouth during a line is fine, an open one without a line is not.
    ASSERT_FALSE(before && lines.empty()) << "in silence, after " << Time::Now() << " s";
    // Adds a 0 as well, so a line through which the mouth stays shut still gets its entry and
    // fails below.
    if (!lines.empty()) opened[lines.front().Clip()->name()] += opens;
  }
  EXPECT_EQ(opened.size(), static_cast<size_t>(GetParam().lines));
  for (const auto& [line, times] : opened) EXPECT_GE(times, 5) << line;
}

TEST(Lips, AreKnownForEachLineAsLongAsItTakes) {
  for (const std::string language : {"English", "Russian"}) {
    const Json signs = Resources::ReadJson("Lips/" + language).value();
    for (const auto& line : AudioClip::LoadAll("Sounds/MultiLanguage/" + language)) {
      // One sign covers 0.08 s: a line of 2 s needs 25 of them, and the tolerance allows one more
      // or less.
      EXPECT_NEAR(static_cast<float>(signs.value(line->name(), "").size()) * 0.08f, line->length(),
                  0.1f)
          << line->name() << " in " << language << ": run scripts/make-sounds";
    }
  }
}

}  // namespace
}  // namespace Tavimor
