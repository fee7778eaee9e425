// What must be heard or seen in a scene, whatever its stored look and score come to be.

#include "engine/base/Trace.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {
namespace {

// A line of what --trace writes: its kind, a part of the rest, and if it matters, when it comes.
struct Moment {
  std::string kind, what;
  std::optional<double> seconds{};
};

struct Case {
  std::string scene;
  std::string steps;            // as for --do; empty: those that lead to the scene's end
  std::vector<Moment> moments;  // in this order; other things may happen between them
};

void PrintTo(const Case& row, std::ostream* out) { *out << row.scene; }

const std::vector<Case> kCases{
    // The camera is offered.
    {"PlayroomCollectDoctors", "wait 1", {{"VOICE", "qm_hosp-51", 5}}},
    // The prescription pops up, shrinks in the cat's paws, and is carried off.
    {"AllergyTestFinalRecipe",
     "wait 1",
     {{"shown", "Sheet/Mixture", 1.8}, {"FX", "PuttingASheet", 2.7}, {"shown", "Carried", 3.2}}},
    // Each right answer is praised alike.
    {"Ophthalmologist",
     "wait 8; tap Answer3; wait 6; tap Answer3; wait 6; tap Answer3",
     {{"VOICE", "qm_hosp-15"}, {"VOICE", "qm_hosp-15"}, {"VOICE", "qm_hosp-15"}}},
    // First it is said that all is got ready, then how. Each thing clicks, and sounds like itself.
    {"EmergencyRoomSplinter",
     "wait 4; hold AntisepticTool 1",
     {{"VOICE", "qm_hosp-123", 0},
      {"VOICE", "qm_hosp-79"},
      {"FX", "Button - Click"},
      {"FX", "TouchGlass"}}},
    // However fast they follow each other, every ice cube is heard.
    {"GeneralInspectionTermometer",
     "",
     {{"FX", "AddWater"},
      {"FX", "Click"},
      {"FX", "Drop"},
      {"FX", "Click"},
      {"FX", "Drop"},
      {"FX", "Click"},
      {"FX", "Drop"},
      {"FX", "IceDrop"}}},
};

using Moments = testing::TestWithParam<Case>;
INSTANTIATE_TEST_SUITE_P(, Moments, testing::ValuesIn(kCases),
                         [](const auto& row) { return Join(row.param.scene, "_", row.index); });

TEST_P(Moments, Come) {
  const auto& [scene, steps, moments] = GetParam();
  auto next = moments.begin();
  const double opened = Time::Now();
  ListenToTrace([&](const std::string& kind, const std::string& what) {
    if (next == moments.end() || kind != next->kind || what.find(next->what) == std::string::npos)
      return;
    const double seconds = Time::Now() - opened;
    EXPECT_NEAR(seconds, next->seconds.value_or(seconds), 0.1) << kind << " " << what;
    ++next;
  });
  RoomPlay play(scene);
  std::istringstream list(steps);
  for (std::string step; std::getline(list >> std::ws, step, ';');) play.Do(step);
  if (steps.empty()) StepsOf(scene)(play);
  const auto haveCome = [&] { return next == moments.end(); };
  if (!play.WaitFor("what must come", haveCome)) ADD_FAILURE() << next->kind << " " << next->what;
  ListenToTrace(nullptr);
}

}  // namespace
}  // namespace Tavimor::WholeGame
