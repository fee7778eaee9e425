#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/IdleTime.h"

namespace Tavimor::General {

// Shows the hand after some seconds without a touch. Scenes bind their buttons and events to it.
class FingerHelper : public Component {
  SCENE(FingerHelper, Component, _fingerHelper, _enableTimer, _enablePause, _timerPause, OnClick,
        EnableTimer, DisableTimer, EnablePause, DisablePause, SetStartPos)

 public:
  static inline Ref<FingerHelper> instance;  // the present scene's

  void OnClick();  // the child has touched something
  // Puts the hand beside the target. With Clean it keeps its gesture.
  void EnableTimer(Ref<SceneObject> target, float offsetX, float offsetY, FingerAnimation gesture);
  void DisableTimer();
  void EnablePause();
  void DisablePause();
  void SetStartPos(Ref<SceneObject> place);  // after its next show

 protected:
  void OnCreated() override { instance = this; }
  void OnStarted() override;
  void OnFrame() override;

 private:
  void Rest();

  Ref<Finger> _fingerHelper;
  bool _enableTimer = true, _enablePause = false;
  float _timerPause = 4;
  Vec3 _startPos{0};  // where the hand rests
  IdleTime _timer;
};

}  // namespace Tavimor::General
