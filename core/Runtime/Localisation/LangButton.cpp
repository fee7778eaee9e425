#include "core/Runtime/Localisation/LangButton.h"

#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/interface/Controls.h"

namespace JXT::Localization {
namespace {

using Languages::Language;

const std::map<Language, const char*> kCaptions{
    {Language::Belarusian, "Мова: Беларуская"},
    {Language::Catalan, "Idioma: català"},
    {Language::Chinese, "语言中文"},
    {Language::Czech, "Jazyk: čeština"},
    {Language::Danish, "Sprog: dansk"},
    {Language::Dutch, "Taal: Nederlands"},
    {Language::Finnish, "Suomalainen"},
    {Language::French, "Langue: Française"},
    {Language::German, "Sprache: Deutsche"},
    {Language::Greek, "ελληνική γλώσσα"},
    {Language::Indonesian, "Bahasa: Indonesia"},
    {Language::Italian, "lingua italiana"},
    {Language::Japanese, "日本語"},
    {Language::Korean, "언어 한국어"},
    {Language::Norwegian, "Norsk språk"},
    {Language::Polish, "Język: Polski"},
    {Language::Portuguese, "Idioma: Portugues"},
    {Language::Romanian, "limba română"},
    {Language::Russian, "Язык: Русский"},
    {Language::Spanish, "Lengua: Española"},
    {Language::Turkish, "Dil Türkçe"},
    {Language::Ukrainian, "Мова: Українська"},
    {Language::Vietnamese, "Tiếng việt"},
    {Language::Hindi, "भाषा हिंदी"},
};

// "Русский": how the rows of the list call a language.
std::string OwnName(Language lang) {
  const std::string caption = LangButton::GetLangText(lang);
  const size_t colon = caption.find(": ");
  return colon == std::string::npos ? caption : caption.substr(colon + 2);
}

}  // namespace

// --- LangButton ---

void LangButton::OnCreated() {
  if (parentSettings && Languages::available_languages().size() <= 1) {
    parentSettings->SetActive(false);
  }
  img = Get<Image>();
  ParseIcons();
  if (toggles_parrent && toggle_prefab) SpawnToggles();
}

void LangButton::OnEnabled() {
  SetSprite(Languages::GetLanguage());
  Hear(Languages::OnLangChange, {this, &LangButton::SetSprite});
}

void LangButton::ParseIcons() {
  lang_icons.clear();
  for (size_t i = 0; i < lang_array.size(); ++i) {
    if (!lang_array[i]) continue;
    const std::string& name = lang_array[i]->name();
    const Language lang = Utils::ToEnum<Language>(name);
    if (lang != Language::None) {
      lang_icons[lang] = i;
    } else {
      JXTDebugExtensions::Error(JXTDebug::Localization,
                                "Icon Key should be language name, but is: ", name);
    }
  }
}

void LangButton::SetSprite(Language lang) {
  if (auto picture = GetLangSprite(lang)) img->SetPicture(std::move(picture));
  if (language_text) language_text->SetText(GetLangText(lang));
}

std::shared_ptr<Picture> LangButton::GetLangSprite(Language lang) const {
  const auto found = lang_icons.find(lang);
  if (found != lang_icons.end()) return lang_array[found->second];
  JXTDebugExtensions::Error(JXTDebug::Localization,
                            "Language icon not found for name: ", EnumName(lang));
  return nullptr;
}

std::string LangButton::GetLangText(Language lang) {
  const auto found = kCaptions.find(lang);
  return found == kCaptions.end() ? "Language: " + EnumName(lang) : found->second;
}

void LangButton::SpawnToggles() {
  for (SceneObject* old : toggles_parrent->children()) Destroy(*old);
  const auto group = toggles_parrent->Get<ToggleGroup>();
  for (size_t i = 0; i < lang_array.size(); ++i) {
    const auto icon = std::find_if(lang_icons.begin(), lang_icons.end(),
                                   [&](const auto& each) { return each.second == i; });
    if (icon == lang_icons.end()) continue;
    SceneObject& row = CopyInactive(*toggle_prefab, toggles_parrent.get());
    row.SetName(EnumName(icon->first));
    if (const auto toggle = row.Get<Toggle>()) toggle->SetGroup(group);
    if (const auto choice = row.Get<LangToggle>()) choice->lang = icon->first;
    if (const auto image = row.GetInChildren<Image>(Inactive::Include)) {
      image->SetPicture(lang_array[i]);
    }
    if (const auto caption = row.GetInChildren<Text>(Inactive::Include)) {
      caption->SetText(OwnName(icon->first));
    }
    row.SetActive(true);
  }
}

// --- LangToggle ---

void LangToggle::OnCreated() {
  if (!Languages::IsAvailable(lang)) return object().SetActive(false);
  ShowLanguage();
  Get<Toggle>()->OnChanged += {this, &LangToggle::OnValueChanged};
  Languages::OnLangChange += {this, &LangToggle::ShowLanguage};
}

void LangToggle::OnValueChanged(bool enabled) {
  if (enabled) Languages::SetLanguage(lang);
}

void LangToggle::ShowLanguage() { Get<Toggle>()->SetSilently(lang == Languages::GetLanguage()); }

}  // namespace JXT::Localization
