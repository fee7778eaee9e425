#include "Game/Scripts/SceneLoader.h"

#include "core/Runtime/Utils/Utils.h"
#include "services/AdsManager.h"

template const std::vector<EnumNames::Name>& engine::EnumValues<JXT::Scenes>();

namespace JXT {

// A number that the enumeration lacks is no scene either.
std::string SceneLoader::NameOf(Scenes scene) {
  const std::string name = EnumName(scene);
  return name.empty() ? std::to_string(static_cast<int>(scene)) : name;
}

Scenes SceneLoader::GetCurrentScene() { return Utils::ToEnum<Scenes>(GetCurrentSceneName()); }

Scenes SceneLoader::GetPreviousScene() { return Utils::ToEnum<Scenes>(GetPreviousSceneName()); }

Event<Scenes, Scenes>& SceneLoader::OnSceneLoaded() {
  static Event<Scenes, Scenes> event;
  [[maybe_unused]] static const bool follows = [] {
    Scene::ActiveChanged() += [](const std::string& from, const std::string& to) {
      event(Utils::ToEnum<Scenes>(from), Utils::ToEnum<Scenes>(to));
    };
    return true;
  }();
  return event;
}

Ref<TransitionHandler> SceneLoader::SimulateTransition(Action<> on_screen_obscured, bool show_ads,
                                                       float override_duration) {
  Action<> advert;
  if (show_ads && AdsManager::IsAdReady(AdKind::Interstitial)) {
    advert = &AdsManager::ShowInterstitial;
  }
  return SceneLoaderBase::SimulateTransition(std::move(on_screen_obscured), advert,
                                             override_duration);
}

void SceneLoader::OverrideBannerSettings(std::optional<bool> visible, BannerPosition pos) {
  AdsManager::SetBannerPosition(pos);
  if (!visible) return;
  if (*visible) {
    AdsManager::ShowSmallBanner();
  } else {
    AdsManager::HideSmallBanner();
  }
}

}  // namespace JXT
