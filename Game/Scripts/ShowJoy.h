#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "audio/AudioController.h"

namespace Tavimor {

// A jingle of joy, softer while somebody speaks.
inline void PlayJoySound(std::string_view name) {
  const bool spoken = AudioController::GetGroup(JXT::StreamGroup::VOICE)->IsSoundPlayingAny();
  AudioController::PlaySound(name, JXT::StreamGroup::FX, spoken ? 0.4f : 1);
}

// The patient shouts for joy and shows it: `how` is Joi or SittingJoy.
inline CharacterAnimatorController& ShoutForJoy(CharacterAnimatorController& patient,
                                                AnimatorParameters how, int times = 1) {
  PlayJoySound("PatientJoi");
  return patient.SetAnimation(how, times);
}
// Twice.
inline void ShowJoy(CharacterAnimatorController& patient, AnimatorParameters how, Action<> then) {
  ShoutForJoy(patient, how, 2).OnComplete(std::move(then));
}
// Where something else sounds already. Afterwards it stands idle.
inline void ShowSilentJoy(CharacterAnimatorController& patient, AnimatorParameters how) {
  const auto standIdle = [&patient] { patient.SetAnimation(AnimatorParameters::Idle); };
  patient.SetAnimation(how, 2).OnComplete({&patient, standIdle});
}
inline void ShowJoy(CharacterAnimatorController& patient, AnimatorParameters how) {
  PlayJoySound("PatientJoi");
  ShowSilentJoy(patient, how);
}

}  // namespace Tavimor
