#include "core/Runtime/Localisation/LanguageTextKey.h"

#include "core/Runtime/Localisation/LocalizationManager.h"

namespace JXT::Localization {

void LanguageTextKey::OnEnabled() {
  Refresh();
  LocalizationManager::OnTextsReplaced += {this, &LanguageTextKey::Refresh};
}

void LanguageTextKey::OnDisabled() {
  LocalizationManager::OnTextsReplaced -= {this, &LanguageTextKey::Refresh};
}

void LanguageTextKey::Refresh() {
  const auto text = Get<Text>();
  if (defaultValue.empty()) defaultValue = text->text();
  const auto& texts = LocalizationManager::localization_text();
  text->SetText(texts ? texts->Find(text_key, defaultValue) : defaultValue);
}

void LanguageText::OnEnabled() {
  Refresh();
  LocalizationManager::OnTextsReplaced += {this, &LanguageText::Refresh};
}

void LanguageText::OnDisabled() {
  LocalizationManager::OnTextsReplaced -= {this, &LanguageText::Refresh};
}

void LanguageText::Refresh() {
  Get<Text>()->SetText(LocalizationManager::GetString(EnumName(alias)));
}

}  // namespace JXT::Localization
