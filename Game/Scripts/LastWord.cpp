#include "Game/Scripts/LastWord.h"

#include "Game/Scripts/Attention.h"

namespace Tavimor {

namespace {

constexpr float kPatience = 3;  // seconds that others may go on laughing and speaking

JXT::Audio::AudioStreamContainer& Voices() {
  return *AudioController::GetGroup(JXT::StreamGroup::VOICE);
}

void PraiseInOtherWords() {
  constexpr int kWays = 3;
  static int last = 0;
  last = (last + Random::Range(1, kWays)) % kWays;
  AudioController::PlayVoice(std::array{"praise-1", "praise-2", "praise-4"}[last]);
}

}  // namespace

void LastWord::Thank(const PatientVoice& patient) {
  _word = StartSceneRoutine(Say({&patient, [&patient] { patient.Thank(); }}));
}

void LastWord::Praise(const std::string& line) {
  if (!Attention::WasTouched()) return;
  const auto praise = [line] {
    if (line.empty()) return PraiseInOtherWords();
    AudioController::PlayVoice(line);
  };
  _word = StartSceneRoutine(Say({nullptr, praise}));
}

Wait LastWord::Said() { return _word; }

void LastWord::GoOn() { _word.Stop(); }

Routine LastWord::Say(Action<> word) {
  if (Voices().IsMuted() || AudioController::IsMuted()) co_return;
  co_yield Seconds(kJingle);
  const double end = Time::Now() + kPatience;
  const auto isQuiet = [end] {
    return Time::Now() >= end ||
           !(Voices().IsSoundPlayingAny() || AudioController::IsSoundPlaying("PatientJoi"));
  };
  if (!isQuiet()) co_yield Until(isQuiet);
  word();
  co_yield Until([] { return !Voices().IsSoundPlayingAny(); });
}

}  // namespace Tavimor
