#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"
#include "core/Runtime/SceneManagement/ServiceFade.h"
#include "engine/device/Clients.h"

namespace JXT::ADS::Core {

// Decides whether the banner is seen, and where: by the scene's rule, unless something has been
// forced for this scene; never on a dark screen, or under a box. What is asked for while the screen
// is dark counts for the scene that comes. AdsManager holds the one that is in force.
class BaseBannerLifecycle : public Object, public IFadeCallbackReceiver, public IOrderedView {
 public:
  BaseBannerLifecycle() { ServiceFade::AddReceiver(this); }
  void TakeOver(BaseBannerLifecycle& predecessor);

  void Show();
  void Hide();
  void SetPositionInternal(BannerPosition position);
  void RefreshForCurrentScene();
  void RestoreImpression();  // makes the banner follow the rules now

  bool IsVisible() const { return visibleNow; }
  bool IsVisible(const std::string& scene) const;
  BannerPosition GetPosition(const std::string& scene) const;

  void OnScreenBeganToGetDark() override;
  void OnScreenBecameFullyVisible() override;
  void OnVisibilityChanged(bool visible) override;

 protected:
  virtual bool IsVisibleOnScene(const std::string& /*scene*/) const { return true; }
  virtual int GetVisibleOrder() const { return std::numeric_limits<int>::min(); }
  virtual BannerPosition GetPositionOnScene(const std::string& /*scene*/) const {
    return BannerPosition::BottomCenter;
  }
  // Where it stays on the dark screen; Undefined: nowhere.
  virtual BannerPosition GetPositionOnScreenFade() const { return BannerPosition::Undefined; }
  virtual void OnPositionChanged(BannerPosition) {}

 private:
  void SetPositionNative(BannerPosition position);
  void ShowInternal();
  void HideInternal();
  bool IsAllowedToShow() const;

  std::optional<bool> visibleByAPI;  // forced
  BannerPosition positionByAPI = BannerPosition::Undefined;
  bool visibleNow = false;
  bool shouldVisible = false;  // as soon as the ordered views let it
  bool screenIsFaded = false;
};

// The one that the program begins with.
class SmallBannerAdLifecycle : public BaseBannerLifecycle {};

}  // namespace JXT::ADS::Core
