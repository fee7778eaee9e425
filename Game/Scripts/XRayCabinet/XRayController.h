#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "Game/Scripts/UI/UISlider.h"
#include "Game/Scripts/XRayCabinet/Organs.h"

namespace Tavimor::XRay {

enum class Problem { None, Infection, Stomach, Splinter, Abrasion, Leg, Lungs, Temperature };

// The X-ray room: the child uncovers the patient's picture, and the sick organ decides where the
// patient goes next.
class XRayController : public Component {
  SCENE(XRayController, Component, controllerMask, stomach, lungs, _characterSelector, _slider)

 public:
  static inline Problem problem = Problem::None;  // of this visit: stomach and lungs take turns
  static inline Event<> OnCompleteInspection;     // the picture is complete

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void EnableCameraMask() { controllerMask->EnableInteractive(); }
  void DisableCameraMask() { controllerMask->DisableInteractive(); }
  void ControllerMask_OnComplete();
  Organs& SickOrgan() const;

  Ref<DrawAndErase::ControllerMaskAnotherSprite> controllerMask;
  Ref<Stomach> stomach;
  Ref<Lungs> lungs;
  Ref<CharacterSelector> _characterSelector;
  Ref<UISlider> _slider;
};

}  // namespace Tavimor::XRay
