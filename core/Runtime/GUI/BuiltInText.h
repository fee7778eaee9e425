#pragma once

#include "core/Runtime/Localisation/LocalizationManager.h"

namespace JXT {

// The few texts that may be needed before any table of texts is there.
inline std::string BuiltInText(const char* russian, const char* english) {
  return LocalizationManager::GetLanguage() == Languages::Language::Russian ? russian : english;
}

}  // namespace JXT
