#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "core/Runtime/Services/SafeEvent.h"

namespace JXT::Localization {

// Holds the clips of the present language and those that all languages share, each by its name in
// any case. Where they come from is up to the kind of storage; one is installed at the start.
class LocalizationStorage : public Object {
 public:
  using Language = Languages::Language;
  using Clip = std::shared_ptr<AudioClip>;
  using Clips = std::unordered_map<std::string, Clip>;

  // The one event that tells of another language: its clips are ready.
  static inline SafeEvent<Language> OnLanguageLoaded;

  virtual void InitLanguage() = 0;  // the one to begin with
  virtual void InitLanguage(Language required_lang) = 0;
  virtual Language GetLoadedLang() const;  // before one is ready, the one that will probably be
  virtual bool IsLanguageReady() const { return loaded_lang != Language::None; }
  virtual bool TryGetSoundLang(std::string_view name, Clip& result) const;
  // With no shared clips at all every name counts as found, as none.
  virtual bool TryGetSoundNonLang(std::string_view name, Clip& result) const;

  // The first one of a name stays.
  void AddSound(Clip clip, bool multilanguage);

 protected:
  static void AddSound(Clip clip, Clips& list);
  void SetReadyLanguage(Language lang, bool save);  // loads its texts too, and tells

  Clips language_sounds, nonlanguage_sounds;
  Language loaded_lang = Language::None;
};

// The clips that ship inside the program.
class LocalizationResources : public LocalizationStorage {
 public:
  static constexpr const char* multilanguage_path = "Sounds/MultiLanguage/";  // a folder for each
  static constexpr const char* nonlanguage_path = "Sounds/NonLanguage/";

  LocalizationResources();
  void InitLanguage() override;
  void InitLanguage(Language required_lang) override;
};

}  // namespace JXT::Localization
