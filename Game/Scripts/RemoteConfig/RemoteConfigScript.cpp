#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"

#include "core/Runtime/Services/JXTDebug.h"
#include "engine/device/Clients.h"
#include "services/KeepFirst.h"

void RemoteConfigScript::OnCreated() {
  instance = KeepFirst(*this);
  if (instance == this) UseSavedConfigsOrDefault();
}

void RemoteConfigScript::UseSavedConfigsOrDefault() {
  for (RemoteItem& item : _configData.RemoteItems) {
    item.ParseDataFromJsonOrUseDefault(Store::GetText(item.param));
  }
  CheckParams();
}

void RemoteConfigScript::CheckParams() {
  const auto fill = [this]<class... T>(std::optional<T>&... records) {
    ((records = _configData.GetConfig<T>()), ...);
  };
  fill(Global, Events, Test, NoADSSettings, NoFirstADSSettings, NewFirstTreatmentSetting,
       NewTutorialSetting, MinigameSettings);
}

void RemoteConfigScript::SaveUpdatedConfigs(const RemoteItem& item) {
  Store::SetText(item.param, item.ToJson());
  Store::Save();
  CheckParams();
}

void RemoteConfigScript::OnStarted() {
  Clients::Get<RemoteSettings>().Check({this, &RemoteConfigScript::OnChecked});
}

void RemoteConfigScript::OnChecked(bool usable) {
  if (!usable) return OnComplete(false);
  Clients::Get<RemoteSettings>().Fetch({this, &RemoteConfigScript::FetchComplete});
}

void RemoteConfigScript::FetchComplete(bool fetched) {
  if (!fetched) return UseSavedConfigsOrDefault();
  Clients::Get<RemoteSettings>().Activate({this, &RemoteConfigScript::UseFetchedConfigs});
}

void RemoteConfigScript::UseFetchedConfigs() {
  for (RemoteItem& item : _configData.RemoteItems) {
    const std::string value = Clients::Get<RemoteSettings>().Value(item.param).value_or("");
    if (item.ParseDataFromJsonOrUseDefault(value)) SaveUpdatedConfigs(item);
  }
  JXT::JXTDebugExtensions::Log(JXT::JXTDebug::Game, "The remote records are up to date");
  OnComplete(true);
}
