#include "services/BannerComponents.h"

#include "core/Runtime/GUI/GetScreen.h"
#include "services/AdsManager.h"

namespace JXT::ADS::Core {

Vec2 BannerListener::GetAnchor(BannerPosition position) {
  static const std::map<BannerPosition, Vec2> anchors{{BannerPosition::TopCenter, {0.5f, 1}},
                                                      {BannerPosition::TopLeft, {0, 1}},
                                                      {BannerPosition::TopRight, {1, 1}},
                                                      {BannerPosition::BottomCenter, {0.5f, 0}},
                                                      {BannerPosition::BottomRight, {1, 0}}};
  return anchors.contains(position) ? anchors.at(position) : Vec2(0);
}

void BannerListener::OnEnabled() {
  UpdateBannerPanel();
  Hear(AdsManager::OnBannerHidden, {this, &BannerListener::UpdateBannerPanel});
  Hear(AdsManager::OnBannerShown, {this, &BannerListener::UpdateBannerPanel});
}

void BannerListener::UpdateBannerPanel() {
  if (AdsManager::GetBannerVisible()) {
    BannerUpdated(AdsManager::GetBannerSizeInPX(), GetAnchor(AdsManager::GetAdPos()));
  } else {
    BannerUpdated(Vec2(0), GetAnchor(BannerPosition::BottomCenter));
  }
}

void BannerPannelCollider::OnCreated() {
  collider2d = Get<BoxCollider>();
  mainCamera = GetScreen::FindCamera();
}

void BannerPannelCollider::BannerUpdated(Vec2 size, Vec2 anchor) {
  if (!collider2d) return;
  const auto inWorld = [this](Vec2 pixels) {
    return mainCamera ? Vec2(mainCamera->ScreenToWorld(pixels)) : Vec2(0);
  };
  const Vec2 covered = inWorld(size) - inWorld(Vec2(0));
  collider2d->SetSize(covered + covered.y * margin);
  collider2d->SetOffset((0.5f - anchor) * covered);
  transform().SetPosition(WithZ(inWorld(anchor * Screen::Size())));
}

}  // namespace JXT::ADS::Core
