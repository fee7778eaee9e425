#include "services/HiddenMenuAdsExtension.h"

#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/Services/DelayedCallHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "engine/interface/Layout.h"
#include "services/AdsManager.h"

namespace JXT::ADS {
namespace {

using Utility::HiddenMenuExtension;

constexpr float kRowHeight = 75;

struct BannerPlace {
  const char* label;
  BannerPosition top, bottom;
};
constexpr BannerPlace kBannerPlaces[] = {
    {"Ad Left", BannerPosition::TopLeft, BannerPosition::BottomLeft},
    {"Ad Center", BannerPosition::TopCenter, BannerPosition::BottomCenter},
    {"Ad Right", BannerPosition::TopRight, BannerPosition::BottomRight}};

bool IsBannerDown() {
  return std::ranges::count(kBannerPlaces, AdsManager::GetAdPos(), &BannerPlace::top) == 0;
}

Text& AddWhiteText(RectTransform& parent, const std::string& label) {
  Text& text = CanvasConstructor::AddText(parent, label, 32);
  text.SetColour(Colour());
  return text;
}

void AddDebugModeToggle(RectTransform& row) {
  CanvasConstructor::AddToggle(row, "Debug Ads", Clients::Get<Adverts>().settings.debug,
                               [](bool on) {
                                 JXTDebugExtensions::SetEnabled(JXTDebug::ADS, on);
                                 Clients::Get<Adverts>().settings.debug = on;
                               });
}

void AddAdsInfo(std::string& text) {
  const Adverts& client = Clients::Get<Adverts>();
  text += Join("<b>", client.Describe(), "</b>|Audience:<b>",
               client.settings.forChildren ? "Children" : "NotChildren", "</b>|Inter delay:<b>",
               client.settings.interstitialInterval, "</b>|Banner refresh:<b>",
               client.settings.bannerRefresh, "</b>|Consent:<b>", EnumName(client.settings.consent),
               "</b>\n");
}

const HiddenMenuExtension kAdsEntries[] = {
    {HiddenMenuExtension::Utility, "Debug Ads", &AddDebugModeToggle},
    {HiddenMenuExtension::BuildInfo, "Ads", &AddAdsInfo, 100},
    {HiddenMenuExtension::GUIBlock, "Ads", &HiddenMenuAdsExtension::OnCreateMenu, -100},
    {HiddenMenuExtension::OnClosed, "Ads", &HiddenMenuAdsExtension::OnClosedMenu},
};

}  // namespace

void HiddenMenuAdsExtension::OnCreateMenu(RectTransform& parent) {
  SceneObject& page = AddVertical(parent).object();
  page.SetName("Ads Manager");
  instance = page.Add<HiddenMenuAdsExtension>();
}

void HiddenMenuAdsExtension::OnClosedMenu() {
  const auto page = std::exchange(instance, nullptr);
  if (!page) return;
  Clients::Get<Adverts>().settings.interstitialInterval = page->interstiitalInterval;
  AdsManager::ResetLastInterstitialTime();
  DelayedCallHandler::DelayedCallScaled(&AdsManager::RefreshSmallBannerForCurrentScene, 1, true);
  Destroy(*page);
}

// --- Building it ---

void HiddenMenuAdsExtension::OnCreated() {
  AdsManager::CreateManager();
  if (const auto menu = GetInParents<ScrollView>()) contentRect = menu->Get<RectTransform>();
  RefreshParentViewForBannerPosition(IsBannerDown());
  AddWhiteText(baseTran(), "- - - ADS - - -");
  for (AdKind kind : {AdKind::Interstitial, AdKind::Rewarded, AdKind::Banner}) {
    CreateFormatScope(kind);
  }
  AddDebuggers();
  interstiitalInterval = std::exchange(Clients::Get<Adverts>().settings.interstitialInterval, 0.0f);
  Listen();
}

void HiddenMenuAdsExtension::CreateFormatScope(AdKind kind) {
  RectTransform& row = AddHorizontal(baseTran(), kRowHeight);
  if (kind == AdKind::Banner) {
    AddToggle(row, "Banner", AdsManager::GetBannerVisible(), [](bool on) {
      if (on != AdsManager::GetBannerVisible()) {
        on ? AdsManager::ShowSmallBanner() : AdsManager::HideSmallBanner();
      }
    });
  } else {
    AddButton(row, EnumName(kind), {this, [this, kind] { ShowFullScreenAd(kind); }});
  }
  AdFormat& format = Format(kind);
  format.type = kind;
  format.adReadyInfo = AddWhiteText(row, AdsManager::IsAdReady(kind) ? "Ready" : "");
  format.adStatus = AddWhiteText(row, "");
  if (kind == AdKind::Banner) AddBannerPlaces();

  InputField& field = AddInputField(baseTran());
  field.Get<RectTransform>()->SetSizeDelta({670, 32});
  field.Get<Image>()->SetColour({0.745f, 0.784f, 0.784f, 1});
  format.lastAdNetwork = field;
  format.UpdateLastNetwork(AdsManager::GetInfoLastActiveAd(kind));
}

void HiddenMenuAdsExtension::AddBannerPlaces() {
  RectTransform& row = AddHorizontal(baseTran(), kRowHeight);
  bannerDownToggle =
      AddToggle(row, "Ad Bot|Top", IsBannerDown(), {this, &HiddenMenuAdsExtension::MirrorBanner});
  for (const BannerPlace& place : kBannerPlaces) {
    const auto move = [this, &place] {
      AdsManager::SetBannerPosition(bannerDownToggle->on() ? place.bottom : place.top);
    };
    AddButton(row, place.label, {this, move});
  }
}

void HiddenMenuAdsExtension::AddDebuggers() {
  RectTransform& row = AddHorizontal(baseTran(), kRowHeight);
  for (int index = 0; index < Clients::Get<Adverts>().preset.managers; ++index) {
    const auto open = [index] {
      if (AdsManager::IsCreated()) Clients::Get<Adverts>().OpenDebugger(index);
    };
    AddButton(row, Join("Open Debugger ", index), {this, open});
  }
  AddButton(row, "ValidateAd", [] { Clients::Get<Adverts>().CheckIntegration(); });
}

// --- What testers do ---

void HiddenMenuAdsExtension::ShowFullScreenAd(AdKind kind) {
  object().SetActive(false);
  if (kind == AdKind::Rewarded) {
    AdsManager::ShowRewardedVideoAd();
  } else {
    AdsManager::ShowInterstitial();
  }
}

void HiddenMenuAdsExtension::OnFullScreenAdClosed(AdKind kind) {
  object().SetActive(true);
  Format(kind).OnClosed();
  Format(kind).UpdateLastNetwork(AdsManager::GetInfoLastActiveAd(kind));
}

void HiddenMenuAdsExtension::MirrorBanner(bool down) {
  const auto now = down ? &BannerPlace::top : &BannerPlace::bottom;
  const auto place = std::ranges::find(kBannerPlaces, AdsManager::GetAdPos(), now);
  if (place == std::end(kBannerPlaces)) return;  // it is there already
  AdsManager::SetBannerPosition(down ? place->bottom : place->top);
  RefreshParentViewForBannerPosition(down);
}

void HiddenMenuAdsExtension::RefreshParentViewForBannerPosition(bool down) {
  constexpr float kBannerShare = 0.17f;
  if (!contentRect) return;
  contentRect->SetAnchors({contentRect->anchorMin().x, down ? kBannerShare : 0},
                          {contentRect->anchorMax().x, down ? 1 : 1 - kBannerShare});
}

// --- What the adverts tell ---

void HiddenMenuAdsExtension::Listen() {
  using enum AdKind;
  AdsManager::OnReport += {this, &HiddenMenuAdsExtension::Hear};
  AdsManager::OnBannerShown += {this, [this] { Format(Banner).OnShown(); }};
  AdsManager::OnBannerHidden += {this, [this] { Format(Banner).OnClosed(); }};
  AdsManager::OnInterstitialShown += {this, [this] { Format(Interstitial).OnShown(); }};
  AdsManager::OnInterstitialClosed += {this, [this] { OnFullScreenAdClosed(Interstitial); }};
  AdsManager::OnRewardedShown += {this, [this] { Format(Rewarded).OnShown(); }};
  AdsManager::OnRewardedComplete += {this, [this] { Format(Rewarded).OnCompleted(); }};
  AdsManager::OnRewardedClosed += {this, [this] { OnFullScreenAdClosed(Rewarded); }};
}

void HiddenMenuAdsExtension::Hear(const AdReport& report) {
  using What = AdReport::What;
  AdFormat& format = Format(report.kind);
  if (report.what == What::Loaded) {
    format.adReadyInfo->SetText("Ready");
  } else if (report.what == What::LoadFailed) {
    format.adReadyInfo->SetText("Failed: " + report.text);
  } else if (report.what == What::Clicked) {
    format.adStatus->SetText("Clicked");
  } else if (report.what == What::ShowFailed) {
    // After the close that follows it, which would wipe out the reason.
    const auto tell = [this, report] {
      Format(report.kind).adStatus->SetText("Show failed: " + report.text);
    };
    After(RealSeconds(0), {this, tell});
  } else if (report.what == What::Impression && report.kind == AdKind::Banner) {
    format.OnShown();
    format.UpdateLastNetwork(AdsManager::ServedBy(report));
  }
}

void HiddenMenuAdsExtension::AdFormat::UpdateLastNetwork(const std::string& network) {
  lastAdNetwork->SetText(
      Join("Last ", EnumName(type), network.empty() ? " information not found" : ": ", network));
}

void HiddenMenuAdsExtension::AdFormat::OnShown() {
  completeCalled = false;
  adStatus->SetText("Visible");
}

void HiddenMenuAdsExtension::AdFormat::OnCompleted() {
  completeCalled = true;
  adStatus->SetText("Completed");
}

void HiddenMenuAdsExtension::AdFormat::OnClosed() {
  const bool completed = std::exchange(completeCalled, false);
  adStatus->SetText(type != AdKind::Rewarded ? "Completed"
                    : completed              ? "Reward received"
                                             : "Reward failed");
}

}  // namespace JXT::ADS
