#include "core/Runtime/Localisation/LocalizationManager.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Services/JXTDebug.h"

namespace JXT {
namespace {

constexpr const char* earlyTryMessage =
    " early. Resources are still being analyzed. Everything should be ready during the transition "
    "from the initialization scene.";

}  // namespace

void LocalizationManager::Initialize(
    std::shared_ptr<Localization::LocalizationStorage> storage_handler, Language target) {
  storage = std::move(storage_handler);
  target == Language::None ? storage->InitLanguage() : storage->InitLanguage(target);
}

void LocalizationManager::SetLanguage(Language lang) {
  if (storage) return storage->InitLanguage(lang);
  JXTDebugExtensions::Error(JXTDebug::Localization, "There is no storage yet that could load ",
                            EnumName(lang));
}

Languages::Language LocalizationManager::GetLanguage() {
  return storage ? storage->GetLoadedLang() : Languages::DetectLanguage(false);
}

// --- Sounds ---

std::shared_ptr<AudioClip> LocalizationManager::GetSound(std::string_view name) {
  Clip clip;
  if (!storage) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "You try to get the AudioClip [", name, "]",
                              earlyTryMessage);
  } else if (!storage->TryGetSoundLang(name, clip) && !storage->TryGetSoundNonLang(name, clip)) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "Sound [", name, "] not found!");
  }
  return clip;
}

void LocalizationManager::AddSound(Clip clip, bool multilanguage) {
  if (!clip) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "You try to add the NULL AudioClip");
  } else if (!storage) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "You try to add the AudioClip [",
                              clip->name(), "]", earlyTryMessage);
  } else {
    storage->AddSound(std::move(clip), multilanguage);
  }
}

// --- Texts ---

std::string LocalizationManager::GetString(std::string_view key, std::string_view defValue) {
  if (_texts) return _texts->Find(key, defValue);
  if (JXTSettings::settings().locale_text_format != TextFormat::none) {
    JXTDebugExtensions::Error(JXTDebug::Localization, "You try to get the string [", key, "]",
                              earlyTryMessage);
  }
  return std::string(defValue);
}

void LocalizationManager::InitLanguageText(Language lang) {
  const auto& settings = JXTSettings::settings();
  if (settings.locale_text_format == TextFormat::none) return;
  if (_loading) std::exchange(_loading, nullptr)->Dispose();
  if (lang == loaded_text_lang()) return;
  const auto loading = std::make_shared<Localization::LoadableLangText>(
      settings.localized_text_path, settings.locale_text_format, &ResultLoadTextHandler, lang);
  _loading = loading;
  loading->LoadOnZeroScene();
}

void LocalizationManager::ResultLoadTextHandler(
    std::optional<Localization::LocalizationText> result, Language lang) {
  if (result) {
    _texts = std::move(result);
    _texts->loaded_lang = lang;
    OnTextsReplaced.Invoke();
    return;
  }
  JXTDebugExtensions::Warning(JXTDebug::Localization, "Text file for ", EnumName(lang),
                              " not found !");
  const Language main = Languages::GetMainLanguage();
  if (lang != main) InitLanguageText(main);
}

}  // namespace JXT
