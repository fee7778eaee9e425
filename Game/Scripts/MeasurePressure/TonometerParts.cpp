#include "Game/Scripts/MeasurePressure/TonometerParts.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/PlayAt.h"
#include "Game/Scripts/Effects/Squash.h"
#include "audio/AudioController.h"
#include "engine/physics/Physics.h"

namespace Tavimor::MeasurePressure {

void TonometerItem::Use() {
  if (!_isActive) return;
  StopShowPrompt();
  SetActive(false);
  AudioController::PlaySound("Drop");
  Action();
  OnClick();
}

void TonometerItem::Action() {
  if (_stars) PlayAt(*_stars, transform().position());
}

void TonometerItem::SetActive(bool active) {
  _isActive = active;
  if (_glow) Fade(*_glow, active);
}

void TonometerItem::Jump(engine::Action<> landed) {
  _funTouchSequence.Complete();
  _funTouchSequence = Squash(transform(), _startScale, _jumpHeight).OnDone(std::move(landed));
}

void TonometerPart::OnStarted() {
  TonometerItem::OnStarted();
  _sprite = Get<SpriteRenderer>();
}

void TonometerPart::Activate(bool isAnimal) {
  StartPrompt(*this);
  _closedPart = isAnimal ? _animalClosedPart : _humanclosedPart;
  SetActive(true);
}

void TonometerPart::Action() {
  Get<Collider>()->SetEnabled(false);  // nothing lies there any more
  const auto gone = [this] { _sprite->SetEnabled(false); };
  TintTo(*_sprite, _sprite->tint().WithAlpha(0), 0.15f).OnDone({this, gone});
  FadeIn(*_closedPart, 0.15f);
  Transform& closed = _closedPart->transform();
  const Vec3 aroundArm = closed.position();
  closed.SetPosition(Lerp(aroundArm, transform().position(), 0.9f));  // there it covers the half
  MoveTo(closed, aroundArm, 0.35f).Eased(Ease::InOutSine);
  TonometerItem::Action();
}

void TonometerPear::PulsationEffect() {
  _isJumping = true;
  Jump({this, [this] {
          if (_isJumping) Activate();
        }});
}

void TonometerPear::Activate() {
  SetActive(true);
  _tween.Cancel();
  _tween = After(RealSeconds(1), {this, &TonometerPear::PulsationEffect});
  if (!std::exchange(_isHelper, true)) StartPrompt(*this);
}

void TonometerPear::DeActivate() {
  SetActive(false);
  StopJumping();
  StopShowPrompt();
}

void TonometerPear::Action() {
  StopJumping();
  AudioController::PlaySound("PupmSound");
  _anim->Play("Push");
  TonometerItem::Action();
}

void TonometerPear::StopJumping() {
  _isJumping = false;
  _tween.Cancel();
}

}  // namespace Tavimor::MeasurePressure
