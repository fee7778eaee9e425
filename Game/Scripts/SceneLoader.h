#pragma once

#include "Game/Scripts/Scenes.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/device/Clients.h"

namespace JXT {

// The game's way from scene to scene: SceneLoader::SwitchToScene(Scenes::XRayCabinet). What else a
// scene change offers stands in SceneLoaderBase.
class SceneLoader : public SceneLoaderBase {
 public:
  static Ref<TransitionHandler> SwitchToScene(Scenes target_scene, float fade_duration = -1) {
    return SceneLoaderBase::SwitchToScene(NameOf(target_scene), fade_duration);
  }
  static Ref<TransitionHandler> SwitchToScene(Scenes target_scene, TransitionMethod transition_type,
                                              float fade_duration = -1) {
    return SceneLoaderBase::SwitchToScene(NameOf(target_scene), transition_type, fade_duration);
  }

  // None for a scene that the enumeration lacks.
  static Scenes GetCurrentScene();
  static Scenes GetPreviousScene();
  // The scene that was left and the one that has come, which has not started yet.
  static Event<Scenes, Scenes>& OnSceneLoaded();

  // Darkens and reveals the screen without another scene, with an advert if one is ready; the
  // action is called at the end.
  static Ref<TransitionHandler> SimulateTransition(Action<> on_screen_obscured,
                                                   bool show_ads = true,
                                                   float override_duration = -1);

  // Until the scene is left; without `visible` the banner comes and goes as it would.
  static void OverrideBannerSettings(std::optional<bool> visible = std::nullopt,
                                     BannerPosition pos = BannerPosition::Undefined);

 private:
  static std::string NameOf(Scenes scene);
};

}  // namespace JXT
