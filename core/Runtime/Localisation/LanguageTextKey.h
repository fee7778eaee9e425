#pragma once

namespace JXT::Localization {

// Keeps the text beside it in the present language.
class LanguageTextKey : public Component {
  SCENE(LanguageTextKey, Component, text_key, defaultValue)

 public:
  void Refresh();

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  std::string text_key;
  std::string defaultValue;  // for a missing key; left empty, it is what the text says in the scene
};

// The same for the few captions with a key of their own.
class LanguageText : public Component {
  SCENE(LanguageText, Component, alias)

 public:
  enum class AliasNames { play_btn };
  void Refresh();

 private:
  void OnEnabled() override;
  void OnDisabled() override;

  AliasNames alias = AliasNames::play_btn;
};

}  // namespace JXT::Localization
