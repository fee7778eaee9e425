#include "Game/Scripts/GeneralInspection/Handling.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

void Grip::Remember(const Component& thing) {
  _sprite = thing.Get<SpriteRenderer>();
  _startLayer = _sprite->order();
}

void Grip::PickUp() {
  AudioController::PlaySound("Click");
  Raise();
  Grow(1.2f);
}

void Grip::Grow(float size) {
  _growth.Kill();
  _growth = ScaleTo(_sprite->transform(), size, 0.12f);
}

void Grip::Follow(const PointerEvent& finger) const {
  DragDropSystem::FollowFinger(_sprite->transform(), finger, 1);
}

void LatePrompt::AskForPrompt(Component& self, float realSeconds) {
  _request.Cancel();
  _request = After(RealSeconds(realSeconds), {&self, [this, &self] { StartPrompt(self); }});
}

void LatePrompt::WithdrawPrompt() {
  _request.Cancel();
  StopShowPrompt();
}

void FeverThing::EnableAction(bool flag) {
  isEnabled = flag;
  if (flag) tweenScale = Pulse(transform(), Vec2(1), 0.2f, duration);
}

void FeverThing::OnPointerDown(PointerEvent&) {
  if (!isInteractive) return;
  tweenScale.Kill();
  _grip.PickUp();
}

void FeverThing::OnDrag(PointerEvent& event) {
  if (!isInteractive) return;
  FadeIn(Outline()->object());
  _grip.Follow(event);
}

void FeverThing::OnPointerClick(PointerEvent&) {
  if (isEnabled) ClickAction();
}

// One touch may come here as a contact, a release and a click, and is heard once.
void FeverThing::ClickAction() {
  if (!_drop) _drop = AudioController::PlaySound("Drop");
  StopPulsing();
}

void FeverThing::StopPulsing() {
  ScalingToStartValue();
  tweenScale.Kill();
}

void LookAt(Vec2 place) {
  if (const auto camera = Camera::Main()) camera->transform().SetPosition(WithZ(place, -10));
}

}  // namespace Tavimor::GeneralInspection
