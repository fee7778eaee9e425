#pragma once

#include "Game/Scripts/Ambulance/CloudProblem.h"
#include "Game/Scripts/Ambulance/SaverAmbulanceChildScene.h"
#include "Game/Scripts/Ambulance/TreatmentPanel.h"
#include "Game/Scripts/CameraTools.h"

namespace Tavimor::Ambulance {

// A treatment on the spot: the patient shows its mishap, the camera comes near, the child works
// through two boards of steps, and the patient is well again. While it rejoices the camera goes
// back to the whole place, where the others are glad too.
class AmbulanceProblemSceneControllerBase : public Component {
  SCENE(AmbulanceProblemSceneControllerBase, Component, _startCameraPoint, _cloudProblem, _saver,
        _problemAnimation, _sittingProblemAnimation, _finalAnimation, _treatmentPanel,
        _treatmentPreparationPanel, _fadePanel, _cameraModificator, _needTakePills,
        _moveAfterTreatment, _untilJoy, _firstBoardHelps, _openingVoice, ActivatePatchOnCharacter,
        WaitActivateProblemAnimation)

 public:
  static constexpr float kStepsView = 1.7f;  // the camera's size during the steps
  static inline Event<> OnSwitchedScene;     // the play is over

  virtual void ActivatePatchOnCharacter();
  // Another opening: after `delay` seconds the patient shows its problem once, without the cloud.
  void WaitActivateProblemAnimation(float delay) { StartRoutine(ShowProblemAfter(delay)); }

 protected:
  void OnEnabled() override;
  void OnStarted() override;

  virtual void PlayStartAnimation();
  virtual void Init();
  virtual void StartHealing() { StartRoutine(ComeNear()); }
  virtual void FinalAnimation() { AnimatorController().SetAnimation(_finalAnimation); }
  virtual void AfterTreatment();

  Routine Complain();  // the patient is heard, and Pimsy comforts it
  void Whimper() const;
  Routine ZoomToCloud();  // and the healing starts when it has been seen
  CharacterAnimatorController& AnimatorController() const { return *_characterAnimatorController; }

 private:
  Routine ShowProblem();
  Routine ShowProblemAfter(float delay);
  Routine ComeNear();
  void ActivateTreatmentPanel();
  void Activate(Ref<TreatmentPanel> panel);
  void MoveCamera(const Transform& point);

  Ref<Transform> _startCameraPoint;  // looked at while the cloud is shown
  Ref<CloudProblem> _cloudProblem;
  Ref<SaverAmbulanceChildScene> _saver;
  AnimatorParameters _problemAnimation = AnimatorParameters::None;         // the opening, if any
  AnimatorParameters _sittingProblemAnimation = AnimatorParameters::None;  // below the cloud
  AnimatorParameters _finalAnimation = AnimatorParameters::None;
  Ref<TreatmentPanel> _treatmentPreparationPanel, _treatmentPanel;
  Ref<FadePanel> _fadePanel;
  Ref<CameraModificator> _cameraModificator;
  bool _needTakePills = false;       // at the end, in place of the plaster
  bool _moveAfterTreatment = false;  // it walks off, in place of the final animation
  float _untilJoy = 0;               // seconds of its final animation, until it laughs aloud
  bool _firstBoardHelps = true;      // already, and not only the second one
  std::string _openingVoice = "qm_hosp-23";  // what Pimsy says to it first
  Ref<Transform> _characterTransform;        // the patient's parent, looked at during the steps
  Ref<CharacterAnimatorController> _characterAnimatorController;
};

}  // namespace Tavimor::Ambulance
