#include "Game/Scripts/HospitalHall/Telephone/Telephone.h"

#include "Game/Scripts/HospitalHall/Floor/Invitation.h"
#include "Game/Scripts/HospitalHall/Patient/Cloud.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/UI/TransitionMinigameButton.h"
#include "audio/AudioController.h"

namespace Tavimor::HospitalHall {

void Telephone::OnStarted() {
  _callPeriod = Random::Range(20.0f, 35.0f);
  Pimsy::OnPutPhone += {this, &Telephone::HangUp};
}

void Telephone::OnFrame() {
  if (_isActivate) return;
  _timer += Time::Delta();
  const bool mustWait = Invitation::isComing() || PatientCloudButton::isPointedAt() ||
                        TransitionMinigameButton::isPointedAt() ||
                        NeedController::lastTreatCharacter() != Character::None;
  if (_timer >= _callPeriod && isInteractive && !mustWait) ActivatePhone();
}

void Telephone::ActivatePhone() {
  _isActivate = true;
  _callPeriod = Random::Range(10.0f, 60.0f);
  _animator->SetBool("Call", true);
  _playPhoneRing = StartRoutine(PlayPhoneRing());
  After(Seconds(6), {this, [this] {
                       DisableCall();
                       HangUp();
                     }});
}

Routine Telephone::PlayPhoneRing() {
  while (true) {
    _phoneRing = AudioController::PlaySound("phone");
    co_yield Seconds(0.26f);
    if (_phoneRing) _phoneRing.Stop(0.05f);
    co_yield Seconds(0.85f);
  }
}

void Telephone::OnTapped(Vec2) {
  if (!isInteractive || !_playPhoneRing) return;
  DisableCall();
  OnClick();
}

void Telephone::DisableCall() {
  _playPhoneRing.Stop();
  if (_phoneRing) _phoneRing.Stop();
  _animator->SetBool("Call", false);
}

void Telephone::HangUp() {
  _isActivate = false;
  _timer = 0;
}

void Pimsy::OnStarted() {
  _startPoint = transform().position();
  Telephone::OnClick += {this, [this] { StartRoutine(TakeCall()); }};
}

Routine Pimsy::TakeCall() {
  Animator& animator = *Get<Animator>();
  animator.SetBool("Walk", true);
  co_yield MoveTo(transform(), _telephonePoint->position(), 0.5f);
  animator.SetBool("Walk", false);
  animator.SetTrigger("Call");
  co_yield Seconds(1);
  AudioController::PlayVoice("qm_hosp-6");
  co_yield Seconds(4.5f);  // she hangs up when all is said

  OnPutPhone();
  DisableHeadset();
  animator.SetBool("WalkBack", true);
  co_yield MoveTo(transform(), _startPoint, 0.5f);
  animator.SetBool("WalkBack", false);
}

}  // namespace Tavimor::HospitalHall
