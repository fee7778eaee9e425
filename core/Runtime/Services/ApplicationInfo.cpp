#include "core/Runtime/Services/ApplicationInfo.h"

#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Utils/Utils.h"
#include "engine/base/Texts.h"

namespace JXT::AppStore {
namespace {

using Languages::Language;

constexpr const char* androidAccountIdPrefix = "store/apps/dev";

std::optional<ApplicationInfo> current;
std::shared_ptr<ApplicationInfoLoader> loader;  // the one that asks for `current`

std::string CacheFile() { return Folders::Cache() + "/" + ApplicationInfo::fileName + ".json"; }

std::shared_ptr<WebRequest> Ask(const std::string& url) {
  WebRequest::Options options;
  options.largest = 8u << 20;
  // The store answers a browser, with the page that is read here.
  options.headers["User-Agent"] =
      "Mozilla/5.0 (Windows; U; WindowsNT 5.1; en-US; rv1.8.1.6) Gecko/20070725 Firefox/2.0.0.6";
  return WebRequest::Get(url, options);
}

// A page that is read from mark to mark, always forward. What isn't found is empty.
class Page {
 public:
  explicit Page(std::string_view text) : _rest(text) {}

  bool Skip(std::string_view mark) {
    const size_t at = _rest.find(mark);
    if (at == std::string_view::npos) return false;
    _rest.remove_prefix(at + mark.size());
    return true;
  }
  std::string Until(std::string_view end) const {
    const size_t at = _rest.find(end);
    return std::string(at == std::string_view::npos ? "" : _rest.substr(0, at));
  }
  std::string After(std::string_view mark, std::string_view end) {
    return Skip(mark) ? Until(end) : "";
  }

