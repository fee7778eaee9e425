#include "content/PackUi.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/physics/Physics.h"
#include "tests/content/Packs.h"
#include "tests/support/Given.h"
#include "tests/support/OnAPhone.h"

namespace JXT::AssetBundles {
namespace {

const OnAPhone kSuites{"PackUiTest"};

using enum Languages::Language;

struct PackUiTest : PacksTest {
  PackUiTest() {
    web.pages = {{Address("english.locale"), Packed({{"Hello.wav", SilentWav(1)}})},
                 {Address("nonlanguage.locale"), Packed({{"Bell.wav", SilentWav(1)}})}};
    Device::SetLanguage("en");
    LocalizationManager::Initialize(std::make_shared<LocalizationBundles>());
    play.Wait(0.5f);
  }
};

TEST_F(PackUiTest, TheNextFlagFillsOverTheLanguageButton) {
  SceneLoaderBase::SwitchToScene("Languages", 0);
  play.WaitForScene("Languages");
  play.Wait(1);
  const auto button = FindObject("Language")->Get<Image>();
  const auto flag = FindObject("NextFlag")->Get<Image>();
  const auto rests = [&](const char* language) {
    EXPECT_EQ(button->colour(), Colour{1});
    EXPECT_EQ(button->picture()->name(), language);
    EXPECT_FALSE(flag->enabled());
  };
  rests("English");

  const size_t request = web.asked.size();
  Languages::SetLanguage(Russian);
  play.Wait(0.1f);
  web.Send(request, 379, 1000);
  play.Wait(0.1f);
  EXPECT_EQ(button->colour(), (Colour{0.5f, 0.5f, 0.5f, 1}));
  EXPECT_TRUE(flag->enabled());
  EXPECT_EQ(flag->picture()->name(), "Russian");
  EXPECT_FLOAT_EQ(flag->fill(), 0.379f);
  // The player thinks better of it.
  Languages::SetLanguage(English);
  play.Wait(0.1f);
  rests("English");

  Languages::SetLanguage(Russian);
  play.Wait(0.1f);
  web.Answer(request + 1, Packed({{"Hello.wav", SilentWav(2)}}));
  play.Wait(0.2f);
  rests("Russian");
}

TEST_F(PackUiTest, PicturesAndProgressComeFromThePack) {
  SceneObject& canvas = SceneObject::MakeRect("Canvas");
  canvas.Add<Canvas>();
  SceneObject &bar = SceneObject::MakeRect("Bar", &canvas),
              &picture = SceneObject::MakeRect("Picture", &canvas);
  Text& percent = bar.Add<Text>();
  Given<BundleLoadingProgress>(bar, {{"bundle", 0}, {"percent", "."}});
  Image& image = picture.Add<Image>();
  Given<ImageFromBundle>(picture, {{"sprite_name", "Hat"}});
  EXPECT_FALSE(image.picture());

  const size_t request = web.asked.size();
  Languages::SetLanguage(Russian);
  play.Wait(0.1f);
  web.Send(request, 379, 1000);
  play.Wait(0.1f);
  EXPECT_EQ(percent.text(), "37%");
  const auto svg =
      "<svg xmlns='http://www.w3.org/2000/svg' width='30' height='20'>"
      "<rect width='30' height='20' fill='red'/></svg>";
  web.Answer(request, Packed({{"Hello.wav", SilentWav(2)}, {"Pictures/Hat.svg", svg}}));
  play.Wait(0.2f);
  EXPECT_EQ(percent.text(), " ");
  ASSERT_TRUE(image.picture());
  EXPECT_EQ(image.picture()->size(), Vec2(30, 20));
}

TEST_F(PackUiTest, TheUpdateButtonFetchesAllPacksOnce) {
  settings->manifest_state = ManifestLogic::CheckAll;
  const std::string voices = Packed({{"Hello.wav", SilentWav(3)}});
  web.pages[Address("english.locale")] = voices;
  web.pages[Address("AndroidBundles")] =
      Manifested({{"english.locale", voices},
                  {"nonlanguage.locale", web.pages[Address("nonlanguage.locale")]}});
  SceneObject& button = SceneObject::Make("Update");
  Given<UpdateAssetBundlesButton>(button);
  button.Add<CircleCollider>();
  SceneObject::Make("Camera").Add<Camera>();
  const size_t before = web.asked.size();
  play.Tap("Update");
  play.Tap("Update");
  play.Wait(3);
  EXPECT_EQ(web.asked.size(), before + 3);
  EXPECT_FALSE(FindObject("Update"));  // the scene has been entered again
  EXPECT_FLOAT_EQ(LocalizationManager::GetSound("Hello")->length(), 3);

  // The testers' menu has such a button too, but is no scene that could be entered.
  Scene::SetActive(Scene::MakeEmpty("HiddenMenu"));
  BundlesManager::UpdateAndReloadAllBundles();
  play.Wait(3);
  EXPECT_EQ(web.asked.size(), before + 4);
  EXPECT_TRUE(BundlesManager::GetBundle(0).isLoaded());
  EXPECT_EQ(Scene::Active().name(), "HiddenMenu");
}

TEST(PackUi, GoesAwayWherePacksAreOff) {
  Play play("Empty");
  SceneObject& object = SceneObject::Make("Object");
  object.Add<ImageFromBundle>();
  object.Add<BundleLoadingProgress>();
  object.Add<LanguageBundleProgress>();
  object.Add<UpdateAssetBundlesButton>();
  play.Wait(0.1f);
  EXPECT_FALSE(object.Get<BundleBehaviour>());
}

}  // namespace
}  // namespace JXT::AssetBundles
