#include "core/Runtime/Localisation/LanguageTextKey.h"

#include "core/Runtime/Localisation/LocalizationManager.h"
#include "engine/interface/Text.h"

namespace JXT::Localization {

void LanguageTextKey::OnEnabled() {
  Refresh();
  Hear(LocalizationManager::OnTextsReplaced, {this, &LanguageTextKey::Refresh});
}

void LanguageTextKey::Refresh() {
  const auto text = Get<Text>();
  if (defaultValue.empty()) defaultValue = text->text();
  const auto& texts = LocalizationManager::localization_text();
  text->SetText(texts ? texts->Find(text_key, defaultValue) : defaultValue);
}

void LanguageText::OnCreated() {
  text_key = EnumName(alias);
  defaultValue = LocalizationText::empty;
}

}  // namespace JXT::Localization
