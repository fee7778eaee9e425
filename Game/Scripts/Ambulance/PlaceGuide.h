#pragma once

#include "Game/Scripts/Ambulance/SaverAmbulanceController.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"

namespace Tavimor::AmbulanceGeneral {

// At a place: shows who waits for help. Once the child has helped enough of them it is shown the
// way back to the map, and thanked if it has just helped somebody.
class PlaceGuide : public Component, public IHavePrompt {
  SCENE(PlaceGuide, Component, _saver, _wayBack)

 protected:
  void OnStarted() override { StartRoutine(Lead()); }

 private:
  Routine Lead();
  Ref<Ambulance::ButtonProblem> NextSpot() const;
  void PointAt(const Transform& thing, Vec3 offset);

  Ref<SaverAmbulanceController> _saver;
  Ref<Transform> _wayBack;
};

}  // namespace Tavimor::AmbulanceGeneral
