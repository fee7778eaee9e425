#include "content/BundlesManager.h"

#include "core/Runtime/GUI/CanvasConstructor.h"
#include "core/Runtime/HiddenMenu/HiddenMenuExtension.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT::AssetBundles {
namespace {

void AddReloadBundlesToHiddenMenu(RectTransform& parent) {
  if (!JXTSettings::AllowedAssetBundles()) return;
  CanvasConstructor::AddButton(parent, "Update bundles",
                               &BundlesManager::UpdateAndReloadAllBundles);
}
const Utility::HiddenMenuExtension kUpdateButton(Utility::HiddenMenuExtension::GUILine,
                                                 "AddReloadBundlesToHiddenMenu",
                                                 &AddReloadBundlesToHiddenMenu);

}  // namespace

std::vector<BundleSettings> BundlesSettingsData::DefaultBundles() {
  BundleSettings voices, shared;
  voices.path = {PathInfo::main_project_folder, ".locale"};
  voices.localized = true;
  shared.path = {PathInfo::main_project_folder, "nonlanguage.locale"};
  return {voices, shared};
}

BundlesSettingsData* BundlesManager::settings() {
  if (!JXTSettings::AllowedAssetBundles()) return nullptr;
  static BundlesSettingsData settings = [] {
    BundlesSettingsData data;
    if (const auto json = Resources::ReadJson("AssetBundlesSettings")) {
      ReadValue(SceneValue(*json, nullptr, "", "AssetBundlesSettings.json"), data);
    }
    JXTDebugExtensions::SetEnabled(JXTDebug::AssetBundles, data.debug_mode);
    return data;
  }();
  return &settings;
}

const std::vector<std::shared_ptr<ManagedBundle>>& BundlesManager::bundles() {
  static const auto bundles = [] {
    std::vector<std::shared_ptr<ManagedBundle>> made;
    if (!settings()) return made;
    for (const BundleSettings& each : settings()->bundles) {
      made.push_back(std::make_shared<ManagedBundle>(each));
    }
    return made;
  }();
  return bundles;
}

ManagedBundle* BundlesManager::GetBundle(std::string_view postfix) {
  for (const auto& each : bundles()) {
    if (each->path.postfix == postfix) return each.get();
  }
  return nullptr;
}

// --- The program's start ---

const Program::RunOnLoad BundlesManager::kStart(Program::Moment::AfterFirstScene, 0,
                                                "BundlesManager", &BundlesManager::StaticAwake);

void BundlesManager::StaticAwake() {
  AwakeStatic::Done();
  if (settings()) MainManifest::GetManifest(&BundlesManager::PrepareLoaders);
}

void BundlesManager::PrepareLoaders() {
  for (const auto& each : bundles()) each->InitDependentLogic();
  Scene::Unloaded() += &BundlesManager::ZeroSceneUnload;
}

void BundlesManager::ZeroSceneUnload(std::string unloaded) {
  if (unloaded != SceneLoaderBase::zero_scene) return;
  Scene::Unloaded() -= &BundlesManager::ZeroSceneUnload;
  PrepareNext();
}

// One after another, never two at once.
void BundlesManager::PrepareNext() {
  while (prepareNowIndex < CountBundles()) {
    ManagedBundle& next = GetBundle(prepareNowIndex++);
    if (next.IsNeedPrepareLoad()) {
      return next.OnNextLoad(&BundlesManager::PrepareNext).LoadAsync();
    }
  }
}

// --- Updates ---

void BundlesManager::UpdateAndReloadAllBundles() {
  if (!settings()) return;
  MainManifest::GetManifest(&MainManifest::UpdateAvailableLanguagesList, true);
  MainManifest::GetManifest(&BundlesManager::ReloadAllBundlesAndScene);
}

void BundlesManager::ReloadAllBundlesAndScene(Manifest manifest) {
  if (!manifest) return;
  for (const auto& each : bundles()) {
    if (!each->isLoaded()) continue;
    each->UnloadForReload();
    each->LoadForNextScene();
  }
  const std::string scene = SceneLoaderBase::GetCurrentSceneName();
  if (Scene::Exists(scene)) {
    SceneLoaderBase::SwitchToScene(scene);
  } else {  // the testers' menu, which has no file
    SceneLoaderBase::SimulateTransition(nullptr);
  }
}

}  // namespace JXT::AssetBundles
