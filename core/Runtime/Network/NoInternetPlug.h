#pragma once

namespace JXT::Utility {

// Shows an object while there is no network.
class NoInternetPlug : public Component {
  SCENE(NoInternetPlug, Component, plug, forAssetBundlesOnly)

 private:
  void OnEnabled() override;
  void OnDisabled() override { action.Stop(); }
  void Refresh();

  Ref<SceneObject> plug;
  bool forAssetBundlesOnly = false;  // only where content packs are used
  RoutineHandle action;
};

}  // namespace JXT::Utility
