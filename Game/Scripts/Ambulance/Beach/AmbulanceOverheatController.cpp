#include "Game/Scripts/Ambulance/Beach/AmbulanceOverheatController.h"

#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor::Ambulance::Beach {

void AmbulanceOverheatController::StartHealing() {
  AmbulanceProblemSceneControllerBase::StartHealing();
  _gaugesHome = _thermometer->transform().localPosition();
  After(RealSeconds(2.5f), {this, [this] { _thermometer->ShowTemperatutre(38.6f); }});
}

void AmbulanceOverheatController::AfterTreatment() {
  _thermometer->ShowTemperatutre(36.6f);
  StartRoutine(Wipe());
  AmbulanceProblemSceneControllerBase::AfterTreatment();
}

Routine AmbulanceOverheatController::Wipe() {
  _towel->SetParent(Pose::Find(AnimatorController().object(), "ForeheadPoint")->transform());
  _towel->SetLocalPosition(Vec3(0));
  _towel->SetLocalScale(Vec3(1));  // as the child's towel, whose place it takes
  _towel->object().SetActive(true);
  LocalMoveTo(_thermometer->transform(), _gaugesHome, 0.5f).Delay(2.5f);
  co_yield ShakePosition(*_towel, 3, Vec2(-0.3f, 0), 3);
  _thermometer->object().SetActive(false);
  FadeOut(_towel->object());
  co_yield Seconds(0.3f);
  AmbulanceProblemSceneControllerBase::ActivatePatchOnCharacter();
}

}  // namespace Tavimor::Ambulance::Beach
