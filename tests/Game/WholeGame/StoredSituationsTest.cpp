// What comes by itself while a child does this or that, or nothing, and how often.

#include "engine/base/Trace.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Stored.h"
#include "tests/support/Interruptions.h"
#include "tests/support/OwnProcess.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;

struct Situation {
  std::string scene, name;
  std::string steps;  // as for --do; WhoWaits is the patient that stands by the ground floor's door
  int times = 1;      // that they are played
  std::function<void()> before = [] {};
};

std::string Name(const Situation& situation, char between) {
  std::string name = situation.scene + " " + situation.name;
  std::ranges::replace(name, ' ', between);
  return name;
}
void PrintTo(const Situation& situation, std::ostream* out) { *out << Name(situation, ' '); }

// Who has been in the hall before.
void Knows() {
  for (const char* key : {"FirstTimeInHall", "FirstTimePlayCloudCharacter", "FirstPanelOpen"})
    Store::SetInt(key, 1);
}
void HasPrescribed(Recipe recipe) {
  Knows();
  NeedController::CureAPatient(Character::Ronna, Need::None);
  NeedController::recipe = recipe;
}
void HasCured() { HasPrescribed(Recipe::None); }

constexpr const char* kTapTheWall = "tap -1,3; wait 4";

const std::vector<Situation> kSituations{
    {kGroundFloor, "nobody touches anything", "wait 150", 1, Knows},
    {kGroundFloor, "a patient stands in the lift", "carry WhoWaits Cabin; wait 150", 1, Knows},
    {kGroundFloor, "the row is open", "tap RowButton; wait 150", 1, Knows},
    {kGroundFloor, "a child taps the wall", kTapTheWall, 36, Knows},
    {kGroundFloor, "the yellow button was never pressed", "wait 150", 1,
     [] { Store::SetInt("FirstTimeInHall", 1); }},
    {kFirstFloor, "nobody touches anything", "wait 100", 1, Knows},
    {kFirstFloor, "the row is open", "tap RowButton; wait 100", 1, Knows},
    {kSecondFloor, "nobody touches anything", "wait 100", 1, Knows},
    {kThirdFloor, "nobody touches anything", "wait 100", 1, Knows},
    {kGroundFloor, "after a cure nobody touches anything", "wait 100", 1, HasCured},
    {kGroundFloor, "after a cure the row is open", "wait 16; tap RowButton; wait 100", 1, HasCured},
    {kGroundFloor, "after a cure a patient stands in the lift",
     "wait 16; carry WhoWaits Cabin; wait 100", 1, HasCured},
    {kGroundFloor, "after a cure a child taps the wall", kTapTheWall, 30, HasCured},
    {kGroundFloor, "a medicine lies on the desk", "wait 100", 1,
     [] { HasPrescribed(Recipe::Drops); }},
    {kGroundFloor, "a medicine lies on the desk and a patient stands in the lift",
     "wait 20; carry WhoWaits Cabin; wait 100", 1, [] { HasPrescribed(Recipe::Drops); }},
    {"InflateAmbulanceTires", "the tyre is left by the pause box",
     "wait 2; tap PauseButton; wait 1; tap PausePanel/Body/Leave; wait 100", 1, Knows},
    {"GeneralAmbulance", "without coins", "wait 100"},
    {"GeneralAmbulance", "with coins", "wait 100", 1, [] { Store::SetInt("Coins", 100); }},
    {"BeachGeneral", "nobody touches anything", "wait 100"},
    {"PlayroomGeneral", "nobody touches anything", "wait 100"},
    {"MainMenu", "nobody touches anything", "wait 40", 1, AllowInterruptions},
};

using StoredSituations = testing::TestWithParam<Situation>;
INSTANTIATE_TEST_SUITE_P(, StoredSituations, testing::ValuesIn(kSituations),
                         [](const auto& row) { return Name(row.param, '_'); });

std::string LastTwo(const std::string& path) {
  const size_t last = path.rfind('/');
  return last == std::string::npos ? path : path.substr(path.rfind('/', last - 1) + 1);
}

// Counts each line, sound, hand and scene. A sound that repeats itself, as a telephone, counts
// once, and so does a patient's thanks, whichever of its lines it says.
class Listener {
 public:
  Listener() {
    ListenToTrace([this](const std::string& kind, const std::string& what) {
      const bool isHand = what.ends_with("Finger") || what.ends_with("HintFinger/Hand");
      const bool isThanks = what == "qm_hosp-119" || what == "qm_hosp-120" || what == "qm_hosp-121";
      if (kind == "VOICE" || kind == "FX" || kind == "scene")
        Count(kind + " " + (isThanks ? "thanks" : what));
      if (kind == "shown" && isHand) Count("hand " + LastTwo(what));
    });
  }
  ~Listener() { ListenToTrace(nullptr); }

  std::map<std::string, int> times;

 private:
  void Count(const std::string& what) {
    constexpr double kPause = 1.5;  // seconds
    const auto [last, isFirst] = _last.try_emplace(what, Time::Now());
    if (isFirst || Time::Now() - std::exchange(last->second, Time::Now()) > kPause) ++times[what];
  }

  std::map<std::string, double> _last;
};

// The answer has a line for each thing.
std::string Play(const Situation& situation, int chance) {
  Random::Seed(static_cast<uint64_t>(chance));
  Store::DeleteAll();
  situation.before();
  const Listener listener;
  const bool isFloor = situation.scene.starts_with("HospitalHall");
  const std::unique_ptr<RoomPlay> play(isFloor ? new HallPlay(situation.scene)
                                               : new RoomPlay(situation.scene));
  std::string steps = situation.steps;
  constexpr std::string_view kWhoWaits = "WhoWaits";
  if (const size_t found = steps.find(kWhoWaits); found != std::string::npos) {
    steps.replace(found, kWhoWaits.size(), WhoIsAt(*play, "ByTheDoor")->name());
  }
  for (int i = 0; i < situation.times; ++i) {
    std::istringstream list(steps);
    for (std::string step; std::getline(list >> std::ws, step, ';');) play->Do(step);
  }
  std::string all;
  for (const auto& [what, times] : listener.times) all += Join(times, " ", what, "\n");
  return all;
}

TEST_P(StoredSituations, BringTheSameAsOften) {
  constexpr size_t kChances = 4;
  const int first = NumberFromEnvironment("HANDS_SEED", 1);
  const std::string file = Folders::Cache() + "/counts";
  Counts counts;
  for (size_t chance = 0; chance < kChances; ++chance) {
    ASSERT_TRUE(
        RunAndQuit([&] { WriteFile(file, Play(GetParam(), first + static_cast<int>(chance))); }));
    std::istringstream list(ReadFile(file).value());
    int times = 0;
    for (std::string what; list >> times >> std::ws && std::getline(list, what);) {
      counts.try_emplace(what, kChances, 0).first->second[chance] = times;
    }
  }
  Compare(Name(GetParam(), '-'), counts);
}

}  // namespace
}  // namespace Tavimor::WholeGame
