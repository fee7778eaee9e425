#pragma once

#include "Game/Scripts/GameEnums.h"
#include "core/Runtime/SceneManagement/ServiceFade.h"
#include "engine/device/Clients.h"
#include "engine/physics/Physics.h"

namespace JXT::ADS::Core {

// The base of what keeps out of the banner's way: it is told whenever the banner comes or goes.
class BannerListener : public Component {
  SCENE(BannerListener, Component)

 public:
  static Vec2 GetAnchor(BannerPosition position);  // shares of the screen, from the lower left

 protected:
  // The size is in pixels, and 0 while there is no banner.
  virtual void BannerUpdated(Vec2 /*size*/, Vec2 /*anchor*/) {}
  void OnEnabled() override;

 private:
  void UpdateBannerPanel();
};

// Keeps the box collider beside it over the banner. No room uses it yet.
class BannerPannelCollider : public BannerListener {
  SCENE(BannerPannelCollider, BannerListener, margin)

 private:
  void OnCreated() override;
  void BannerUpdated(Vec2 size, Vec2 anchor) override;

  float margin = 0.2f;  // a share of the banner's height, on both axes
  Ref<BoxCollider> collider2d;
  Ref<Camera> mainCamera;
};

}  // namespace JXT::ADS::Core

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
