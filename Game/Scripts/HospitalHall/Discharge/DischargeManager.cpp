#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Gaze.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"
#include "Game/Scripts/LastWord.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::HospitalHall {
namespace {

// It touches something, or looks after whom it has put into a doorway.
bool ChildIsBusy() {
  const bool touches = Fingers::AtPlay() && Fingers::Phase() != FingerPhase::Ended;
  return touches || std::ranges::any_of(CharacterHolder::s_instance->All<PatientInputManager>(),
                                        [](const auto& patient) {
                                          return patient->place() == PatientPosition::InDoor;
                                        });
}

bool IsInView(const Transform& thing) {
  constexpr float kMargin = 2;
  const Box view = CameraContoller::s_instance->view();
  return std::abs(thing.position().x - view.center().x) < view.size().x / 2 - kMargin;
}

void MoveCameraTo(Vec3 point) {
  CameraContoller& camera = *CameraContoller::s_instance;
  if (camera.isInteractive && !CharacterBottomPanel::isShow()) camera.MoveTo(point);
}

}  // namespace

void DischargeManager::OnCreated() {
  s_instsnce = this;
  NeedController::TakeUpCure();
}

void DischargeManager::Construct(const std::vector<Ref<Patient>>& patients) {
  for (const auto& patient : patients) {
    patient->OnStartDischarging += {this, &DischargeManager::DisableInteractive};
    patient->OnDischarge += {this, &DischargeManager::HospitalDischarge};
  }
}

void DischargeManager::DisableInteractive() {
  _countOfIllPatientText->SetText("0");
  _tv->SetInteractiveFalse();
  _isWatingToClearCharacter = _isToRejoice = true;
  OnComeNewPatient();
}

void DischargeManager::OnResultTreatmentButtonClick() {
  if (_healthyPatient) StartRoutine(GoHome(std::exchange(_healthyPatient, nullptr)));
}

// The child may have come out of a door at the other end of the floor. What it carries there stays
// in view, for a while what it has let go, and whom it has put into a doorway.
Routine DischargeManager::ShowDesk() {
  while (ChildIsBusy()) {
    co_yield Until([] { return !ChildIsBusy(); });
    co_yield Seconds(3);
  }
  if (!_isWatingToClearCharacter) co_return;  // it has gone home meanwhile
  if (!IsInView(*_receptionTable)) MoveCameraTo(_receptionTable->position());
}

Routine DischargeManager::GoHome(Ref<Patient> patient) {
  StartRoutine(ShowDesk());
  CharacterAnimatorController& animator = patient->animator();
  ShowJoy(animator, AnimatorParameters::Joi);
  co_yield Seconds(LastWord::kJingle);
  co_yield Until([] { return Attention::Silent() > 0; });  // the child may have gone on
  PatientVoice::Of(patient->object()).Thank();
  co_yield Until([&animator] { return animator.parameter() != AnimatorParameters::Joi; });
  _isToRejoice = false;

  const auto holder = std::ranges::find(_recipes, NeedController::recipe, &RecipeHolder::_recipe);
  if (holder == _recipes.end()) {
    co_yield WalkOut(patient);
  } else {
    co_yield LeaveWith(holder->_recipeGameObject, patient);
  }
  if (!CallNextFromLift()) OnExitNewPatient();
}

bool DischargeManager::CallNextFromLift() {
  if (Departure::underWay()) return false;
  NeedController::TakeUpCure();
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    if (NeedController::IsCured(patient->character())) patient->MoveUpInLift();
  }
  if (NeedController::lastTreatCharacter() == Character::None) return false;
  if (!ChildIsBusy() && IsInView(*_doorExitPoint)) MoveCameraTo(_receptionPoint->position());
  return true;
}

