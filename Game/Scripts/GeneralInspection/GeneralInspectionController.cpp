#include "Game/Scripts/GeneralInspection/GeneralInspectionController.h"

#include "Game/Scripts/GeneralInspection/FindObjectMinigame/FindObjects.h"
#include "Game/Scripts/GeneralInspection/ObjectsOnTray/TrayItems.h"
#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"
#include "Game/Scripts/GeneralInspection/Thermometer.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

// --- GeneralInspectionController ---

void GeneralInspectionController::OnEnabled() {
  Hear(FindObjectsMinigameController::OnCompleteFindObjectsMinigame,
       {this, &GeneralInspectionController::EnableInstrumentsOnTray});
  Hear(MainInspectionInstruments::OnEnableNextInspectionItem,
       {this, &GeneralInspectionController::EnableNextMasseurItem});
  masseurItems.at(0)->EnableAction(true, _scaleStartInstrument);
}

void GeneralInspectionController::OnStarted() {
  AudioController::PlayVoiceWithDelay(*this, "qm_hosp-84", 0.5f);
}

void GeneralInspectionController::EnableInstrumentsOnTray() {
  instrumentsOnTable->SetActive(false);
  instrumentsOnTray->SetActive(true);
}

void GeneralInspectionController::EnableNextMasseurItem(bool isPassInspection, Recipe recipe) {
  if (!isPassInspection) {
    SendOn(Need::Phonedo, Need::Thermometer);
  } else if (recipe == Recipe::Pill) {
    ShowJoy(*_characterSelector->characterAnimatorController(), AnimatorParameters::Joi);
    SetNeed(Need::Thermometer, Need::PharmacyPills);
    DirectionPharmacy::TransitionToPharma(Recipe::Pill);
  } else if (recipe == Recipe::Mixture) {
    SetNeed(Need::Phonedo, Need::PharmacyMixture);
    AudioController::PlaySoundWithDelay(*this, "Cough", 1);
    _characterSelector->characterAnimatorController()
        ->SetAnimation(AnimatorParameters::CoughOnBack)
        .OnComplete({this, &GeneralInspectionController::HasCoughed});
  }
}

void GeneralInspectionController::HasCoughed() {
  const auto& patient = _characterSelector->characterAnimatorController();
  patient->SetAnimation(patient->GetPrevParameter());
  DirectionPharmacy::TransitionToPharma(Recipe::Mixture);
}

void GeneralInspectionController::SetNeed(Need satisfied, Need next) const {
  NeedController::SetNeed(_characterSelector->GetCurrentCharacter(), satisfied, next);
}

void GeneralInspectionController::SendOn(Need satisfied, Need next) const {
  SetNeed(satisfied, next);
  SceneSwitcher::FinishSceneWithDelay(1.5f);
}

// --- GeneralInspectionControllerThermometer ---

void GeneralInspectionControllerThermometer::OnEnabled() {
  GeneralInspectionController::OnEnabled();
  Hear(Thermometer::OnTemperatureIsNotHigh,
       {this, &GeneralInspectionControllerThermometer::EmableTredmilTest});
  Hear(Thermometer::OnPlaceThermometer,
       {this, &GeneralInspectionControllerThermometer::ExitPimsyGiver});
  // The last touch counts, though the child may leave while the towel wipes.
  Hear(TowelOnTray::OnStartSmear,
       {this, [this] { SetNeed(Need::Thermometer, Need::PharmacyPills); }});
}

void GeneralInspectionControllerThermometer::OnStarted() {
  _cameraController->ZoomToPimsyGiver();
  _pimsyGiver->TakeSmth(true);
  _pimsyGiver->Enter();
  AudioController::PlayVoiceWithDelay(*this, "qm_hosp-77", 1);
}

void GeneralInspectionControllerThermometer::ExitPimsyGiver() {
  // Nothing more is to be done here, though the temperature has still to be shown.
  if (!TemperatureCalculator::isHigh) SetNeed(Need::Thermometer, Need::HeartProblem);
  _pimsyGiver->TakeSmth(false);
  _pimsyGiver->Exit();
}

// --- UIDirectingButton ---

void UIDirectingButton::SwitchToScene() {
  NeedController::GetPharmacyScene(CharacterSelector::GetCharacterStatic());
  SceneSwitcher::FinishScene();
}

}  // namespace Tavimor::GeneralInspection
