// What a child gets to see of the game in two hours, or in PLAY_MINUTES. Plays for
// scripts/measure-play, and tests nothing.

#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Wanderer.h"

namespace Tavimor::WholeGame {
namespace {

using namespace HospitalHall;
using Extensions::RandomOne;

constexpr double kFirstCoins = 40 * 60;  // seconds

constexpr int kFramesBetweenNotes = 10;

struct Over {};

// What has happened since the child stood in the hall for the first time.
class Diary {
 public:
  void Note() {
    if (Time::Frame() % kFramesBetweenNotes != 0) return;
    const double now = Time::RealNow() - _start;
    const std::string here = Scene::Active().name();
    if (here == "GeneralAmbulance" && !_notes.contains("ambulance")) _notes["ambulance"] = now;
    if (now > kFirstCoins && !_notes.contains("coins")) _notes["coins"] = Bank::GetCoins();

    const Character cured = NeedController::lastTreatCharacter();
    if (cured != std::exchange(_cured, cured) && cured != Character::None) {
      Count("cured", EnumName(cured));
    }
    for (const auto& [patient, need] : NeedController::needsContainers()) {
      if (need == std::exchange(_needs[patient], need) || need == Need::None) continue;
      if (!here.starts_with("HospitalHall")) continue;  // a room hands its patient on
      Count("ill", EnumName(patient));
      Count(here, EnumName(need));
    }
    if (now > _whole) throw Over();
  }
  void Print() const { std::cout << "figures " << _notes << std::endl; }

 private:
  void Count(const std::string& what, const std::string& which) {
    Json& number = _notes[what][which];
    number = number.is_null() ? 1 : number.get<int>() + 1;
  }

  const double _start = Time::RealNow();
  const double _whole = 60 * NumberFromEnvironment("PLAY_MINUTES", 120);
  Json _notes;
  Character _cured = Character::None;
  std::map<Character, Need> _needs;
};

// It knows the hall, and finishes nearly all that it begins.
class KnowingChild : public Wanderer {
 public:
  KnowingChild() : Wanderer(0.1f) {}
  void Play() {
    while (true) GoOut();
  }
  Diary diary;

 private:
  void AfterFrame() override {
    diary.Note();
    Wanderer::AfterFrame();
  }
};

// It touches whatever it sees, and first what has just come into view, such as a button that its
// touch has called up. It knows nothing but what is to be done in a room.
class TouchingChild : public Walk {
 public:
  TouchingChild() {
    Store::SetInt("Tutorial", 0);
    Store::SetInt("FirstTimeInHall", 1);
    PressPlay();
  }
  void Play() {
    while (true) {
      if (Here() == "MainMenu") {
        PressPlay();
      } else if (Has("PauseButton") && !Has("LiftBoard") && Here() != "PlayroomGeneral") {
        PlayRoom();
      } else {
        Touch(RandomOne(WhatDrawsTheEye()));
        Wait(1.5f);
      }
    }
  }
  Diary diary;

 private:
  void AfterFrame() override {
    Walk::AfterFrame();
    diary.Note();
  }

  static bool AnswersATap(const SceneObject& object) {
    return std::ranges::any_of(object.components(), [](Component* component) {
      return component->live() &&
             (dynamic_cast<IPointerDown*>(component) || dynamic_cast<IPointerClick*>(component));
    });
  }

  // What a finger would meet there; may be none.
  static Ref<SceneObject> TouchedAt(Vec2 screen) {
    const Ref<SceneObject> top = Fingers::ObjectAt(screen);
    for (Ref<SceneObject> at = top; at; at = at->parent()) {
      if (AnswersATap(*at)) return at;
    }
    const bool liesUnderAPanel = top && top->GetInParents<Canvas>();
    if (!CameraContoller::s_instance || liesUnderAPanel) return nullptr;
    const Vec2 point(Camera::Main()->ScreenToWorld(screen));
    const auto tapped = RaycastOutput::OnClick<Component>(point);
    return tapped ? Ref<SceneObject>(tapped->object()) : nullptr;
  }

  // A thing, and where on the screen it can be touched.
  using Touchable = std::pair<Ref<SceneObject>, Vec2>;

  // What was not there at the last look; all, if that is nothing.
  std::vector<Touchable> WhatDrawsTheEye() {
    const std::vector<Touchable> inView = Touchables();
    std::vector<Touchable> fresh = inView;
    std::erase_if(fresh, [this](const Touchable& each) {
      return std::ranges::count(_seen, each.first, &Touchable::first) > 0;
    });
    _seen = inView;
    return fresh.empty() ? inView : fresh;
  }

  // Each thing in the view once, with a place where it is free.
  static std::vector<Touchable> Touchables() {
    constexpr int kColumns = 32, kRows = 18;
    std::vector<Touchable> things;
    for (int cell = 0; cell < kColumns * kRows; ++cell) {
      const Vec2 place =
          Vec2(cell % kColumns + 0.5f, cell / kColumns + 0.5f) / Vec2(kColumns, kRows);
      const auto thing = TouchedAt(place * Screen::Size());
      const auto isThat = [&](const auto& each) { return each.first == thing; };
      if (thing && std::ranges::none_of(things, isThat)) {
        things.emplace_back(thing, place * Screen::Size());
      }
    }
    return things;
  }

  // A patient is also carried to a door or the lift, if one is in view.
  void Touch(const Touchable& thing) {
    if (!thing.first) return Wait(1);
    PressAt(thing.second);
    const Box view = Camera::Main()->view();
    std::vector<Vec2> places;
    for (const auto& door : FindAllInScenes<DoorInputManager>()) {
      places.emplace_back(door->transform().position());
    }
    for (const auto& lift : FindAllInScenes<HospitalHall::Lift>()) {
      places.emplace_back(lift->transform().position());
    }
    std::erase_if(places, [&](Vec2 place) { return !view.Contains(place); });
    if (thing.first->Get<PatientInputManager>() && !places.empty()) MoveTo(RandomOne(places));
    Lift();
  }

  std::vector<Touchable> _seen;  // at the last look
};

template <class Child>
void PlayForTwoHours() {
  Random::Seed(NumberFromEnvironment("HANDS_SEED", 1));
  Child child;
  try {
    child.Play();
  } catch (const Over&) {
  }
  child.diary.Print();
}

TEST(Figures, DISABLED_OfAChildThatKnowsTheHall) { PlayForTwoHours<KnowingChild>(); }
TEST(Figures, DISABLED_OfAChildThatTouchesWhatItSees) { PlayForTwoHours<TouchingChild>(); }

}  // namespace
}  // namespace Tavimor::WholeGame
