#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "audio/PlayingSound.h"

namespace Tavimor::HeightWeightMeasurement {

// Moves a thing to its place for as long as a finger is kept on the button: the height bar of the
// scale, the bed of the scanner. Let go, the thing waits for the next press.
class MeasurementButton : public Component,
                          public IPointerDown,
                          public IPointerUp,
                          public IHavePrompt {
  SCENE(MeasurementButton, Component, OnMeasured, _targetObject, _targetPosition,
        _pointerDownButton, _moveSpeed, _moveTargetSounds, _showBarNode, _hideBarNode, Show)

 public:
  Event<> OnMeasured;  // once: the thing has arrived

  void Show();  // brings the button in and asks for the finger on it

 protected:
  void OnCreated() override;
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;

 private:
  Routine MoveTarget();
  void PlayInspectionSound();
  void DisableAndHideButton();

  Ref<Transform> _targetObject;                        // what moves
  Vec3 _targetPosition{0};                             // where to, seen from its parent
  std::shared_ptr<Picture> _pointerDownButton;         // the button while it is held
  float _moveSpeed = 2;                                // units a second
  std::string _moveTargetSounds;                       // heard while the thing moves; may be empty
  Ref<Doable::DoableNode> _showBarNode, _hideBarNode;  // bring the button in and take it out

  Ref<SpriteRenderer> _button;
  std::shared_ptr<Picture> _pointerUpButton;
  bool _isActive = true;  // until the thing has arrived
  RoutineHandle _moveCoroutine;
  PlayingSound _inspectionSound;
};

}  // namespace Tavimor::HeightWeightMeasurement
