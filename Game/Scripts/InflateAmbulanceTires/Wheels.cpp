#include "Game/Scripts/InflateAmbulanceTires/Wheels.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/InflateAmbulanceTires/Pump.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::InflateAmbulanceTires {

// --- BrokeWheel ---

void BrokeWheel::OnStarted() {
  _startScale = transform().localScale();
  StartPrompt(*this);
  _scalingTween = Pulse(transform(), _startScale, 0.1f, 0.5f);
}

void BrokeWheel::OnPointerClick(PointerEvent&) {
  if (!std::exchange(_isCanScale, false)) return;
  StopShowPrompt();
  SayInstead("qm_hosp-95");
  AudioController::PlaySound("Click");
  _scalingTween.Kill();
  ScaleTo(transform(), WithZ(_startScale), 0.2f);
  Get<Collider>()->SetEnabled(false);

  constexpr float kCloseUp = 1.3f / 5.11f;
  _cameraModificator->Zoom(_cameraModificator->cameraMain()->size() * kCloseUp, 2, Ease::Linear);
  const Vec3 wheel = transform().position();
  _cameraModificator->Move({wheel.x, wheel.y - 0.2f, -10}, 2, Ease::Linear)
      .OnDone({this, [] { DismantlingHasBegun(); }});
}

void BrokeWheel::HideWheel() {
  AudioController::PlaySound("RemovingWheel");
  _particleSystem->Play();
  ScaleTo(transform(), 0.0f, 0.5f).OnDone({this, [] { WheelDismantlingIsComplete(); }});
}

// --- ServiceableWheel ---

void ServiceableWheel::OnEnabled() {
  Hear(BrokeWheel::WheelDismantlingIsComplete, {this, &ServiceableWheel::ActivateWheel});
  Hear(Pump::WheelPumped, {this, &ServiceableWheel::Disable});
}

void ServiceableWheel::ActivateWheel() {
  MoveTo(transform(), _startPoint->position(), 1)
      .Eased(Ease::OutBack, 1)
      .OnDone({this, [this] {
                 _scalingTween = Pulse(transform(), transform().localScale(), 0.1f, 0.5f);
                 StartPrompt(*this);
                 SayInstead("wheel-new");
                 _isActive = true;
               }});
}

void ServiceableWheel::OnPointerClick(PointerEvent&) {
  if (std::exchange(_isActive, false)) StartRoutine(SetOnCar());
}

Routine ServiceableWheel::SetOnCar() {
  const Ref<Particles> stars = GetInChildren<Particles>();
  AudioController::PlaySound("RemovingWheel");
  StopShowPrompt();
  Hear(Bolt::BoltUnscrewed, {this, &ServiceableWheel::SetBolt});
  stars->Play();
  StopScaling();
  co_yield ScaleTo(transform(), 0.0f, 0.5f);
  transform().SetPosition(_pointOnCar->position());
  co_yield ScaleTo(transform(), 1.35f, 0.5f);
  stars->Play();
  SayInstead("wheel-bolts-on");
  WheelSet();
}

void ServiceableWheel::SetBolt(Ref<Bolt> bolt) {
  After(RealSeconds(0.5f), {this, [this, bolt] { bolt->transform().SetParent(*_parentBolts); }});
  bolt->Unscrew(_pointsOnWheel.at(_indexPointOnWheel++)->position())
      .OnDone({this, &ServiceableWheel::CountArrival});
}

void ServiceableWheel::CountArrival() {
  AudioController::PlaySound("TightenBolt");
  if (--_countBolts > 0) return;
  BoltsInstalled(this);
  _cameraModificator->GlideToStart(1.2f);
  Bolt::BoltUnscrewed -= {this, &ServiceableWheel::SetBolt};
}

}  // namespace Tavimor::InflateAmbulanceTires
