#pragma once

#include "core/Runtime/GUI/CanvasConstructor.h"
#include "engine/device/Clients.h"

namespace JXT::ADS {

// The adverts' page of the tester menu: shows each kind of advert, and tells what became of it.
// While it is open, interstitials need no pause between them.
class HiddenMenuAdsExtension : public CanvasConstructor {
  SCENE(HiddenMenuAdsExtension, CanvasConstructor)

 public:
  static void OnCreateMenu(RectTransform& parent);
  static void OnClosedMenu();

 private:
  // The lines of one kind of advert.
  struct AdFormat {
    AdKind type = AdKind::Banner;
    bool completeCalled = false;
    Ref<Text> adReadyInfo, adStatus;
    Ref<InputField> lastAdNetwork;

    void UpdateLastNetwork(const std::string& network);
    void OnShown();
    void OnCompleted();
    void OnClosed();
  };

  void OnCreated() override;
  void CreateFormatScope(AdKind kind);
  void AddBannerPlaces();
  void AddDebuggers();
  void Listen();
  void Hear(const AdReport& report);
  void ShowFullScreenAd(AdKind kind);
  void OnFullScreenAdClosed(AdKind kind);
  void MirrorBanner(bool down);
  void RefreshParentViewForBannerPosition(bool down);
  AdFormat& Format(AdKind kind) { return adFormats[static_cast<size_t>(kind)]; }

  static inline Ref<HiddenMenuAdsExtension> instance;
  std::array<AdFormat, 3> adFormats;
  Ref<RectTransform> contentRect;  // the menu's, which makes room for the banner
  Ref<Toggle> bannerDownToggle;
  float interstiitalInterval = 0;  // as it was before
};

}  // namespace JXT::ADS
