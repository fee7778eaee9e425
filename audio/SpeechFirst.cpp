#include "audio/SpeechFirst.h"

#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/CoroutineHandler.h"

namespace JXT::Audio {
namespace {

// Some mere sounds are played as voices.
bool IsSpoken(std::string_view name) { return !name.starts_with("SFX_"); }

// The screen darkens, which cuts off what can't be said to its end. That still counts as said:
// whatever waits for it may not begin now.
void FadeOut(const AudioStreamContainer& voices) {
  constexpr float kStillSaid = 0.7f;  // seconds, with the silence at its end
  for (const PlayingSound& line : voices.GetAllPlaying()) {
    const auto clip = line.Clip();
    // TimeLeft() of one that began after a pause is always its whole length.
    const float left = clip ? (clip->length() - line.Time()) / line.Pitch() : 0;
    if (left > kStillSaid) line.FadeVolume(0, 0.3f);
  }
}

}  // namespace

void SpeechFirst::Start() { CoroutineHandler::Start(StepBack()); }

float SpeechFirst::ShareOf(const AudioStreamContainer& group) {
  constexpr float kMusic = 0.447f, kEffects = 0.5f, kHushed = 0.1f;
  if (&group == AudioController::GetGroup(StreamGroup::VOICE)) return 1;
  if (!group.IsMusicLike()) return std::lerp(1.0f, kEffects, steppedBack);
  return std::min(std::lerp(1.0f, kMusic, steppedBack), std::lerp(1.0f, kHushed, hushed));
}

float SpeechFirst::Quiet() {
  constexpr double kAnswer = 1;  // seconds after a touch
  return Time::RealNow() - touched < kAnswer ? 0 : kQuiet;
}

float SpeechFirst::QuietLeft() {
  constexpr float kFollows = 0.1f;  // it has waited for the other's end
  const auto passed = static_cast<float>(Time::RealNow() - lineEnded);
  const float quiet = passed > kFollows ? Quiet() : Fingers::AtPlay() ? 0 : kQuiet;
  return std::max(0.0f, quiet - passed);
}

void SpeechFirst::LineEnded(std::string_view name) {
  if (IsSpoken(name)) lineEnded = Time::RealNow();
}

Routine SpeechFirst::StepBack() {
  constexpr float kBack = 0.2f, kForward = 0.5f;  // seconds
  const auto move = [](float& share, bool back) {
    const float before = share;
    share = MoveTowards(share, back ? 1.0f : 0.0f, Time::RealDelta() / (back ? kBack : kForward));
    return share != before;
  };
  const auto isHeard = [](const PlayingSound& line) {
    return line.Time() > 0 && IsSpoken(line.Clip()->name());
  };
  for (bool leaves = false;;) {
    co_yield NextFrame();
    if (Fingers::AtPlay()) touched = Time::RealNow();
    const auto& voices = *AudioController::GetGroup(StreamGroup::VOICE);
    const bool left = std::exchange(leaves, SceneLoaderBase::IsLoadingLevel());
    if (leaves && !left) FadeOut(voices);
    const bool speaks = voices.VolumeMultiplierForStreams() > 0 && !voices.IsMuted() &&
                        std::ranges::any_of(voices.GetAllPlaying(), isHeard);
    const bool changed = move(steppedBack, speaks);
    if (!move(hushed, isListening) && !changed) continue;
    for (const auto& group : AudioController::GetGroups()) {
      for (const PlayingSound& sound : group->GetAllPlaying()) sound.Volume(sound.Volume());
    }
  }
}

}  // namespace JXT::Audio
