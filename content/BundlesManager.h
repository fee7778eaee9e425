#pragma once

#include "content/MainManifest.h"
#include "content/ManagedBundle.h"

namespace JXT::AssetBundles {

// What Resources/AssetBundlesSettings.json can say; these are the values for what is missing there.
struct BundlesSettingsData {
  ManifestLogic manifest_state = ManifestLogic::Disabled;
  int update_manifest_delay = 7;  // days; 0: at every start
  bool debug_mode = false;
  bool wait_network_for_sounds = false;
  std::string global_bundle_storage_alernativePath;  // a second server for when the first one fails
  std::vector<BundleSettings> bundles = DefaultBundles();  // the voices first, then shared sounds

  static std::vector<BundleSettings> DefaultBundles();

  RECORD(BundlesSettingsData, manifest_state, update_manifest_delay, debug_mode,
         wait_network_for_sounds, global_bundle_storage_alernativePath, bundles)
};

// The content packs of the project. There are none unless the project settings switch them on.
class BundlesManager {
 public:
  static constexpr size_t localizedBundle = 0;     // the voices of a language
  static constexpr size_t nonLocalizedBundle = 1;  // the sounds that all languages share

  static BundlesSettingsData* settings();  // none while packs are off
  static ManagedBundle& GetBundle(size_t index) { return *bundles().at(index); }
  static ManagedBundle* GetBundle(std::string_view postfix);  // none if no path ends so
  static size_t CountBundles() { return bundles().size(); }

  // Fetches the manifest anew, loads all packs again that are loaded, and enters the scene again.
  static void UpdateAndReloadAllBundles();

 private:
  static const std::vector<std::shared_ptr<ManagedBundle>>& bundles();
  static void StaticAwake();
  static void PrepareLoaders();
  static void ZeroSceneUnload(std::string unloaded);
  static void PrepareNext();
  static void ReloadAllBundlesAndScene(Manifest manifest);
  static const Program::RunOnLoad kStart;

  static inline size_t prepareNowIndex = 0;  // the next pack that may want to be loaded ahead
};

}  // namespace JXT::AssetBundles
