#include "Game/Scripts/GeneralInspection/ObjectsOnTray/TrayItems.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/GeneralInspection/SinkMinigame/SinkminigameController.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- GlassOfWater ---

void GlassOfWater::EnableAction(bool flagEnabled) {
  ObjectOnTray::EnableAction(flagEnabled);
  SetInteractive(flagEnabled);
  if (flagEnabled) SayInstead("qm_hosp-81");
}

void GlassOfWater::ClickAction() {
  ObjectOnTray::ClickAction();
  if (Use()) MoveToPatient().OnDone({this, &GlassOfWater::GiveWater});
}

// The patient's animation has a glass of its own.
void GlassOfWater::GiveWater() {
  Get<SpriteRenderer>()->SetTint({0, 0, 0, 0});
  AudioController::PlaySoundWithDelay(*this, "DrinkWater", 1.5f);
  _characterSelector->characterAnimatorController()
      ->SetAnimation(AnimatorParameters::DrinkingWater)
      .OnComplete({this, &GlassOfWater::HasDrunk});
  _temperatureCalculator->DecreaseTemperature();
}

void GlassOfWater::HasDrunk() {
  Get<SpriteRenderer>()->SetPicture(_emptyGlass);
  Get<SpriteRenderer>()->SetTint({});
  StartRoutine(ReturnAndComplete());
  const auto& patient = _characterSelector->characterAnimatorController();
  patient->SetAnimation(patient->GetPrevParameter());
}

// --- Tablet ---

void Tablet::EnableAction(bool flagEnabled) {
  ObjectOnTray::EnableAction(flagEnabled);
  SetInteractive(flagEnabled);
  if (flagEnabled) SayInstead("qm_hosp-80");
}

void Tablet::HandOver() {
  if (isInteractive) ClickAction();
}

void Tablet::ClickAction() {
  ObjectOnTray::ClickAction();
  if (Use()) StartRoutine(GivePill());
}

Routine Tablet::GivePill() {
  co_yield MoveToPatient();
  pillTarget->SetPosition(CharacterSelector::s_instance->PlaceOf("MouthPoint"));
  pill->object().SetActive(true);
  Get<SpriteRenderer>()->SetPicture(_openPack);
  AudioController::PlaySound("EatPill");
  const Vec3 across(pillTarget->position().x - transform().position().x, 0, 0);
  co_yield Hop(*pill, pill->position() + across, 1);
  pill->SetPosition(pillTarget->position());
  const auto lips = CharacterSelector::s_instance->selectedCharacter()->Part("MouthSmile");
  const auto closed = lips->Get<SpriteRenderer>()->picture();
  lips->Get<SpriteRenderer>()->SetPicture(Picture::Load("Patients/Shared/MouthOpen"));
  co_yield ScaleTo(*pill, 0, 1);
  lips->Get<SpriteRenderer>()->SetPicture(closed);
  _temperatureCalculator->DecreaseTemperature();
  co_yield ReturnAndComplete();
}

// --- TowelOnTray ---

void TowelOnTray::OnEnabled() {
  ObjectOnTray::OnEnabled();
  Hear(SinkminigameController::OnCompleteSinkMinigame, {this, &TowelOnTray::CompleteSinkMinigame});
}

void TowelOnTray::EnableAction(bool flagEnabled) {
  ObjectOnTray::EnableAction(flagEnabled);
  if (flagEnabled) SayInstead("fever-towel");
}

void TowelOnTray::OnBeginDrag(PointerEvent&) {
  if (isEnabled) ClickAction();
}

void TowelOnTray::OnPointerUp(PointerEvent&) {
  if (Use()) StartRoutine(SmearPatient());
}

void TowelOnTray::ClickAction() {
  ObjectOnTray::ClickAction();
  if (_isCompleteMinigame) {
    if (Use()) StartRoutine(SmearPatient());
  } else if (!_sinkMinigame->active()) {
    WithdrawPrompt();
    _inactionTimer->StopTimer();
    _sinkMinigame->SetActive(true);
  }
}

void TowelOnTray::CompleteSinkMinigame() {
  _waterParticle->Play();
  _isCompleteMinigame = true;
  EnableAction(true);
  SetInteractive(true);
}

Routine TowelOnTray::SmearPatient() {
  OnStartSmear();
  const Vec3 forehead = CharacterSelector::s_instance->PlaceOf("ForeheadPoint");
  _targetSilhuette->SetPosition(forehead + Vec3(0, 0.17f, 0));  // above the brows
  co_yield MoveToPatient();
  AudioController::PlaySound("WipeThePatientWithTowel");
  _temperatureCalculator->DecreaseTemperature();
  const Vec2 middle = _targetSilhuette->position(), stroke(0, 0.12f);
  const Vec3 folded = transform().localScale();
  ScaleTo(transform(), folded * Vec3(1.1f, 0.55f, 1), 0.5f);  // it lies flat on the brow
  co_yield MoveTo(transform(), WithZ(middle + stroke), 0.5f);
  co_yield MoveTo(transform(), WithZ(middle - stroke), 0.5f).Loops(6, Loop::BackAndForth);
  ScaleTo(transform(), folded, 0.5f);
  OnCompleteSmear();
  MoveToTray();
}

}  // namespace Tavimor::GeneralInspection
