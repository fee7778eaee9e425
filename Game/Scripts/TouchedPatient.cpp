#include "Game/Scripts/TouchedPatient.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Wiggle.h"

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
  if (_shut || !_eyes.front()->activeInScene()) return;
  _shut = StartRoutine(ShutEyes());
}

void TouchedPatient::Call() {
  if (_call) return;
  _call = Get<PatientVoice>()->Call(std::array{"Wow", "Oops"}[Random::Range(0, 2)]);
}

Routine TouchedPatient::ShutEyes() {
  Giggle(true);
  co_yield Seconds(kShut);
  Giggle(false);
}

void TouchedPatient::Giggle(bool giggles) {
  _giggling->SetActive(giggles);
  for (const auto& eyes : _eyes) {
    for (const auto& part : eyes->GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
      part->SetEnabled(!giggles);
    }
  }
}

void TouchedLimb::AnswerTouch() {
  Wiggle::Start(_moves ? *_moves : object());
  const auto& stage = CharacterSelector::s_instance;
  if (!stage || !stage->selectedCharacter() || Time::RealNow() < _called + kSeldom) return;
  _called = Time::RealNow();
  if (const auto patient = stage->selectedCharacter()->Get<TouchedPatient>()) patient->Call();
}

}  // namespace Tavimor
