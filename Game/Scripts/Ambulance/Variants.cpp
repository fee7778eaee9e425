#include "Game/Scripts/Ambulance/Variants.h"

#include "Game/Scripts/Ambulance/PatientParts.h"
#include "Game/Scripts/MoveCharacterToPoint.h"
#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

namespace {

Tween Travel(const Component& patient, const Transform& to, AnimatorParameters gait) {
  return patient.Get<MoveCharacterToPoint>()->Move(to.position(), gait, 5);
}

}  // namespace

// --- AmbulanceSkatingFallProblem ---

void AmbulanceSkatingFallProblem::PlayStartAnimation() {
  Travel(AnimatorController(), *_characterTargetPointStart, AnimatorParameters::Skating)
      .Eased(Ease::Linear)
      .OnDone({this, [this] { StartRoutine(Fall()); }});
}

Routine AmbulanceSkatingFallProblem::Fall() {
  const auto sitUp = [this] { StartRoutine(SitUp()); };
  AnimatorController().SetAnimation(AnimatorParameters::SkatingFall).OnComplete({this, sitUp});
  co_yield Seconds(0.85f);
  AudioController::PlaySound("FallOnIce");
  co_yield Seconds(0.3f);
  Whimper();
}

Routine AmbulanceSkatingFallProblem::SitUp() {
  co_yield Seconds(1);
  AudioController::PlayVoice("qm_hosp-23");
  AnimatorController().SetAnimation(AnimatorParameters::Sitting);
  co_yield ZoomToCloud();
}

void AmbulanceSkatingFallProblem::FinalAnimation() {
  AnimatorController().SetAnimation(AnimatorParameters::Skating);  // there it goes on
  Travel(AnimatorController(), *_characterTargetPointFinal, AnimatorParameters::Skating);
}

// --- AmbulanceProblemSceneControllerBus ---

void AmbulanceProblemSceneControllerBus::PlayStartAnimation() {
  StartRoutine(Complain());
  AnimatorController().SetAnimation(AnimatorParameters::SittingTraumatizeFinger);
  StartRoutine(ZoomToCloud());
}

void AmbulanceProblemSceneControllerBus::FinalAnimation() {
  AnimatorController().Get<CharacterMove>()->Laugh();
  AnimatorController().transform().SetAngles({0, 180, 0});  // the bus stands to its left
  Travel(AnimatorController(), *_characterTargetPointFinal, AnimatorParameters::Walk)
      .OnDone({this, &AmbulanceProblemSceneControllerBus::SeeTheBusOff});
}

void AmbulanceProblemSceneControllerBus::SeeTheBusOff() {
  _busAnimator->SetTrigger("Close");
  AnimatorController().SetAnimation(AnimatorParameters::Joi);
}

}  // namespace Tavimor::Ambulance
