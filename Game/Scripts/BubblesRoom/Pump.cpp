#include "Game/Scripts/BubblesRoom/Pump.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::BubblesRoom {

// --- ProgresbarPumpingBubble ---

void ProgresbarPumpingBubble::OnEnabled() {
  Hear(PimsyBubbleRoom::PimsyBlowBubble, {this, &ProgresbarPumpingBubble::Show});
  Hear(PumpingBubble::AllBubbleCreated, {this, &ProgresbarPumpingBubble::Hide});
}

void ProgresbarPumpingBubble::Show() {
  After(RealSeconds(1),
        {this, [this] { MoveTo(transform(), _point->position(), 0.5f).Eased(Ease::OutBack); }});
}

void ProgresbarPumpingBubble::SetValue() {
  constexpr float kShareOfPush = 0.0633f;
  _slider->SetHiddenBottom(_slider->hiddenBottom() - kShareOfPush);
  Cheer(*_bubleInProgresbar, 1.3f);
}

// --- PumpingBubble ---

Routine PumpingBubble::MoveToStartPosition() {
  constexpr float kOvershoot = 0.8f;
  co_yield RealSeconds(2);
  co_yield MoveYTo(transform(), _pointMove->position().y, 0.5f).Eased(Ease::OutBack, kOvershoot);
  co_yield LocalMoveXTo(*_pump, -3, 1).Eased(Ease::OutBack, kOvershoot);
  _scalePupm = PulseTo(*_pump, 1.4f, 0.4f);
  SayInstead("qm_hosp-57");
  StartPrompt(*this);
}

void PumpingBubble::OnPointerClick(PointerEvent&) {
  if (_needCreateBubbles == 0) return;
  TouchAnswers::Use();  // also while it rests
  if (_isCanPump) Pump();
}

void PumpingBubble::Pump() {
  _isCanPump = false;
  StopShowPrompt();
  AudioController::PlaySound("PupmSound");
  if (!_animator->enabled()) {
    _arrival.Stop();
    _scalePupm.Kill();
    _pump->SetLocalScale(0.0f);
    _animator->SetEnabled(true);
  }
  _progressBar->SetValue();
  if (++_currentClicks < _needClicks) {
    _animator->SetTrigger("Tap");
    return Rest();
  }
  _animator->SetTrigger("BurstBubble");
  AudioController::PlaySound("BubbleBurstFromStick");
}

void PumpingBubble::Rest() {
  const auto goOn = [this] {
    _isCanPump = true;
    if (_needCreateBubbles > 0) StartPrompt(*this);
  };
  After(Seconds(2.5f), {this, goOn});
}

Routine PumpingBubble::Blow() {
  for (const auto& each : _particles) each->Play();
  AudioController::PlaySound("BubbleMorph");
  co_yield RealSeconds(0.5f);

  const Ref<Bubble> bubble = _bubbles.at(_currentIndexBubble++);
  const auto sprite = JXT::Utils::GetRandomElement(_bubblesSprite);
  bubble->object().SetActive(true);
  bubble->SetParameters(_spawnPointBubble->position(), sprite, 30, 0.7f, 1);
  bubble->FadeShow();
  _currentClicks = 0;
  if (--_needCreateBubbles == 0) StartRoutine(EndScene());

  co_yield Seconds(0.05f);
  bubble->StartMove();
  Rest();
}

Routine PumpingBubble::EndScene() {
  AllBubbleCreated();
  SwitchSceneAfterGift::Earned();
  co_yield Seconds(3);
  _blower->SetParent(nullptr);
  _breath->Play();
  MoveYTo(transform(), -15, 1);
  SwitchSceneAfterGift::SwitchSceneWithGift();
}

}  // namespace Tavimor::BubblesRoom
