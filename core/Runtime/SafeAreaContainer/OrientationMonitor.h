#pragma once

#include "core/Runtime/Services/AgentObject.h"
#include "core/Runtime/Services/SafeEvent.h"

namespace JXT::Utility {

// Tells when the device is turned from upright to lying or back, where the program turns with it.
class OrientationMonitor : public AgentObject<OrientationMonitor> {
 public:
  static inline bool program_turns = false;  // this game always lies on its side

  static void OnOrientationChanged(Action<> callback);
  static void RemoveOnOrientationChanged(const Action<>& callback);
  static bool IsLandscape();
  static bool CheckLandscapeOrientation();

 private:
  void OnAgentCreated() override { landscape = CheckLandscapeOrientation(); }
  void OnFrame() override;

  bool landscape = false;
  static inline SafeEvent<> changed;
};

}  // namespace JXT::Utility
