#include "core/Runtime/Localisation/PathInfo.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/PackCache.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "engine/base/Texts.h"

namespace JXT {
namespace {

std::string Segment(const std::string& name) { return name.empty() ? "" : name + "/"; }

std::string FileName(Languages::Language lang) {
  return lang == Languages::Language::None ? "" : LowerCase(EnumName(lang));
}

// "https://host/texts/Lang/" is "Lang/"; without two slashes it stays whole.
std::string LastFolder(const std::string& path) {
  const size_t last = path.rfind('/');
  if (last == 0 || last == std::string::npos) return path;
  const size_t before = path.rfind('/', last - 1);
  return before == std::string::npos ? path : path.substr(before + 1);
}

}  // namespace

std::string PathInfo::GetRoot(Language lang, bool allow_local_lang) const {
  if (allow_local_lang && Languages::IsLocalStorage(lang)) return "";
  return IsUnique() ? prefix : JXTSettings::settings().global_bundle_storage_path;
}

bool PathInfo::IsHttps(Language lang, bool allow_local_lang) const {
  return GetRoot(lang, allow_local_lang).starts_with("https://");
}

std::string PathInfo::Path(Language lang) const {
  return Path(lang, Folders::Shipped(), GetPlatformFolderName(),
              JXTSettings::settings().global_assets_version_folder());
}

std::string PathInfo::Path(Language lang, const std::string& local_root,
                           const std::string& platform, const std::string& version,
                           bool allow_local_lang) const {
  const std::string root = GetRoot(lang, allow_local_lang);
  const std::string folder = root.empty() ? Segment(local_root) + Segment(platform)
                                          : root + Segment(platform) + Segment(version);
  return folder + FileName(lang) + postfix;
}

std::string PathInfo::PathResource(Language lang, bool allow_local_lang, bool force_local) const {
  std::string base = IsUnique() ? prefix : JXTSettings::settings().global_bundle_storage_path;
  if (force_local || (allow_local_lang && Languages::IsLocalStorage(lang))) base = LastFolder(base);
  return base + FileName(lang) + postfix;
}

std::string PathInfo::GetPlatformFolderName() {
  const auto name = [] {
    switch (Device::Platform()) {
      case Platform::Mac:
        return std::string("StandaloneOSX");
      case Platform::Windows:
        return std::string("StandaloneWindows");
      case Platform::IPhone:
        return std::string("iOS");
      default:
        return EnumName(Device::Platform());
    }
  };
  return name() + "Bundles";
}

void PathInfo::ClearOtherCachedVersions(std::string_view bundle, const Hash128& version) {
  PackCache::RemoveOthers(bundle, version);
}

std::string PathInfo::ToString() const { return GetRoot(Language::None) + postfix; }

}  // namespace JXT
