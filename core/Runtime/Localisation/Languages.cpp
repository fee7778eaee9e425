#include "core/Runtime/Localisation/Languages.h"

#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/NextFrameCall.h"
#include "engine/base/Texts.h"

namespace Languages {

using JXT::JXTDebug;
using JXT::JXTDebugExtensions;
using JXT::JXTSettings;
using JXT::LocalizationManager;

namespace {

// The device tells its language by these codes; some have changed over the years.
const std::map<std::string, Language> kCodes{
    {"ar", Language::Arabic},        {"be", Language::Belarusian},    {"bg", Language::Bulgarian},
    {"bs", Language::SerboCroatian}, {"ca", Language::Spanish},       {"cs", Language::Czech},
    {"da", Language::Danish},        {"de", Language::German},        {"el", Language::Greek},
    {"en", Language::English},       {"es", Language::Spanish},       {"et", Language::Estonian},
    {"eu", Language::Basque},        {"fi", Language::Finnish},       {"fil", Language::Filipino},
    {"fo", Language::Faroese},       {"fr", Language::French},        {"he", Language::Hebrew},
    {"hi", Language::Hindi},         {"hr", Language::SerboCroatian}, {"hu", Language::Hungarian},
    {"id", Language::Indonesian},    {"in", Language::Indonesian},    {"is", Language::Icelandic},
    {"it", Language::Italian},       {"iw", Language::Hebrew},        {"ja", Language::Japanese},
    {"kk", Language::Kazakh},        {"ko", Language::Korean},        {"lt", Language::Lithuanian},
    {"lv", Language::Latvian},       {"nan", Language::Taiwanese},    {"nb", Language::Norwegian},
    {"nl", Language::Dutch},         {"nn", Language::Norwegian},     {"no", Language::Norwegian},
    {"pl", Language::Polish},        {"pt", Language::Portuguese},    {"ro", Language::Romanian},
    {"ru", Language::Russian},       {"sh", Language::SerboCroatian}, {"sk", Language::Slovak},
    {"sl", Language::Slovenian},     {"sr", Language::SerboCroatian}, {"sv", Language::Swedish},
    {"th", Language::Thai},          {"tl", Language::Filipino},      {"tr", Language::Turkish},
    {"uk", Language::Ukrainian},     {"vi", Language::Vietnamese},    {"zh", Language::Chinese},
};

}  // namespace

const std::vector<Language>& available_languages() {
  return JXTSettings::settings().available_languages;
}

bool IsAvailable(Language lang) {
  const auto& all = available_languages();
  return std::find(all.begin(), all.end(), lang) != all.end();
}

int IndexOfLocalStorage(Language lang) {
  const auto& local = JXTSettings::settings().localized_local_storage;
  const auto at = std::find(local.begin(), local.end(), lang);
  return lang == Language::None || at == local.end() ? -1 : static_cast<int>(at - local.begin());
}

Language GetLanguage() { return LocalizationManager::GetLanguage(); }

std::string GetLanguageName() { return EnumName(GetLanguage()); }

void SetLanguage(Language lang) {
  JXTDebugExtensions::Log(JXTDebug::Localization, "SetLanguage: ", EnumName(lang));
  LocalizationManager::SetLanguage(lang);
}

void SetLanguageByName(std::string_view lname) {
  const auto lang = EnumFromName<Language>(lname);
  if (lang && IsAvailable(*lang)) SetLanguage(*lang);
}

void SaveSetting(Language lang) {
  Store::SetInt(settings_lang_pref, static_cast<int>(lang));
  JXT::NextFrameCall::SavePrefs();
}

Language GetMainLanguage() {
  const auto& all = available_languages();
  return all.empty() || IsAvailable(Language::English) ? Language::English : all.front();
}

Language GetNextLanguage() {
  const auto& all = available_languages();
  const Language now = GetLanguage();
  const auto at = std::find(all.begin(), all.end(), now);
  if (at == all.end()) return now;
  return std::next(at) == all.end() ? all.front() : *std::next(at);
}

Language GetOSLanguage() {
  std::optional<Language> first;
  std::istringstream wanted(Device::Language());
  for (std::string code; std::getline(wanted, code, ':');) {
    code.resize(std::min(code.size(), code.find_first_of("-_")));
    const auto found = kCodes.find(LowerCase(code));
    if (found == kCodes.end()) continue;
    const Language language = found->second;
    if (IsAvailable(language) || IsAvailable(GetOverrideLanguage(language))) return language;
    if (!first) first = language;
  }
  return first.value_or(Language::English);
}

Language GetSystemLanguage() {
  const Language lang = GetOSLanguage();
  JXTDebugExtensions::Log(JXTDebug::Localization, "Device language is ", EnumName(lang));
  return lang;
}

Language GetOverrideLanguage(Language target) {
  switch (target) {
    case Language::Belarusian:
    case Language::Latvian:
    case Language::Lithuanian:
    case Language::Ukrainian:
      return Language::Russian;
    default:
      return target;
  }
}

bool IsMuslim() {
  const Language lang = GetOSLanguage();
  return lang == Language::Arabic || lang == Language::Indonesian || lang == Language::Turkish ||
         lang == Language::Kazakh;
}

Language DetectLanguage(bool checkAvailable) {
  const auto stored = static_cast<Language>(Store::GetInt(settings_lang_pref));
  if (stored != Language::None && IsAvailable(stored)) return stored;
  const Language device = GetSystemLanguage();
  if (!checkAvailable || IsAvailable(device)) return device;
  const Language near = GetOverrideLanguage(device);
  return IsAvailable(near) ? near : GetMainLanguage();
}

}  // namespace Languages
