#include "core/Runtime/Services/ConstSettings.h"

#include <charconv>

#include "core/Runtime/Services/ApplicationInfo.h"
#include "core/Runtime/Services/JXTSettings.h"

namespace JXT {

std::string ConstSettings::GetApplicationAlias() {
  const std::string id = Device::ApplicationId();
  if (Device::Platform() != Platform::IPhone) return id;
  const auto info = AppStore::ApplicationInfo::GetCurrent();
  return info && info->bundleId == id ? info->trackId : "";
}

std::string ConstSettings::GetMarketURL(const std::string& app_alias) {
  if (app_alias.size() < 2) {
    LogError("ConstSettings: GetMarketURL( app_alias ) is empty");
    return "";
  }
  switch (Device::Platform()) {
    case Platform::Mac:
    case Platform::Windows:
    case Platform::Linux:
      return "";
    case Platform::IPhone:
      return JXTSettings::settings().apple_store + "/us/app/id" + app_alias;
    default:
      return "market://details?id=" + app_alias;
  }
}

std::string ConstSettings::GetUTMLink(const std::string& app_alias, const std::string& utm_source,
                                      const std::string& utm_medium,
                                      const std::string& utm_campaign) {
  std::string link = GetMarketURL(app_alias);
  if (link.empty() || utm_source.empty() || Device::Platform() != Platform::Android) return link;
  link += "&referrer=utm_source%3D" + utm_source;
  if (!utm_medium.empty()) link += "%26utm_medium%3D" + utm_medium;
  if (!utm_campaign.empty()) link += "%26utm_campaign%3D" + utm_campaign;
  return link;
}

std::string ConstSettings::GetApplicationMarketURL() {
  return GetUTMLink(GetApplicationAlias(), "OpenSelf", "jxt_referral", "");
}

uint32_t ConstSettings::GetVersionNumber(std::string version_str) {
  std::erase_if(version_str, [](char c) { return c < '0' || c > '9'; });
  uint32_t number = 1;
  std::from_chars(version_str.data(), version_str.data() + version_str.size(), number);
  return number;
}

std::string ConstSettings::GetStorageIconPath(std::string_view alias) {
  // The alias comes from outside: only a plain file name will do.
  const std::string name(alias.substr(0, alias.find('/')));
  if (name.empty() || name.starts_with('.') || name.find('\\') != std::string::npos) return "";
  const std::string folder = Folders::Persistent() + "/" + cacheIconsFolder + "/";
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  if (error) {
    LogError("Create storage icon ", folder, ": ", error.message());
    return "";
  }
  return folder + name + ".png";
}

}  // namespace JXT
