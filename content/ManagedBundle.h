#pragma once

#include "content/MainManifest.h"
#include "core/Runtime/Localisation/PathInfo.h"

namespace JXT::AssetBundles {

// One pack of the project: where it lies, and when it is wanted.
struct BundleSettings {
  static constexpr const char* globalVersionFolder = "gvf";  // that of all the project's packs

  PathInfo path;
  std::string versionFolder = globalVersionFolder;
  int allowRestartAfterErrorAttemts = 3;
  std::vector<std::string> dependentScenesArray;  // scenes that need it
  bool dependentAllScenes = false;                // loaded by the first scene change and kept
  bool localized = false;                         // there is one for each language
  bool awakePrepare = false;                      // loaded in the background after the start
  bool unloadOnOtherScenes = false;               // let go outside the scenes that need it

  RECORD(BundleSettings, path, versionFolder, allowRestartAfterErrorAttemts, dependentScenesArray,
         dependentAllScenes, localized, awakePrepare, unloadOnOtherScenes)
};

// A pack of the project at work: it loads when a scene needs it, or when code asks.
//
//   BundlesManager::GetBundle(2).OnNextLoad({this, &Album::Fill}).LoadAsync();
class ManagedBundle : public Object,
                      public BundleSettings,
                      public ISceneOffer,
                      public std::enable_shared_from_this<ManagedBundle> {
 public:
  using Language = Languages::Language;
  using Result = Action<Pack>;  // none if the load has failed

  explicit ManagedBundle(BundleSettings settings) : BundleSettings(std::move(settings)) {}

  bool isLoaded() const { return bool(bundle); }
  const Pack& loadedBundle() const { return bundle; }
  float progress() const;    // of the present load; 1 when there is none and the pack is loaded
  std::string name() const;  // "russian.locale"
  std::string GetURL(Language lang) const;
  std::string ToString() const;  // the address for the present language
  bool operator==(const ManagedBundle& other) const { return path == other.path; }

  // --- The next load ---

  ManagedBundle& OnNextLoad(Result callback);  // hears of one load
  ManagedBundle& UnsubscribeNextLoad(const Result& callback);
  ManagedBundle& SetTargetLang(Language target);
  ManagedBundle& AllowUpdateApp(bool allow);
  ManagedBundle& WaitNetworkReachable(bool wait_connection);
  // To be told last: the others set the attempts back to those of the settings.
  ManagedBundle& AllowRestartAfterError(int attempts);
  ManagedBundle& AllowRestartAfterError(bool allow) {
    return AllowRestartAfterError(allow ? 3 : 0);
  }
  ManagedBundle& SetHash(Hash128 hash);
  ManagedBundle& SetHash(const Manifest& manifest);  // none changes nothing
  Hash128 GetHash() { return GetLoader().bundle_hash; }
  bool IsCached();
  bool IsCached(Language target, Hash128 hash) const;
  LoadAssetBundle& GetLoader() { return PrepareLoader(); }
  void LoadForNextScene();  // the next scene change does it
  void LoadAsync();         // at once, in the background
  void LoadOnZeroScene();   // the same, and the next scene change waits for it
  void AbortLoad();         // nobody hears of it

  // --- What it has loaded ---

  Event<Pack> eachLoad;  // the pack has been loaded, or loaded anew
  // Its sounds fall silent if asked; otherwise what was taken from it stays.
  void Unload(bool unloadAllLoadedObjects);
  void Dispose();  // no load, and nothing loaded
  void UnloadForReload() { bundle = nullptr; }
  std::shared_ptr<Picture> LoadPicture(const std::string& asset) const;

  // --- The program's start ---

  void InitDependentLogic();
  bool IsNeedPrepareLoad() const;

  // --- At each scene change ---

  int priority() const override { return 500; }
  bool IsEmpty() override { return dependentAllScenes || dependentScenesArray.empty(); }
  SceneNames ScenesList() const override;
  std::string OfferScene() const override { return name(); }
  OfferReply TryShow(const std::string& current_scene, const std::string& target_scene) override;

 private:
  LoadAssetBundle& PrepareLoader(const std::string& url = "");
  // A loader does its work once: a finished one counts as none.
  bool IsPrepared() const { return loader && !loader->isDone(); }
  void DropLoader();
  void AskForVersion();
  Hash128 VersionOf(const std::string& url) const;
  bool PrepareLoadAction();  // false if there is nothing to load
  void OnBundleLoaded(const LoadAssetBundle* from, Pack loaded);
  bool IsNeededBy(const std::string& scene) const { return ScenesList().contains(scene); }

  Pack bundle;
  std::shared_ptr<LoadAssetBundle> loader;
  SafeEvent<Pack> nextLoad;
};

}  // namespace JXT::AssetBundles
