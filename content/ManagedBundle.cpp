#include "content/ManagedBundle.h"

#include "content/BundlesManager.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/ConstSettings.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT::AssetBundles {
namespace {

bool ManifestTellsVersions() {
  return HasState(BundlesManager::settings()->manifest_state, ManifestLogic::CheckHashVersion);
}

}  // namespace

float ManagedBundle::progress() const {
  if (IsPrepared()) return loader->progress();
  return isLoaded() ? 1 : 0;
}

std::string ManagedBundle::name() const {
  const std::string address = IsPrepared() ? loader->identifier() : ToString();
  return address.substr(address.rfind('/') + 1);
}

std::string ManagedBundle::GetURL(Language lang) const {
  const std::string folder = versionFolder == globalVersionFolder
                                 ? JXTSettings::settings().global_assets_version_folder()
                                 : versionFolder;
  return path.Path(lang, Folders::Shipped(), PathInfo::GetPlatformFolderName(), folder);
}

std::string ManagedBundle::ToString() const {
  return GetURL(localized ? Languages::GetLanguage() : Language::None);
}

// --- The next load ---

LoadAssetBundle& ManagedBundle::PrepareLoader(const std::string& url) {
  std::string address = url;
  if (address.empty()) address = IsPrepared() ? loader->identifier() : ToString();
  if (!IsPrepared() || loader->identifier() != address) DropLoader();
  if (!loader) {
    loader = std::make_shared<LoadAssetBundle>(address);
    AskForVersion();
    loader->OnComplete({this, [this, from = loader.get()](Pack loaded) {
                          OnBundleLoaded(from, std::move(loaded));
                        }});
  }
  loader->allowed_attempts = allowRestartAfterErrorAttemts;
  return *loader;
}

// Until the manifest has answered, the version is that of all the project's packs.
void ManagedBundle::AskForVersion() {
  if (!ManifestTellsVersions()) {
    loader->bundle_hash = VersionOf(loader->identifier());
    return;
  }
  MainManifest::GetManifest(
      {loader.get(), [asking = loader.get(), pack = name()](Manifest manifest) {
         const Hash128 version = manifest ? manifest->HashOf(pack) : Hash128();
         if (version.isValid()) asking->bundle_hash = version;
       }});
}

Hash128 ManagedBundle::VersionOf(const std::string& url) const {
  if (ManifestTellsVersions()) {
    if (!MainManifest::instance) return {};
    return MainManifest::instance->HashOf(url.substr(url.rfind('/') + 1));
  }
  return Hash128::FromNumber(versionFolder == globalVersionFolder
                                 ? JXTSettings::settings().global_assets_version()
                                 : ConstSettings::GetVersionNumber(versionFolder));
}

ManagedBundle& ManagedBundle::OnNextLoad(Result callback) {
  nextLoad += std::move(callback);
  return *this;
}

ManagedBundle& ManagedBundle::UnsubscribeNextLoad(const Result& callback) {
  nextLoad -= callback;
  return *this;
}

ManagedBundle& ManagedBundle::SetTargetLang(Language target) {
  PrepareLoader(GetURL(target));
  return *this;
}

ManagedBundle& ManagedBundle::AllowUpdateApp(bool allow) {
  PrepareLoader().allow_update_app_dialogue = allow;
  return *this;
}

ManagedBundle& ManagedBundle::WaitNetworkReachable(bool wait_connection) {
  PrepareLoader().allow_wait_connection = wait_connection;
  return *this;
}

ManagedBundle& ManagedBundle::AllowRestartAfterError(int attempts) {
  PrepareLoader().allowed_attempts = attempts;
  return *this;
}

ManagedBundle& ManagedBundle::SetHash(Hash128 hash) {
  PrepareLoader().bundle_hash = hash;
  return *this;
}

ManagedBundle& ManagedBundle::SetHash(const Manifest& manifest) {
  return manifest ? SetHash(manifest->HashOf(name())) : *this;
}

bool ManagedBundle::IsCached() {
  const bool cached = PrepareLoader().IsCached();
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Cached ", cached ? "true" : "false");
  return cached;
}

