#include "Game/Scripts/InflateAmbulanceTires/Bolts.h"

#include "Game/Scripts/InflateAmbulanceTires/Wheels.h"
#include "audio/AudioController.h"

namespace Tavimor::InflateAmbulanceTires {

// --- Bolt ---

void Bolt::OnEnabled() {
  _startScale = transform().localScale();
  TrayBolt::TrayOnPosition += {this, &Bolt::ActivateBolt};
  ServiceableWheel::WheelSet += {this, &Bolt::ActivateBolt};
}

void Bolt::OnDisabled() {
  TrayBolt::TrayOnPosition -= {this, &Bolt::ActivateBolt};
  ServiceableWheel::WheelSet -= {this, &Bolt::ActivateBolt};
}

void Bolt::ActivateBolt() {
  _drag->SetEnabled(true);
  Get<Collider>()->SetEnabled(true);
  _canClick = true;
  _scalingTween = ScaleTo(transform(), 1.15f * transform().localScale().x, 0.3f)
                      .Loops(kEndless, Loop::BackAndForth);
}

void Bolt::OnPointerUp(PointerEvent&) {
  if (!_canClick) return;
  _drag->SetEnabled(false);
  BoltUnscrewed(this);
}

Tween Bolt::Unscrew(Vec3 target) {
  _canClick = false;
  if (_scalingTween) {
    _scalingTween.Kill();
    const Vec2 around = object().root().transform().localScale();
    ScaleTo(transform(), WithZ(Vec2(_startScale) / around, 1), 0.2f);
  }
  return MoveTo(transform(), target, 1).Eased(Ease::OutBack, 1);
}

// --- TrayBolt ---

void TrayBolt::OnEnabled() {
  BrokeWheel::DismantlingHasBegun += {this, &TrayBolt::ActivateTray};
  Bolt::BoltUnscrewed += {this, &TrayBolt::BoltUnscrewed};
  ServiceableWheel::BoltsInstalled += {this, &TrayBolt::DeactivateTray};
}

void TrayBolt::OnDisabled() {
  BrokeWheel::DismantlingHasBegun -= {this, &TrayBolt::ActivateTray};
  Bolt::BoltUnscrewed -= {this, &TrayBolt::BoltUnscrewed};
  ServiceableWheel::BoltsInstalled -= {this, &TrayBolt::DeactivateTray};
}

Tween TrayBolt::Move(const Transform& target) {
  return MoveTo(transform(), target.position(), 1).Eased(Ease::OutBack, 0.5f);
}

void TrayBolt::ActivateTray() {
  Move(*_startPoint).OnDone({this, [] { TrayOnPosition(); }});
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

void TrayBolt::DeactivateTray() {
  Move(*_finalPoint).OnDone({this, [this] { object().SetActive(false); }});
}

// --- BoltPrompt ---

void BoltPrompt::OnEnabled() {
  TrayBolt::TrayOnPosition += {this, &BoltPrompt::FirstBoltPrompt};
  Bolt::BoltUnscrewed += {this, &BoltPrompt::NextBoltPrompt};
}

void BoltPrompt::OnDisabled() {
  TrayBolt::TrayOnPosition -= {this, &BoltPrompt::FirstBoltPrompt};
  Bolt::BoltUnscrewed -= {this, &BoltPrompt::NextBoltPrompt};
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
