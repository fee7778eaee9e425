#include "services/AdsManager.h"

#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "services/AdsLog.h"
#include "services/BannerLifecycle.h"

namespace JXT {

using ADS::Core::BaseBannerLifecycle;

namespace {

Adverts& AdsClient() { return Clients::Get<Adverts>(); }

std::string LastNetworkKey(AdKind kind) { return "LastActiveNetwork" + EnumName(kind); }

std::unique_ptr<BaseBannerLifecycle>& HeldLifecycle() {
  static std::unique_ptr<BaseBannerLifecycle> held =
      std::make_unique<ADS::Core::SmallBannerAdLifecycle>();
  return held;
}

void CallMuteSoundsChanged(bool mute) {
  LogAds("Call Mute Sounds Changed to ", mute ? "True" : "False");
  AdsClient().settings.muted = mute;
}

void AwakeManager() {
  constexpr float kStartDelay = 5;
  AwakeStatic::Done();
  JXTDebugExtensions::SetEnabled(JXTDebug::ADS, AdsClient().settings.debug);
  DelayedCallHandler::DelayedCallScaled(&AdsManager::CreateManager, kStartDelay, true);
}

const Program::RunOnLoad kAwakeManager(Program::Moment::AfterFirstScene, 0, "AdsManager",
                                       &AwakeManager);

}  // namespace

// --- The start ---

AdsManager::InitializedEvent AdsManager::onAdsManagerInitialized;

void AdsManager::InitializedEvent::operator+=(Action<const std::string&> handler) {
  _waiting += std::move(handler);
  if (_result) NextFrameCall::AddOneTimeCall(&TellWaiting);
}

void AdsManager::InitializedEvent::Finish(std::string error) {
  if (!error.empty()) JXTDebugExtensions::Warning(JXTDebug::ADS, "Initialization: ", error);
  onAdsManagerInitialized._result = std::move(error);
  TellWaiting();
}

void AdsManager::InitializedEvent::TellWaiting() {
  std::exchange(onAdsManagerInitialized._waiting, {})(*onAdsManagerInitialized._result);
}

void AdsManager::CreateManager() {
  using Shape = Adverts::BannerShape;
  if (std::exchange(tried, true)) return;
  Adverts& client = AdsClient();
  if (JXTSettings::settings().interstitial_ad_startup_delay) ResetLastInterstitialTime();
  // The banner is the game's to show: the client is to build none of its own.
  const Shape shape = std::exchange(client.preset.banner, Shape::None);
  if (!BeginClient()) return;

  current = true;
  client.settings.muted = AdsInterop::muteSounds();
  AdsInterop::OnMuteSoundsChanged += &CallMuteSoundsChanged;
  client.MakeBanner(shape == Shape::None ? Shape::Standard : shape);
  if (client.settings.forChildren) {
    AdsInterop::isChildrenAudience = true;
  } else {
    client.settings.onReturn = true;
  }
  bannerLifecycle().RestoreImpression();
}

bool AdsManager::BeginClient() {
  Adverts& client = AdsClient();
  client.preset.formats &= static_cast<int>(
      AdsInterop::InitAndGetAd(static_cast<ADS::Core::AdTypeFlags>(client.preset.formats)));
  client.settings.interstitialForRewarded = true;
  client.settings.dataProcessing = "LDU";
  client.settings.advertiserTracking =
      client.settings.consent == Adverts::Consent::Denied ? "0" : "1";
  try {
    client.Begin(&InitializedEvent::Finish, &Hear);
    return true;
  } catch (const Adverts::NotSupported& error) {
    JXTDebugExtensions::Error(JXTDebug::ADS, error.what());
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::ADS, "Initialization");
  }
  return false;
}

// --- Requests ---

bool AdsManager::IsAdReady(AdKind kind) { return current && AdsClient().Ready(kind); }

void AdsManager::ResetLastInterstitialTime() { AdsClient().RestartInterval(); }

bool AdsManager::ShowInternal(AdKind kind) {
  if (kind == AdKind::Banner) return false;
  const std::string show = "Show " + EnumName(kind);
  if (AdsInterop::isFullscreenAdVisible()) {
    JXTDebugExtensions::Error(JXTDebug::ADS, show, " failed: Fullscreen Ad already visible");
    return true;
  }
  if (!current) {
    // No fault of anybody's: a child is quicker than the client's start.
    JXTDebugExtensions::Warning(JXTDebug::ADS, show, " failed: Ads Manager bridge not created");
    return false;
  }
  if (!IsAdReady(kind)) {
    LogAds(show, " failed. Ad not ready.");
    return false;
  }
  AdsInterop::SetFullscreenAdVisible(true);
  (kind == AdKind::Rewarded ? OnRewardedShown : OnInterstitialShown).Invoke();
  LogAds("Call ", show);
  try {
    AdsClient().Show(kind);
  } catch (const std::exception& error) {
    const Answer<AdReport> report(&Hear);
    report({kind, AdReport::What::ShowFailed, error.what(), ""});
  }
  return true;
}

void AdsManager::ShowInterstitial() {
  if (!ShowInternal(AdKind::Interstitial)) NextFrameCall::Add(&EndRefusedInterstitial);
}

bool AdsManager::ShowRewardedVideoAd() {
  if (ShowInternal(AdKind::Rewarded)) return true;
  NextFrameCall::Add(&EndRefusedRewarded);
  return false;
}

void AdsManager::ShowRewardedAd(Action<> successful, Action<> fail) {
  TryShowRewardedVideoAd(std::move(successful), std::move(fail));
}