// In the end the receptionist has another one, should the next patient need it too.
Routine DischargeManager::LeaveWith(Ref<Pill> medicine, Ref<Patient> patient) {
  Transform& thing = medicine->transform();
  const Ref<Transform> herPaw = thing.parent();
  const Vec3 scale = thing.localScale();
  co_yield LayOnDesk(medicine);
  patient->cloud->Activate(NeedController::recipe);
  medicine->StartPulsing();
  co_yield Until([&medicine] { return !medicine->isPulsing(); });
  co_yield PutIntoPaw(medicine, patient);
  co_yield WalkOut(patient);
  medicine->object().SetActive(false);
  thing.SetParent(*herPaw);
  thing.SetLocalPosition(Vec3(0));
  thing.SetLocalAngles(Vec3(0));
  thing.SetLocalScale(scale);
}

Routine DischargeManager::LayOnDesk(Ref<Pill> medicine) {
  Transform& thing = medicine->transform();
  StartRoutine(ShowDesk());
  _pimsyReception->SetTrigger("TakePill");
  co_yield Seconds(0.1f);
  medicine->object().SetActive(true);
  LocalMoveTo(thing, Vec3(0), 0.2f);
  co_yield Seconds(0.5f);
  thing.SetParent(*_receptionTable);
  TurnTo(thing, 0, 0.3f);
  medicine->Get<SortingGroup>()->SetOrder(6);
  AudioController::PlaySound("BowlMoveOnTable");
  co_yield LocalMoveTo(thing, Vec3(0, medicine->_offset, 0), 1);
}

Routine DischargeManager::PutIntoPaw(Ref<Pill> medicine, Ref<Patient> patient) {
  const Ref<Transform> paw = HandSpriteRendererAccordance::GetHand(*patient);
  const ReceptionPillsSO how = medicine->SettingsFor(patient->character());
  Transform& thing = medicine->transform();
  TurnTo(thing, how._rotation, 1);
  co_yield MoveTo(thing, paw->position(), 1);
  AudioController::PlaySound("Drop");
  FadeOut(patient->cloud->object());
  thing.SetParent(*paw);
  thing.SetLocalPosition(how._position);
  medicine->Get<SortingGroup>()->SetOrder(how._sortingOrder);
  co_yield Seconds(1);
}

// It passes before all who wait, and waves; so it does again in the doorway. The receptionist waves
// back, and all others look after it. The child sees all of that unless it is busy elsewhere.
Routine DischargeManager::WalkOut(Ref<Patient> patient) {
  constexpr float kSlowly = Patient::kWalkingSpeed / 2, kLastWave = 1.2f;
  if (!ChildIsBusy() && !IsInView(*_doorExitPoint)) MoveCameraTo(_exitPointCamera->position());
  patient->SetSortingLayer(PatientOrder::kGoingHome);
  patient->StartWalking();
  patient->Wave(true);
  const Ref<EyeCatcher> face = Pose::Find(patient->object(), "EyesPoint")->Add<EyeCatcher>();
  _pimsyReception->SetTrigger("Wave");
  co_yield patient->WalkAtSpeed(_exitPoint->position());
  _exitDoor->OpenDoor(true);
  const Tween toDoor = patient->WalkAtSpeed(_doorExitPoint->position(), kSlowly);
  patient->Wave(false);
  co_yield Seconds(toDoor.duration() - kLastWave);
  patient->Wave(true);
  co_yield toDoor;

  patient->SetSortingLayer(PatientOrder::kBackstage);
  _exitDoor->OpenDoor(false);
  NeedController::ForgetCure();
  _isWatingToClearCharacter = false;
  co_yield patient->WalkAtSpeed(_backstagePoint->position(), kSlowly);

  Destroy(*face);
  patient->Wave(false);
  patient->animator().SetAnimation(AnimatorParameters::Idle);
  patient->object().SetActive(false);
}

void DischargeManager::OnDisabled() {
  if (std::exchange(_isWatingToClearCharacter, false)) NeedController::ForgetCure();
}

}  // namespace Tavimor::HospitalHall
