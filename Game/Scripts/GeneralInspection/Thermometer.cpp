#include "Game/Scripts/GeneralInspection/Thermometer.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/GeneralInspection/ObjectsOnTray/TrayItems.h"
#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- ThermometerShilhuette ---

void ThermometerShilhuette::OnStarted() {
  const Character patient = characterSelector->GetCurrentCharacter();
  const auto own = std::ranges::find(_componentNCharacterTypes, patient,
                                     &ComponentCharacterAccordanceTransform::_characterType);
  if (own == _componentNCharacterTypes.end()) {
    LogError(Describe(), ": no place on ", EnumName(patient));
  } else {
    const Vec3 angles = transform().localAngles();
    transform().SetParent(*own->component());
    transform().SetLocalPosition(Vec3(0));
    transform().SetLocalAngles(angles);
  }
  object().SetActive(false);
}

// --- Thermometer ---

void Thermometer::OnEnabled() {
  _grip.Remember(*this);
  Hear(TowelOnTray::OnCompleteSmear, {this, &Thermometer::OnCompleteSmear});
}

void Thermometer::EnableAction(bool flag, bool) {
  MainInspectionInstruments::EnableAction(flag, true);
  isInteracive = flag;
  if (flag) AskForPrompt(*this, 1);
}

void Thermometer::OnPointerDown(PointerEvent&) {
  if (!isInteracive) return;
  transform().SetParent(nullptr);
  FadeIn(thermometerShilhuette->object());
  _grip.PickUp();
}

void Thermometer::OnDrag(PointerEvent& event) {
  if (isInteracive) _grip.Follow(event);
}

void Thermometer::OnTouchBegan(Collider& other) {
  if (&other.object() == &thermometerShilhuette->object()) PutOnPatient();
}

void Thermometer::PutOnPatient() {
  if (!std::exchange(isInteracive, false)) return;
  StopInactionTimer();
  FadeOut(thermometerShilhuette->object());
  _grip.Lower();
  MoveTo(transform(), thermometerShilhuette->transform().position(), 0.5f);
  ClickAction(true);
  StartRoutine(OnCoompleteMove());
}

Routine Thermometer::OnCoompleteMove() {
  WithdrawPrompt();
  OnPlaceThermometer();
  AudioController::PlaySound("Drop");
  co_yield Seconds(0.6f);

  _grip.SetOrder(0);
  sliderThermometer->ShowTemperatutre(TemperatureCalculator::valueTemperature);
  FadeIn(*_reading);
  KillTweens(transform());  // its way back to the scale of rest means another size from here on
  transform().SetParent(thermometerShilhuette->object().parent());
  ScaleTo(transform(), Vec3(std::copysign(2.5f, transform().localScale().x), 2.5f, 1), 0.5f);
  TurnTo(transform(), Vec3(0, 0, 30), 0.5f);
  co_yield Seconds(2);

  if (TemperatureCalculator::isHigh) {
    co_yield AudioController::PlayVoice("qm_hosp-78");
    findObjectsMinigame->SetActive(true);
  } else {
    OnTemperatureIsNotHigh();
  }
}

// Before the patient leaps for joy.
Routine Thermometer::PutAway() {
  constexpr float kSeconds = 0.3f;
  FadeSprites(GetAllInChildren<SpriteRenderer>(), 0, kSeconds);
  co_yield Seconds(kSeconds);
  OnEnableNextInspectionItem(true, Recipe::Pill);
}

}  // namespace Tavimor::GeneralInspection
