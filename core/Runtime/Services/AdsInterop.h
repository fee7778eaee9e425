#pragma once

#include "core/Runtime/Services/SafeEvent.h"

namespace JXT::ADS::Core {

enum class AdTypeFlags {
  None = 0,
  Small = 1,
  Interstitial = 2,
  Rewarded = 4,
  AppOpen = 8,
  Everything = 15,
};

// What the framework, the sounds and the adverts tell each other without knowing each other.
class AdsInterop {
 public:
  static bool isFullscreenAdVisible() { return _fullscreenAdVisible; }
  static void SetFullscreenAdVisible(bool visible) {  // the adverts do
    _fullscreenAdVisible = visible;
    OnFullscreenAdVisibilityChanged.Invoke(visible);
  }
  static inline SafeEvent<bool> OnFullscreenAdVisibilityChanged;  // at every report, the same too

  static bool muteSounds() { return _muteSounds; }
  static void SetMuteSounds(bool mute) {  // the sounds do
    if (std::exchange(_muteSounds, mute) != mute) OnMuteSoundsChanged.Invoke(mute);
  }
  static inline SafeEvent<bool> OnMuteSoundsChanged;

  static inline bool isChildrenAudience = false;  // set by the adverts

  // Which of the formats that the adverts support are enabled: all.
  static AdTypeFlags InitAndGetAd(AdTypeFlags supported) { return supported; }

 private:
  static inline bool _fullscreenAdVisible = false;
  static inline bool _muteSounds = false;
};

}  // namespace JXT::ADS::Core

namespace JXT {
using ADS::Core::AdsInterop;
}
