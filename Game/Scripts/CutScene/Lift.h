#pragma once

#include "Game/Scripts/CutScene/GroundFloor.h"
#include "Game/Scripts/Effects/Pulsing.h"
#include "Game/Scripts/Effects/Wiggle.h"
#include "engine/physics/Physics.h"

namespace Tavimor::CutScene {

// The first floor's button. It lights when the patient is in the lift; a press starts the ride, and
// so does waiting.
class ButtonLiftCutScene : public ShrinksWhenHeld<>, public IHavePrompt, public IPointerClick {
  SCENE(ButtonLiftCutScene, Component, _collider, _parametersPrompt, _buttonLiftActive, _pulsing,
        _autoLoadDuration)

 public:
  void Enable();

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  bool CanBePressed() const override { return _isActive; }
  void OnPointerClick(PointerEvent&) override;
  void WithdrawHint() { StopShowPrompt(); }
  void FinishCutScene();

  Ref<Collider> _collider;
  Ref<ParametersPrompt> _parametersPrompt;
  std::shared_ptr<Picture> _buttonLiftActive;
  Ref<Pulsing> _pulsing;
  float _autoLoadDuration = 7;  // seconds of real time
  Ref<SpriteRenderer> _spriteRenderer;
  bool _isActive = false;  // lit, and the ride has not begun
  DelayHandle _autoLoad;
};

// The cabin. Once the patient has left the row, it takes that out of the child's hand as soon as
// the two meet; it takes no other.
class LiftCutScene : public Component, public ITouch {
  SCENE(LiftCutScene, Component, _pointInLift, _buttonLift, _mirtelShadow, hospitalHall)

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void OnTouchBegan(Collider& other) override;
  void OnTouching(Collider& other) override;
  void Activate();
  Routine SetPatientInLift(Ref<PatientCutScene> patient);

  Ref<Transform> _pointInLift;
  Ref<ButtonLiftCutScene> _buttonLift;
  Ref<DragDropSystem::ShowOnDrag> _mirtelShadow;
  Ref<ControllerCutSceneHospitalHall> hospitalHall;
  bool _isActive = false;
  Ref<PatientCutScene> _patient;  // that it has taken
};

}  // namespace Tavimor::CutScene
