#include "Game/Scripts/PharmacyMixture/SceneController.h"

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::PharmaryMixture {

// --- InitController ---

void InitController::OnCreated() { JXT::Utils::GetRandomElement(_shelves)->Selected(); }

void InitController::OnStarted() {
  After(RealSeconds(2), {this, [] { AudioController::PlayVoice("qm_hosp-86"); }});
}

// --- SceneController ---

void SceneController::OnEnabled() {
  Hear(MixtureToFind::MixtureFound, {this, &SceneController::EndScene});
}

void SceneController::EndScene(MixtureToFind& mixture) {
  PharmacySceneSwither::MedicineMade();
  constexpr int kHeldByPatient = 19;  // the order among a figure's own parts
  Transform& paw =
      _characterSelector->characterAnimatorController()->Get<CharacterHandPoint>()->PointHand();
  _cameraModificator->MoveToStart(1.5f, Ease::Linear);
  mixture.transform().SetParent(paw);
  mixture.SpriteRenderer().SetOrder(kHeldByPatient);
  LocalMoveTo(mixture.transform(), Vec3(0), 1);
  StartRoutine(Rejoice());
}

Routine SceneController::Rejoice() {
  co_yield _cameraModificator->ZoomToStart(1.5f, Ease::Linear);
  _lastView->Show();
  CharacterAnimatorController& patient = *_characterSelector->characterAnimatorController();
  const auto holdItUp = [&patient] { patient.SetAnimation(AnimatorParameters::HoldUp); };
  ShoutForJoy(patient, AnimatorParameters::Joi).OnComplete({&patient, holdItUp});
  co_yield FadeTo(*_pharmacyTable, 1, 0.3f).Delay(0.5f);
  SwitchScene();
}

void SceneController::SwitchScene() {
  After(Seconds(2), {this, [] { PharmacySceneSwither::PharmacySceneEnded(); }});
}

}  // namespace Tavimor::PharmaryMixture
