#include "Game/Scripts/CutScene/Street.h"

#include "Game/Scripts/CutScene/Chain.h"
#include "audio/AudioController.h"

namespace Tavimor::CutScene {

Routine StreetCutSceneController::MoveToStartPoint() {
  co_yield _pimsy->Walk(_pimsyData->StartPoint().position(), 1.5f);
  AudioController::PlayVoice("qm_hosp-1");
  _pimsy->Speak(AnimatorParameters::Say, {this, [this] { StartRoutine(MoveInHospitall()); }});
}

Routine StreetCutSceneController::MoveInHospitall() {
  ScaleTo(_pimsy->transform(), 0.15f, 2);
  After(Seconds(2.5f), {this, &StreetCutSceneController::WaitingTranslateScene});
  co_yield _pimsy->Walk(_pimsyData->PointInHospital().position(), 1.5f);
  _pimsy->PimsyAnimatorController().SetAnimation(AnimatorParameters::Idle);
  _pimsy->SortingGroup().SetOrder(1);
  _doorHospital->SetTrigger("Close");
  constexpr float kSlower = 0.2f;  // seconds, than the doors inside
  AudioController::PlaySoundWithDelay(*this, "sfx_background_change", kSlower);
}

void StreetCutSceneController::WaitingTranslateScene() {
  if (!SkipsTheHall()) return LeaveFor(Scenes::HospitalHallCutScene);
  LeaveFor(TreatsAnInfection() ? Scenes::Infection : Scenes::TraumatologCutScene);
}

}  // namespace Tavimor::CutScene
