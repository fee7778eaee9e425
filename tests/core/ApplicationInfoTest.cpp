#include "core/Runtime/Services/ApplicationInfo.h"
#include "core/Runtime/Services/ConstSettings.h"
#include "core/Runtime/Services/Texture2DUtils.h"
#include "tests/support/OnAPhone.h"
#include "tests/support/Play.h"
#include "tests/support/ScriptedWeb.h"

namespace JXT::AppStore {
namespace {

const OnAPhone kSuites{"StoreInformation", "StoreLink"};

using testing::ElementsAre;
using testing::EndsWith;

const std::string kPage =
    R"(<img src="a.png"><img src="icon=w240"><h1 itemprop="name"><span>Cats&#33;</span>)"
    R"(<a href="/store/apps/dev?id=7"><img data-screenshot-item-index="0" srcset="one.png 2x, two">)"
    R"(<meta itemprop="description" content="Say "hi"">>Current Version<</b><i>12.3.4</i>)";

TEST(StorePage, IsReadAsFarAsItGoes) {
  const auto whole = ApplicationInfoLoader::ParseAndroidPage(kPage);
  ASSERT_TRUE(whole);
  EXPECT_EQ(whole->artworkUrl100, "icon=w240");
  EXPECT_EQ(whole->trackName, "Cats");
  EXPECT_EQ(whole->artistId, "store/apps/dev?id=7");
  EXPECT_THAT(whole->ipadScreenshotUrls, ElementsAre("one.png"));
  EXPECT_EQ(whole->description, "Say \"hi\"");
  EXPECT_EQ(whole->version, "12.3.4");
  for (size_t length = 0; length < kPage.size(); ++length) {  // cut off anywhere
    const auto part = ApplicationInfoLoader::ParseAndroidPage(kPage.substr(0, length));
    EXPECT_EQ(part.has_value(), length >= kPage.find("=w240") + 6) << length;
  }
}

TEST(AccountPage, NamesItsFirstApplication) {
  const auto link = [](const std::string& id) {
    return "<a href=\"/store/apps/details?id=" + id + "\">";
  };
  const std::string page = link("shop") + std::string(190000, ' ') + link("first") +
                           link("second") + std::string(20000, ' ');
  EXPECT_EQ(AccountInfo::ParsePage(page, Platform::Android), "first");
  EXPECT_EQ(AccountInfo::ParsePage(link("short"), Platform::Android), "short");
  EXPECT_EQ(AccountInfo::ParsePage(page, Platform::IPhone), "");
}

TEST(StoreInformation, IsAskedForOnceAndAnswersAll) {
  ExpectError("loaded empty data");
  Play play("Empty");
  ScriptedWeb web;
  std::string heard;
  const auto hear = [&](std::string who) {
    return ApplicationInfo::Result(nullptr, [&heard, who](std::optional<ApplicationInfo> info) {
      heard += who + (info ? info->version : "-") + " ";
      EXPECT_EQ(info ? info->bundleId : Device::ApplicationId(), Device::ApplicationId());
    });
  };
  ApplicationInfo::UpdateCurrent({nullptr, [&](std::optional<ApplicationInfo> info) {
                                    hear("a")(info);
                                    ApplicationInfo::UpdateCurrent(hear("c"));
                                  }});
  ApplicationInfo::UpdateCurrent(hear("b"), true);
  ASSERT_EQ(web.asked.size(), 1u);
  web.Answer(0, "");
  web.Answer(1, kPage);
  EXPECT_FALSE(ApplicationInfo::UpdateCurrent(hear("d")));  // known for two days
  EXPECT_EQ(heard, "a- b- c12.3.4 d12.3.4 ");
}

TEST(StoreLink, TellsAndroidHowThePlayerCame) {
  ExpectError("GetMarketURL");
  EXPECT_EQ(ConstSettings::GetUTMLink("a.b", "OpenSelf", "", "spring"),
            "market://details?id=a.b&referrer=utm_source%3DOpenSelf%26utm_campaign%3Dspring");
  EXPECT_EQ(ConstSettings::GetMarketURL("a"), "");
  Device::SetPlatform(Platform::IPhone);
  EXPECT_THAT(ConstSettings::GetUTMLink("12", "OpenSelf", "", ""), EndsWith("/us/app/id12"));
  EXPECT_THAT(ConstSettings::GetApplicationMarketURL(), testing::HasSubstr("/us/app/id"));
  EXPECT_EQ(ApplicationInfo::GetCurrentFromResources(Platform::Android).value().bundleId,
            Device::ApplicationId());
  Device::SetPlatform(Platform::Windows);
  EXPECT_EQ(ConstSettings::GetApplicationMarketURL(), "");
}

TEST(VersionNumber, IsMadeOfTheDigits) {
  for (const auto& [text, number] : std::map<std::string, uint32_t>{
           {"1.2.3", 123}, {"7.11.0", 7110}, {"", 1}, {"beta", 1}, {"12345678901", 1}}) {
    EXPECT_EQ(ConstSettings::GetVersionNumber(text), number) << text;
  }
}

TEST(KeptPicture, IsFoundByPlainNamesAndDeletedWhenBroken) {
  ExpectError("Can't read content");
  for (const char* alias : {"", "../settings", "..", "a\\b", "/etc"}) {
    EXPECT_EQ(ConstSettings::GetStorageIconPath(alias), "") << alias;
  }
  const std::string file = ConstSettings::GetStorageIconPath("alpha/beta");
  EXPECT_THAT(file, EndsWith("/JXTPromo/alpha.png"));
  Texture2DUtils::CacheLikeIconFor("alpha", *Picture::FromPixels("", 2, 3, {}));
  ASSERT_TRUE(Texture2DUtils::TryLoadIconFor("alpha"));
  EXPECT_EQ(Texture2DUtils::TryLoadIconFor("alpha")->size(), Vec2(2, 3));
  const auto icon = Texture2DUtils::TryLoadIconFor("alpha");
  EXPECT_THAT(Texture2DUtils::EncodeToPNG(*icon), testing::StartsWith("\x89PNG"));
  const std::string jpeg = Texture2DUtils::EncodeToJPG(*icon);
  EXPECT_THAT(jpeg, testing::StartsWith("\xFF\xD8"));
  ASSERT_TRUE(WriteFile(file, jpeg));
  EXPECT_EQ(Texture2DUtils::TryLoadIconFor("alpha")->size(), Vec2(2, 3));
  ASSERT_TRUE(WriteFile(file, "broken"));
  EXPECT_FALSE(Texture2DUtils::TryLoadIconFor("alpha"));
  EXPECT_FALSE(std::filesystem::exists(file));
}

}  // namespace
}  // namespace JXT::AppStore
