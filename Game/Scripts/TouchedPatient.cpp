#include "Game/Scripts/TouchedPatient.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Wiggle.h"
#include "Game/Scripts/PatientFace.h"

namespace Tavimor {

namespace {
constexpr float kShut = 0.45f;  // seconds
}

void TouchedPatient::OnPointerClick(PointerEvent& event) {
  // A wound on it, or what it holds, has its own answer.
  if (event.pressedBy == &object() && !event.dragging) AnswerTouch();
}

void TouchedPatient::AnswerTouch() {
  Call();
  Wiggle::Start(*_body);
  if (_shut || !_eyes->activeInScene()) return;
  _shut = StartRoutine(ShutEyes());
}

bool TouchedPatient::IsIll() const {
  const auto face = Get<PatientFace>();
  return face && face->LooksIll();
}

void TouchedPatient::Call() {
  if (_call) return;
  const std::array calls = IsIll() ? std::array{"Oh1", "Oh2"} : std::array{"Wow", "Oops"};
  _call = Get<PatientVoice>()->Call(calls[Random::Range(0, 2)]);
}

Routine TouchedPatient::ShutEyes() {
  (IsIll() ? _wincing : _giggling)->SetActive(true);
  for (const auto& part : _eyes->GetAllInChildren<SpriteRenderer>()) part->SetEnabled(false);
  co_yield Seconds(kShut);
  OpenEyes();
}

void TouchedPatient::OpenEyes() {
  _giggling->SetActive(false);
  _wincing->SetActive(false);
  for (const auto& part : _eyes->GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
    part->SetEnabled(true);
  }
}

void TouchedLimb::AnswerTouch() {
  Wiggle::Start(_moves ? *_moves : object());
  const auto& stage = CharacterSelector::s_instance;
  if (!stage || !stage->selectedCharacter()) return;
  if (const auto patient = stage->selectedCharacter()->Get<TouchedPatient>()) patient->Call();
}

}  // namespace Tavimor
