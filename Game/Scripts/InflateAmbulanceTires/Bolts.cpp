#include "Game/Scripts/InflateAmbulanceTires/Bolts.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/InflateAmbulanceTires/Wheels.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::InflateAmbulanceTires {

// --- Bolt ---

void Bolt::OnEnabled() {
  _startScale = transform().localScale();
  Hear(TrayBolt::TrayOnPosition, {this, &Bolt::ActivateBolt});
  Hear(ServiceableWheel::WheelSet, {this, &Bolt::ActivateBolt});
}

void Bolt::ActivateBolt() {
  _drag->SetEnabled(true);
  Get<Collider>()->SetEnabled(true);
  _canClick = true;
  FadeIn(*_glow);
  _scalingTween = PulseTo(transform(), 1.15f * transform().localScale().x, 0.3f);
}

void Bolt::OnPointerUp(PointerEvent&) {
  if (!_canClick) return;
  _drag->SetEnabled(false);
  BoltUnscrewed(this);
}

Tween Bolt::Unscrew(Vec3 target) {
  _canClick = false;
  FadeOut(*_glow);
  if (_scalingTween) {
    _scalingTween.Kill();
    const Vec2 around = object().root().transform().localScale();
    ScaleTo(transform(), WithZ(Vec2(_startScale) / around, 1), 0.2f);
  }
  return MoveTo(transform(), target, 1).Eased(Ease::OutBack, 1);
}

// --- TrayBolt ---

void TrayBolt::OnEnabled() {
  Hear(BrokeWheel::DismantlingHasBegun, {this, &TrayBolt::ActivateTray});
  Hear(Bolt::BoltUnscrewed, {this, &TrayBolt::BoltUnscrewed});
  Hear(ServiceableWheel::BoltsInstalled, {this, &TrayBolt::DeactivateTray});
}

Tween TrayBolt::Move(const Transform& target) {
  return MoveTo(transform(), target.position(), 1).Eased(Ease::OutBack, 0.5f);
}

void TrayBolt::ActivateTray() {
  Move(*_startPoint).OnDone({this, [] { TrayOnPosition(); }});
  constexpr float kTheTyreIsFlat = 1.8f;  // seconds until that has been said
  After(RealSeconds(kTheTyreIsFlat), {this, [] { SayInstead("wheel-bolts"); }});
}

void TrayBolt::BoltUnscrewed(Ref<Bolt> bolt) {
  bolt->transform().SetParent(transform());
  AudioController::PlaySound("UnscrewBolt");
  bolt->Unscrew(_pointOnTray.at(_indexPointOnTray++)->position())
      .OnDone({this, &TrayBolt::CountArrival});
}

void TrayBolt::CountArrival() {
  if (--_countBolts > 0) return;
  Bolt::BoltUnscrewed -= {this, &TrayBolt::BoltUnscrewed};
  BoltsUnscrewed();
}

void TrayBolt::DeactivateTray() { Move(*_finalPoint).OnDone(SwitchOff(*this)); }

// --- BoltPrompt ---

void BoltPrompt::OnEnabled() {
  Hear(TrayBolt::TrayOnPosition, {this, &BoltPrompt::FirstBoltPrompt});
  Hear(Bolt::BoltUnscrewed, {this, &BoltPrompt::NextBoltPrompt});
}

void BoltPrompt::FirstBoltPrompt() {
  if (_bolts.empty()) return StopShowPrompt();
  StartPrompt(*_bolts.front(), _parametersPrompt);
}

void BoltPrompt::NextBoltPrompt(Ref<Bolt> bolt) {
  std::erase(_bolts, bolt);
  FirstBoltPrompt();
}

}  // namespace Tavimor::InflateAmbulanceTires
