#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/content/Packs.h"
#include "tests/support/OnAPhone.h"

namespace JXT::AssetBundles {
namespace {

const OnAPhone kSuites{"VoicesTest"};

using enum Languages::Language;
using Languages::Language;
using testing::ElementsAre;
using testing::SizeIs;

// "Hello" lasts 1 s in English, 2 in Russian, 3 in German.
struct VoicesTest : PacksTest {
  VoicesTest() {
    JXTSettings::settings().available_languages = {English, Russian, German};
    Languages::OnLangChange += {&owner, [this](Language lang) {
                                  announced.push_back(lang);
                                  EXPECT_EQ(Spoken(), lang);
                                }};
  }

  static std::string Address(Language lang) {
    return PacksTest::Address(LowerCase(EnumName(lang)) + ".locale");
  }
  // Some of the clips come later than others.
  static std::string Voices(float seconds) {
    std::map<std::string, std::string> files{{"HELLO.wav", SilentWav(seconds)}};
    for (int i = 0; i < 50; ++i) files[Join("Line", i, ".wav")] = SilentWav(0.1f);
    return Packed(files);
  }
  void Offer(std::initializer_list<Language> languages) {
    web.pages = {{PacksTest::Address("nonlanguage.locale"), Packed({{"Bell.wav", SilentWav(5)}})}};
    for (Language lang : languages) {
      web.pages[Address(lang)] = Voices(lang == English ? 1 : lang == Russian ? 2 : 3);
    }
  }
  void Begin(const char* device) {
    Device::SetLanguage(device);
    storage = std::make_shared<LocalizationBundles>();
    LocalizationManager::Initialize(storage);
  }
  static Language Spoken() {
    const auto clip = LocalizationManager::GetSound("Hello");
    const int seconds = clip && !clip->unloaded() ? static_cast<int>(clip->length()) : 0;
    return std::array{None, English, Russian, German}.at(static_cast<size_t>(seconds));
  }

  std::shared_ptr<LocalizationBundles> storage;
  std::vector<Language> announced;
};

TEST_F(VoicesTest, AreThoseOfTheAnnouncedLanguage) {
  Offer({English, Russian, German});
  Begin("en");
  play.Wait(1);
  EXPECT_EQ(Spoken(), English);
  EXPECT_FLOAT_EQ(LocalizationManager::GetSound("bell")->length(), 5);
  const auto old = LocalizationManager::GetSound("Hello");

  // Whenever the second choice comes, also while the first one's clips are being read.
  for (int frames = 0; frames < 15; ++frames) {
    for (const auto& [first, second] : {std::pair(Russian, German), {Russian, English}}) {
      SCOPED_TRACE(Join(frames, EnumName(second)));
      Languages::SetLanguage(first);
      for (int i = 0; i < frames; ++i) play.Wait(Player::kFrame);
      Languages::SetLanguage(second);
      EXPECT_EQ(Languages::GetLanguage(), second);
      play.Wait(1);
      EXPECT_TRUE(storage->IsLanguageReady());
      EXPECT_EQ(Spoken(), second);
      EXPECT_EQ(Store::GetInt("CurrentLanguage"), static_cast<int>(second));
    }
  }
  EXPECT_TRUE(old->unloaded());

  const auto last = LocalizationManager::GetSound("Hello");
  storage->LanguageBundleFreeMemory();
  EXPECT_TRUE(last->unloaded());
  EXPECT_FALSE(storage->IsLanguageReady());
}

TEST_F(VoicesTest, BeginWithWhatThePlayerUnderstands) {
  settings->manifest_state = ManifestLogic::CheckLanguages;
  Offer({English, Russian, German});
  web.pages[PacksTest::Address("AndroidBundles")] = Manifested(
      {{"english.locale", ""}, {"russian.locale", ""}, {"ukrainian.locale", ""}, {"x.locale", ""}});
  web.pages[Address(Ukrainian)] = Voices(3);
  struct Row {
    Language chosen;
    const char* device;
    Language loaded;
  };
  for (const Row& row : std::vector<Row>{{None, "uk", Russian},
                                         {Ukrainian, "en", Ukrainian},
                                         {German, "ru", Russian},  // no longer there
                                         {None, "de", English}}) {
    SCOPED_TRACE(Join(EnumName(row.chosen), row.device));
    Store::SetInt("CurrentLanguage", static_cast<int>(row.chosen));
    Languages::OnLangChange.Clear();
    BundlesManager::GetBundle(0).eachLoad.Clear();
    BundlesManager::GetBundle(0).Unload(true);
    Begin(row.device);
    play.Wait(1);
    EXPECT_EQ(Languages::GetLanguage(), row.loaded);
    EXPECT_TRUE(storage->IsLanguageReady());
    EXPECT_THAT(Languages::available_languages(), ElementsAre(English, Russian, Ukrainian));
  }
}

TEST_F(VoicesTest, StayWhenOthersCanNotBeHad) {
  ExpectError("The server said 500");
  Offer({Russian});
  Begin("ru");
  play.Wait(1);
  std::vector<Language> targets;
  storage->OnTargetChanged += {&owner, [&](Language lang) { targets.push_back(lang); }};
  const auto fail = [&] {
    while (storage->GetLoadedLang() == German) {
      for (size_t i = 0; i < web.asked.size(); ++i) {
        if (web.asked[i] == Address(German)) web.Fail(i, 500);
      }
      play.Wait(1);
    }
  };
  announced.clear();
  Languages::SetLanguage(German);
  fail();
  EXPECT_EQ(Spoken(), Russian);
  EXPECT_TRUE(storage->IsLanguageReady());
  EXPECT_THAT(announced, ElementsAre(Russian)) << "so that its tick is set again";

  // It can be asked for again.
  Offer({German});
  Languages::SetLanguage(German);
  play.Wait(1);
  EXPECT_EQ(Spoken(), German);
  EXPECT_THAT(targets, ElementsAre(German, Russian, German));
}

TEST_F(VoicesTest, TheMainLanguageIsAnnouncedEvenWithoutAnyPack) {
  settings->wait_network_for_sounds = false;
  Device::SetReachability(Reachability::None);
  Languages::OnLangChange.Clear();
  Begin("de");
  play.Wait(5);
  EXPECT_EQ(Languages::GetLanguage(), English);
  EXPECT_TRUE(storage->IsLanguageReady());
  EXPECT_FALSE(Store::Has("CurrentLanguage"));
}

}  // namespace
}  // namespace JXT::AssetBundles
