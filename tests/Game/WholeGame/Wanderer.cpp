#include "tests/Game/WholeGame/Wanderer.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/WholeGame/Steps.h"

namespace Tavimor::WholeGame {

using namespace HospitalHall;
using Extensions::RandomOne;

namespace {

constexpr double kNever = std::numeric_limits<double>::infinity();
constexpr float kPatience = 50;  // seconds after which it has had enough of a room, at most

bool Chance(float share) { return Random::Value() < share; }

float AfterTheFirstRun(float leavesEarly) {
  Store::SetInt(Constants::tutorial, 0);
  Store::SetInt(Constants::firstTimeInHall, 1);
  return leavesEarly;
}

}  // namespace

std::string Wanderer::Outing::Told() const {
  std::string told = "from " + from;
  if (patient != Character::None)
    told += Join(" with ", EnumName(patient), " (", EnumName(need), ")");
  for (const std::string& room : rooms) told += " > " + room;
  if (isLeftEarly) told += isDone ? ", left after the last step" : ", left in the middle";
  return told;
}

Wanderer::Wanderer(float leavesEarly)
    : _leavesEarly(AfterTheFirstRun(leavesEarly)), _hasEnoughAt(kNever) {
  PressPlay();
}

void Wanderer::AfterFrame() {
  Walk::AfterFrame();
  if (!_outing.rooms.empty() && Here() == _outing.rooms.back()) {
    _outing.lastNeed = NeedController::GetNeed(_outing.patient);
  }
  if (Time::RealNow() < _hasEnoughAt) return;
  _hasEnoughAt = kNever;
  throw HadEnough();
}

void Wanderer::GoOut() {
  static const std::vector<bool (Wanderer::*)()> kWays{
      &Wanderer::ByCloud, &Wanderer::ByCloud, &Wanderer::ByCloud,
      &Wanderer::ByDoor,  &Wanderer::ByDoor,  &Wanderer::ByLift,
      &Wanderer::ByLift,  &Wanderer::ToAGame, &Wanderer::ToTheMainMenu};
  _outing = {Here()};
  // The result of a cured patient will soon cover the hall.
  if (Here() == kGroundFloor && NeedController::lastTreatCharacter() != Character::None) {
    ToTheMainMenu();
  }
  while (Has("LiftBoard") && !(this->*RandomOne(kWays))()) continue;
  while (!Has("LiftBoard")) GoOn();
}

// --- Out of the hall ---

std::vector<std::string> Wanderer::Standing(bool withButton) const {
  std::vector<std::string> names;
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    const PatientInputManager& input = patient->patientInputManager();
    if (patient->live() && input.touchable() && input.place() == PatientPosition::OnFloor &&
        (!withButton || patient->cloud->buttonArea())) {
      names.push_back(patient->name());
    }
  }
  return names;
}

void Wanderer::TakeAlong(const std::string& patient) {
  _outing.patient = The<Patient>(patient).character();
  _outing.need = NeedController::GetNeed(_outing.patient);
}

bool Wanderer::ByCloud() {
  const std::string patient = RandomOne(Standing(true));
  if (patient.empty()) return false;
  const std::string button = patient + "/Thought/Cloud/Bubble/PlayButton";
  ScrollTo(patient);
  WaitUntilUncovered(button);
  TakeAlong(patient);
  Enter(button);
  return true;
}

bool Wanderer::ByDoor() {
  std::string patient = RandomOne(Standing(false));
  if (patient.empty() || Chance(0.3f)) patient = TakeFromTheRow();
  const Need need = NeedController::GetNeed(The<Patient>(patient).character());
  Ref<Door> door = DoorsHospitalHallHolder::GetDoorOf(NeedsToScene::GetScene(need));
  // Who needs a medicine would be cured by any, and so by a room that prescribes another.
  const bool takesAny = std::ranges::count(NeedController::pharmacyNeeds(), need) > 0;
  if (takesAny && !door) return false;
  if (!door || (!takesAny && Chance(0.2f))) {
    door = RandomOne(DoorsHospitalHallHolder::doorsOnTheFloor());
  }
  TakeAlong(patient);
  SendThrough(patient, *door);
  return true;
}

