#include "Game/Scripts/Attention.h"

#include "Game/Scripts/SceneLock.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"

namespace Tavimor {
namespace {

const Program::RunOnLoad kAttention(Program::Moment::AfterFirstScene, 0, "Attention", [] {
  SceneObject& object = SceneObject::Make("Attention");
  object.Add<Attention>();
  object.KeepForever();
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

bool Attention::IsQuiet(float seconds) {
  return s_instance && IsFree() && s_instance->_quiet >= seconds && !Fingers::AtPlay() &&
         !SomebodySpeaks() && !IsLockedOrLeft();
}

void Attention::Take(float seconds, Action<> end) {
  if (!s_instance) return;
  if (end.owner() != s_instance->_end.owner()) s_instance->End();
  s_instance->_end = std::move(end);
  s_instance->_left = seconds;
  s_instance->_quiet = 0;
}

void Attention::GiveBack(const Object& who) {
  if (IsWith(who)) s_instance->End();
}

void Attention::Interrupt() {
  if (s_instance) s_instance->End();
}

bool Attention::IsWith(const Object& who) { return s_instance && s_instance->_end.owner() == &who; }

bool Attention::IsFree() { return !s_instance || !s_instance->_end; }

float Attention::Untouched() { return s_instance ? s_instance->_untouched : 0; }

void Attention::Shown() {
  if (s_instance) s_instance->_quiet = 0;
}

void Attention::OnEnabled() {
  Hear(Scene::ActiveChanged(), {this, [this] {
                                  _end = nullptr;
                                  _quiet = _untouched = 0;
                                }});
}

void Attention::OnFrame() {
  _untouched = Fingers::AtPlay() ? 0 : _untouched + Time::Delta();
  _quiet = _end || SomebodySpeaks() ? 0 : _quiet + Time::Delta();
  _left -= Time::Delta();
  if (_end && (_left <= 0 || IsLockedOrLeft())) End();
}

void Attention::End() { std::exchange(_end, nullptr)(); }

}  // namespace Tavimor
