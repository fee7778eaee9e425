#include "Game/Scripts/RemoteConfig/RemoteItem.h"

#include "core/Runtime/Services/JXTDebug.h"
#include "services/RemoteConfig.h"

namespace {

Remote::AnyRecord EmptyRecord(ConfigItemType type) {
  switch (type) {
    case ConfigItemType::Global:
      return Remote::Global();
    case ConfigItemType::Events:
      return Remote::Events();
    case ConfigItemType::NoADSSettings:
      return Remote::NoADSSettings();
    case ConfigItemType::NoFirstADSSettings:
      return Remote::NoFirstADSSettings();
    case ConfigItemType::MinigameSettings:
      return Remote::MinigameSettings();
    case ConfigItemType::NewFirstTreatmentSetting:
      return Remote::NewFirstTreatmentSetting();
    case ConfigItemType::NewTutorialSetting:
      return Remote::NewTutorialSetting();
    case ConfigItemType::Test:
      break;
  }
  return Remote::Test();
}

template <class T>
concept RemoteList = std::is_same_v<T, std::vector<typename T::value_type>>;

// Unknown names are passed over; a value of the wrong kind throws.
template <class T>
void ReadField(const Json& from, const char* name, T& into) {
  const auto expect = [&](bool fits) {
    if (!fits) throw std::invalid_argument(Join(name, " can't be this ", from.type_name()));
  };
  if constexpr (Record<T>) {
    expect(from.is_object());
    T::ListSceneMembers([&](const char* field, auto member) {
      if (from.contains(field)) ReadField(from.at(field), field, into.*member);
    });
  } else if constexpr (RemoteList<T>) {
    expect(from.is_array());
    for (const Json& each : from) ReadField(each, name, into.emplace_back());
  } else if constexpr (std::is_same_v<T, int>) {
    expect(from.is_number_integer() &&
           std::abs(from.get<double>()) <= std::numeric_limits<int>::max());
    from.get_to(into);
  } else {
    expect(from.type() == Json(into).type());
    from.get_to(into);
  }
}

template <class T>
Json FieldAsJson(const T& value) {
  if constexpr (Record<T>) {
    Json fields;
    T::ListSceneMembers(
        [&](const char* field, auto member) { fields[field] = FieldAsJson(value.*member); });
    return fields;
  } else if constexpr (RemoteList<T>) {
    Json list = Json::array();
    for (const auto& each : value) list.push_back(FieldAsJson(each));
    return list;
  } else {
    return value;
  }
}

}  // namespace

bool RemoteItem::ParseDataFromJsonOrUseDefault(const std::string& value) {
  Remote::AnyRecord record = EmptyRecord(itemType);
  try {
    const Json json = value.empty() ? jsonDefault : JXT::Services::RemoteConfig::ParseObject(value);
    std::visit([&](auto& fields) { ReadField(json, "the record", fields); }, record);
  } catch (const std::exception& error) {
    LogWarning("The remote record ", param, " is left out: ", error.what());
    if (!CurrentClass && !value.empty()) ParseDataFromJsonOrUseDefault("");
    if (!CurrentClass) CurrentClass = EmptyRecord(itemType);
    return false;
  }
  CurrentClass = std::move(record);
  JXT::JXTDebugExtensions::Log(JXT::JXTDebug::Game, EnumName(itemType), ": ", ToJson());
  return true;
}

std::string RemoteItem::ToJson() const {
  return std::visit([](const auto& record) { return FieldAsJson(record).dump(); },
                    CurrentClass.value());
}
