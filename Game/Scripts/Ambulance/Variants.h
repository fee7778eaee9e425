#pragma once

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"

// Treatments that begin or end in a way of their own.
namespace Tavimor::Ambulance {

// The patient skates in and falls, and at the end skates on.
class AmbulanceSkatingFallProblem : public AmbulanceProblemSceneControllerBase {
  SCENE(AmbulanceSkatingFallProblem, AmbulanceProblemSceneControllerBase,
        _characterTargetPointStart, _characterTargetPointFinal)

 protected:
  void PlayStartAnimation() override;
  void FinalAnimation() override;

 private:
  Routine Fall();
  Routine SitUp();

  Ref<Transform> _characterTargetPointStart, _characterTargetPointFinal;
};

// The bus door has pinched a finger, and the patient cries until that is cool; at the end it walks
// on, and the bus drives off.
class AmbulanceProblemSceneControllerBus : public AmbulanceProblemSceneControllerBase {
  SCENE(AmbulanceProblemSceneControllerBus, AmbulanceProblemSceneControllerBase,
        _characterTargetPointFinal, _busAnimator, StopCrying)

 public:
  void StopCrying() { AnimatorController().SetAnimation(AnimatorParameters::Sitting); }

 protected:
  void PlayStartAnimation() override;
  void FinalAnimation() override;

 private:
  void SeeTheBusOff();

  Ref<Transform> _characterTargetPointFinal;
  Ref<Animator> _busAnimator;
};

}  // namespace Tavimor::Ambulance
