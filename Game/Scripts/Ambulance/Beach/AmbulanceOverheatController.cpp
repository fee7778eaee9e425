#include "Game/Scripts/Ambulance/Beach/AmbulanceOverheatController.h"

namespace Tavimor::Ambulance::Beach {

void AmbulanceOverheatController::StartHealing() {
  AmbulanceProblemSceneControllerBase::StartHealing();
  After(RealSeconds(2.5f), {this, [this] { _thermometer->ShowTemperatutre(38.6f); }});
}

void AmbulanceOverheatController::AfterTreatment() {
  _thermometer->ShowTemperatutre(36.6f);
  StartRoutine(Wipe());
  AmbulanceProblemSceneControllerBase::AfterTreatment();
}

Routine AmbulanceOverheatController::Wipe() {
  _towel->object().SetActive(true);
  co_yield ShakePosition(*_towel, 3, Vec2(-1, 0), 3);
  _thermometer->object().SetActive(false);
  _towel->object().SetActive(false);
}

}  // namespace Tavimor::Ambulance::Beach
