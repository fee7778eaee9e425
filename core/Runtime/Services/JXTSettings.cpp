#include "core/Runtime/Services/JXTSettings.h"

#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/ConstSettings.h"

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

uint32_t JXTSettingsData::global_assets_version() const {
  if (custom_global_assets_version == kNoVersionFolder) return 1;
  if (custom_global_assets_version == 0) return ConstSettings::GetVersionNumber();
  return static_cast<uint32_t>(custom_global_assets_version);
}

std::string JXTSettingsData::global_assets_version_folder() const {
  if (custom_global_assets_version == kNoVersionFolder) return "";
  return std::to_string(global_assets_version());
}

}  // namespace JXT
