#pragma once

#include "core/Runtime/Services/AdsInterop.h"
#include "engine/device/Clients.h"

namespace JXT {

namespace ADS::Core {
class BaseBannerLifecycle;
}

// The game's one door to the adverts. Their client begins five seconds after the program; until
// then nothing is ready, and what is asked of the banner is remembered.
//
//   AdsManager::ShowRewardedAd({this, &Drill::Unlock}, {this, &Drill::StayLocked});
//
// A test that wants adverts puts ScriptedAdverts in place and calls CreateManager.
class AdsManager {
 public:
  // Tells each handler once that the client has finished its start, also one that comes later. It
  // hears what went wrong, or an empty text.
  class InitializedEvent {
   public:
    void operator+=(Action<const std::string&> handler);
    void operator-=(const Action<const std::string&>& handler) { _waiting -= handler; }

   private:
    friend class AdsManager;
    static void Finish(std::string error);
    static void TellWaiting();

    Event<const std::string&> _waiting;
    std::optional<std::string> _result;
  };
  static InitializedEvent onAdsManagerInitialized;

  static inline SafeEvent<> OnBannerShown, OnBannerHidden;
  // Closed is raised too for an advert that fails, or that isn't ready.
  static inline SafeEvent<> OnInterstitialShown, OnInterstitialClosed;
  static inline SafeEvent<> OnRewardedShown, OnRewardedComplete, OnRewardedClosed;
  static inline Event<const AdReport&> OnReport;  // all that the client tells, before the above

  static void CreateManager();  // only the first call counts, whether it succeeds or not
  static bool IsCreated() { return current; }

  // --- Over the whole screen ---

  static bool IsAdReady(AdKind kind);
  static bool IsRewardedReady() { return IsAdReady(AdKind::Rewarded); }
  static bool IsDisplayedRewardedVideo() { return AdsInterop::isFullscreenAdVisible(); }

  // What can't be shown is reported as closed, in the next frame.
  static void ShowInterstitial();
  static bool ShowRewardedVideoAd();
  // Exactly one of the two actions is called, in a later frame. Asked while an advert is on the
  // screen, they wait for the next rewarded advert that ends.
  static void ShowRewardedAd(Action<> successful, Action<> fail = nullptr);
  static bool TryShowRewardedVideoAd(Action<> successful, Action<> fail = nullptr);
  // Whether an advert is on the screen now, this or an earlier one. A refusal is not reported.
  static bool ShowInternal(AdKind kind);

  static void ResetLastInterstitialTime();

  // --- The banner; what is forced lasts until the scene is left ---

  static void ShowSmallBanner();
  static void ShowSmallBanner(BannerPosition position);
  static void HideSmallBanner();
  static void SetBannerPosition(BannerPosition position);
  static void RefreshSmallBannerForCurrentScene();  // back to the scene's own rule

  static bool GetBannerVisible();
  static BannerPosition GetAdPos() { return bannerPosition; }
  static Vec2 GetBannerSizeInPX();

  // --- Who has served an advert: "network(creative)" ---

  static std::string GetInfoLastActiveAd(AdKind kind);  // stored; empty before the first one
  static std::string ServedBy(const AdReport& impression);

  // --- For the banner's lifecycle ---

  static ADS::Core::BaseBannerLifecycle& bannerLifecycle();
  static void ReplaceBannerLifecycle(std::unique_ptr<ADS::Core::BaseBannerLifecycle> next);
  static void SetBannerActiveInternal(bool active);
  static void MoveBannerInternal(BannerPosition position);  // Undefined leaves it where it is

 private:
  // Who waits for the end of a rewarded advert.
  struct Listeners {
    SafeEvent<> successful, fail;
  };

  static bool BeginClient();
  static void Hear(AdReport report);
  static void CallbackInterstitialClosed();
  static void CallbackInterstitialFail(const std::string& error);
  static void CallbackRewardCompleted();
  static void CallbackRewardFail(const std::string& error);
  static void CallbackRewardClosed();
  static void EndRefusedInterstitial();
  static void EndRefusedRewarded();

  static inline bool tried = false, current = false;
  static inline BannerPosition bannerPosition = BannerPosition::BottomCenter;
  static inline Listeners rewarded;
  static inline SafeEvent<> refused;  // the fail actions of requests for which nothing was ready
};

}  // namespace JXT
