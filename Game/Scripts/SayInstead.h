#pragma once

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/TaskLine.h"
#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"

namespace Tavimor {

// Says what to do now, in place of any line that is still being said: its step is over. Only a last
// word is waited for. It is the answer to a touch, and whatever else asked for the child is over.
inline PlayingSound SayInstead(const std::string& line) {
  Attention::Interrupt();
  TouchAnswers::Use();
  constexpr float kLastWord = 0.9f;  // seconds
  const auto voices = AudioController::GetGroup(JXT::StreamGroup::VOICE);
  if (voices->IsSoundPlaying(line)) return AudioController::PlayVoice(line);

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

// The answer to a wrong choice: that line, or what is to be done, once that says more.
inline PlayingSound SayNo(const std::string& line = "qm_hosp-14") {
  const bool isSaid = AudioController::GetGroup(JXT::StreamGroup::VOICE)->IsSoundPlaying(line);
  if (isSaid || !TaskLine::ChoseWrongly()) return SayInstead(line);
  Attention::Interrupt();
  TouchAnswers::Use();
  return {};
}

}  // namespace Tavimor
