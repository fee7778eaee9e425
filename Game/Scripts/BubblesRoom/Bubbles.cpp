#include "Game/Scripts/BubblesRoom/Bubbles.h"

#include "Game/Scripts/BubblesRoom/Pump.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::BubblesRoom {

namespace {
constexpr float kFarAway = 0.2f;  // how loud a bubble is that bursts by itself
}

// --- Bubble ---

void Bubble::SetParameters(Vec2 start, std::shared_ptr<Picture> sprite, float speed, float size,
                           float alpha) {
  _spriteRenderer->SetEnabled(true);
  Get<Collider>()->SetEnabled(true);
  transform().SetPosition(WithZ(start));
  SetParameters(std::move(sprite));
  _speed = speed;
  transform().SetLocalScale({size, size, 0});
  _sVGColor->SetColor({});
  FadeTo(*_spriteRenderer, alpha, 0.1f);
}

void Bubble::FadeShow() {
  _sVGColor->SetColor(Colour().WithAlpha(0));
  _sVGColor->DoColor({}, 0.5f);
}

void Bubble::StartMove() {
  _animator->SetEnabled(true);
  _isActive = true;
  _moveTween.Kill();
  const Vec3 goal(_finalPosition.x + Random::Range(-15.0f, 15.0f), _finalPosition.y, 0);
  _moveTween = MoveTo(transform(), goal, _speed).OnDone({this, [this] { StopMove(kFarAway); }});
}

void Bubble::OnPointerClick(PointerEvent&) {
  if (_isActive) StopMove();
}

void Bubble::Halt() {
  if (_animator) _animator->SetEnabled(false);
  _isActive = false;
  _moveTween.Kill();
}

void Bubble::StopMove(float loudness) {
  Halt();
  GetInChildren<Particles>()->Play();
  _spriteRenderer->SetEnabled(false);
  Get<Collider>()->SetEnabled(false);  // what it has covered can be touched again
  AudioController::PlaySound("BubbleBurst", StreamGroup::FX, loudness);
  After(Seconds(1), SwitchOff(*this));
}

// --- BubblePool ---

void BubblePool::OnStarted() {
  _pool.emplace(_bubbleTemplate, _bubbleCount, transform());
  _pool->autoExpand = _autoExpand;
}

Ref<Bubble> BubblePool::GetBubble() { return _pool.value().TryGetFreeElement(); }

// --- BubbleCreator ---

void BubbleCreator::OnEnabled() {
  Hear(PimsyBubbleRoom::PimsyBlowBubble, {this, &BubbleCreator::StartCreateBubble});
  Hear(PumpingBubble::AllBubbleCreated, {this, &BubbleCreator::StopCreateBubble});
}

void BubbleCreator::Begin(Look look) {
  _spawning.Stop();
  _spawning = StartRoutine(Spawn(look));
}

Routine BubbleCreator::Spawn(Look look) {
  const bool plain = look == Look::Plain;
  while (true) {
    co_yield Seconds(0.8f);
    const Ref<Bubble> bubble = _bubblePool->GetBubble();
    if (!bubble) continue;
    const Vec2 start(GetRandomPoint(), _pointY->position().y);
    const auto sprite = plain ? _defaulSprite : JXT::Utils::GetRandomElement(_bubbleSprites);
    const float speed = Random::Range(_maxSpeed / 1.5f, _maxSpeed);
    const float size = Random::Range(_minSize, 1.2f);
    bubble->SetParameters(start, sprite, speed, size, plain ? Random::Range(0.1f, 0.3f) : 1);
    bubble->StartMove();
  }
}

float BubbleCreator::GetRandomPoint() const {
  const bool right = Random::Range(0, 2) == 1;
  const float outer = (right ? _rightBorder : _leftBorder)->position().x;
  const float inner = (right ? _righCenterBorder : _leftCenterBorder)->position().x;
  return Lerp(outer, inner, Random::Value());
}

}  // namespace Tavimor::BubblesRoom
