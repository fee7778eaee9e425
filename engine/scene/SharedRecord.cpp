#include "engine/scene/SharedRecord.h"

#include "engine/base/Resources.h"
#include "engine/scene/Scene.h"

namespace engine {

std::shared_ptr<SharedRecord> RecordClass::Load(std::string_view path) const {
  static std::map<std::string, std::shared_ptr<SharedRecord>> loaded;
  const std::string file = Join("Records/", path);
  if (const auto known = loaded.find(file); known != loaded.end()) {
    if (includes(*known->second)) return known->second;
    SceneReport::Add(file, "", "is already in use as a record of another class");
    return nullptr;
  }
  const auto json = Resources::ReadJson(file);
  if (!json || !json->is_object()) {
    SceneReport::Add(file, "", "there is no such record");
    return nullptr;
  }
  const SceneValue value(*json, nullptr, "", file);
  const auto record = make(value);
  if (!record) {
    SceneReport::Add(file, "", "is a record of no known class");
    return nullptr;
  }
  record->_name = file.substr(file.rfind('/') + 1);
  loaded[file] = record;  // before it is filled: records may name each other
  fill(value, *record);
  return record;
}

std::shared_ptr<SharedRecord> RecordClass::Read(const SceneValue& from) const {
  if (from.json().is_null() || from.json() == "") return nullptr;
  std::shared_ptr<SharedRecord> record;
  if (from.json().is_string()) {
    record = Load(from.json().get<std::string>());
  } else if (from.json().is_object() && (record = make(from))) {
    fill(from, *record);
  }
  if (!record) from.Report("no such record");
  return record;
}

}  // namespace engine
