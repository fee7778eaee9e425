#include "core/Runtime/Localisation/LangButton.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "core/Runtime/Localisation/SlidingPanel.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"
#include "tests/support/ScriptedWeb.h"

namespace JXT {
namespace {

const OnAPhone kSuites{"Content"};

using Languages::Language;
using Localization::LocalizationResources;
using Localization::LocalizationText;
using testing::ElementsAre;
using testing::IsEmpty;

std::string Table(const std::string& text) {
  return R"({"data": [{"key": "hello", "text": ")" + text + R"("}]})";
}

// Texts that lie on a server.
struct RemoteTexts : testing::Test {
  RemoteTexts() {
    JXTSettings::settings().localized_local_storage.clear();
    JXTSettings::settings().localized_text_path = {"https://texts.example/Lang/", ""};
  }
  static std::string Address(const std::string& language) {
    return "https://texts.example/Lang/" + language + ".json";
  }
  static std::string Copy(const std::string& language) {
    return Folders::Cache() + "/CachedText/" + language + Device::Version() + ".t";
  }
  static std::string Hello() { return LocalizationManager::GetString("hello"); }

  ScriptedWeb web;
};

TEST_F(RemoteTexts, FollowTheLastChoiceWhateverComesLate) {
  BarePlay play("Empty");
  LocalizationManager::Initialize(std::make_shared<LocalizationResources>(), Language::English);
  Languages::SetLanguage(Language::Russian);
  Languages::SetLanguage(Language::English);
  ASSERT_THAT(web.asked, ElementsAre(Address("english"), Address("russian"), Address("english")));
  web.Answer(2, Table("Hello"));
  web.Answer(1, Table("Привет"));
  web.Answer(0, Table("Late"));
  play.Wait(0.1f);
  EXPECT_EQ(Hello(), "Hello");

  // Back to the language whose texts are still there.
  Languages::SetLanguage(Language::Russian);
  Languages::SetLanguage(Language::English);
  web.Answer(3, Table("Привет"));
  play.Wait(0.1f);
  EXPECT_EQ(Hello(), "Hello");
}

TEST_F(RemoteTexts, AreKeptAndReplacedWhenTheCopyIsBroken) {
  ExpectError("could not read");
  BarePlay play("Empty");
  web.pages[Address("english")] = Table("Hello");
  for (const char* broken : {"", "{\"data\": [", "{}", "{\"data\": [{\"key\": 7}]}", "null"}) {
    SCOPED_TRACE(broken);
    std::filesystem::create_directories(Folders::Cache() + "/CachedText");
    ASSERT_TRUE(WriteFile(Copy("english"), broken));
    web.asked.clear();
    std::string heard;
    for (int start = 0; start < 2; ++start) {  // the second one finds the good copy
      const auto load = std::make_shared<Localization::LoadableLangText>(
          JXTSettings::settings().localized_text_path, TextFormat::JsonSingleRoot,
          Localization::LoadableLangText::LoadResult(
              nullptr,
              [&](const auto& table, Language) { heard += table->Find("hello", "") + " "; }),
          Language::English);
      load->LoadAsync();
      play.Wait(0.1f);
      EXPECT_TRUE(load->isDone());
    }
    EXPECT_EQ(heard, "Hello Hello ");
    EXPECT_EQ(web.asked.size(), 1u);
  }
}

TEST_F(RemoteTexts, ComeInTheMainLanguageIfTheServerIsSilent) {
  BarePlay play("Empty");
  web.pages[Address("english")] = Table("Hello");
  LocalizationManager::Initialize(std::make_shared<LocalizationResources>(), Language::Russian);
  SceneLoaderBase::SwitchToScene("Other", 0);
  play.WaitForScene("Other", 25);
  EXPECT_EQ(Hello(), "Hello");
  EXPECT_EQ(Languages::GetLanguage(), Language::Russian);
}

TEST(Texts, AreReadInEveryForm) {
  using enum TextFormat;
  const std::string csv =
      "Keys,English,German\r\nplay,\"Play, now\",Spielen\n,left,out\n\nage, 007 ,1.50\nlast,\"\"\n";
  const std::string xml =
      "<?xml version=\"1.0\"?><LocalizationText><data><String key=\"play\" text=\"A &amp; B\"/>"
      "<String key=\"play\" text=\"second\"/></data></LocalizationText>";
  const std::string json = R"({"more": 1, "data": [{"key": "play", "text": "Go", "note": ""}]})";
  struct Row {
    TextFormat format;
    std::string content;
    const char* language;
    const char* key;
    const char* text;  // none if there is no table
  };
  for (const Row& row : std::vector<Row>{
           {JsonSingleRoot, json, "English", "play", "Go"},
           {JsonSeveralRoot, json, "English", "Play", "####"},
           {XmlSingleRoot, xml, "English", "play", "A & B"},
           {XmlSeveralRoot, "<LocalizationText>", "English", "play", nullptr},
           {XmlSingleRoot, "<Other><data><String key='a' text='b'/></data></Other>", "", "a",
            nullptr},
           {Obsolete, csv, "English", "play", "Play, now"},
           {Obsolete, csv, "German", "play", "Spielen"},
           {Obsolete, csv, "German", "age", "1.5"},
           {Obsolete, csv, "German", "last", "####"},
           {Obsolete, csv, "French", "play", nullptr},
           {Obsolete, "", "French", "play", nullptr},
           {none, json, "English", "play", nullptr},
       }) {
    SCOPED_TRACE(Join(EnumName(row.format), " ", row.language, " ", row.key));
    const auto table = LocalizationText::TryParse(row.content, row.format, row.language);
    ASSERT_EQ(table.has_value(), row.text != nullptr);
    if (table) {
      EXPECT_EQ(table->Find(row.key, "####"), row.text);
    }
  }
}

TEST(Language, IsTheNearestThatTheGameHas) {
  using enum Language;
  struct Row {
    const char* device;
    std::vector<Language> available;
    Language unchecked, checked;
  };
  for (const Row& row : std::vector<Row>{
           {"uk-UA", {English, Russian}, Ukrainian, Russian},
           {"uk", {English}, Ukrainian, English},
           {"ca_ES", {English, Spanish}, Spanish, Spanish},
           {"zh-Hant-TW", {English, Chinese}, Chinese, Chinese},
           {"fil-PH", {English, Filipino}, Filipino, Filipino},
           {"KK", {Kazakh}, Kazakh, Kazakh},
           {"tlh", {German, French}, English, German},
           {"tt:kk:ru", {English, Russian}, Russian, Russian},
           {"uk:en", {English, Russian}, Ukrainian, Russian},
           {"", {}, English, English},
       }) {
    SCOPED_TRACE(row.device);
    Device::SetLanguage(row.device);
    JXTSettings::settings().available_languages = row.available;
    EXPECT_EQ(Languages::DetectLanguage(false), row.unchecked);
    EXPECT_EQ(Languages::DetectLanguage(true), row.checked);
  }
  // What was chosen before counts more, as long as the game has it.
  JXTSettings::settings().available_languages = {English, Russian, German};
  Languages::SaveSetting(German);
  EXPECT_EQ(Languages::DetectLanguage(true), German);
  EXPECT_EQ(Languages::GetNextLanguage(), English);
  Languages::SaveSetting(Polish);
  EXPECT_EQ(Languages::DetectLanguage(true), English);
}

TEST(Sounds, AreFoundInAnyCaseFirstInTheLanguage) {
  ExpectErrors({"Can't add sound", "[no such sound] not found", "no storage yet", "[hello] early"});
  EXPECT_FALSE(LocalizationManager::GetSound("hello"));  // no storage yet: logged
  Languages::SetLanguage(Language::Russian);
  LocalizationManager::Initialize(std::make_shared<LocalizationResources>());
  const auto clip = [](const char* name) { return AudioClip::FromMemory("", name); };
  const auto shared = clip("Hello Test"), spoken = clip("HELLO TEST"), second = clip("hello test");
  LocalizationManager::AddSound(shared, false);
  EXPECT_EQ(LocalizationManager::GetSound("hello test"), shared);
  LocalizationManager::AddSound(spoken, true);
  LocalizationManager::AddSound(second, true);
  EXPECT_EQ(LocalizationManager::GetSound("Hello test"), spoken);
  EXPECT_FALSE(LocalizationManager::GetSound("no such sound"));
}

TEST(Content, HasItsPathForEachLanguage) {
  JXTSettingsData& settings = JXTSettings::settings();
  settings.global_bundle_storage_path = "https://packs.example/texts/Lang/";
  settings.localized_local_storage = {Language::English};
  settings.custom_global_assets_version = 12;
  const PathInfo packs{"main", ".locale"};
  EXPECT_EQ(packs.Path(Language::Russian),
            "https://packs.example/texts/Lang/AndroidBundles/12/russian.locale");
  EXPECT_EQ(packs.Path(Language::English), Folders::Shipped() + "/AndroidBundles/english.locale");
  EXPECT_EQ(packs.PathResource(Language::SerboCroatian),
            "https://packs.example/texts/Lang/serbocroatian.locale");
  EXPECT_EQ(packs.PathResource(Language::English), "Lang/english.locale");
  EXPECT_EQ((PathInfo{"LanguageText/Text", ""}.PathResource(Language::English)),
            "LanguageText/Textenglish");
  EXPECT_EQ(packs.PathResource(Language::None), "https://packs.example/texts/Lang/.locale");
}

struct LanguageList : testing::Test {
  LanguageList() {
    Device::SetLanguage("en");
    LocalizationManager::Initialize(std::make_shared<LocalizationResources>());
  }
  static std::string Text(const char* name) {
    return FindObject(name)->GetInChildren<engine::Text>()->text();
  }
  static bool Ticked(const char* row) { return FindObject(row)->Get<Toggle>()->on(); }
};

TEST_F(LanguageList, ChangesWhatIsWrittenAtATouch) {
  ExpectError("not available for project German");
  Play play("Languages");
  EXPECT_EQ(Text("Question"), "Leave the game?");
  EXPECT_EQ(Text("Russian"), "Русский");
  EXPECT_EQ(InterfaceAt(play.ScreenPoint("Russian")), nullptr);  // still hidden
  play.Tap("Language");
  play.Wait(0.6f);
  EXPECT_TRUE(Ticked("English"));
  EXPECT_TRUE(InterfaceAt(play.ScreenArea("Paper").min + 3.0f)) << "nothing behind it is touched";
  play.Tap("Russian");
  EXPECT_EQ(Languages::GetLanguage(), Language::Russian);
  EXPECT_EQ(Store::GetInt("CurrentLanguage"), 30);
  EXPECT_EQ(Text("Question"), "Выйти из игры?");
  EXPECT_EQ(Text("Unknown"), "as written");
  EXPECT_EQ(FindObject("Language")->Get<Image>()->picture()->name(), "Russian");
  EXPECT_FALSE(Ticked("English"));

  // One that the game hasn't got changes nothing, whatever the list showed.
  FindObject("English")->Get<Toggle>()->SetSilently(true);
  Languages::SetLanguage(Language::German);
  EXPECT_EQ(Languages::GetLanguage(), Language::Russian);
  EXPECT_TRUE(Ticked("Russian"));
  EXPECT_FALSE(Ticked("English"));
}

TEST_F(LanguageList, TurnsBackWhereItIs) {
  Play play("Languages");
  const Ref<Transform> list = FindObject("List")->transform();
  play.Tap("Language");
  play.Press("Language");
  play.Wait(0.2f);
  const float halfway = list->localPosition().y;
  EXPECT_LT(halfway, -50);
  play.Lift();
  EXPECT_GT(list->localPosition().y, halfway - 60);
  play.Wait(0.6f);
  EXPECT_EQ(list->localPosition().y, 0);
}

}  // namespace
}  // namespace JXT
