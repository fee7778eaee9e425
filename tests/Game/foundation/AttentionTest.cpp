// One thing at a time asks for the child, on every floor, on the map and at a place; only the
// telephone may ring while a hand points.

#include "Game/Scripts/NeedController.h"
#include "audio/AudioController.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

// A child who does nothing, or who taps and drags wherever it likes, and whoever goes along with it
// notes what it hears and sees.
class Onlooker : public RoomPlay {
 public:
  explicit Onlooker(const std::string& scene) : RoomPlay(scene), _scene(scene) {}

  void PlayAbout(float seconds) {
    const double end = Time::Now() + seconds;
    while (Time::Now() < end) {
      Random::Value() < 0.7f ? Tap(Anywhere()) : Drag(Anywhere(), Anywhere());
      Wait(Random::Range(0.3f, 5.0f));
      if (Scene::Active().name() != _scene) World::Get().OpenScene(_scene);
    }
  }

 private:
  static constexpr float kMoment = 0.25f;  // seconds; what is cut off takes that long to fade
  static constexpr float kPause = 3;       // from a line to the telephone

  static Vec2 Anywhere() {
    const Box view = Camera::Main()->view();
    return {Random::Range(view.min.x, view.max.x), Random::Range(view.min.y, view.max.y)};
  }

  void AfterFrame() override {
    RoomPlay::AfterFrame();
    if (Scene::Active().name() != _scene) return _together.clear();
    std::string lines;
    int said = 0;
    for (const PlayingSound& voice :
         AudioController::GetGroup(StreamGroup::VOICE)->GetAllPlaying()) {
      if (voice.Time() == 0 || voice.IsPaused()) continue;  // it waits for another's end
      lines += " " + voice.Clip()->name();
      ++said;
    }
    if (said > 0) _saidAt = Time::Now();
    const bool rings = AudioController::IsSoundPlaying("phone");
    if (rings && _ringsAt < Time::Now() - 2) {
      EXPECT_GE(Time::Now() - _saidAt, kPause) << "the telephone begins after a line";
    }
    if (rings) _ringsAt = Time::Now();

    Note("two lines:" + lines, said > 1);
    Note("a line and the telephone:" + lines, said > 0 && rings);
    const std::set<std::string> things = Shown();
    std::string hands;
    for (const std::string& thing : things) hands += " " + thing;
    Note("two hands:" + hands, things.size() > 1);
  }

  // All yellow buttons over patients mean the same.
  std::set<std::string> Shown() const {
    std::set<std::string> things;
    for (const auto& hand : All("Hand")) {
      if (!hand->Child("Glove")) continue;
      const std::string path = hand->Path();
      things.insert(path.find("/Thought/") == std::string::npos ? path : "a yellow button");
    }
    return things;
  }

  void Note(const std::string& what, bool isSo) {
    if (!isSo) {
      _together.erase(what.substr(0, what.find(':')));
      return;
    }
    const auto [since, isNew] = _together.try_emplace(what.substr(0, what.find(':')), Time::Now());
    if (isNew || since->second < 0 || Time::Now() - since->second < kMoment) return;
    since->second = -1;  // told
    ADD_FAILURE() << what << ", at " << Time::Now();
  }

  const std::string _scene;
  std::map<std::string, double> _together;  // what asks at the same time, and since when
  double _saidAt = -kPause, _ringsAt = -10;
};

struct Visit {
  const char* name;
  const char* scene;
  void (*before)() = [] {};
};
void PrintTo(const Visit& visit, std::ostream* out) { *out << visit.name; }

void KnowsTheHall() {
  Store::SetInt("FirstTimeInHall", 1);
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  Store::SetInt("GeneralCoins", 200);
}
void BringsACuredPatient() {
  KnowsTheHall();
  NeedController::CureAPatient(Character::Ronna, Need::None);
  NeedController::recipe = Recipe::Pill;
}

using OneAtATime = testing::TestWithParam<Visit>;
INSTANTIATE_TEST_SUITE_P(
    Asks, OneAtATime,
    testing::Values(Visit{"OnTheFirstVisit", "HospitalHallZeroFloor"},
                    Visit{"OnTheGroundFloor", "HospitalHallZeroFloor", KnowsTheHall},
                    Visit{"AfterACure", "HospitalHallZeroFloor", BringsACuredPatient},
                    Visit{"OnTheFirstFloor", "HospitalHallFirstFloor", KnowsTheHall},
                    Visit{"OnTheSecondFloor", "HospitalHallSecondFloor", KnowsTheHall},
                    Visit{"OnTheThirdFloor", "HospitalHallThirdFloor", KnowsTheHall},
                    Visit{"OnTheMap", "GeneralAmbulance", [] { Store::SetInt("Coins", 100); }},
                    Visit{"AtAPlace", "BeachGeneral"}),
    testing::PrintToStringParamName());

constexpr float kFiveMinutes = 300;

TEST_P(OneAtATime, OfAChildThatOnlyLooksOn) {
  GetParam().before();
  Onlooker(GetParam().scene).Wait(kFiveMinutes);
}

TEST_P(OneAtATime, OfAChildThatPlaysAbout) {
  Random::Seed(static_cast<uint64_t>(NumberFromEnvironment("HANDS_SEED", 1)));
  GetParam().before();
  Onlooker(GetParam().scene).PlayAbout(kFiveMinutes);
}

}  // namespace
}  // namespace Tavimor
