#include "Game/Scripts/Adverts/AdPacing.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "services/AdsLog.h"
#include "services/AdsManager.h"
#include "services/KeepFirst.h"

using JXT::AdsManager;
using JXT::LogAds;

namespace {

const char* TrueOrFalse(bool value) { return value ? "True" : "False"; }

bool IsNoAdsSet() {
  const auto remote = RemoteConfigScript::Instance();
  return remote && remote->NoADSSettings && remote->NoADSSettings->isNoADSSettings;
}

bool IsNoFirstAdsSet() {
  const auto remote = RemoteConfigScript::Instance();
  return remote && remote->NoFirstADSSettings && remote->NoFirstADSSettings->isNoFirstADSSettings;
}

// True once in the life of the installation; the rule then outlives its scene.
bool BeginsFirstLaunch(Component& rule, const char* key) {
  if (Store::GetInt(key) != 0) return false;
  Store::SetInt(key, 1);
  Store::Save();
  rule.object().KeepForever();
  return true;
}

// Whether adverts are held back in a first launch that begins now.
bool HoldBackOrOpen(Component& rule, bool heldBack, const char* sessionKey) {
  if (!heldBack) Store::SetInt(Constants::finishedTutorial, 1);
  return heldBack && BeginsFirstLaunch(rule, sessionKey);
}

bool IsTutorialUnfinished(const char* flag, bool value) {
  LogAds(flag, ": ", TrueOrFalse(value));
  return Store::GetInt(Constants::finishedTutorial) != 1;
}

// No advert greets a child who comes back to the game.
void DisableAppReturn() { Clients::Get<Adverts>().settings.onReturn = false; }

const Program::RunOnLoad kDisableAppReturnAds(Program::Moment::AfterFirstScene, 0,
                                              "DisableAppReturnAds", [] {
                                                JXT::AwakeStatic::Done();
                                                AdsManager::onAdsManagerInitialized +=
                                                    &DisableAppReturn;
                                              });

}  // namespace

void AdPacingRule::OnCreated() {
  AdsManager::onAdsManagerInitialized += {this, &AdPacingRule::OnInitialized};
}

bool AdsDisablerTutorial::IsCanNotViewAdTutorial() {
  return IsTutorialUnfinished("isNoAdsTutorial", isNoAdsTutorial);
}

void AdsDisablerTutorial::OnInitialized() {
  isNoAdsTutorial |= HoldBackOrOpen(*this, IsNoAdsSet(), Constants::firstSession);
}

bool FirstAdsDisablerTutorial::IsCanNotViewAdTutorial() {
  return IsTutorialUnfinished("isNoFirstAdsTutorial", isNoFirstAdsTutorial);
}

void FirstAdsDisablerTutorial::OnInitialized() {
  isNoFirstAdsTutorial |= HoldBackOrOpen(*this, IsNoFirstAdsSet(), Constants::firstAdsSession);
}

bool AdsDisablerFirstFiveMinute::IsCanNotViewAd() {
  LogAds("isNoAdsFiveMin: ", TrueOrFalse(isNoAdsFiveMin));
  return Time::Now() - activationStartTime <= kWindow;
}

void AdsDisablerFirstFiveMinute::OnInitialized() {
  if (!IsNoAdsSet()) {
    activationStartTime = -kWindow;
  } else if (BeginsFirstLaunch(*this, Constants::firstSession)) {
    isNoAdsFiveMin = true;
    activationStartTime = Time::Now();
  }
}

void CheckViewAd::OnCreated() {
  if (&KeepFirst(*this) == this) AdPacingRule::OnCreated();
}

void CheckViewAd::OnInitialized() { count = BeginsFirstLaunch(*this, "CountStartApp") ? 0 : 1; }

bool CheckViewAd::IsCanNotViewAd() {
  const bool answer = count == 0 && Time::Now() < countMinetWithoutAd * 60;
  LogAds("IsCanNotViewAd: ", TrueOrFalse(answer));
  return answer;
}

std::string CheckViewAd::DictionaryToString(const std::map<std::string, std::string>& entries) {
  std::string text;
  for (const auto& [key, value] : entries) text += Join(text.empty() ? "" : ", ", key, ": ", value);
  return text;
}

void TestRemoteConfigSettings::UpdateSettings() {
  const auto remote = RemoteConfigScript::Instance();
  if (!isNoADSSettings || !remote || !remote->NoADSSettings) return;
  Store::SetInt(Constants::firstSession, 0);
  bool& flag = remote->NoADSSettings->isNoADSSettings;
  flag = !flag;
  LogError("isNoADSSettings : ", TrueOrFalse(flag));
}
