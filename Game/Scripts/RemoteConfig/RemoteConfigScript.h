#pragma once

#include "Game/Scripts/RemoteConfig/RemoteItem.h"

// Holds the remote records for the whole run: those of the last run, or the built-in ones, until
// the current ones have been fetched. Nobody waits for that.
//
//   const auto remote = RemoteConfigScript::Instance();  // none if InitScene was left out
//   if (remote && remote->Test && remote->Test->isTest) …
class RemoteConfigScript : public Component {
  SCENE(RemoteConfigScript, Component, _configData)

 public:
  static Ref<RemoteConfigScript> Instance() { return instance; }
  // True: the current records are here. False: the client can't be used. Not raised for a fetch
  // that fails.
  static inline Event<bool> OnComplete;

  RemoteConfigData& ConfigData() { return _configData; }
  // Takes up an item of that data which has been changed, and stores it for the next run.
  void SaveUpdatedConfigs(const RemoteItem& item);

  // None where the data has no such item.
  std::optional<Remote::Global> Global;
  std::optional<Remote::Events> Events;
  std::optional<Remote::NoADSSettings> NoADSSettings;
  std::optional<Remote::NoFirstADSSettings> NoFirstADSSettings;
  std::optional<Remote::MinigameSettings> MinigameSettings;
  std::optional<Remote::NewFirstTreatmentSetting> NewFirstTreatmentSetting;
  std::optional<Remote::NewTutorialSetting> NewTutorialSetting;
  std::optional<Remote::Test> Test;

 private:
  void OnCreated() override;
  void OnStarted() override;
  void UseSavedConfigsOrDefault();
  void CheckParams();
  void OnChecked(bool usable);
  void FetchComplete(bool fetched);
  void UseFetchedConfigs();

  static inline Ref<RemoteConfigScript> instance;
  RemoteConfigData _configData;
};
