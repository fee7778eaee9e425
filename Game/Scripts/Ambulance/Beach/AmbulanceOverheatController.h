#pragma once

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"
#include "Game/Scripts/UI/UISliderThermometer.h"

namespace Tavimor::Ambulance::Beach {

// A gauge shows the patient's fever, which falls at the end while a towel wipes its forehead.
class AmbulanceOverheatController : public AmbulanceProblemSceneControllerBase {
  SCENE(AmbulanceOverheatController, AmbulanceProblemSceneControllerBase, _towel, _thermometer)

 protected:
  void StartHealing() override;
  void AfterTreatment() override;
  void ActivatePatchOnCharacter() override {}  // the hat waits until the forehead is wiped

 private:
  Routine Wipe();

  Ref<Transform> _towel;
  Vec3 _gaugesHome{0};  // above the view
  Ref<GeneralInspection::UISliderThermometer> _thermometer;
};

}  // namespace Tavimor::Ambulance::Beach
