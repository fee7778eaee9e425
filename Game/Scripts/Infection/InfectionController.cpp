#include "Game/Scripts/Infection/InfectionController.h"

#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/Infection/Bacteria.h"
#include "Game/Scripts/Infection/Cats.h"
#include "Game/Scripts/Infection/Cupboard.h"
#include "Game/Scripts/Infection/Treatment.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::Infection {

namespace {
constexpr int kThingsToFind = 4;
constexpr float kSecondsBetweenPeeks = 5;
}  // namespace

void InfectionController::OnEnabled() {
  using enum VaccineType;
  _requiredVaccine = Extensions::RandomOne(
      std::vector{DrakBlue, Green, LightBlue, Orange, Pink, Violette, WhitePink});

  Hear(Vaccines::OnClickVaccine, {this, &InfectionController::ClickVaccine});
  Hear(SelectebleInstrument::OnClickInstrumetnt,
       {this, &InfectionController::EnableNextInstrument});
  Hear(PimsyController::OnCompleteMoveBack, {this, &InfectionController::ActivateTimer});
  Hear(Microscope::OnEnableMicroscope, {this, &InfectionController::EnableKillBacteriasMinigame});
  Hear(TrayWithBacterias::OnKillTrayBecterias,
       {this, &InfectionController::HideKillBacteriasMinigame});
  Hear(PimsyInfection::OnReachesTable, {this, &InfectionController::EnableBox});
  Hear(Patch::OnGluePatch, {this, &InfectionController::FinishScene});
}

Routine InfectionController::Open() {
  co_yield Seconds(0.5f);
  AudioController::PlaySound("OpeningCloset");
  co_yield AudioController::PlayVoice("qm_hosp-123");
  AudioController::PlayVoice("qm_hosp-72");
}

void InfectionController::OnFrame() {
  if (_startTimer && _inactiveTimer.CountPast(kSecondsBetweenPeeks)) _pimsyHelper->ShowPimsy();
}

void InfectionController::ClickVaccine(Vaccines& vial) {
  if (vial.vaccineType != _requiredVaccine) return vial.MoveBack();
  _inactiveTimer.Reset();
  OnEnableCheckmarck(Instruments::Vaccine);
  OnHideVaccine(vial);
  OnShowNextInstrument(*vial.Get<InstrumentsIdenteficator>(), *_instumentSequence.at(0));
  AddInstrument();
}

void InfectionController::EnableNextInstrument(Instruments found) {
  _inactiveTimer.Reset();
  for (size_t i = 0; i + 1 < _instumentSequence.size(); ++i) {
    if (_instumentSequence[i]->instrumentType != found) continue;
    return OnShowNextInstrument(*_instumentSequence[i], *_instumentSequence[i + 1]);
  }
  _startTimer = false;
}

void InfectionController::AddInstrument() {
  if (++s_instance->countFindingInstuments < kThingsToFind) return;
  OnFindAllInstuments();
  for (const auto& item : s_instance->_itemsOnTray) item->object().SetActive(true);
}

void InfectionController::EnableKillBacteriasMinigame() {
  SayInstead("qm_hosp-74");
  _killBacteriasMinigameRoot->SetActive(true);
  OnEnableMicroscope();
}

void InfectionController::EnableBox() {
  _boxOnMainScene->SetActive(true);
  StartRoutine(DisableBox());
}

Routine InfectionController::DisableBox() {
  co_yield Seconds(1);
  AudioController::PlaySound("PopOutOfTheBox");
  OnBoxEnabled();
  co_yield Seconds(2);
  co_yield ScaleTo(_boxOnMainScene->transform(), 0, 0.5f);
  _boxOnMainScene->SetActive(false);
}

void InfectionController::FinishScene() {
  CureOnStage(Need::Injection);
  const auto patient = _characterSelector->characterAnimatorController();
  const auto cure = [this, patient] {
    const auto laughOn = [patient] { patient->SetAnimation(AnimatorParameters::SittingJoy); };
    patient->SetAnimation(AnimatorParameters::Sitting, 1);
    StartRoutine(EndWithCure());
    After(Seconds(0.8f), {this, laughOn});  // beside the star
  };
  ShowJoy(*patient, AnimatorParameters::SittingJoy, {this, cure});
}

}  // namespace Tavimor::Infection
