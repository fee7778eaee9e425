#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "audio/AudioController.h"

namespace Tavimor {

// The patient shouts for joy and shows it twice: `how` is Joi or SittingJoy.
inline void ShowJoy(CharacterAnimatorController& patient, AnimatorParameters how, Action<> then) {
  AudioController::PlaySound("PatientJoi");
  patient.SetAnimation(how, 2).OnComplete(std::move(then));
}
// Afterwards it stands idle.
inline void ShowJoy(CharacterAnimatorController& patient, AnimatorParameters how) {
  ShowJoy(patient, how, {&patient, [&patient] { patient.SetAnimation(AnimatorParameters::Idle); }});
}

}  // namespace Tavimor
