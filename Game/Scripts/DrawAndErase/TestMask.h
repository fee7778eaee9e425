#pragma once

#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "Game/Scripts/Finger/Finger.h"

namespace DrawAndErase {

// For trying out brushes: starts a painting of each kind, and lets the hand tap.
// No room uses it yet.
class TestMask : public Component {
  SCENE(TestMask, Component, controllerMask, controllerMaskAnother, finger)

  void OnStarted() override {
    controllerMask->EnableAction();
    controllerMaskAnother->EnableAction();
    finger->ShowThenHide(Tavimor::FingerAnimation::Tap, 4);
  }

  Ref<ControllerMask> controllerMask;
  Ref<ControllerMaskAnotherSprite> controllerMaskAnother;
  Ref<Tavimor::Finger> finger;
};

}  // namespace DrawAndErase