bool ManagedBundle::IsCached(Language target, Hash128 hash) const {
  return PackCache::IsCached(GetURL(target), hash);
}

bool ManagedBundle::PrepareLoadAction() {
  if (bundle && Utils::EqualIgnoringCase(bundle->name(), name())) {
    JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Already loaded bundle: ", name());
    DropLoader();
    nextLoad.InvokeAndClear(bundle);
    return false;
  }
  if (!IsPrepared()) PrepareLoader();
  return true;
}

void ManagedBundle::LoadForNextScene() {
  if (!PrepareLoadAction()) return;
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Init load for next scene bundle: ", name());
  loader->LoadForNextScene();
}

void ManagedBundle::LoadAsync() {
  if (!PrepareLoadAction()) return;
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Init Async load bundle: ", name());
  loader->LoadAsync();
}

void ManagedBundle::LoadOnZeroScene() {
  if (!PrepareLoadAction()) return;
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Init Zero scene load bundle: ", name());
  loader->LoadOnZeroScene();
}

void ManagedBundle::AbortLoad() {
  nextLoad.Clear();
  DropLoader();
}

void ManagedBundle::DropLoader() {
  if (loader) std::exchange(loader, nullptr)->Dispose();
}

void ManagedBundle::OnBundleLoaded(const LoadAssetBundle* from, Pack loaded) {
  if (from != loader.get()) return;
  loader = nullptr;
  if (!loaded) {
    JXTDebugExtensions::Log(JXTDebug::AssetBundles, "OnBundleLoaded is Null");
    return nextLoad.InvokeAndClear(nullptr);
  }
  if (bundle) bundle->SilenceSounds();
  bundle = loaded;
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Loaded in memory ", bundle->name());
  nextLoad.InvokeAndClear(loaded);
  eachLoad(loaded);
}

// --- What it has loaded ---

void ManagedBundle::Unload(bool unloadAllLoadedObjects) {
  if (!bundle) return;
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Unload from memory ", bundle->name());
  if (dependentAllScenes) {
    JXTDebugExtensions::Error(JXTDebug::AssetBundles, bundle->name(),
                              " is dependent all scenes but you call unload Bundle. You must Load "
                              "again for use Assets from Bundle");
  }
  if (unloadAllLoadedObjects) bundle->SilenceSounds();
  bundle = nullptr;
}

void ManagedBundle::Dispose() {
  AbortLoad();
  Unload(false);
}

std::shared_ptr<Picture> ManagedBundle::LoadPicture(const std::string& asset) const {
  return bundle ? bundle->LoadPicture(asset) : nullptr;
}

// --- The program's start ---

void ManagedBundle::InitDependentLogic() {
  if (dependentAllScenes) return LoadForNextScene();
  if (dependentScenesArray.empty()) return;
  SceneLoaderBase::AddOffer(shared_from_this());
  if (IsNeededBy(SceneLoaderBase::GetTargetSceneName())) LoadForNextScene();
}

bool ManagedBundle::IsNeedPrepareLoad() const {
  if (dependentAllScenes || !awakePrepare || isLoaded()) return false;
  if (!unloadOnOtherScenes || dependentScenesArray.empty()) return true;
  const std::string address = ToString();
  return !PackCache::IsCached(address, VersionOf(address));
}

// --- At each scene change ---

SceneNames ManagedBundle::ScenesList() const {
  return {dependentScenesArray.begin(), dependentScenesArray.end()};
}

OfferReply ManagedBundle::TryShow(const std::string& current_scene,
                                  const std::string& target_scene) {
  JXTDebugExtensions::Log(JXTDebug::AssetBundles, "Check '", name(),
                          "'bundle dependencies for scene ", target_scene);
  if (current_scene == target_scene) return OfferReply::Skipped;
  const bool needed = IsNeededBy(target_scene);
  if (isLoaded() && unloadOnOtherScenes && !needed) Unload(false);
  if (!isLoaded() && needed) LoadForNextScene();
  return OfferReply::Skipped;
}

}  // namespace JXT::AssetBundles
