#pragma once

#include "Game/Scripts/GameEnums.h"
#include "services/AdOffers.h"
#include "services/BannerComponents.h"
#include "services/BannerLifecycle.h"

// In which scenes the game has adverts, and where the banner lies there.

namespace JXT::ADS {

// No banner before the tutorial is finished, none in the hall and the story's
// scenes, and in each room a place where it covers nothing.
class SmallBannerLifecycle : public Core::SmallBannerAdLifecycle {
 public:
  static bool IsNotAllowedScene(const std::string& scene);

 protected:
  bool IsVisibleOnScene(const std::string& scene) const override;
  BannerPosition GetPositionOnScene(const std::string& scene) const override;
};

}  // namespace JXT::ADS

namespace JXT::SceneManagement {

// No interstitial before the tutorial is finished, or after these scenes.
class InterstitialAdsOffer : public ADS::Core::InterstitialAdsBaseOffer {
 public:
  SceneNames ScenesList() const override { return {"MainMenu", "RateMeScene"}; }
  bool CanBeShown(const std::string& current_scene, const std::string& target_scene) override;
};

}  // namespace JXT::SceneManagement

namespace Tavimor {

// An interface element below the banner, if that lies at the top; else at its own place.
class BelowBanner : public JXT::ADS::Core::BannerListener {
  SCENE(BelowBanner, BannerListener)

 private:
  void OnCreated() override { _place = Get<RectTransform>()->anchoredPosition(); }
  void BannerUpdated(Vec2 size, Vec2 anchor) override;

  Vec2 _place{0};
};

// In its scene the banner lies in the lower left corner.
class BannerController : public Component {
  SCENE(BannerController, Component)

 private:
  void OnStarted() override;
};

// Once the tutorial is finished it forces the banner on in every room, also in one that hides it as
// it starts. The program makes it.
class BannerEnabler : public Component, public JXT::IFadeCallbackReceiver {
  SCENE(BannerEnabler, Component)

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnScreenBeganToGetDark() override { StopRoutines(); }  // it would count for the next scene
  void OnScreenBecameFullyVisible() override {}
  void SceneLoader_OnSceneLoaded(JXT::Scenes from, JXT::Scenes to);
  Routine EnableBanner();
};

}  // namespace Tavimor
