#include "Game/Scripts/XRayCabinet/XRayController.h"

#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/XRayCabinet/Joistick.h"
#include "audio/AudioController.h"

namespace Tavimor::XRay {

void XRayController::OnEnabled() {
  Hear(controllerMask->OnComplete, {this, &XRayController::ControllerMask_OnComplete});
  Hear(Joistick::OnFirstTouchJoistic, {this, [this] { _slider->MoveDown(); }});
  Hear(Joistick::OnTouchJoistic, {this, &XRayController::EnableCameraMask});
  Hear(Joistick::OnDropJoistic, {this, &XRayController::DisableCameraMask});
}

void XRayController::OnStarted() {
  problem = problem == Problem::Stomach ? Problem::Infection : Problem::Stomach;
  SickOrgan().isProblem = true;
  AudioController::PlayVoiceWithDelay(*this, "qm_hosp-71", 0.5f);
}

Organs& XRayController::SickOrgan() const {
  if (problem == Problem::Infection) return *lungs;
  return *stomach;
}

void XRayController::ControllerMask_OnComplete() {
  NeedController::SetNeed(_characterSelector->GetCurrentCharacter(), Need::XRay,
                          problem == Problem::Infection ? Need::Injection : Need::Stomach);
  OnCompleteInspection();
  _slider->MoveUp();
  SickOrgan().ChangeSaturation();
  SceneSwitcher::FinishSceneWithDelay(4);
}

}  // namespace Tavimor::XRay
