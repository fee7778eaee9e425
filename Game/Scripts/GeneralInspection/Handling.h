#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "audio/PlayingSound.h"

namespace Tavimor::GeneralInspection {

// How the things of the fever's room behave in a child's hand, and what its two games share.

// A thing that is picked up: it clicks, grows, lies over all others and hangs beside the finger.
class Grip {
 public:
  void Remember(const Component& thing);  // how it lies, before it is first touched
  void PickUp();
  void LetGo() { Grow(1); }  // it shrinks again
  void Follow(const PointerEvent& finger) const;
  void SetOrder(int order) const { _sprite->SetOrder(order); }
  void Raise() const { SetOrder(20); }
  void Lower() const { SetOrder(_startLayer); }

 private:
  void Grow(float size);

  Ref<SpriteRenderer> _sprite;
  int _startLayer = 0;
  Tween _growth;
};

// Asks for the finger a little after its turn has come, unless it has been used by then.
class LatePrompt : public IHavePrompt {
 protected:
  void AskForPrompt(Component& self, float realSeconds);
  void WithdrawPrompt();

 private:
  DelayHandle _request;
};

// A thing that is used up in a turn of its own: it pulses meanwhile, and while it is dragged the
// outline shows where it belongs.
class FeverThing : public Component, public IPointerDown, public IDrag, public IPointerClick {
  SCENE(FeverThing, Component, duration, ScalingToStartValue)

 public:
  virtual void EnableAction(bool flag);  // its turn comes, or is over
  void ScalingToStartValue() { ScaleTo(transform(), 1, duration); }

 protected:
  void OnEnabled() override { _grip.Remember(*this); }
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerClick(PointerEvent&) override;
  virtual void ClickAction();
  void StopPulsing();
  virtual Ref<Transform> Outline() const = 0;  // may be none for what is not dragged itself

  bool isEnabled = false;      // it is its turn
  bool isInteractive = false;  // it can be taken
  Grip _grip;

 private:
  float duration = 1;  // of growing, and of shrinking back
  Tween tweenScale;
  PlayingSound _drop;
};

// Puts the camera over a game that lies beside the room; 0, 0 is the room.
void LookAt(Vec2 place);

}  // namespace Tavimor::GeneralInspection
