#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/CutScene/Walkers.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"

namespace Tavimor::CutScene {

// The patient whom the child is to take out of the row and put into the lift.
class PatientCutScene : public Component, public IHavePrompt, public IPointerClick {
  SCENE(PatientCutScene, Component, _patientInput, _parametersPromptRemoveFromHolder,
        _parametersPromptMoveInLift, _pointInHall, _mirtelSilhouette, RemoveFromPanel,
        ChangeSortingOrder)

 public:
  static constexpr float kScale = 0.35f;  // on the floor, and in the lift

  static inline Event<Ref<PatientCutScene>> OnPatienOnFloor;  // it is let go outside the row
  static inline Event<> PatientRemovedFromHolder;             // a second later

  // None once the lift has taken it.
  const Ref<HospitalHall::PatientInputManager>& PatientInput() const { return _patientInput; }
  bool IsOnFloor() const { return _isInfloor; }

  void RemoveFromPanel() { StartPrompt(*this, _parametersPromptRemoveFromHolder); }
  Tween CharacterOnFloor();
  void ActivateForMoveInLift();  // does nothing if a quick child has it in the lift already
  void CharacterInLift(Vec3 point);
  void ChangeSortingOrder() { _sortingGroup->SetOrder(5); }

 private:
  void OnEnabled() override;
  void OnStarted() override { _sortingGroup = Get<SortingGroup>(); }
  void OnPointerClick(PointerEvent&) override;
  void StopShowPromptMoveToFllor();
  Routine MoveToLift(Vec3 point);

  Ref<HospitalHall::PatientInputManager> _patientInput;
  Ref<ParametersPrompt> _parametersPromptRemoveFromHolder, _parametersPromptMoveInLift;
  Ref<Transform> _pointInHall;  // where it is set down
  Ref<DragDropSystem::ShowOnDrag> _mirtelSilhouette;
  Ref<SortingGroup> _sortingGroup;
  bool _isInfloor = false;
};

// The ground floor: the cat shows the reception, opens the row and asks for the patient. The lift
// ends the scene.
class ControllerCutSceneHospitalHall : public Component, public IHavePrompt {
  SCENE(ControllerCutSceneHospitalHall, Component, _pimsy, _cameraModificator,
        _cameraReceptionPoint, _pointOutDoor, _showPanel, _patient,
        _parametersPromptRemoveCharacterFromPanel, _parametersPromptMoveCharacterToLift,
        _characterBottomPanelPositioner, _spriteRenderer, _characters, StopPrompt)

 public:
  void StopPrompt();  // nor does the way to the lift stay

 private:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(ShowReception()); }
  Routine ShowReception();
  Routine StartMovePimsy(PlayingSound line);  // which it doesn't interrupt
  void ShowCharacterPanel();
  void ActiveInteractiveObjects();
  void MoveToLift(Ref<PatientCutScene> patient);
  Routine SetDown(Ref<PatientCutScene> patient);

  Ref<PimsyCutSceneController> _pimsy;
  Ref<CameraModificator> _cameraModificator;
  Ref<Transform> _cameraReceptionPoint, _pointOutDoor;
  Ref<HospitalHall::ShowPanelButton> _showPanel;
  Ref<PatientCutScene> _patient;
  Ref<ParametersPrompt> _parametersPromptRemoveCharacterFromPanel;
  Ref<ParametersPrompt> _parametersPromptMoveCharacterToLift;
  Ref<HospitalHall::CharacterBottomPanelPositioner> _characterBottomPanelPositioner;
  Ref<SpriteRenderer> _spriteRenderer;                              // the way to the lift
  std::vector<Ref<HospitalHall::PatientInputManager>> _characters;  // all in the row
};

// Blinks on a button of the hall for a second, and then lets the child press it.
// No room uses it yet.
class PromptClickButtonSelectCharacter : public Component {
  SCENE(PromptClickButtonSelectCharacter, Component, _buttonSelectCharacter, _backGround,
        _buttonPrompt, Show, Blinking, Hide)

 public:
  void Show();
  void Blinking();
  void Hide();

 private:
  void OnDisabled() override { _fadeTween.Kill(); }
  void Blinked();

  Ref<HospitalHall::InteractiveObject> _buttonSelectCharacter;
  Ref<Image> _backGround;
  Ref<SpriteRenderer> _buttonPrompt;
  Tween _fadeTween;
};

}  // namespace Tavimor::CutScene
