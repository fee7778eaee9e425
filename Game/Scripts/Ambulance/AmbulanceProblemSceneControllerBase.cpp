#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"

#include "Game/Scripts/Ambulance/PatientParts.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/PatientVoice.h"
#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

namespace {
using Controller = AmbulanceProblemSceneControllerBase;
constexpr float kCameraTime = 2;                      // seconds, of each move and zoom
constexpr float kCloudView = 2.5f;                    // the camera's size
constexpr float kChews = 1.2f, kHasSwallowed = 2.1f;  // seconds of TakePill
constexpr float kPillFlies = 1;                       // seconds of "EatPill" before it is chewed
}  // namespace

void Controller::OnEnabled() {
  Hear(_treatmentPreparationPanel->PanelEndWorks, {this, &Controller::ActivateTreatmentPanel});
  Hear(_treatmentPanel->PanelEndWorks, {this, &Controller::AfterTreatment});
}

void Controller::OnStarted() {
  Init();
  PlayStartAnimation();
}

void Controller::Init() {
  const CharacterIdentifier& patient = _saver->SelectedCharacter();
  _characterAnimatorController = patient.GetInChildren<CharacterAnimatorController>();
  _characterTransform = patient.transform().parent();
  _cloudProblem->Init(patient.characterType);
}

void Controller::PlayStartAnimation() {
  StartRoutine(Complain());
  const Action<> goOn{this, [this] { StartRoutine(ShowProblem()); }};
  if (_problemAnimation == AnimatorParameters::None) {
    AnimatorController().SetAnimation(AnimatorParameters::Sitting);
    goOn();
  } else {
    AnimatorController().SetAnimation(_problemAnimation).OnComplete(goOn);
  }
}

Routine Controller::Complain() {
  co_yield Seconds(0.4f);
  Whimper();
  co_yield Seconds(0.6f);
  AudioController::PlayVoice(_openingVoice);
}

void Controller::Whimper() const { PatientVoice::Of(AnimatorController().object()).Call("Oh1"); }

Routine Controller::ShowProblem() {
  co_yield Seconds(1);
  const bool onlySits = _sittingProblemAnimation == AnimatorParameters::None;
  AnimatorController()
      .SetAnimation(onlySits ? AnimatorParameters::Sitting : _sittingProblemAnimation)
      .OnComplete(
          {this, [this] { AnimatorController().SetAnimation(AnimatorParameters::Sitting); }});
  co_yield ZoomToCloud();
}

Routine Controller::ShowProblemAfter(float delay) {
  co_yield Seconds(delay);
  AnimatorController().SetAnimation(AnimatorParameters::Sitting);
  co_yield Seconds(0.1f);
  AnimatorController()
      .SetAnimation(_sittingProblemAnimation)
      .OnComplete({this, &Controller::StartHealing});
}

Routine Controller::ZoomToCloud() {
  _cameraModificator->Zoom(kCloudView, kCameraTime, Ease::Linear);
  MoveCamera(*_startCameraPoint);
  _cloudProblem->Show();
  co_yield Seconds(3);
  StartHealing();
}

Routine Controller::ComeNear() {
  MoveCamera(*_characterTransform);
  co_yield _cameraModificator->Zoom(kStepsView, kCameraTime, Ease::Linear);
  _cloudProblem->Hide();
  _fadePanel->Fade(0.5f, 0.3f);
  Activate(_treatmentPreparationPanel);
}

void Controller::ActivateTreatmentPanel() {
  if (_firstBoardHelps) _saver->SelectedCharacter().Get<PatientFace>()->TakeHeart();
  _treatmentPreparationPanel->Hide().OnDone({this, [this] { Activate(_treatmentPanel); }});
}

void Controller::Activate(Ref<TreatmentPanel> panel) {
  panel->Show().OnDone({panel.get(), &TreatmentPanel::StartActivateItems});
}

void Controller::AfterTreatment() {
  _saver->Save(false);  // at once: the child may leave while the patient rejoices
  _fadePanel->Fade(0, 0.5f);
  _saver->SelectedCharacter().Get<PatientFace>()->GetWell();
  if (_needTakePills) {
    AnimatorController().SetAnimation(AnimatorParameters::TakePill);
    AudioController::PlaySoundWithDelay(*this, "EatPill", kChews - kPillFlies);
    After(Seconds(7), {this, &Controller::FinalAnimation});
  } else if (_moveAfterTreatment) {
    ActivatePatchOnCharacter();
    const auto walker = _saver->SelectedCharacter().Get<CharacterMove>();
    walker->Laugh();
    walker->MoveGivenPathInInspector();
  } else {
    ActivatePatchOnCharacter();
    FinalAnimation();
  }
  const float untilJoy = _needTakePills ? kHasSwallowed : _untilJoy;
  AudioController::PlaySoundWithDelay(*this, "PatientJoi", untilJoy);
  const auto stepBack = [this] { _cameraModificator->GlideToStart(kCameraTime); };
  _treatmentPanel->Hide().OnDone({this, stepBack});
  After(RealSeconds(2), {this, [] { OnSwitchedScene(); }});
}

void Controller::ActivatePatchOnCharacter() {
  _saver->SelectedCharacter().Get<PatchPointCharacter>()->SetPatch();
}

void Controller::MoveCamera(const Transform& point) {
  _cameraModificator->Move(Vec3(Vec2(point.position()), -10), kCameraTime, Ease::Linear);
}

}  // namespace Tavimor::Ambulance
