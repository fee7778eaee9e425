#include "Game/Scripts/Attention.h"

#include "Game/Scripts/SceneLock.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

namespace Tavimor {
namespace {

const Program::RunOnLoad kAttention(Program::Moment::AfterFirstScene, 0, "Attention", [] {
  SceneObject::Make("Attention").Add<Attention>().object().KeepForever();
});

bool SomebodySpeaks() { return AudioController::GetGroup(StreamGroup::VOICE)->IsSoundPlayingAny(); }

bool IsLockedOrLeft() {
  return HospitalHall::GlobalSceneInteractionController::isGlobalLockInteractive() ||
         JXT::SceneLoaderBase::IsLoadingLevel();
}

}  // namespace

bool Attention::Ask(float seconds, Action<> end, float quiet) {
  if (!IsQuiet(quiet)) return false;
  Take(seconds, std::move(end));
  return true;
}

bool Attention::IsQuiet(float seconds) { return IsCalm() && IsFree() && _quiet >= seconds; }

bool Attention::IsCalm() { return !Fingers::AtPlay() && Silent() > 0 && !IsLockedOrLeft(); }

void Attention::Take(float seconds, Action<> end) {
  if (end.owner() != _end.owner()) End();
  _end = std::move(end);
  _left = seconds;
  _quiet = 0;
}

void Attention::GiveBack(const Object& who) {
  if (IsWith(who)) End();
}

void Attention::Interrupt() {
  OnInterrupted();
  End();
}

float Attention::Silent() { return SomebodySpeaks() ? 0 : _silent; }

void Attention::OnEnabled() {
  Hear(Scene::ActiveChanged(), [] {
    _end = nullptr;
    _quiet = _untouched = _silent = 0;
    _touched = false;
  });
}

void Attention::OnFrame() {
  if (Fingers::AtPlay()) _touched = true;
  _untouched = Fingers::AtPlay() ? 0 : _untouched + Time::Delta();
  _silent = std::exchange(_rings, false) || SomebodySpeaks() ? 0 : _silent + Time::Delta();
  _quiet = _end || _silent == 0 ? 0 : _quiet + Time::Delta();
  _left -= Time::Delta();
  if (_end && (_left <= 0 || IsLockedOrLeft())) End();
}

void Attention::End() { std::exchange(_end, nullptr)(); }

}  // namespace Tavimor
