#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "core/Runtime/Localisation/LocalizationStorage.h"

// Which languages the game has, and which one the player wants: the one chosen before, else the
// device's, else the nearest.
namespace Languages {

inline constexpr const char* settings_lang_pref = "CurrentLanguage";

// Raised when the sounds of another language are ready.
inline JXT::SafeEvent<Language>& OnLangChange =
    JXT::Localization::LocalizationStorage::OnLanguageLoaded;

const std::vector<Language>& available_languages();
bool IsAvailable(Language lang);
int IndexOfLocalStorage(Language lang);  // among those that ship with the program, or -1
inline bool IsLocalStorage(Language lang) { return IndexOfLocalStorage(lang) >= 0; }

Language GetLanguage();  // the present one
std::string GetLanguageName();
void SetLanguage(Language lang);
void SetLanguageByName(std::string_view lname);  // "Russian"; unknown ones change nothing
void SaveSetting(Language lang);

Language GetMainLanguage();  // English, if the game has it
Language GetNextLanguage();  // in a cycle through the available ones
// The device's: of several the first that the game has, else the first; English for one that has no
// name here.
Language GetOSLanguage();
Language GetSystemLanguage();
Language GetOverrideLanguage(Language target);  // what its speakers understand too
bool IsMuslim();

// The language to begin with. Unchecked, it may be one that the game hasn't got.
Language DetectLanguage(bool checkAvailable);

}  // namespace Languages
