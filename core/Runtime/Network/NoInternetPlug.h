#pragma once

namespace JXT::Utility {

// Shows an object while there is no network; a touch on it reaches nothing below.
// No room uses it yet.
class NoInternetPlug : public Component, public IPointerDown {
  SCENE(NoInternetPlug, Component, plug, forAssetBundlesOnly)

 private:
  void OnEnabled() override;
  void OnDisabled() override { action.Stop(); }
  void OnPointerDown(PointerEvent&) override {}
  void Refresh();

  Ref<SceneObject> plug;
  bool forAssetBundlesOnly = false;  // only where content packs are used
  RoutineHandle action;
};

}  // namespace JXT::Utility
