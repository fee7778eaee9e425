#pragma once

#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "engine/device/Clients.h"

namespace JXT {

// What the game asks of the adverts. There are none yet over the whole screen.
class AdsManager {
 public:
  static bool IsAdReady(AdKind) { return false; }
  // Reports an advert that can't be shown as closed, in the next frame.
  static void ShowInterstitial() {
    NextFrameCall::Add([] { AdsInterop::SetFullscreenAdVisible(false); });
  }

  // Until the scene is left.
  static void SetBannerPosition(BannerPosition position) {
    Clients::Get<Adverts>().MoveBanner(position);
  }
  static void ShowSmallBanner() { Clients::Get<Adverts>().ShowBanner(true); }
  static void HideSmallBanner() { Clients::Get<Adverts>().ShowBanner(false); }
};

}  // namespace JXT
