#include "content/MainManifest.h"

#include "content/BundlesManager.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT::AssetBundles {
namespace {

using Languages::Language;

constexpr int kVersions = 15;

int StoredVersion() {
  return std::max(0, Store::GetInt(MainManifest::lastManifestCachePref)) % kVersions;
}

int NextVersion() { return (StoredVersion() + 1) % kVersions; }

Hash128 HashOfVersion(int version) {
  return Hash128::FromNumber(JXTSettings::settings().global_assets_version() *
                             (static_cast<uint32_t>(version) + 1));
}

}  // namespace

// --- PackList ---

Hash128 PackList::HashOf(std::string_view name) const {
  for (const auto& [pack, hash] : packs) {
    if (Utils::EqualIgnoringCase(pack, name)) return hash;
  }
  return {};
}

Manifest PackList::Read(const Pack& pack) {
  const auto json = pack ? pack->ReadJson("AssetBundleManifest") : std::nullopt;
  if (!json || !json->is_object()) return nullptr;
  PackList list;
  for (const auto& [name, value] : json->items()) {
    const auto hash = value.is_string() ? Hash128::FromText(value.get<std::string>()) : Hash128();
    if (!hash || !hash->isValid() || PackCache::FileName(name) != name) return nullptr;
    list.packs.emplace_back(name, *hash);
  }
  return std::make_shared<const PackList>(std::move(list));
}

// --- LoadManifestBundle ---

LoadManifestBundle::LoadManifestBundle(bool refresh)
    : LoadAssetBundle(GetMainManifestURL()), refresh(refresh) {
  bundle_hash = HashOfVersion(refresh ? NextVersion() : StoredVersion());
  allow_update_app_dialogue = false;
  allowed_attempts = 0;
  allow_wait_connection = BundlesManager::settings()->wait_network_for_sounds;
  LoadAssetBundle::OnComplete({this, &LoadManifestBundle::OnBundleLoadDone});
}

std::string LoadManifestBundle::GetMainManifestURL() {
  const PathInfo& voices = BundlesManager::GetBundle(BundlesManager::localizedBundle).path;
  return PathInfo{voices.prefix, PathInfo::GetPlatformFolderName()}.Path(Language::None);
}

void LoadManifestBundle::OnBundleLoadDone(Pack bundle) {
  Manifest manifest = PackList::Read(bundle);
  if (refresh && manifest) {
    Store::SetInt(MainManifest::lastManifestCachePref, NextVersion());
    Utils::SetCurrentTimeToPref(MainManifest::timeCheckManifestPref);
    NextFrameCall::SavePrefs();
  } else if (const Hash128 present = HashOfVersion(StoredVersion());
             refresh && PackCache::IsCached(identifier(), present)) {
    manifest = PackList::Read(ContentPack::Open(PackCache::PathOf(identifier(), present), ""));
  }
  OnManifestDone.InvokeAndClear(std::move(manifest));
}

// --- MainManifest ---

bool MainManifest::IsEnabledManifestLogic() {
  const auto* settings = BundlesManager::settings();
  return settings && !HasState(settings->manifest_state, ManifestLogic::Disabled);
}

std::shared_ptr<LoadManifestBundle> MainManifest::GetManifest(Action<Manifest> result_call,
                                                              bool force_up_version) {
  if (!result_call) throw std::invalid_argument("resul_call");
  const bool known = manifest_state == State::Loaded || manifest_state == State::NotFound;
  if (known && !force_up_version) {
    result_call(instance);
    return nullptr;
  }
  if (loader && !loader->isDone()) {
    loader->OnComplete(std::move(result_call));
    return loader;
  }
  if (!IsEnabledManifestLogic()) {
    manifest_state = State::NotFound;
    result_call(nullptr);
    return nullptr;
  }
  const bool old = force_up_version || (manifest_state == State::Empty && IsOld());
  manifest_state = State::Empty;
  loader =
      std::make_shared<LoadManifestBundle>(old && Device::Reachability() != Reachability::None);
  loader->OnComplete(&MainManifest::BufferManifest);
  loader->OnComplete(std::move(result_call));
  loader->LoadOnZeroScene();
  return loader;
}

void MainManifest::BufferManifest(Manifest manifest) {
  manifest_state = manifest ? State::Loaded : State::NotFound;
  instance = std::move(manifest);
  loader = nullptr;
}

void MainManifest::Unload() {
  instance = nullptr;
  manifest_state = State::Unloaded;
}

bool MainManifest::IsOld() {
  const int days = BundlesManager::settings()->update_manifest_delay;
  return days <= 0 || Utils::HasTimePassed(timeCheckManifestPref, days);
}

void MainManifest::Outdate() {
  Store::Delete(timeCheckManifestPref);
  NextFrameCall::SavePrefs();
}

// --- Languages ---

void MainManifest::UpdateAvailableLanguagesList(Manifest manifest) {
  if (!manifest ||
      !HasState(BundlesManager::settings()->manifest_state, ManifestLogic::CheckLanguages)) {
    return;
  }
  JXTSettings::settings().available_languages = GetAvailableInManifes(*manifest);
}

std::vector<Language> MainManifest::GetAvailableInManifes(
    const PackList& manifest, std::vector<std::string>* not_localized_result) {
  const size_t ending =
      BundlesManager::GetBundle(BundlesManager::localizedBundle).path.postfix.size();
  std::vector<Language> found = JXTSettings::settings().localized_local_storage;
  for (const auto& [name, hash] : manifest.packs) {
    const std::string_view begin(name.data(), name.size() - std::min(ending, name.size()));
    const auto language = Utils::ToEnum<Language>(begin);
    if (language == Language::None) {
      if (not_localized_result) not_localized_result->push_back(name);
    } else if (std::find(found.begin(), found.end(), language) == found.end()) {
      found.push_back(language);
    }
  }
  return found;
}

}  // namespace JXT::AssetBundles
