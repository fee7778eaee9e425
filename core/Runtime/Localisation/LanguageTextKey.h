#pragma once

namespace JXT::Localization {

// Keeps the text beside it in the present language. No room uses it yet.
class LanguageTextKey : public Component {
  SCENE(LanguageTextKey, Component, text_key, defaultValue)

 public:
  void Refresh();

 protected:
  std::string text_key;
  std::string defaultValue;  // for a missing key; left empty, it is what the text says in the scene

 private:
  void OnEnabled() override;
};

// The same for the few captions with a key of their own. No room uses it yet.
class LanguageText : public LanguageTextKey {
  SCENE(LanguageText, LanguageTextKey, alias)

 public:
  enum class AliasNames { play_btn };

 private:
  void OnCreated() override;

  AliasNames alias = AliasNames::play_btn;
};

}  // namespace JXT::Localization
