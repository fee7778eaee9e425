#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/Invitation.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void LiftButton::SetNextFloor(Scenes scene) {
  _nextScene = scene;
  OnButtonDown();
}

void LiftButton::OnButtonDown() {
  if (!isInteractive) return;
  LiftDoor::Close();
  if (_nextScene == Scenes::None || !Departure::Begin()) return;
  const Ref<PatientInputManager> passenger = Lift::s_instance->GetPatient();
  NeedController::ClearAllNeed(passenger ? passenger->character() : Character::None);
  if (passenger) {
    HospitalHallLoader::SaveCharacterIn(passenger->character(),
                                        HospitalHallLoader::HospitalPlace::Lift);
    passenger->Get<Patient>()->StayInLift();
  }
  OnMoveToAnotherFloor();
  OnSwitchFloor(_nextScene);
  After(Seconds(0.2f), {this, [floor = _nextScene] { Departure::Finish(floor); }});
}

void LiftFloorButton::OnStarted() {
  if (JXT::SceneLoader::GetCurrentScene() != Scenes::HospitalHallCutScene) SetEnableButtonSprite();
  if (isSameFloor()) SetEnabled(false);  // a finger beside the right button holds none
}

void LiftFloorButton::SetEnableButtonSprite() {
  if (!isSameFloor()) _spriteRenderer->SetPicture(_pressedSprite);
}

void LiftFloorButton::ChangeSprite() {
  _isPressed ? SetEnableButtonSprite() : SetDisableButoonSprite();
}

void LiftFloorButton::SetPanelVisible(bool visible) {
  if (_floorPanel && _floorPanel->active() != visible) Fade(*_floorPanel, visible);
}

void LiftFloorButton::OnPointerDown(PointerEvent& event) {
  HallButton::OnPointerDown(event);
  _passenger = Lift::s_instance->GetPatient();
}

void LiftFloorButton::OnClickLiftButton() {
  if (!isInteractive || isSameFloor()) return;
  Lift& lift = *Lift::s_instance;
  const bool hasLeft = _passenger && _passenger->place() == PatientPosition::OnFloor;
  if (hasLeft && _passenger->touchable() && !lift.isPatientInLift()) lift.ComeWith(*_passenger);
  AudioController::PlaySound("Click");
  OnClickStatic(this);
  OnClick(this);
}

void LiftButtonController::OnCreated() {
  _liftFloorButtons = GetAllInChildren<LiftFloorButton>(Inactive::Include);
  for (const auto& button : _liftFloorButtons)
    button->OnClick += {this, &LiftButtonController::DisablePanels};
}

void LiftButtonController::DisablePanels(Ref<LiftFloorButton> pressed) {
  _pianoPulse->StopPulsing(false);
  _liftButton->SetNextFloor(pressed->nextSceneFloor());
  if (!Lift::s_instance->isPatientInLift()) {
    Log("NO PATIENT");
    return OnNoPatient();
  }
  for (const auto& button : _liftFloorButtons) {
    button->SetPressedState(button == pressed);
    button->ChangeSprite();
  }
}

void LiftButtonController::OnFrame() {
  const Ref<LiftFloorButton> needed = NeededButton();
  for (const auto& button : _liftFloorButtons) button->SetPanelVisible(button == needed);
}

Ref<LiftFloorButton> LiftButtonController::NeededButton() const {
  const Ref<PatientInputManager> passenger = Lift::s_instance->GetPatient();
  const Box view = CameraContoller::s_instance->view();
  const float lift = Lift::s_instance->transform().position().x;
  const Ref<Patient> next = Invitation::WhoIsNext(view);
  Ref<LiftFloorButton> needed;
  float least = view.size().x;
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    const PatientInputManager& input = patient->patientInputManager();
    const float x = patient->transform().position().x;
    // Its button may be in view though it isn't.
    const bool isInView = patient == next || (x >= view.min.x && x <= view.max.x);
    if (input.place() == PatientPosition::OnBottomPanel || !isInView) continue;
    const bool goesHome = Patient::WaitsInLift(patient->character());
    const Ref<LiftFloorButton> button = ButtonTo(
        goesHome ? Scenes::HospitalHallZeroFloor : NeedsToScene::GetScene(patient->cloud->need()));
    if (passenger == &input || (!passenger && input.isDrag())) return button;
    const float rank = goesHome ? -1 : patient == next ? 0 : std::abs(x - lift);
    if (button && !passenger && rank < least) {
      least = rank;
      needed = button;
    }
  }
  return needed;
}

Ref<LiftFloorButton> LiftButtonController::ButtonTo(Scenes goal) const {
  for (const auto& button : _liftFloorButtons) {
    const bool leadsThere = goal == button->nextSceneFloor() || button->LeadsTo(goal);
    if (leadsThere && !button->isSameFloor()) return button;
  }
  return nullptr;
}

Ref<LiftFloorButton> LiftButtonController::GetTargetButton() const {
  const Ref<PatientInputManager> passenger = Lift::s_instance->GetPatient();
  if (!passenger) return nullptr;
  return ButtonTo(NeedsToScene::GetScene(NeedController::GetNeed(passenger->character())));
}

void LiftButtonFingerHelper::OnCreated() {
  Lift::OnPatientEnterLift += {this, &LiftButtonFingerHelper::EnableFinger};
  Lift::OnPatientExitLift += {this, &LiftButtonFingerHelper::DisableFinger};
  LiftButton::OnMoveToAnotherFloor += {this, &LiftButtonFingerHelper::DisableFinger};
}

void LiftButtonFingerHelper::EnableFinger() {
  DisableFinger();
  _fingerCoroutine = StartRoutine(Hint());
}

void LiftButtonFingerHelper::DisableFinger() {
  _fingerCoroutine.Stop();
  _finger->Hide();
  TaskLine::Withdraw("qm_hosp-106");
}

Routine LiftButtonFingerHelper::Hint() {
  constexpr float kLeftAlone = 15;  // seconds
  co_yield Seconds(5);
  while (true) {
    if (const auto button = Get<LiftButtonController>()->GetTargetButton()) {
      _finger->transform().SetPosition(button->lampPosition());
      CameraContoller::s_instance->BringBackTo(button->lampPosition());
      _finger->ShowThenHide(FingerAnimation::Tap, 2);
      // It may not have gone yet.
      TaskLine::HandCame(EnumName(FingerAnimation::Tap), &_finger->object());
    } else {
      TaskLine::Withdraw("qm_hosp-106");  // left alone, the passenger goes before it is said again
      const auto passenger = Lift::s_instance->GetPatient();
      if (passenger && Attention::Untouched() > kLeftAlone) {
        passenger->Get<Patient>()->ComeOutOfLift();
        co_return;
      }
    }
    co_yield Seconds(2);
  }
}

}  // namespace Tavimor::HospitalHall
