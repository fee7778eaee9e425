#pragma once

#include "core/Runtime/Localisation/LocalizationStorage.h"
#include "core/Runtime/Localisation/LocalizationText.h"

namespace JXT {

// The texts and sounds of the present language, by key and by name.
//
//   _caption->SetText(LocalizationManager::GetString("quit_question"));
class LocalizationManager {
 public:
  using Language = Languages::Language;
  using Clip = std::shared_ptr<AudioClip>;

  static inline std::shared_ptr<Localization::LocalizationStorage> storage;  // none at the start
  // The storage's own event. Nothing hears it by this name yet.
  static inline SafeEvent<Language>& OnLanguageLoaded =
      Localization::LocalizationStorage::OnLanguageLoaded;

  // With None the storage chooses the language itself.
  static void Initialize(std::shared_ptr<Localization::LocalizationStorage> storage_handler,
                         Language target = Language::None);
  static void SetLanguage(Language lang);
  static Language GetLanguage();

  // --- Sounds ---

  static Clip GetSound(std::string_view name);  // none, with an error, for an unknown one
  static void AddSound(Clip clip, bool multilanguage);

  // --- Texts ---

  // The default for a missing key; "####" without one.
  static std::string GetString(std::string_view key,
                               std::string_view defValue = Localization::LocalizationText::empty);
  // Raised when another table of texts has come, maybe long after its language.
  static inline SafeEvent<> OnTextsReplaced;
  static const std::optional<Localization::LocalizationText>& localization_text() { return _texts; }
  static Language loaded_text_lang() { return _texts ? _texts->loaded_lang : Language::None; }
  // Begins to load the table of a language; one that is still being loaded is given up.
  static void InitLanguageText(Language lang);

 private:
  static void ResultLoadTextHandler(std::optional<Localization::LocalizationText> result,
                                    Language lang);

  static inline std::optional<Localization::LocalizationText> _texts;
  static inline std::shared_ptr<Localization::LoadableLangText> _loading;
};

}  // namespace JXT