 private:
  std::string_view _rest;
};

std::string Icon(Page& page) {
  while (page.Skip("<img src=\"")) {
    std::string link = page.Until("\"");
    if (link.find("=w240") != std::string::npos) return link;
  }
  return "";
}

std::string Version(Page& page) {
  if (!page.Skip(">Current Version<")) return "";
  const std::string text = page.Until(".");
  if (text.empty()) return "";
  const size_t number = text.find_last_not_of("0123456789") + 1;
  page.Skip(text);
  return text.substr(number) + page.Until("<");
}

}  // namespace

// --- ApplicationInfo ---

std::optional<ApplicationInfo> ApplicationInfo::FromJson(const Json& json) {
  if (!json.is_object()) return std::nullopt;
  const auto text = [&](const char* key) {
    const auto value = json.find(key);
    if (value == json.end() || value->is_null()) return std::string();
    return value->is_string() ? value->get<std::string>() : value->dump();  // ids may be numbers
  };
  ApplicationInfo info;
  info.artworkUrl100 = text("artworkUrl100");
  info.trackName = text("trackName");
  info.description = text("description");
  info.trackId = text("trackId");
  info.artistId = text("artistId");
  info.version = text("version");
  info.bundleId = text("bundleId");
  info.updateDisabled = text("updateDisabled") == "true";
  if (const auto links = json.find("ipadScreenshotUrls"); links != json.end()) {
    for (const Json& link : *links) {
      if (link.is_string()) info.ipadScreenshotUrls.push_back(link);
    }
  }
  return info;
}

Json ApplicationInfo::ToJson() const {
  return {{"artworkUrl100", artworkUrl100},
          {"ipadScreenshotUrls", ipadScreenshotUrls},
          {"trackName", trackName},
          {"description", description},
          {"trackId", trackId},
          {"artistId", artistId},
          {"version", version},
          {"bundleId", bundleId},
          {"updateDisabled", updateDisabled}};
}

std::optional<ApplicationInfo> ApplicationInfo::GetCurrent() {
  if (current) return current;
  if (const auto text = ReadFile(CacheFile())) {
    if (const auto json = ParseJson(*text)) current = FromJson(*json);
    if (!current) LogError("Read AppStore Info from Cache");
  }
  return current ? current : GetCurrentFromResources(Device::Platform());
}

std::optional<ApplicationInfo> ApplicationInfo::GetCurrentFromResources(Platform platform) {
  if (platform != Platform::Android && platform != Platform::IPhone) return std::nullopt;
  const char* store = platform == Platform::Android ? "Android" : "iOS";
  if (const auto json = Resources::ReadJson(std::string(store) + fileName)) {
    current = FromJson(*json);
    return current;
  }
  return std::nullopt;
}

std::shared_ptr<WebRequest> ApplicationInfo::UpdateCurrent(Result result, bool force) {
  if (loader) {
    loader->onLoaded.push_back(std::move(result));
    return loader->operation;
  }
  if (!force && !Utils::HasTimePassed(updateTimeStampPref, 2)) {
    result(GetCurrent());
    return nullptr;
  }
  const Platform platform = Device::Platform();
  const std::string id = Device::ApplicationId();
  loader = std::make_shared<ApplicationInfoLoader>(platform, id);
  loader->onLoaded = {std::move(result), Result([](std::optional<ApplicationInfo> info) {
                        if (!info) return;
                        current = info;
                        Utils::SetCurrentTimeToPref(updateTimeStampPref);
                        WriteFile(CacheFile(), info->ToJson().dump());
                      })};
  return loader->LoadAppInfo(
      platform == Platform::Android
          ? ApplicationInfoLoader::GetAndroidAppInfoURL(id, Language::English)
          : ApplicationInfoLoader::GetiOSAppInfoURL(id, Language::English));
}

// --- ApplicationInfoLoader ---

std::shared_ptr<WebRequest> ApplicationInfoLoader::LoadAppInfo(const std::string& url) {
  operation = Ask(url);
  operation->OnDone += {this, [self = shared_from_this()] { OnAppPageLoaded(self); }};
  return operation;
}

void ApplicationInfoLoader::OnAppPageLoaded(std::shared_ptr<ApplicationInfoLoader> self) {
  const auto request = std::exchange(self->operation, nullptr);
  std::optional<ApplicationInfo> info;
  if (!request->succeeded()) {
    LogWarning("Load Application Page error:", request->error());
  } else if (request->body().empty()) {
    LogError("Application info loaded empty data");
  } else {
    info = self->platform == Platform::Android ? ParseAndroidPage(request->body())
                                               : ParseiOSPage(request->body());
  }
  if (info && info->bundleId.empty()) info->bundleId = self->bundleId;
  if (loader == self) loader = nullptr;  // who is answered may ask again
  for (const auto& callback : std::exchange(self->onLoaded, {})) {
    Guarded(callback.owner(), "store information", [&] { callback(info); });
  }
  request->OnDone.Clear();  // it holds the loader
}

std::string ApplicationInfoLoader::GetAndroidAppInfoURL(const std::string& appId, Language lang) {
  return Join(JXTSettings::settings().android_store, "/store/apps/details?id=", appId,
              "&hl=", GetLanguageISO2(lang, Platform::Android));
}

std::string ApplicationInfoLoader::GetiOSAppInfoURL(const std::string& appId, Language lang) {
  return Join(JXTSettings::settings().apple_lookup, "/", GetLanguageISO2(lang, Platform::IPhone),
              "/lookup?bundleId=", appId);
}

std::string ApplicationInfoLoader::GetiOSAppInfoURLByiTunesId(const std::string& iTunesId,
                                                              Language lang) {
  return Join(JXTSettings::settings().apple_lookup, "/", GetLanguageISO2(lang, Platform::IPhone),
              "/lookup?id=", iTunesId);
}

std::string ApplicationInfoLoader::GetLanguageISO2(Language lang, Platform platform) {
  static const std::map<Language, std::pair<const char*, const char*>> kCodes{
      {Language::Arabic, {"ar", "bh"}},     {Language::Chinese, {"zh", "hk"}},
      {Language::Czech, {"cs", "cz"}},      {Language::Danish, {"da", "dk"}},
      {Language::Dutch, {"nl", "nl"}},      {Language::Finnish, {"fi", "fi"}},
      {Language::French, {"fr", "fr"}},     {Language::German, {"de", "de"}},
      {Language::Greek, {"el", "gr"}},      {Language::Italian, {"it", "it"}},
      {Language::Japanese, {"ja", "jp"}},   {Language::Korean, {"ko", "kr"}},
      {Language::Norwegian, {"no", "no"}},  {Language::Polish, {"pl", "pl"}},
      {Language::Portuguese, {"pt", "pt"}}, {Language::Romanian, {"ro", "ro"}},
      {Language::Russian, {"ru", "ru"}},    {Language::Spanish, {"es", "es"}},
      {Language::Swedish, {"sv", "se"}},    {Language::Thai, {"th", "th"}},
      {Language::Turkish, {"tr", "tr"}},
  };
  const auto found = kCodes.find(lang);
  const auto codes = found == kCodes.end() ? std::pair("en", "us") : found->second;
  return platform == Platform::IPhone ? codes.second : codes.first;
}

std::optional<ApplicationInfo> ApplicationInfoLoader::ParseAndroidPage(std::string_view data) {
  if (data.size() > 400000) data.remove_prefix(350000);  // scripts and styles
  Page page(data);
  ApplicationInfo info;
  info.artworkUrl100 = Icon(page);
  if (info.artworkUrl100.empty()) {
    LogWarning("Parse wrong Applciation page");
    return std::nullopt;
  }
  if (page.Skip("itemprop=\"name\">")) info.trackName = Utils::UnencodeHtml(page.After(">", "<"));
  if (page.Skip("href=\"/store/apps/dev"))
    info.artistId = androidAccountIdPrefix + page.Until("\"");
  if (page.Skip("data-screenshot-item-index=") && page.Skip("srcset=\"")) {
    const std::string links = page.Until("\"");
    info.ipadScreenshotUrls = {links.substr(0, links.find(' '))};
  }
  if (page.Skip("<meta itemprop=\"description\" ")) {
    info.description = page.After("content=\"", "\">");
    if (FirstCharacters(info.description, 100) != info.description) {
      info.description = FirstCharacters(info.description, 95) + "...";
    }
  }
  info.version = Version(page);
  return info;
}

std::optional<ApplicationInfo> ApplicationInfoLoader::ParseiOSPage(std::string_view data) {
  const auto json = ParseJson(data);
  if (json && json->is_object() && json->contains("results")) {
    const Json& results = json->at("results");
    if (results.is_array() && !results.empty()) return ApplicationInfo::FromJson(results.front());
  }
  LogError("AppiOSLookup is empty");
  return std::nullopt;
}

// --- AccountInfo ---

std::shared_ptr<WebRequest> AccountInfo::LoadMostImportantApp(Platform platform,
                                                              const std::string& accountID,
                                                              Result result) {
  const auto request =
      Ask(platform == Platform::Android
              ? Join(JXTSettings::settings().android_store, "/", accountID, "&hl=en")
              : Join(JXTSettings::settings().apple_store, "/us/developer/id", accountID));
  request->OnDone += Action<>(nullptr, [request = request.get(), platform, result] {
    if (!request->succeeded()) LogWarning("Load Account page error:", request->error());
    result(request->succeeded() ? ParsePage(request->body(), platform) : "");
  });
  return request;
}

std::string AccountInfo::ParsePage(std::string_view text, Platform platform) {
  // The store's own links stand at both ends.
  const bool android = platform == Platform::Android;
  const size_t head = android ? 190000 : 15000, tail = android ? 20000 : 85000;
  if (text.size() > head + tail) text = text.substr(head, text.size() - head - tail);
  Page page(text);
  if (android) {
    return page.After("<a href=\"/store/apps/details?id=", "\"");
  }
  return page.Skip(Join(JXTSettings::settings().apple_store, "/us/app/"))
             ? page.After("&quot;targetId&quot;:&quot;", "&quot;")
             : "";
}

}  // namespace JXT::AppStore
