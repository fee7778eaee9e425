#include "services/BannerLifecycle.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "services/AdsLog.h"
#include "services/AdsManager.h"

namespace JXT::ADS::Core {

void BaseBannerLifecycle::TakeOver(BaseBannerLifecycle& predecessor) {
  ServiceFade::RemoveReceiver(predecessor);
  OrderedViewsManager::RemoveView(predecessor);
  visibleByAPI = predecessor.visibleByAPI;
  positionByAPI = predecessor.positionByAPI;
  visibleNow = predecessor.visibleNow;
  screenIsFaded = predecessor.screenIsFaded;
  if (predecessor.shouldVisible) ShowInternal();
}

void BaseBannerLifecycle::Show() {
  visibleByAPI = true;
  LogAds("Force show banner until end of scene");
  if (!screenIsFaded) ShowInternal();
}

void BaseBannerLifecycle::Hide() {
  visibleByAPI = false;
  LogAds("Force hide banner until end of scene");
  if (!screenIsFaded) HideInternal();
}

void BaseBannerLifecycle::SetPositionInternal(BannerPosition position) {
  positionByAPI = position;
  LogAds("Force change banner position to ", EnumName(position), " until end of scene");
  if (!screenIsFaded) SetPositionNative(position);
}

void BaseBannerLifecycle::RefreshForCurrentScene() {
  visibleByAPI.reset();
  positionByAPI = BannerPosition::Undefined;
  RestoreImpression();
}

void BaseBannerLifecycle::RestoreImpression() {
  if (screenIsFaded) return;
  const std::string scene = Scene::Active().name();
  if (!IsVisible(scene)) return HideInternal();
  const BannerPosition position = GetPosition(scene);
  LogAds("Banner can be visible with position ", EnumName(position));
  SetPositionNative(position);
  ShowInternal();
}

bool BaseBannerLifecycle::IsVisible(const std::string& scene) const {
  if (visibleByAPI) {
    if (!*visibleByAPI) LogAds("Banner not visible: lifecycle is overridden until end of scene.");
    return *visibleByAPI;
  }
  if (scene != SceneLoaderBase::zero_scene && IsVisibleOnScene(scene)) return true;
  LogAds("Banner not visible: Scene ", scene, " in lifecycle black list");
  return false;
}

BannerPosition BaseBannerLifecycle::GetPosition(const std::string& scene) const {
  if (positionByAPI != BannerPosition::Undefined) return positionByAPI;
  return scene.empty() ? AdsManager::GetAdPos() : GetPositionOnScene(scene);
}

void BaseBannerLifecycle::SetPositionNative(BannerPosition position) {
  AdsManager::MoveBannerInternal(position);
  try {
    OnPositionChanged(position);
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::ADS, "On position changed");
  }
}

void BaseBannerLifecycle::ShowInternal() {
  shouldVisible = true;
  if (IsAllowedToShow()) OrderedViewsManager::AddView(this, GetVisibleOrder());
}

void BaseBannerLifecycle::HideInternal() {
  visibleNow = shouldVisible = false;
  OrderedViewsManager::RemoveView(this);
  AdsManager::SetBannerActiveInternal(false);
}

bool BaseBannerLifecycle::IsAllowedToShow() const {
  if (this != &AdsManager::bannerLifecycle()) return false;
  const char* obstacle = nullptr;
  if (!Device::IsMobile()) {
    obstacle = "current runtime platform not supported!";
  } else if (!AdsManager::IsCreated()) {
    obstacle = "the advert view is not created yet";
  } else if (Clients::Get<Adverts>().preset.banner != Adverts::BannerShape::None) {
    obstacle = "the adverts' client shows its own";
  }
  if (obstacle) LogAds("Banner not visible: ", obstacle);
  return !obstacle;
}

void BaseBannerLifecycle::OnVisibilityChanged(bool visible) {
  if (!shouldVisible || visible == visibleNow) return;
  visibleNow = visible;
  LogAds(visible ? "Banner view is requested" : "Banner not visible: found view with higher order");
  AdsManager::SetBannerActiveInternal(visible);
}

void BaseBannerLifecycle::OnScreenBeganToGetDark() {
  screenIsFaded = true;
  visibleByAPI.reset();
  positionByAPI = BannerPosition::Undefined;
  const BannerPosition position = GetPositionOnScreenFade();
  if (position == BannerPosition::Undefined) {
    LogAds("Banner Hidden on screen began to get dark");
    HideInternal();
  } else if (IsAllowedToShow()) {
    AdsManager::MoveBannerInternal(position);
    AdsManager::SetBannerActiveInternal(true);
  }
}

void BaseBannerLifecycle::OnScreenBecameFullyVisible() {
  screenIsFaded = false;
  RestoreImpression();
}

}  // namespace JXT::ADS::Core
