#include "Game/Scripts/HospitalHall/Discharge/Pill.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

namespace {
constexpr const char* kVoice = "give-medicine";
}  // namespace

void Pill::StartPulsing() {
  SetInteractiveTrue();
  Attention::Take(Attention::kUntilGivenBack, {this, [] {}});
  StartPrompt(*this);
  _startScale = _startCustomScale.z >= 0 ? _startCustomScale : transform().localScale();
  transform().SetLocalScale(_startScale);
  _sequence =
      Pulse(transform(), Vec2(_startScale), _strength, _duration).Delay(_startDelay + _delay);
}

void Pill::Stop() {
  StopShowPrompt();
  Attention::GiveBack(*this);
  _sequence.Kill();
  TaskLine::Withdraw(kVoice);
  _isOffered = false;
}

void Pill::HandCame() {
  CameraContoller::s_instance->BringBackTo(transform().position());
  if (!Attention::IsCalm()) return;
  if (std::exchange(_isOffered, true)) return TaskLine::Remind(kVoice);
  AudioController::PlayVoice(kVoice);
}

void Pill::OnDisabled() { Stop(); }

void Pill::Take() {
  if (!isInteractive || !_sequence) return;
  AudioController::PlaySound("Click");
  Stop();
  transform().SetLocalScale(_startScale);
}

ReceptionPillsSO Pill::SettingsFor(Character patient) const {
  for (const Character wanted : {patient, Character::None}) {
    const auto found =
        std::ranges::find(_positionSettings, wanted, &ReceptionPillsSO::_characterType);
    if (found != _positionSettings.end()) return *found;
  }
  return {};
}

void PharmacyPaperHospitalHall::OnCreated() {
  Patient::OnWalkForPaper += {this, [this] { _paper->object().SetActive(true); }};
  Patient::OnGivePaper += {this, [this](Ref<Patient> patient) { StartRoutine(Give(patient)); }};
}

Routine PharmacyPaperHospitalHall::Give(Ref<Patient> patient) {
  const Ref<Transform> hand = HandSpriteRendererAccordance::GetHand(*patient);
  Transform& paper = _paper->transform();
  Bounce(paper, Vec3(0.4f, 0.4f, 1), 0.25f);
  co_yield MoveTo(paper, hand->position(), 0.5f);
  paper.SetParent(*hand);
  paper.SetLocalPosition(Vec3(0));
  _paper->SetOrder(HandSpriteRendererAccordance::GetSRHand(*patient)->order() + 3);
  co_yield patient->WalkToLift();
}

}  // namespace Tavimor::HospitalHall
