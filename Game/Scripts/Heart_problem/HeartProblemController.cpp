#include "Game/Scripts/Heart_problem/HeartProblemController.h"

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Heart_problem/Hearts.h"
#include "Game/Scripts/Items/EnableNextStep.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"

namespace Tavimor::HeartProblem {

// --- HeartProblemController ---

void HeartProblemController::OnEnabled() {
  Hear(HeartCalculator::OnCollectHeart, {this, &HeartProblemController::CollectHeart});
  Hear(ElectrodeBase::OnEnableNextElectrode, {this, &HeartProblemController::EnableNextDiode});
  _electrodes.at(_currDiode)->EnableAction(true);
}

void HeartProblemController::OnStarted() {
  AudioController::PlayVoiceWithDelay(*this, "qm_hosp-92", 0.5f);
  _animator = characterSelector->characterAnimatorController();
}

void HeartProblemController::EnableNextDiode() {
  if (!EnableNextStep(_electrodes, _currDiode)) StartRun();
}

void HeartProblemController::StartRun() {
  OnCollectAllDiods();
  After(Seconds(0.5f), {this, [] { SayInstead("qm_hosp-93"); }});
  _fingerCoroutine = StartRoutine(RemindEvery(4));
  _pimsyMover->ChangePosition();
  _inactionTimer->StartTimerNEnableNextCloudItem();
  _run = AudioController::PlaySound("Run").Loops(-1);
  _animator->SetAnimation(AnimatorParameters::Run);
  _cardiogram->SetActive(true);
  TurnPelko(180);
}

// Pelko alone runs the other way.
void HeartProblemController::TurnPelko(float degrees) {
  if (characterSelector->GetCurrentCharacter() != Character::Pelko) return;
  _animator->transform().SetAngles({0, degrees, 0});
}

void HeartProblemController::CollectHeart(int count) {
  if (_isSceneFinishing) return;
  _inactionTimer->StopTimer();
  _finger->Hide();
  _fingerCoroutine.Stop();
  OnShowProgress(count);
  _isSceneFinishing = count >= heartsToCollect;
  if (_isSceneFinishing) {
    StartRoutine(Finish());
  } else {
    _fingerCoroutine = StartRoutine(RemindEvery(20));
  }
}

Routine HeartProblemController::RemindEvery(float seconds) {
  while (true) {
    co_yield Seconds(seconds);
    _finger->ShowThenHide(_finger->parameter(), 2);
  }
}

Routine HeartProblemController::Finish() {
  NeedController::SetNeed(CharacterSelector::GetCharacterStatic(), Need::HeartProblem,
                          Need::PharmacyMixture);
  co_yield Seconds(1.5f);
  _run.Stop();
  TurnPelko(0);
  OnCollectAllStars();
  ShowJoy(*_animator, AnimatorParameters::Joi);
  FadeOut(*_cardiogram);
  co_yield Seconds(1.5f);
  DirectionPharmacy::TransitionToPharma(Recipe::Mixture);
}

// --- HeartProblemCameraController ---

void HeartProblemCameraController::OnEnabled() {
  Hear(HeartProblemController::OnCollectAllDiods,
       {this, &HeartProblemCameraController::ZoomToCenter});
}

void HeartProblemCameraController::OnDisabled() {
  _zoomTween.Kill();
  _moveTween.Kill();
}

void HeartProblemCameraController::ZoomToCenter() {
  CameraModificator& camera = *Get<CameraModificator>();
  _zoomTween = camera.Zoom(0.9f * camera.ortographicSize(), 0.5f, Ease::Linear);
  _zoomTween.OnDone({this, [] { OnCompleteZoom(); }});
  _moveTween = camera.Move(_runPoint->position(), 0.5f, Ease::Linear);
}

}  // namespace Tavimor::HeartProblem
