#include "Game/Scripts/HospitalHall/Door/Door.h"

#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/Invitation.h"
#include "Game/Scripts/HospitalHall/Interaction/Sounds.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"

namespace Tavimor::HospitalHall {

void DoorBase::OpenDoor(bool open) {
  const auto animator = Get<Animator>();
  if (!animator || open == _isOpen) return;
  _isOpen = open;
  PlayUnlessSounding(open ? _openDoorSound : _closedDoorSound, "sfx_background_change");
  if (_shadowCharacter) _shadowCharacter->SetActive(!open);
  animator->ResetTrigger(open ? "Close" : "Open");
  animator->SetTrigger(open ? "Open" : "Close");
}

// --- The doorway ---

Door& DoorInputManager::door() const { return *GetInParents<Door>(); }

bool DoorInputManager::isOpen() const { return door().isOpen(); }

bool DoorInputManager::Admits() {
  if (!isInteractive || isPatientInside()) return false;
  door().OpenDoor(true);
  return true;
}

void DoorInputManager::SetPatient(PatientInputManager& patient) {
  _patientInputManager = patient;
  door().SwitchNextScene();
  OnStartTimerToSwitchScene(door().timeToSwitchScene());
}

void DoorInputManager::OnFrame() {
  if (!_patientInputManager || _patientInputManager->place() == PatientPosition::InDoor) return;
  _patientInputManager = nullptr;
  door().StopFinishScene();
  OnStopTimerToSwitchScene();
}

// --- The door ---

bool Door::LeadsBackFrom(Scenes scene) const {
  return scene != Scenes::None &&
         (scene == _nextScene || std::ranges::count(_nextScenes, scene) > 0);
}

void Door::Pass(Collider& other, bool comes) {
  if (other.Get<Patient>() && IsFree()) OpenDoor(comes);
}

bool Door::OnTapped(Vec2) {
  if (!IsFree()) return false;
  OpenCloseDoor();
  return true;
}

void Door::SwitchNextScene() {
  StopFinishScene();
  _finishScene = _doorInput->StartRoutine(Trip(_doorInput->patientInputManager()));
}

Routine Door::Trip(Ref<PatientInputManager> patient) {
  co_yield Seconds(0.2f);
  const Character who = patient->character();
  OpenDoor(true);
  Departure::Announce(who, RoomFor(who));
  co_yield Seconds(_timeToSwitchScene);
  Invitation::Accept(true);
  Departure::SendAnnounced(who, RoomFor(who));
}

void Door::FinishSceneImmediately() {
  const Ref<PatientInputManager> patient = _doorInput->patientInputManager();
  if (!patient) return;
  StopFinishScene();
  Departure::ToRoom(patient->character(), RoomFor(patient->character()));
}

void PharmacyDoor::OnStarted() {
  const Character selected = CharacterHolder::GetCharacterStatic();
  if (selected != Character::None) _nextScene = NeedController::GetPharmacyScene(selected);
}

Scenes PharmacyDoor::RoomFor(Character patient) const {
  const Need need = NeedController::GetNeed(patient);
  return std::ranges::count(NeedController::pharmacyNeeds(), need) ? NeedsToScene::GetScene(need)
                                                                   : _nextScene;
}

// --- The floor's doors ---

void DoorsHospitalHallHolder::OnCreated() {
  s_instanse = this;
  _doorsOnTheFloor = GetAllInChildren<Door>(Inactive::Include);
}

std::vector<Ref<Door>> DoorsHospitalHallHolder::doorsOnTheFloor() {
  return s_instanse ? s_instanse->_doorsOnTheFloor : std::vector<Ref<Door>>();
}

Ref<Door> DoorsHospitalHallHolder::GetDoorOf(Scenes room) {
  if (!s_instanse) return nullptr;
  for (const auto& door : s_instanse->_doorsOnTheFloor) {
    if (door->LeadsBackFrom(room)) return door;
  }
  return nullptr;
}

Ref<Door> DoorsHospitalHallHolder::GetDoorToEnterFrom() {
  return GetDoorOf(JXT::SceneLoader::GetPreviousScene());
}

Scenes DoorsHospitalHallSelector::GetFloorOf(Scenes room) {
  for (const Scenes floor : {Scenes::HospitalHallZeroFloor, Scenes::HospitalHallFirstFloor,
                             Scenes::HospitalHallSecondFloor, Scenes::HospitalHallThirdFloor}) {
    const std::string look = "Hall/" + EnumName(floor).substr(std::strlen("HospitalHall"));
    for (const auto& door : Template(look)->GetAllInChildren<Door>(Inactive::Include)) {
      if (door->LeadsBackFrom(room)) return floor;
    }
  }
  return Scenes::None;
}

// --- The timer ---

void Likeness::OnCreated() {
  Transform& likeness = Copy(*_original, &object()).transform();
  likeness.SetLocalPosition(Vec3(0));
  likeness.SetLocalScale(1);
}

void UIDepartmentTimer::OnCreated() {
  _door->OnStartTimerToSwitchScene += {this, &UIDepartmentTimer::ShowTimer};
  _door->OnStopTimerToSwitchScene += {this, &UIDepartmentTimer::StopTimer};
}

void UIDepartmentTimer::ShowTimer(float seconds) {
  StopTimer();
  SpriteRenderer& ring = *Get<SpriteRenderer>();
  _timerTween = Change(
      ring, [&ring] { return ring.hiddenTop(); },
      [&ring](float share) { ring.SetHiddenTop(share); }, 0.0f, seconds);
}

void UIDepartmentTimer::StopTimer() {
  _timerTween.Kill();
  Get<SpriteRenderer>()->SetHiddenTop(1);
}

}  // namespace Tavimor::HospitalHall
