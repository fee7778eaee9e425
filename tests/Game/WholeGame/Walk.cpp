#include "tests/Game/WholeGame/Walk.h"

#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/CutScene/TutorialPlay.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {

using namespace HospitalHall;

namespace {

constexpr float kFade = 0.6f;  // seconds until a new scene takes touches
constexpr float kInView = 4;   // units from the middle of the view

float FromTheMiddle(Vec2 place) { return place.x - HallPlay::CameraX(); }

std::vector<PlayingSound> Effects() {
  return AudioController::GetGroup(JXT::StreamGroup::FX)->GetAllPlaying();
}

}  // namespace

Walk::Walk() : RoomPlay("InitScene", Character::None) {
  OnTrouble = [](const std::string& what) { throw std::runtime_error(Join(Here(), ": ", what)); };
  Scene::Unloaded() += {&_listener, [this](std::string scene) { _scenesLeft.insert(scene); }};
  SceneSwitcher::SceneSwitched += {&_listener, [this] { ListenToTheEnd(); }};
}

std::string Walk::Chosen() { return HallPlay::Chosen(); }

// --- The main menu ---

void Walk::PressPlay() {
  WaitForScene("MainMenu");
  Wait(1);
  Enter("Play");
}

void Walk::BeginWithTheTutorial() {
  PressPlay();
  CutScene::PlayThroughTutorial(*this);
  WaitUntilTheHallIsFree();
}

void Walk::GoToTheMainMenu() {
  Tap("PauseButton");
  Wait(1);
  Tap("Leave");
  WaitForScene("MainMenu");
}

// --- The hall ---

void Walk::WaitUntilTheHallIsFree() {
  Wait(2);  // the lift or a door opens, and a gift may come
  WaitFor("the hall", [] { return !GlobalSceneInteractionController::isGlobalLockInteractive(); });
}

void Walk::WaitUntilUncovered(const std::string& thing) {
  WaitFor(thing + " to be uncovered", [&] {
    const auto under = Fingers::ObjectAt(ScreenPoint(thing));
    return !under || under->name() != "Walker";
  });
}

void Walk::RideTo(const std::string& floor) {
  if (Here() == floor) return;
  const std::string button = floor.substr(std::strlen("HospitalHall")) + "Button";
  ScrollTo(button);
  Enter(button);
}

void Walk::ScrollTo(const std::string& thing) {
  for (int swipe = 0; swipe < 10; ++swipe) {
    const float way = FromTheMiddle(PlaceOf(thing));
    if (std::abs(way) < kInView) return;
    const Vec2 wall(HallPlay::CameraX(), 4.4f);
    Drag(wall, wall - Vec2(std::clamp(way, -6.0f, 6.0f), 0));
    Wait(1.1f);
  }
}

void Walk::CarryTo(const std::string& name, const std::string& place) {
  ScrollTo(name);
  WaitUntilUncovered(name);
  Press(name);
  if (const float way = FromTheMiddle(PlaceOf(place)); std::abs(way) > kInView) {
    MoveTo(Vec2(HallPlay::CameraX() + std::copysign(7.5f, way), -4));
    WaitFor(place + " to come into view",
            [&] { return std::abs(FromTheMiddle(PlaceOf(place))) < kInView; });
    MoveTo(Vec2(HallPlay::CameraX(), -4), kFrame);
  }
  MoveTo(place);
  // The doctor or the nurse may be passing through that door.
  WaitFor(place + " to take " + name, [&] {
    const PatientPosition over = The<PatientState>(name).patientPlace();
    return over == PatientPosition::InDoor || over == PatientPosition::InLift;
  });
  Lift();
  Wait(1);
}

std::string Walk::TakeFromTheRow() {
  WaitFor("the row's button to answer",  // the next patient may be coming in
          [this] { return The<ShowPanelButton>("RowButton").isInteractive; });
  Tap("RowButton");
  Wait(0.6f);
  for (const auto& patient : CharacterHolder::s_instance->All<PatientInputManager>()) {
    if (patient->place() != PatientPosition::OnBottomPanel) continue;
    if (std::abs(FromTheMiddle(patient->transform().position())) > kInView) continue;
    Drag(patient->object(), Vec2(HallPlay::CameraX(), -4.5f));
    Wait(1.5f);
    return patient->name();
  }
  throw std::runtime_error("nobody is seen in the row of " + Here());
}

void Walk::SendThrough(const std::string& name, const Door& door) {
  const std::string floor = Here();
  CarryTo(name, door.name() + "/DropArea");
  WaitToLeave(floor);
  EXPECT_EQ(Chosen(), name);
}

void Walk::OpenGameAt(const std::string& thing) {
  ScrollTo(thing);
  Tap(MiddleOf(thing) + Vec2(0, 0.6f));
  Wait(1);
  Enter(thing + "/GameButton");
}

void Walk::OpenAtTheGarage(const std::string& thing) {
  Ambulance::LookAtPlace(*this, thing);
  Tap(thing);
  Wait(1);
  Enter(thing + "/Go");
}

// --- Rooms ---

void Walk::WaitToLeave(const std::string& scene) {
  WaitFor("the next scene", [&] { return Here() != scene; });
  Has("LiftBoard") ? WaitUntilTheHallIsFree() : Wait(kFade);
  if (Here() == "RateMeScene") AnswerTheQuestionForStars();
}

// Each time in another way, and last with the answer after which it is not asked again.
void Walk::AnswerTheQuestionForStars() {
  const std::vector<std::vector<const char*>> answers{{"Close"}, {"Star2", "Rate"}, {"Star5"}};
  for (const char* touch : answers.at(_questions++)) Tap(touch);
  WaitToLeave("RateMeScene");
}

void Walk::Enter(const std::string& entrance) {
  const std::string scene = Here();
  Tap(entrance);
  WaitToLeave(scene);
}

void Walk::AfterFrame() {
  RoomPlay::AfterFrame();
  for (const PlayingSound& sound : Effects()) {
    if (sound.Clip()->name() != "Button - Click") _lastSound = Time::RealNow();
  }
}

// A room ends with a sound, and none goes on but the steps of who walks out.
void Walk::ListenToTheEnd() const {
  if (Here() != _playing) return;
  EXPECT_LT(Time::RealNow() - _lastSound, 5) << "The end of " << _playing << " is silent";
  for (const PlayingSound& sound : Effects()) {
    const std::string& name = sound.Clip()->name();
    EXPECT_FALSE(sound.Loop() && !name.ends_with("Steps"))
        << name << " goes on at the end of " << _playing;
  }
}

void Walk::PlayRoom() {
  const std::string room = _playing = Here();
  SCOPED_TRACE(Join(Chosen(), " in ", room));
  StepsOf(room)(*this);
  FinishRoom(room);
}

void Walk::FinishRoom(const std::string& room) {
  WaitFor("the room's end", [&] { return IsOver(*this, room); });
  if (Here() == room) LeaveByFinalPanel();
  WaitToLeave(room);
}

void Walk::PlayRoomsUntilTheHall() {
  for (int rooms = 0; !Has("LiftBoard"); ++rooms) {
    if (rooms == 10) throw std::runtime_error("the rooms lead in a circle through " + Here());
    PlayRoom();
  }
}

}  // namespace Tavimor::WholeGame
