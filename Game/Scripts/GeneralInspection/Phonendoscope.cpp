#include "Game/Scripts/GeneralInspection/Phonendoscope.h"

#include "Game/Scripts/Effects/Pulsing.h"
#include "Game/Scripts/Extensions/VectorExtentions.h"
#include "Game/Scripts/GeneralInspection/PhonedoZone.h"
#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"
#include "core/Runtime/Services/PauseManager.h"

namespace Tavimor::GeneralInspection {

using JXT::Audio::SpeechFirst;

// --- PhonendoscopeOnTheWall ---

void PhonendoscopeOnTheWall::OnEnabled() {
  Hear(PhonedoZoneController::OnCompletePhonedoProcess,
       {this, &PhonendoscopeOnTheWall::SetStartScale});
}

void PhonendoscopeOnTheWall::OnDrag(PointerEvent&) {
  StopInactionTimer();
  ClickAction(false);
}

void PhonendoscopeOnTheWall::ClickAction(bool) {
  if (!std::exchange(_isInteractive, false)) return;
  if (const auto pulsing = Get<Pulsing>()) pulsing->Stop();
  MainInspectionInstruments::ClickAction(false);
  OnPhonendoscopeOnTheWallClick();
}

// --- Phonendoscope ---

void Phonendoscope::OnEnabled() {
  Hear(PhonedoZoneController::OnCompletePhonedoProcess,
       {this, &Phonendoscope::CompletePhonedoProcess});
  Hear(PhonedoZoneController::OnGetRezultsPhonedoProcess,
       {this, &Phonendoscope::GetRezultsPhonedoProcess});
  Hear(PhonendoscopeOnTheWall::OnPhonendoscopeOnTheWallClick, {this, &Phonendoscope::MoveUp});
}

Routine Phonendoscope::MovingUp() {
  co_yield Seconds(1);
  Hover(kDefaultEase);
  OnEnablePhonedo();
}

void Phonendoscope::Hover(Ease ease) {
  _flight.Kill();
  const auto arrived = [this] { isInteractible = true; };
  _flight =
      MoveTo(transform(), _phonedoTarget->position(), 0.5f).Eased(ease).OnDone({this, arrived});
}

void Phonendoscope::OnPointerDown(PointerEvent&) {
  if (!isInteractible) return;
  SpeechFirst::Listen(true);
  OnDown();
  AudioController::PlaySound("Click");
}

void Phonendoscope::OnDisabled() { SpeechFirst::Listen(false); }

void Phonendoscope::OnFrame() {
  if (JXT::PauseManager::IsPaused() || !isInteractible || !target) return;
  const Vec3 beside = VectorExtentions::VectorOffset(*target, 1);
  transform().SetPosition(WithZ(MoveTowards(transform().position(), beside, 1)));
}

void Phonendoscope::OnPointerUp(PointerEvent&) {
  SpeechFirst::Listen(false);
  if (isRezultInspection.has_value()) return;
  OnUp();
  isInteractible = false;
  target.reset();
  Hover(Ease::Linear);
}

bool Phonendoscope::IsNearByTarget() const {
  return target && Distance(Vec2(transform().position()), Vec2(*target)) < 0.2f;
}

Ref<Transform> Phonendoscope::Place() const {
  if (const auto spot = FindInScenes<PhonedoZone>()) return spot->transform();
  return nullptr;
}

void Phonendoscope::MoveDown() {
  constexpr float kOutOfSight = -18.22f;
  isInteractible = false;
  _flight.Kill();
  MoveYTo(*phonendoscopeRoot, kOutOfSight, 0.2f);
}

void Phonendoscope::CompletePhonedoProcess() {
  MoveDown();
  OnEnableNextInspectionItem(isRezultInspection.value_or(false), Recipe::Mixture);
  OnDisablePhonedo();
}

}  // namespace Tavimor::GeneralInspection
