#pragma once

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"

namespace Tavimor {

// Says what to do now, in place of any line that is still being said: its step is over. Only a last
// word is waited for, and a reminder says more than a refusal. It is the answer to a touch, and
// whatever else asked for the child is over.
inline PlayingSound SayInstead(const std::string& line) {
  Attention::Interrupt();
  TouchAnswers::Use();
  constexpr float kLastWord = 0.9f;  // seconds
  const auto voices = AudioController::GetGroup(JXT::StreamGroup::VOICE);
  if (voices->IsSoundPlaying(line)) return AudioController::PlayVoice(line);
  if (line == "qm_hosp-14" && TaskLine::ChoseWrongly()) return {};

  float left = 0;
  for (const PlayingSound& said : voices->GetAllPlaying()) {
    left = std::max(left, (said.Clip()->length() - said.Time()) / said.Pitch());
  }
  if (left > kLastWord) {
    voices->StopSounds(0.1f);
    left = 0;
  }
  auto next = AudioController::Play(line).LikeVoice();
  if (left > 0) next.Intervals({left + JXT::Audio::SpeechFirst::Quiet()});
  return next.Start();
}

}  // namespace Tavimor
