#pragma once

namespace Tavimor::HospitalHall {

// The lock of the whole hall: while it is on, nothing there answers a finger. It ends with the
// scene in which it was put on.
class GlobalSceneInteractionController : public Component {
  SCENE(GlobalSceneInteractionController, Component, DisableSceneInteraction,
        EnableSceneInteraction)

 public:
  static bool isGlobalLockInteractive() { return bool(_lockedScene); }
  static Routine Unlocked();  // waits for its end, if it is on
  static void DisableSceneInteractionStatic();
  static void EnableSceneInteractionStatic();  // also wakes what had switched itself off
  void DisableSceneInteraction() { DisableSceneInteractionStatic(); }
  void EnableSceneInteraction() { EnableSceneInteractionStatic(); }

  static inline Event<> OnEnableSceneInteraction, OnDisableSceneInteraction;

 private:
  static inline Ref<Scene> _lockedScene;
};

// Of a scene's ways out, only the first that is taken counts. A button that leads away asks here.
class WayOut {
 public:
  static bool Begin();  // puts the lock on; false if another way has been taken
  static bool underWay() { return bool(_from); }

 private:
  static inline Ref<Scene> _from;
};

}  // namespace Tavimor::HospitalHall
