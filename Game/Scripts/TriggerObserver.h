#pragma once

#include "engine/physics/Physics.h"

namespace Tavimor {

// Tells others what its object touches. No room uses it yet.
class TriggerObserver : public Component, public ITouch {
  SCENE(TriggerObserver, Component, TriggerEnter, TriggerStay, TriggerExit)

 public:
  Event<Ref<Collider>> TriggerEnter, TriggerStay, TriggerExit;

 protected:
  void OnTouchBegan(Collider& other) override { TriggerEnter(other); }
  void OnTouching(Collider& other) override { TriggerStay(other); }
  void OnTouchEnded(Collider& other) override { TriggerExit(other); }
};

}  // namespace Tavimor
