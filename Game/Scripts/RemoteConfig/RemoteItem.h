#pragma once

#include "Game/Scripts/RemoteConfig/RemoteRecords.h"

enum class ConfigItemType {
  Global = 0,
  Events = 1,
  NoADSSettings = 5,
  NoFirstADSSettings = 6,
  MinigameSettings = 7,
  NewFirstTreatmentSetting = 8,
  NewTutorialSetting = 9,
  Test = 10,
};

// One remote record: its key, what it is until anything else is known, and what it is now.
struct RemoteItem {
  ConfigItemType itemType = ConfigItemType::Global;
  std::string param;                  // its key, at the service and in the stored settings
  Json jsonDefault = Json::object();  // built in
  std::optional<Remote::AnyRecord> CurrentClass;

  RECORD(RemoteItem, itemType, param, jsonDefault)

  // An empty text stands for the built-in one. One that doesn't fit the record is logged and
  // changes nothing, and the answer is false; before the first good one, the built-in text steps
  // in.
  bool ParseDataFromJsonOrUseDefault(const std::string& value);
  std::string ToJson() const;  // all fields of the present record
};

struct RemoteConfigData {
  std::vector<RemoteItem> RemoteItems;

  RECORD(RemoteConfigData, RemoteItems)

  // Of the first item that has such a record.
  template <class T>
  std::optional<T> GetConfig() const {
    for (const RemoteItem& item : RemoteItems) {
      if (!item.CurrentClass) continue;
      if (const T* record = std::get_if<T>(&*item.CurrentClass)) return *record;
    }
    return std::nullopt;
  }
};
