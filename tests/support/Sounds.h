#pragma once

#include "core/Runtime/Localisation/LocalizationManager.h"

namespace JXT {

// What a sound file holds that is silent for so long.
inline std::string SilentWav(float seconds) {
  constexpr uint32_t kRate = 1000;
  const auto size = static_cast<uint32_t>(std::lround(seconds * kRate));
  std::string wav;
  const auto add = [&](uint32_t number, int bytes) {
    for (int i = 0; i < bytes; ++i) wav += static_cast<char>(number >> (8 * i));
  };
  wav += "RIFF";
  add(36 + size, 4);
  wav += "WAVEfmt ";
  add(16, 4);
  add(1, 2);
  add(1, 2);
  add(kRate, 4);
  add(kRate, 4);
  add(1, 2);
  add(8, 2);
  wav += "data";
  add(size, 4);
  return wav + std::string(size, '\x80');
}

inline std::shared_ptr<AudioClip> Silence(const std::string& name, float seconds) {
  return AudioClip::FromMemory(SilentWav(seconds), name);
}

// The game has these sounds and no others: names with their lengths in seconds.
inline void UseSounds(const std::map<std::string, float>& sounds) {
  struct Given : Localization::LocalizationStorage {
    void InitLanguage() override {}
    void InitLanguage(Language lang) override { loaded_lang = lang; }
  };
  LocalizationManager::storage = std::make_shared<Given>();
  for (const auto& [name, seconds] : sounds) {
    LocalizationManager::AddSound(Silence(name, seconds), false);
  }
}

}  // namespace JXT