bool Wanderer::ByLift() {
  std::string floor = RandomOne(Extensions::Except<std::string>(
      {kGroundFloor, kFirstFloor, kSecondFloor, kThirdFloor}, Here()));
  const std::string patient = RandomOne(Standing(false));
  if (!patient.empty() && Chance(0.7f)) {
    TakeAlong(patient);
    for (const auto& [its, needs] : NeedController::floorNeedsContainers) {
      if (std::ranges::count(needs, _outing.need) && EnumName(its) != Here()) floor = EnumName(its);
    }
    CarryTo(patient, "Cabin");
  }
  RideTo(floor);
  return true;
}

bool Wanderer::ToAGame() {
  static const std::map<std::string, const char*> kGames{{kGroundFloor, "Television"},
                                                         {kFirstFloor, "Microscope"},
                                                         {kSecondFloor, "MedicineCupboard"},
                                                         {kThirdFloor, "Lungs"}};
  if (Here() == kThirdFloor && Chance(0.5f)) {
    ScrollTo("DentistToys");
    Enter(RandomOne(Thing("DentistToys").children())->name());
  } else {
    OpenGameAt(kGames.at(Here()));
  }
  return true;
}

bool Wanderer::ToTheMainMenu() {
  GoToTheMainMenu();
  return true;
}

// --- Elsewhere ---

void Wanderer::GoOn() {
  const std::string here = Here();
  if (here == "MainMenu") return PressPlay();
  if (here == "PlayroomGeneral") return ChooseAGame();
  if (here == "GeneralAmbulance") return ChooseOnTheMap();
  if (here.ends_with("General")) return ChooseAMishap();
  BeInRoom();
}

void Wanderer::ComeIn() {
  _outing.rooms.push_back(Here());
  _outing.needThere = _outing.lastNeed = NeedController::GetNeed(_outing.patient);
  _outing.isDone = _outing.isLeftEarly = false;
}

void Wanderer::ChooseAGame() {
  ComeIn();
  Enter(Chance(0.5f) ? "Exit"
                     : RandomOne<std::string>({"Colouring", "DressUp", "Skeleton", "Washing",
                                               "Sorting", "Cards", "Bubbles"}));
}

void Wanderer::ChooseOnTheMap() {
  ComeIn();
  if (Chance(0.4f)) return Enter("Home");
  if (Chance(0.5f)) {
    return OpenAtTheGarage(RandomOne<std::string>({"Tyres", "Medicines", "Drive"}));
  }
  const auto place =
      RandomOne<std::string>({"Hike", "Beach", "DormitoryArea", "ShoppingMall", "SkiResort"});
  Ambulance::LookAtPlace(*this, place);
  // The first tap may buy it, if there are coins enough.
  for (int tap = 0; tap < 2 && Here() == "GeneralAmbulance"; ++tap) {
    Tap(place);
    Wait(2);
  }
}

void Wanderer::ChooseAMishap() {
  const std::string overview = Here();
  ComeIn();
  std::vector<std::string> mishaps;
  for (const auto& [treatment, tools] : Ambulance::kTreatments) {
    if (Has(treatment)) mishaps.push_back(treatment);
  }
  Wait(1);
  if (!mishaps.empty() && Chance(0.7f)) {
    Tap(RandomOne(mishaps));
    Wait(3);
    if (Here() != overview) return;
  }
  Enter("Back");
}

void Wanderer::BeInRoom() {
  const std::string room = Here();
  ComeIn();
  const bool leaves = Chance(_leavesEarly);
  if (leaves) _hasEnoughAt = Time::RealNow() + Random::Range(0.0f, kPatience);
  try {
    StepsOf(room)(*this);
    _outing.isDone = true;
  } catch (const HadEnough&) {
    Lift();
  }
  _hasEnoughAt = kNever;
  _outing.isLeftEarly = leaves && LeaveByTheHouse();
  if (!_outing.isLeftEarly) FinishRoom(room);
}

bool Wanderer::Answers(const std::string& button) const {
  return Has(button) && Fingers::ObjectAt(ScreenPoint(button)) == All(button).front();
}

bool Wanderer::LeaveByTheHouse() {
  const std::string room = _outing.rooms.back();
  WaitFor("a way out", [&] { return IsOver(*this, room) || Answers("PauseButton"); });
  if (IsOver(*this, room)) return false;
  Chance(0.5f) ? Tap("PauseButton") : Press(Key::Escape);
  Wait(0.5f);
  if (!Answers("Leave")) return false;
  if (WayOut::underWay()) {  // the room leads on already
    Tap("GoOn");
    return false;
  }
  Enter("Leave");
  return true;
}

}  // namespace Tavimor::WholeGame
