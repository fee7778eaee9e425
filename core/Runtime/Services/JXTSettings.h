#pragma once

#include "core/Runtime/Localisation/Language.h"
#include "core/Runtime/Localisation/PathInfo.h"

namespace JXT {

enum class TransitionMethod { Default, Tween, None };  // how a scene change covers the screen
enum class TextFormat {
  none,
  JsonSingleRoot,
  XmlSingleRoot,
  Obsolete,
  JsonSeveralRoot,
  XmlSeveralRoot,
};

struct AudioGroupSettings {
  bool isMusicLike = false;  // goes on across scene changes
  bool isSoloGroup = false;  // plays one sound at a time
  float volume_multiplier = 1;

  RECORD(AudioGroupSettings, isMusicLike, isSoloGroup, volume_multiplier)
};

// What the framework can be told by Resources/ProjectSettings.json; these are the values for what
// is missing there.
struct JXTSettingsData {
  bool static_awake_initialization = true;  // off: the gated start-up entries do nothing
  std::string first_scene_name = "MainMenu";
  float transition_duration = 0.5f;  // seconds
  TransitionMethod transition_method = TransitionMethod::Tween;
  std::string splash_video_path;

  std::vector<AudioGroupSettings> audio_groups{
      {false, false, 0.8f}, {false, false, 1}, {true, true, 0.3f}};  // FX, VOICE, MUSIC
  Languages::Language audio_standard_lang = Languages::Language::Russian;
  std::string click_btn_sound = "Button - Click";

  std::vector<Languages::Language> available_languages{Languages::Language::English,
                                                       Languages::Language::Russian};
  std::vector<Languages::Language> localized_local_storage;  // never in content packs
  TextFormat locale_text_format = TextFormat::none;
  PathInfo localized_text_path{"LanguageText/Text", ""};

  bool asset_bundle_storage_enabled = false;  // texts and voices come from content packs
  std::string global_bundle_storage_path;
  int64_t custom_global_assets_version = kNoVersionFolder;  // 0: the program's own version
  int asset_bundle_request_timeout = 30;                    // seconds

  bool interstitial_ad_startup_delay = true;

  std::string android_policy_url, android_terms_url, ios_policy_url, ios_terms_url;
  std::string android_store = "https://play.google.com";
  std::string apple_store = "https://apps.apple.com";
  std::string apple_lookup = "https://itunes.apple.com";  // tells about applications

  bool audio_controller_debug = false;
  bool scene_loader_debug = false;
  std::string tester_pin;  // opens the hidden tester menu; empty: nothing does

  static constexpr int64_t kNoVersionFolder = 4294967295;
  uint32_t global_assets_version() const;
  std::string global_assets_version_folder() const;

  RECORD(JXTSettingsData, static_awake_initialization, first_scene_name, transition_duration,
         transition_method, splash_video_path, audio_groups, audio_standard_lang, click_btn_sound,
         available_languages, localized_local_storage, locale_text_format, localized_text_path,
         asset_bundle_storage_enabled, global_bundle_storage_path, custom_global_assets_version,
         asset_bundle_request_timeout, interstitial_ad_startup_delay, android_policy_url,
         android_terms_url, ios_policy_url, ios_terms_url, android_store, apple_store, apple_lookup,
         audio_controller_debug, scene_loader_debug, tester_pin)
};

class JXTSettings {
 public:
  // Read when it is first used. Only available_languages changes later.
  static JXTSettingsData& settings();

  static bool AllowedAssetBundles() { return settings().asset_bundle_storage_enabled; }

  static inline bool isUnlockedProgress = false;  // a switch of the tester menu
};

}  // namespace JXT
