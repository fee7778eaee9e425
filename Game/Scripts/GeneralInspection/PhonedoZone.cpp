#include "Game/Scripts/GeneralInspection/PhonedoZone.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/GeneralInspection/MonitorController.h"
#include "Game/Scripts/GeneralInspection/Phonendoscope.h"
#include "audio/AudioController.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::GeneralInspection {

// --- PhonedoParticle ---

void PhonedoParticle::Play() {
  Get<Particles>()->Play();
  FadeIn(*_mark);
  StartRoutine(Stop());
}

Routine PhonedoParticle::Stop() {
  co_yield Seconds(1);
  Get<Particles>()->Stop();
}

// --- PhonedoZone ---

void PhonedoZone::OnEnabled() {
  _pulse = Sequence(this)
               .Pause(2)
               .Then(Bounce(transform(), 0.8f, 0.5f))
               .Loops(kEndless, Loop::BackAndForth);
}

void PhonedoZone::OnTouchBegan(Collider& other) {
  if (_inspectionSound) {
    _inspectionSound.Pause(false);
  } else if (other.Get<Phonendoscope>()) {
    _inspectionSound = AudioController::PlaySound("ListeningTheLungs");
  }
}

void PhonedoZone::OnTouching(Collider& other) {
  constexpr int kStepsToFill = 100;
  if (isProgressComplete || !other.Get<Phonendoscope>()) return;
  isProgressComplete = ++_steps > kStepsToFill;
  if (!isProgressComplete) {
    return phonendoZoneSlider->SetValue(static_cast<float>(_steps) / kStepsToFill);
  }
  _boom->Play();
  AudioController::PlaySound("Stars");
  OnCompletePhonedoZoneProgress();
}

void PhonedoZone::OnTouchEnded(Collider&) {
  if (_inspectionSound) _inspectionSound.Pause(true);
}

// --- PhonedoZoneController ---

void PhonedoZoneController::OnEnabled() {
  Hear(PhonedoZone::OnCompletePhonedoZoneProgress,
       {this, &PhonedoZoneController::EnableNextPhonedoZone});
  Hear(PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick,
       {this, [this] { _slider->MoveDown(); }});
  Hear(MonitorController::OnMonitorEnabled, {this, &PhonedoZoneController::EnableFirstZone});
}

void PhonedoZoneController::EnableNextPhonedoZone() {
  FadeOut(phonedoZones[countOfPassedZones]->object());
  if (countOfPassedZones + 1 < phonedoZones.size()) {
    _slider->SetValue(0);
    FadeIn(phonedoZones[++countOfPassedZones]->object());
    return;
  }
  OnGetRezultsPhonedoProcess(std::exchange(_isGood, !_isGood));
  OnCompletePhonedoProcess();
  _slider->MoveUp();
}

}  // namespace Tavimor::GeneralInspection
