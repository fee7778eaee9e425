#include "core/Runtime/Localisation/LocalizationStorage.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Services/AwakeStatic.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "engine/base/Texts.h"

namespace JXT::Localization {
namespace {

// Content packs install a storage of their own.
const Program::RunOnLoad kInitLocalization(Program::Moment::AfterFirstScene, 0, "InitLocalization",
                                           [] {
                                             AwakeStatic::Done();
                                             if (JXTSettings::AllowedAssetBundles()) return;
                                             LocalizationManager::Initialize(
                                                 std::make_shared<LocalizationResources>());
                                           });

}  // namespace

// --- LocalizationStorage ---

Languages::Language LocalizationStorage::GetLoadedLang() const {
  return loaded_lang == Language::None ? Languages::DetectLanguage(false) : loaded_lang;
}

bool LocalizationStorage::TryGetSoundLang(std::string_view name, Clip& result) const {
  const auto found = language_sounds.find(LowerCase(name));
  result = found == language_sounds.end() ? nullptr : found->second;
  return result != nullptr;
}

bool LocalizationStorage::TryGetSoundNonLang(std::string_view name, Clip& result) const {
  const auto found = nonlanguage_sounds.find(LowerCase(name));
  result = found == nonlanguage_sounds.end() ? nullptr : found->second;
  return result || nonlanguage_sounds.empty();
}

void LocalizationStorage::AddSound(Clip clip, bool multilanguage) {
  AddSound(std::move(clip), multilanguage ? language_sounds : nonlanguage_sounds);
}

void LocalizationStorage::AddSound(Clip clip, Clips& list) {
  const std::string name = clip->name();
  if (!list.emplace(LowerCase(name), std::move(clip)).second) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "Can't add sound [", name, "]");
  }
}

void LocalizationStorage::SetReadyLanguage(Language lang, bool save) {
  loaded_lang = lang;
  if (lang == Language::None) return;
  LocalizationManager::InitLanguageText(lang);
  if (save) Languages::SaveSetting(lang);
  OnLanguageLoaded.Invoke(lang);
}

// --- LocalizationResources ---

LocalizationResources::LocalizationResources() {
  for (auto& clip : AudioClip::LoadAll(nonlanguage_path)) AddSound(clip, nonlanguage_sounds);
}

void LocalizationResources::InitLanguage() { InitLanguage(Languages::DetectLanguage(true)); }

void LocalizationResources::InitLanguage(Language required_lang) {
  if (required_lang == loaded_lang) return;
  const std::string name = EnumName(required_lang);
  if (!Languages::IsAvailable(required_lang)) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "Language are not available for project ",
                              name);
    SetReadyLanguage(loaded_lang, false);
    return;
  }
  language_sounds.clear();
  JXTDebugExtensions::Log(JXTDebug::Localization, "Initialization resources for ", name);
  for (auto& clip : AudioClip::LoadAll(multilanguage_path + name)) AddSound(clip, language_sounds);
  SetReadyLanguage(required_lang, true);
}

}  // namespace JXT::Localization
