#pragma once

namespace JXT {

// The game's own page in the store, and links to other applications there.
class ConstSettings {
 public:
  static constexpr const char* version = "7.11.0";  // the framework's
  static constexpr const char* cacheIconsFolder = "JXTPromo";

  // How the store knows the game: its identifier, or a number that the store has told.
  static std::string GetApplicationAlias();
  // Empty where there is no store.
  static std::string GetMarketURL(const std::string& app_alias);
  // Tells the store, where it listens, how the player came.
  static std::string GetUTMLink(const std::string& app_alias, const std::string& utm_source,
                                const std::string& utm_medium, const std::string& utm_campaign);
  static std::string GetApplicationMarketURL();

  // The digits of a version as one number: 1.10.0 is 1100. 1 if there are none.
  static uint32_t GetVersionNumber(std::string version_str = Device::Version());

  // Where the picture of an application is kept; empty if it can't be.
  static std::string GetStorageIconPath(std::string_view alias);
};

}  // namespace JXT
