#pragma once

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
