#pragma once

#include "audio/PlayingSound.h"
#include "engine/Engine.h"

namespace Tavimor::GeneralInspection {

// Slides in the monitor on which the patient is seen from near, breathing, as long as it is
// listened to.
class MonitorController : public Component {
  SCENE(MonitorController, Component, _monitor)

 public:
  static inline Event<> OnMonitorEnabled;  // it has arrived

 protected:
  void OnEnabled() override;

 private:
  void SlideIn();
  void SlideOut();

  Ref<SceneObject> _monitor;  // is shown at its parent's x
  float _startX = 0;
  PlayingSound _breathing;
};

}  // namespace Tavimor::GeneralInspection