bool AdsManager::TryShowRewardedVideoAd(Action<> successful, Action<> fail) {
  if (AdsInterop::isFullscreenAdVisible()) {
    JXTDebugExtensions::Warning(
        JXTDebug::ADS, "Rewarded video ad already displayed, subscribed to current shown.");
  } else if (!ShowRewardedVideoAd()) {
    refused += std::move(fail);
    return false;
  }
  rewarded.successful += std::move(successful);
  rewarded.fail += std::move(fail);
  return true;
}

// --- Their ends ---

// The end of a refused request leaves alone an advert that has begun since. Without one the flag is
// cleared once more: a scene change may be waiting to hear that.
void AdsManager::EndRefusedInterstitial() {
  if (AdsInterop::isFullscreenAdVisible()) return OnInterstitialClosed.Invoke();
  CallbackInterstitialClosed();
}

void AdsManager::EndRefusedRewarded() {
  if (AdsInterop::isFullscreenAdVisible()) {
    refused.InvokeAndClear();
    return OnRewardedClosed.Invoke();
  }
  rewarded.fail += [] { refused.InvokeAndClear(); };
  CallbackRewardFail("Not ready");
}

void AdsManager::Hear(AdReport report) {
  using What = AdReport::What;
  OnReport(report);
  const bool banner = report.kind == AdKind::Banner;
  const bool reward = report.kind == AdKind::Rewarded;
  if (report.what == What::Impression) {
    if (banner) LogAds("Callback Banner Ad Shown");
    Store::SetText(LastNetworkKey(report.kind), ServedBy(report));
  } else if (banner) {
    if (report.what == What::LoadFailed || report.what == What::ShowFailed) {
      LogAds("Callback Banner Ad Failed to Show with error: ", report.text);
    }
  } else if (report.what == What::ShowFailed) {
    reward ? CallbackRewardFail(report.text) : CallbackInterstitialFail(report.text);
  } else if (report.what == What::Closed) {
    reward ? CallbackRewardClosed() : CallbackInterstitialClosed();
  } else if (report.what == What::Rewarded && reward) {
    CallbackRewardCompleted();
  }
}

void AdsManager::CallbackInterstitialClosed() {
  LogAds("Callback Interstitial Ad Closed");
  OnInterstitialClosed.Invoke();
  AdsInterop::SetFullscreenAdVisible(false);
}

void AdsManager::CallbackInterstitialFail(const std::string& error) {
  JXTDebugExtensions::Warning(JXTDebug::ADS, "Interstitial Ad Failed to Show: ", error);
  AdsInterop::SetFullscreenAdVisible(false);
  OnInterstitialClosed.Invoke();
}

// The listeners are taken out before any is called: one of them may ask for the next advert.
void AdsManager::CallbackRewardCompleted() {
  LogAds("Callback Rewarded Ad Completed");
  std::exchange(rewarded, {}).successful.Invoke();
  OnRewardedComplete.Invoke();
}

void AdsManager::CallbackRewardFail(const std::string& error) {
  JXTDebugExtensions::Warning(JXTDebug::ADS, "Rewarded Ad Failed to Show: ", error);
  Listeners ended = std::exchange(rewarded, {});
  AdsInterop::SetFullscreenAdVisible(false);
  ended.fail.Invoke();
  OnRewardedClosed.Invoke();
}

void AdsManager::CallbackRewardClosed() {
  LogAds("Callback Rewarded Ad Closed");
  ResetLastInterstitialTime();
  std::exchange(rewarded, {}).fail.Invoke();
  OnRewardedClosed.Invoke();
  // Who has asked just now has joined an advert that is over, and gets one of its own.
  const bool askedAgain = rewarded.successful || rewarded.fail;
  AdsInterop::SetFullscreenAdVisible(false);
  if (askedAgain && !AdsInterop::isFullscreenAdVisible()) ShowRewardedVideoAd();
}

std::string AdsManager::GetInfoLastActiveAd(AdKind kind) {
  return Store::GetText(LastNetworkKey(kind));
}

std::string AdsManager::ServedBy(const AdReport& impression) {
  if (impression.creative.empty()) return impression.text;
  return Join(impression.text, "(", impression.creative, ")");
}

// --- The banner ---

BaseBannerLifecycle& AdsManager::bannerLifecycle() { return *HeldLifecycle(); }

void AdsManager::ReplaceBannerLifecycle(std::unique_ptr<BaseBannerLifecycle> next) {
  const auto predecessor = std::exchange(HeldLifecycle(), std::move(next));
  bannerLifecycle().TakeOver(*predecessor);
}

void AdsManager::ShowSmallBanner() { bannerLifecycle().Show(); }
void AdsManager::HideSmallBanner() { bannerLifecycle().Hide(); }

void AdsManager::ShowSmallBanner(BannerPosition position) {
  SetBannerPosition(position);
  ShowSmallBanner();
}

void AdsManager::SetBannerPosition(BannerPosition position) {
  bannerLifecycle().SetPositionInternal(position);
}

void AdsManager::RefreshSmallBannerForCurrentScene() { bannerLifecycle().RefreshForCurrentScene(); }

bool AdsManager::GetBannerVisible() { return bannerLifecycle().IsVisible(); }

Vec2 AdsManager::GetBannerSizeInPX() { return current ? AdsClient().BannerSize() : Vec2(0); }

void AdsManager::SetBannerActiveInternal(bool active) {
  (active && current ? OnBannerShown : OnBannerHidden).Invoke();
  if (current) AdsClient().ShowBanner(active);
}

void AdsManager::MoveBannerInternal(BannerPosition position) {
  if (!current || position == BannerPosition::Undefined) return;
  bannerPosition = position;
  AdsClient().MoveBanner(position);
}

}  // namespace JXT
