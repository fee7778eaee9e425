#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"

#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Patient/Cloud.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/SceneLoader.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

namespace {
bool InTutorial() { return JXT::SceneLoader::GetCurrentScene() == Scenes::HospitalHallCutScene; }
}  // namespace

void ShowPanelButton::OnStarted() {
  _lowY = Get<RectTransform>()->anchoredPosition().y;
  for (const auto& patient : CharacterHolder::s_instance->All<PatientInputManager>()) {
    patient->OnRemoveFromCharacterHolder += {this, [this] { StartRoutine(HideOnceFree()); }};
  }
  CharacterBottomPanel& panel = *CharacterBottomPanel::s_instance;
  panel.OnCompleteMove += {this, &ShowPanelButton::MakeInteractive};
  panel.OnPanelIsBottom += {this, &ShowPanelButton::MakeInteractive};
  CameraContoller::OnStartMoveToLift += {this, &ShowPanelButton::SetInteractiveFalse};
  CameraContoller::OnCompleteMoveToLift += {this, &ShowPanelButton::SetInteractiveTrue};
  ClosingPanelArea::OnClick += {this, &ShowPanelButton::HidePanel};
}

void ShowPanelButton::MakeInteractive() {
  if (enabled()) InTutorial() ? OnStartTutorial() : SetInteractiveTrue();
}

void ShowPanelButton::OnPointerClick(PointerEvent&) {
  if (!isInteractive) return;
  OnClick();
  AudioController::PlaySound("Click");
  _isShowPanel ? HidePanel() : ShowPanel();
}

void ShowPanelButton::SetShown(bool shown) {
  constexpr float kSeconds = 0.4f;
  SetInteractiveFalse();
  _isShowPanel = shown;
  if (_arrow) LocalTurnTo(*_arrow, shown ? 180.0f : 0.0f, kSeconds);
  AnchoredMoveYTo(*Get<RectTransform>(), _lowY + (shown ? _rise : 0), kSeconds);
}

void ShowPanelButton::ShowPanel() {
  if (!isInteractive || _isShowPanel) return;
  SetShown(true);
  OnShowPanel();
  CharacterBottomPanel::s_instance->MoveTop();
}

void ShowPanelButton::HidePanel() {
  if (!isInteractive || !_isShowPanel) return;
  SetShown(false);
  OnHidePanel();
  CharacterBottomPanel::s_instance->MoveBottom();
  if (InTutorial()) SetEnabled(false);
}

Routine ShowPanelButton::HideOnceFree() {
  co_yield GlobalSceneInteractionController::Unlocked();
  HidePanel();
}

void ClosingPanelArea::OnStarted() {
  DisableCollider();
  ShowPanelButton::OnHidePanel += {this, &ClosingPanelArea::DisableCollider};
  CharacterBottomPanel::s_instance->OnCompleteMoveUp += {this, &ClosingPanelArea::EnableCollider};
}

bool ClosingPanelArea::OnTapped(Vec2 point) {
  // As the row goes, the hall glides off from under the finger, and with it the button that the
  // hand shows: the yellow one, or a floor's for who is in the lift.
  const bool leadsAway = std::ranges::any_of(Physics::At(point), [](const auto& collider) {
    const SceneObject& thing = collider->object();
    const auto floor = thing.Get<LiftFloorButton>();
    return thing.Get<PatientCloudButton>() ||
           (floor && !floor->isSameFloor() && Lift::s_instance->isPatientInLift());
  });
  if (leadsAway) return false;
  AudioController::PlaySound("Click");
  OnClick();
  return true;
}

}  // namespace Tavimor::HospitalHall
