#include "content/LocalizationBundles.h"

#include "content/BundlesManager.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT::AssetBundles {
namespace {

constexpr size_t kClipsInAFrame = 10;

const Program::RunOnLoad kInit(Program::Moment::AfterFirstScene, 0, "LocalizationBundlesStorage",
                               [] {
                                 AwakeStatic::Done();
                                 if (!JXTSettings::AllowedAssetBundles()) return;
                                 LocalizationManager::Initialize(
                                     std::make_shared<LocalizationBundles>());
                               });

ManagedBundle& VoicePack() { return BundlesManager::GetBundle(BundlesManager::localizedBundle); }
ManagedBundle& SharedPack() {
  return BundlesManager::GetBundle(BundlesManager::nonLocalizedBundle);
}

}  // namespace

// --- LoadAudioAsync ---

LoadAudioAsync::LoadAudioAsync(Pack from, Action<Clips> complete)
    : LoadableObject("sounds of " + from->name()),
      pack(std::move(from)),
      onComplete(std::move(complete)),
      names(pack->Sounds()) {}

float LoadAudioAsync::progress() const {
  if (isDone() || names.empty()) return 1;
  return static_cast<float>(clips.size()) / static_cast<float>(names.size());
}

Routine LoadAudioAsync::GetInstruction() {
  for (size_t i = 0; i < names.size(); ++i) {
    if (i % kClipsInAFrame == 0) co_yield NextFrame();
    if (auto clip = pack->LoadSound(names[i])) clips.push_back(std::move(clip));
  }
  onComplete(std::move(clips));
}

// --- LocalizationBundles ---

Languages::Language LocalizationBundles::GetLoadedLang() const {
  return target_lang == Language::None ? Languages::DetectLanguage(true) : target_lang;
}

bool LocalizationBundles::IsLanguageReady() const {
  return target_lang == loaded_lang && loaded_lang != Language::None;
}

void LocalizationBundles::LanguageBundleFreeMemory() {
  if (voices_load) voices_load->Dispose();
  language_sounds.clear();
  VoicePack().Unload(true);
  loaded_lang = Language::None;
}

std::string LocalizationBundles::GetLangBundlePath(Language language) {
  return language == Language::None ? "" : VoicePack().path.Path(language);
}

void LocalizationBundles::InitLanguage() {
  MainManifest::GetManifest({this, &LocalizationBundles::InitMainManifest});
}

void LocalizationBundles::InitMainManifest() {
  SharedPack().eachLoad += {this, &LocalizationBundles::InitNonLanguage};
  SharedPack()
      .WaitNetworkReachable(BundlesManager::settings()->wait_network_for_sounds)
      .LoadOnZeroScene();

  VoicePack().eachLoad += {this, &LocalizationBundles::ReadVoices};
  MainManifest::UpdateAvailableLanguagesList(MainManifest::instance);
  // A near language takes the place of the device's own, not of one that was chosen.
  const auto chosen = static_cast<Language>(Store::GetInt(Languages::settings_lang_pref));
  const Language first = Languages::DetectLanguage(false);
  InitLanguage(first == chosen ? first : Languages::GetOverrideLanguage(first));
}

void LocalizationBundles::InitLanguage(Language required_lang) {
  if (required_lang == target_lang) return;
  const Language main = Languages::GetMainLanguage();
  const bool known = MainManifest::GetState() == MainManifest::State::Loaded;
  if (known && !Languages::IsAvailable(required_lang)) {
    if (loaded_lang == Language::None && required_lang == main) {
      return JXTDebugExtensions::Error(JXTDebug::Localization,
                                       "Initialization language are skipped because ",
                                       EnumName(main), " bundles not found.");
    }
    required_lang = loaded_lang == Language::None ? main : loaded_lang;
  }

  // What still comes of the target before would be taken for the new one.
  VoicePack().AbortLoad();
  if (voices_load) voices_load->Dispose();
  SetTarget(required_lang);
  if (target_lang == loaded_lang) return;
  voices.reset();
  VoicePack()
      .SetTargetLang(target_lang)
      .OnNextLoad({this, &LocalizationBundles::OnVoicePack})
      .AllowUpdateApp(known || target_lang == main)
      .WaitNetworkReachable(BundlesManager::settings()->wait_network_for_sounds)
      .LoadOnZeroScene();
}

void LocalizationBundles::SetTarget(Language lang) {
  target_lang = lang;
  OnTargetChanged(lang);
  if (lang == loaded_lang) SetReadyLanguage(lang, false);
}

void LocalizationBundles::OnVoicePack(Pack loaded_bundle) {
  if (loaded_bundle) return ReadVoices(std::move(loaded_bundle));
  if (BundlesManager::settings()->debug_mode) {
    JXTDebugExtensions::Warning(JXTDebug::Localization,
                                "InitLanguage failure - AssetBundle is null!");
  }
  const Language main = Languages::GetMainLanguage();
  if (loaded_lang != Language::None) {
    SetTarget(loaded_lang);
  } else if (target_lang == main) {
    SetReadyLanguage(main, false);
  } else {
    InitLanguage(main);
  }
}

void LocalizationBundles::ReadVoices(Pack loaded_bundle) {
  if (voices.lock() == loaded_bundle) return;
  voices = loaded_bundle;
  // The clips of the language before went with their pack.
  language_sounds.clear();
  loaded_lang = Language::None;
  LoadClips(voices_load, std::move(loaded_bundle), {this, &LocalizationBundles::BufferVoices});
}

void LocalizationBundles::InitNonLanguage(Pack loaded_bundle) {
  LoadClips(shared_load, std::move(loaded_bundle), {this, &LocalizationBundles::BufferShared});
}

// It starts at once, and the next scene change waits for it.
void LocalizationBundles::LoadClips(std::shared_ptr<LoadAudioAsync>& load, Pack pack,
                                    Action<LoadAudioAsync::Clips> onComplete) {
  if (load) load->Dispose();
  load = std::make_shared<LoadAudioAsync>(std::move(pack), std::move(onComplete));
  load->LoadAsync();
  if (!load->isDone()) load->LoadForNextScene();
}

void LocalizationBundles::BufferVoices(LoadAudioAsync::Clips clips) {
  if (clips.empty())
    JXTDebugExtensions::Error(JXTDebug::Localization, "Localized AssetBundle have no AudioClips");
  for (auto& clip : clips) AddSound(std::move(clip), language_sounds);
  SetReadyLanguage(target_lang, true);
}

void LocalizationBundles::BufferShared(LoadAudioAsync::Clips clips) {
  if (clips.empty()) {
    return JXTDebugExtensions::Error(JXTDebug::Localization,
                                     "Non-Localized AssetBundle have no AudioClips");
  }
  nonlanguage_sounds.clear();
  for (auto& clip : clips) AddSound(std::move(clip), nonlanguage_sounds);
}

}  // namespace JXT::AssetBundles
