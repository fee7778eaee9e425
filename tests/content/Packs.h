#pragma once

#include <zip.h>

#include "content/BundlesManager.h"
#include "content/LocalizationBundles.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Utils/Utils.h"
#include "tests/support/Play.h"
#include "tests/support/ScriptedWeb.h"
#include "tests/support/Sounds.h"

namespace JXT::AssetBundles {

// What a pack file holds that has these files in it.
inline std::string Packed(const std::map<std::string, std::string>& files) {
  const std::string path = Folders::Cache() + "/made.zip";
  zip_t* archive = zip_open(path.c_str(), ZIP_CREATE | ZIP_TRUNCATE, nullptr);
  for (const auto& [name, content] : files) {
    zip_file_add(archive, name.c_str(),
                 zip_source_buffer(archive, content.data(), content.size(), 0), 0);
  }
  zip_close(archive);
  return ReadFile(path).value();
}

inline std::string Manifested(const std::map<std::string, std::string>& packs) {
  Json list = Json::object();
  for (const auto& [name, content] : packs) list[name] = Utils::Md5Sum(content);
  return Packed({{"AssetBundleManifest.json", list.dump()}});
}

// A game with packs on a server that the test plays.
struct PacksTest : testing::Test {
  static constexpr const char* server = "https://packs.example/";

  PacksTest() {
    JXTSettingsData& project = JXTSettings::settings();
    project.asset_bundle_storage_enabled = true;
    project.global_bundle_storage_path = server;
    project.localized_local_storage.clear();
    project.locale_text_format = TextFormat::none;
    settings = BundlesManager::settings();
    settings->manifest_state = ManifestLogic::Disabled;
  }
  static std::string Address(const std::string& pack) {
    return Join(server, "AndroidBundles/", pack);
  }

  BundlesSettingsData* settings;
  ScriptedWeb web;
  BarePlay play{"Empty"};
  Object owner;  // of the test's callbacks
};

}  // namespace JXT::AssetBundles
