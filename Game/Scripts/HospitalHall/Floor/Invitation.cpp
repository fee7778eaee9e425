#include "Game/Scripts/HospitalHall/Floor/Invitation.h"

#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Floor/NewWay.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/HospitalHall/Telephone/Telephone.h"
#include "Game/Scripts/TaskLine.h"
#include "Game/Scripts/UI/TransitionMinigameButton.h"

namespace Tavimor::HospitalHall {
namespace {

constexpr const char* kInvitation = "hall-help";
constexpr float kPause = 1.5f;  // seconds
constexpr float kPointing = 5;

}  // namespace

void Invitation::OnFrame() {
  const Ref<Patient> patient = WhoWaits();
  const bool wasSaid = std::exchange(_isSaid, AudioController::IsSoundPlaying(kInvitation));
  if (patient && _isSaid && !wasSaid) patient->PointAtButton(kPointing);
  _isComing = !_isDue && (patient || SomebodyComes());
  if (!patient) {
    _calm = 0;
    if (std::exchange(_isDue, false)) TaskLine::Withdraw(kInvitation);
    return;
  }
  if (_isDue) return;
  const bool disturbs =
      Fingers::Count() > 0 || AudioController::GetGroup(StreamGroup::VOICE)->IsSoundPlayingAny();
  _calm = disturbs ? 0 : _calm + Time::Delta();
  if (_calm < kPause) return;
  _isDue = true;
  if (std::exchange(_hasAsked, true)) {
    TaskLine::Expect(kInvitation);
  } else {
    AudioController::PlayVoice("hall-help");
  }
}

bool Invitation::SomebodyComes() {
  return std::ranges::any_of(CharacterHolder::s_instance->All<PatientInputManager>(),
                             [](auto& patient) { return patient->live() && patient->isBusy; });
}

Ref<Patient> Invitation::WhoWaits() {
  if (GlobalSceneInteractionController::isGlobalLockInteractive() ||
      CharacterBottomPanel::isShow() || NewWay::isPointing() ||
      TransitionMinigameButton::isPointedAt() || Telephone::isRinging()) {
    return nullptr;
  }
  const Box view = CameraContoller::s_instance->view();
  // Who has just come with the child stands before the lift.
  const auto rank = [](const Patient& patient) {
    const float lift = Lift::s_instance->transform().position().x;
    return patient.IsPointedAt() ? 0 : std::abs(patient.transform().position().x - lift);
  };
  Ref<Patient> waiting;
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    const PatientInputManager& input = patient->patientInputManager();
    const PatientPosition place = input.place();
    if (!patient->object().activeInScene() || place == PatientPosition::OnBottomPanel ||
        Patient::WaitsInLift(patient->character())) {
      continue;
    }
    if (input.isBusy || place == PatientPosition::InLift || place == PatientPosition::InDoor)
      return nullptr;
    const auto button = patient->cloud->buttonArea();
    const bool isSeen = button && view.Contains(button->center());
    if (isSeen && (!waiting || rank(*patient) < rank(*waiting))) waiting = patient;
  }
  return waiting;
}

}  // namespace Tavimor::HospitalHall
