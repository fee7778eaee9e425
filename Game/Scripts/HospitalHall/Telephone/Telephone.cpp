#include "Game/Scripts/HospitalHall/Telephone/Telephone.h"

#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::HospitalHall {

namespace {
constexpr float kRings = 6, kAfterALine = 3;  // seconds
}  // namespace

void Telephone::OnStarted() {
  _callPeriod = Random::Range(20.0f, 35.0f);
  Pimsy::OnPutPhone += {this, &Telephone::HangUp};
  Attention::OnInterrupted += {this, [this] {
                                 if (_playPhoneRing) HangUp();
                               }};
}

void Telephone::OnFrame() {
  _timer += Time::Delta();
  if (_isActivate) {
    Attention::Rung();
    if (_playPhoneRing && (_timer >= kRings || !isInteractive)) HangUp();
  } else if (_timer >= _callPeriod && isInteractive && Attention::Silent() >= kAfterALine &&
             !DischargeManager::IsToRejoice()) {
    ActivatePhone();
  }
}

void Telephone::ActivatePhone() {
  _isActivate = true;
  _timer = 0;
  _callPeriod = Random::Range(10.0f, 60.0f);
  _animator->SetBool("Call", true);
  _playPhoneRing = StartRoutine(PlayPhoneRing());
}

Routine Telephone::PlayPhoneRing() {
  while (true) {
    _phoneRing = AudioController::PlaySound("phone");
    co_yield Seconds(0.26f);
    if (_phoneRing) _phoneRing.Stop(0.05f);
    co_yield Seconds(0.85f);
  }
}

bool Telephone::OnTapped(Vec2) {
  if (!isInteractive || !_playPhoneRing) return false;
  DisableCall();
  OnClick();
  return true;
}

void Telephone::DisableCall() {
  _playPhoneRing.Stop();
  if (_phoneRing) _phoneRing.Stop();
  _animator->SetBool("Call", false);
}

void Telephone::HangUp() {
  DisableCall();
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
  SayInstead("qm_hosp-6");
  co_yield Seconds(4.5f);  // she hangs up when all is said

  OnPutPhone();
  DisableHeadset();
  animator.SetBool("WalkBack", true);
  co_yield MoveTo(transform(), _startPoint, 0.5f);
  animator.SetBool("WalkBack", false);
}

}  // namespace Tavimor::HospitalHall
