#include "core/Runtime/Services/JXTSettings.h"

#include <charconv>

#include "core/Runtime/Services/AwakeStatic.h"

namespace JXT {

JXTSettingsData& JXTSettings::settings() {
  static JXTSettingsData settings = [] {
    JXTSettingsData data;
    if (const auto json = Resources::ReadJson("ProjectSettings")) {
      ReadValue(SceneValue(*json, nullptr, "", "ProjectSettings.json"), data);
    }
    AwakeStatic::enabled = data.static_awake_initialization;
    return data;
  }();
  return settings;
}

uint32_t JXTSettings::VersionNumber(std::string version) {
  std::erase_if(version, [](char c) { return c < '0' || c > '9'; });
  uint32_t number = 1;
  std::from_chars(version.data(), version.data() + version.size(), number);
  return number;
}

uint32_t JXTSettingsData::global_assets_version() const {
  if (custom_global_assets_version == kNoVersionFolder) return 1;
  if (custom_global_assets_version == 0) return JXTSettings::ApplicationVersionNumber();
  return static_cast<uint32_t>(custom_global_assets_version);
}

std::string JXTSettingsData::global_assets_version_folder() const {
  if (custom_global_assets_version == kNoVersionFolder) return "";
  return std::to_string(global_assets_version());
}

}  // namespace JXT
