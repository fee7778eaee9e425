#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Text.h"

namespace JXT::Localization {

// Shows the present language: its picture in the image beside it, and its own name.
class LangButton : public Component {
  SCENE(LangButton, Component, lang_array, language_text, parentSettings, toggles_parrent,
        toggle_prefab)

 public:
  using Language = Languages::Language;

  void SetSprite(Language lang);
  std::shared_ptr<Picture> GetLangSprite(
      Language lang) const;                       // none, with an error, if it has none
  static std::string GetLangText(Language lang);  // "Язык: Русский"

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void ParseIcons();
  void SpawnToggles();

  std::vector<std::shared_ptr<Picture>> lang_array;  // each named as its language
  std::map<Language, size_t> lang_icons;             // places in lang_array
  Ref<Image> img;
  Maybe<Text> language_text;
  Ref<SceneObject> parentSettings;  // hidden if there is nothing to choose
  // Below the one, a copy of the other is made for each language of the pictures.
  Ref<SceneObject> toggles_parrent, toggle_prefab;
};

// A row of the language list: chooses its language. It hides where the game hasn't got that.
class LangToggle : public Component {
  SCENE(LangToggle, Component, lang)

 public:
  Languages::Language lang = Languages::Language::None;

 private:
  void OnCreated() override;
  void OnValueChanged(bool enabled);
  void ShowLanguage();
};

}  // namespace JXT::Localization
