// A child of four who has never seen the game, and has only the hand and the voice to go by.

#include "audio/AudioController.h"
#include "audio/Takes.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/GeneralExamination/Examination.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/Masseur/MasseurSteps.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/Game/StomachProblem/Stomach.h"

namespace Tavimor::WholeGame {
namespace {

// It copies the hand. Where none comes it does what the last line has asked for, and where that
// asks for nothing it is lost, which ends the test.
class NewChild : public HandPlay {
 public:
  NewChild() : HandPlay("InitScene", Character::None) {
    OnTrouble = [this](const std::string& what) {
      throw std::runtime_error(Join("The child is lost in ", Here(), ": ", what,
                                    "; the last line was ", _line.empty() ? "none" : _line));
    };
    Scene::ActiveChanged() += {&_listener, [this](std::string, std::string scene) {
                                 _line.clear();
                                 _known.insert(scene);
                               }};
  }

  static std::string Here() { return Scene::Active().name(); }

  // To the next scene, which is the answer.
  std::string PlayOn() {
    const std::string scene = Here();
    FollowTheHand([&] { return Here() != scene; }, [&] { return DoAsTheLineSays(); });
    return Here();
  }
  void PlayUntilIn(const std::string& scene) {
    constexpr int kMostScenes = 60;
    for (int i = 0; Here() != scene; ++i) {
      if (i == kMostScenes) return Trouble("it is never led to " + scene);
      PlayOn();
    }
  }
  bool Knows(const std::string& scene) const { return _known.contains(scene); }
  // It has had enough, and knows the house and the arrow by now.
  void GoBack(const std::string& button) {
    const std::string scene = Here();
    Wait(1);
    Tap(button);
    WaitFor("the way back", [&] { return Here() != scene; });
  }

 protected:
  void AfterFrame() override {
    HandPlay::AfterFrame();
    for (const PlayingSound& line :
         AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying()) {
      const std::string name = JXT::Audio::LineOf(*line.Clip());
      if (!name.starts_with("how-")) _line = name;
    }
  }

 private:
  using Act = std::function<void(NewChild&)>;

  bool DoAsTheLineSays() {
    static const std::map<std::string, Act> kAskedFor{
        {"hall-help", &NewChild::TapAYellowButton},
        {"qm_hosp-122", &NewChild::LookWhoComes},
        {"place-help", &NewChild::TapAFriend},
        {"playroom-choose", &NewChild::TapADoorOrAToy},
        {"measure-pump", SqueezePear},
        {"qm_hosp-68", SortACard},
        {"qm_hosp-69", CatchTablets},
        {"qm_hosp-70", PackTablets},
        {"massage-legs", Masseur::MassageTheLegs},
        {"qm_hosp-51", Playrooms::TakeThePhoto},
        {"qm_hosp-61", Playrooms::AssembleTheSkeleton},
        {"qm_hosp-18", Playrooms::ThrowAwayTheRubbish},
        {"qm_hosp-19", Playrooms::WipeTheBlots},
        {"qm_hosp-20", Playrooms::MopThePrints},
        {"qm_hosp-16", Playrooms::SortTheGarbage},
        {"qm_hosp-53", Playrooms::BlowBubbles},
    };
    const auto act = kAskedFor.find(_line);
    if (act == kAskedFor.end()) return false;
    act->second(*this);
    return true;
  }
  void TapAnyOf(const std::vector<std::string>& names) {
    std::vector<Ref<SceneObject>> seen;
    for (const std::string& name : names) {
      for (const auto& thing : All(name)) {
        const Vec2 place = ScreenPoint(thing);
        const bool inView = Box{Vec2(0), Screen::Size()}.Contains(place);
        if (inView && Fingers::ObjectAt(place) == thing) seen.push_back(thing);
      }
    }
    seen.empty() ? Trouble("nothing is seen of what the line asks for")
                 : Tap(Extensions::RandomOne(seen));
  }
  void TapAYellowButton() { TapAnyOf({"Bubble/PlayButton"}); }
  void LookWhoComes() { Wait(5); }
  void TapAFriend() {
    std::vector<std::string> spots;
    for (const auto& [treatment, tools] : Ambulance::kTreatments) spots.push_back(treatment);
    TapAnyOf(spots);
  }
  void TapADoorOrAToy() {
    _hasPlayed = !_hasPlayed;
    if (!_hasPlayed) return Tap("Exit");  // one game is enough
    TapAnyOf({"Colouring", "DressUp", "Skeleton", "Washing", "Sorting", "Cards", "Bubbles"});
  }

  Object _listener;
  std::string _line;             // the last one of this scene that says more than how
  std::set<std::string> _known;  // scenes
  bool _hasPlayed = false;       // in the playroom
};

TEST(FirstHour, IsLedByTheHandAndTheVoice) {
  Random::Seed(static_cast<unsigned>(NumberFromEnvironment("HANDS_SEED", 2)));
  NewChild child;
  child.WaitForScene("MainMenu");
  child.Wait(1);
  child.Tap("Play");

  child.PlayUntilIn("GeneralAmbulance");
  EXPECT_GE(Bank::GetCoins(), Coins::kForTheFirstVisit + 3 * Coins::kForACure);
  const std::string place = child.PlayOn();
  child.PlayOn();
  child.PlayUntilIn(place);
  child.GoBack("Back");
  child.GoBack("Home");

  if (child.Knows("PlayroomGeneral")) return;  // a friend has taken it there already
  child.PlayUntilIn("PlayroomGeneral");
  child.PlayOn();
  child.PlayUntilIn("PlayroomGeneral");
  child.GoBack("Exit");
  EXPECT_EQ(NewChild::Here(), HospitalHall::kGroundFloor);
}

}  // namespace
}  // namespace Tavimor::WholeGame
