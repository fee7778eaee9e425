#include "engine/base/Store.h"

#include "engine/base/Resources.h"
#include "engine/base/StoredFiles.h"

namespace engine {
namespace {

std::string SettingsFile() { return Folders::Persistent() + "/settings.json"; }

Json& Values() {
  static Json values = [] {
    Json read = Json::object();
    ReadStoredJson(SettingsFile(), [&](const Json& file) { read.update(file); });
    return read;
  }();
  return values;
}
bool unsaved = false;

template <class T>
void SetValue(std::string_view key, T value) {
  Values()[std::string(key)] = std::move(value);
  unsaved = true;
}

const Json* Value(std::string_view key) {
  auto at = Values().find(std::string(key));
  return at == Values().end() ? nullptr : &*at;
}

}  // namespace

namespace Store {

int GetInt(std::string_view key, int otherwise) {
  const Json* value = Value(key);
  if (!value || !value->is_number_integer()) return otherwise;
  const auto whole = value->get<int64_t>();
  return std::in_range<int>(whole) ? static_cast<int>(whole) : otherwise;
}
float GetFloat(std::string_view key, float otherwise) {
  const Json* value = Value(key);
  return value && value->is_number_float() ? value->get<float>() : otherwise;
}
std::string GetText(std::string_view key, std::string_view otherwise) {
  const Json* value = Value(key);
  return value && value->is_string() ? value->get<std::string>() : std::string(otherwise);
}
void SetInt(std::string_view key, int value) { SetValue(key, value); }
void SetFloat(std::string_view key, float value) { SetValue(key, value); }
void SetText(std::string_view key, std::string_view value) { SetValue(key, std::string(value)); }
bool Has(std::string_view key) { return Value(key) != nullptr; }
void Delete(std::string_view key) {
  if (Values().erase(std::string(key)) > 0) unsaved = true;
}
void DeleteAll() {
  Values() = Json::object();
  unsaved = true;
}
bool SavingFails() { return HasFailed(SettingsFile()); }
void Save() {
  if (!unsaved && !SavingFails()) return;
  WriteStoredFile(SettingsFile(), Values().dump(1, ' ', false, Json::error_handler_t::replace));
  unsaved = false;
}

}  // namespace Store

}  // namespace engine
