#include "audio/SpeechFirst.h"

#include "audio/AudioController.h"
#include "core/Runtime/Services/CoroutineHandler.h"

namespace JXT::Audio {

void SpeechFirst::Start() { CoroutineHandler::Start(StepBack()); }

float SpeechFirst::ShareOf(const AudioStreamContainer& group) {
  constexpr float kMusic = 0.447f, kEffects = 0.708f;
  if (&group == AudioController::GetGroup(StreamGroup::VOICE)) return 1;
  return std::lerp(1.0f, group.IsMusicLike() ? kMusic : kEffects, steppedBack);
}

Routine SpeechFirst::StepBack() {
  constexpr float kBack = 0.2f, kForward = 0.5f;  // seconds
  for (;;) {
    co_yield NextFrame();
    const auto& voices = *AudioController::GetGroup(StreamGroup::VOICE);
    const auto isHeard = [](const PlayingSound& line) { return line.Time() > 0; };
    const bool speaks = voices.VolumeMultiplierForStreams() > 0 && !voices.IsMuted() &&
                        std::ranges::any_of(voices.GetAllPlaying(), isHeard);
    const float before = steppedBack;
    steppedBack = MoveTowards(steppedBack, speaks ? 1.0f : 0.0f,
                              Time::RealDelta() / (speaks ? kBack : kForward));
    if (steppedBack == before) continue;
    for (const auto& group : AudioController::GetGroups()) {
      for (const PlayingSound& sound : group->GetAllPlaying()) sound.Volume(sound.Volume());
    }
  }
}

}  // namespace JXT::Audio
