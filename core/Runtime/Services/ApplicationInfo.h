#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "engine/device/Web.h"

namespace JXT::AppStore {

// What the store tells of an application. The game's own is kept on disk for two days.
struct ApplicationInfo {
  using Result = Action<std::optional<ApplicationInfo>>;
  static constexpr const char* fileName = "AppStoreInfo";
  static constexpr const char* updateTimeStampPref = "AppStoreInfoUpdateTime";

  std::string artworkUrl100;                    // the icon
  std::vector<std::string> ipadScreenshotUrls;  // the first one is shown
  std::string trackName, description;
  std::string trackId;   // the store's number
  std::string artistId;  // of the developer's account
  std::string version, bundleId;
  bool updateDisabled = false;

  static std::optional<ApplicationInfo> FromJson(const Json& json);  // the store's form, and ours
  Json ToJson() const;

  static std::optional<ApplicationInfo> GetCurrent();
  static std::optional<ApplicationInfo> GetCurrentFromResources(Platform platform);
  // Asks the store unless it has been asked lately; then the answer comes at once, and the request
  // is none.
  static std::shared_ptr<WebRequest> UpdateCurrent(Result result, bool force = false);
};

// Reads the page of one application; lives until it has answered.
class ApplicationInfoLoader : public Object,
                              public std::enable_shared_from_this<ApplicationInfoLoader> {
 public:
  using Language = Languages::Language;

  explicit ApplicationInfoLoader(Platform store, std::string id = "")
      : platform(store), bundleId(std::move(id)) {}

  std::vector<ApplicationInfo::Result> onLoaded;
  std::shared_ptr<WebRequest> operation;

  std::shared_ptr<WebRequest> LoadAppInfo(const std::string& url);

  static std::string GetAndroidAppInfoURL(const std::string& appId, Language lang);
  static std::string GetiOSAppInfoURL(const std::string& appId, Language lang);
  static std::string GetiOSAppInfoURLByiTunesId(const std::string& iTunesId, Language lang);
  // The store's code: a language on Android, a country on an iPhone.
  static std::string GetLanguageISO2(Language lang, Platform platform);

  // Pages are outside data: what is missing on one stays empty; none if it is another page.
  static std::optional<ApplicationInfo> ParseAndroidPage(std::string_view data);
  static std::optional<ApplicationInfo> ParseiOSPage(std::string_view data);

 private:
  static void OnAppPageLoaded(std::shared_ptr<ApplicationInfoLoader> self);

  Platform platform;
  std::string bundleId;  // for pages that don't tell it
};

// Finds the first application of a developer's account; empty if there is none.
class AccountInfo {
 public:
  using Result = Action<std::string>;
  static std::shared_ptr<WebRequest> LoadMostImportantApp(Platform platform,
                                                          const std::string& accountID,
                                                          Result result);
  static std::string ParsePage(std::string_view page, Platform platform);
};

}  // namespace JXT::AppStore
