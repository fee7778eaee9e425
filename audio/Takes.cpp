#include "audio/Takes.h"

#include "audio/AudioController.h"
#include "core/Runtime/Localisation/LocalizationManager.h"
#include "engine/base/Texts.h"

namespace JXT::Audio {

std::shared_ptr<AudioClip> NextTake(std::string_view line) {
  const auto first = AudioController::GetSound(line);
  auto next = first;
  const auto find = [&](int take) {
    return LocalizationManager::storage->TryGetSoundLang(Join(line, " ", take), next);
  };
  // One that is heard already goes on.
  if (!first || !find(2) || FirstTakesOnly::IsHere() || AudioController::IsSoundPlaying(line)) {
    return first;
  }
  static std::unordered_map<std::string, int> said;
  int& take = said[LowerCase(line)];
  take = find(take + 1) ? take + 1 : 1;
  return take == 1 ? first : next;
}

std::string LineOf(const AudioClip& take) {
  const std::string& name = take.name();
  const size_t space = name.find_last_not_of("0123456789");
  const bool numbered = space != name.npos && name[space] == ' ' && space + 1 < name.size();
  return numbered ? name.substr(0, space) : name;
}

}  // namespace JXT::Audio
