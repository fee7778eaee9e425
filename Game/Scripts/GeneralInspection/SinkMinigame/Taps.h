#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"
#include "audio/PlayingSound.h"

namespace Tavimor::GeneralInspection {

// A handle of the tap. A tap on it opens or closes it, but not while a bowl that was brought all
// the way fills, and no more once that is full.
class TapHandle : public Component,
                  public IPointerClick,
                  public IClickWhenCarried,
                  public IHavePrompt {
  SCENE(TapHandle, Component, _inactionTimer, _openState, SetInteractive)

 public:
  Event<> OnClickWater;

  bool IsOpen() const { return _isOpen; }
  void SetInteractive(bool flag) { _isGeneralInteractive = flag; }
  void CloseForGood();
  void StartFingerHelper();  // if it has a ParametersPrompt

 protected:
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override;

 private:
  void Turn(bool open, bool interactiveAfterwards);
  void BowlStands() { _isBowlInBath = true; }
  void BowlIsFull() { _isBowlFull = true; }

  Ref<PimsyHelperInactionTimer> _inactionTimer;
  float _openState = 90;              // degrees; closed is 0
  bool _isInteractive = true;         // not while it turns
  bool _isGeneralInteractive = true;  // it may be opened at all
  bool _isOpen = false;
  bool _isBowlInBath = false, _isBowlFull = false;
  Tween _turn;
};

// All handles of the tap together.
class TapHandlesController : public Component {
  SCENE(TapHandlesController, Component, tapHandles)

 public:
  static inline Event<> OnCloseAllHandles;

  bool IsAllClosed() const;
  void CloseAllHandles();  // for good
  void StartPromptHelper() { tapHandles.at(0)->StartFingerHelper(); }

 private:
  std::vector<Ref<TapHandle>> tapHandles;
};

// Lies on the running water, whose animation calls it when the last drop has fallen.
class AnimatorEventController : public Component {
  SCENE(AnimatorEventController, Component, FinishWater)

 public:
  static inline Event<> OnFinishWater;
  void FinishWater() { OnFinishWater(); }
};

// The water runs as long as a handle is open.
class WaterInSink : public Component {
  SCENE(WaterInSink, Component, _water, _tapHandles, _handlesController)

 protected:
  void OnEnabled() override;

 private:
  void EnableWater();
  void FinishWater();

  Ref<SceneObject> _water;  // its animator has the triggers StartWater and FinishWater
  std::vector<Ref<TapHandle>> _tapHandles;
  Ref<TapHandlesController> _handlesController;
  PlayingSound _addWater;
};

}  // namespace Tavimor::GeneralInspection
