#pragma once

#include "Game/Scripts/DraggDropSystem/IInput.h"
#include "engine/physics/Physics.h"

// What scenes put on objects that answer a finger.

namespace DragDropSystem {

// Flies back to its start when it is let go.
class ResetPositionOnEndDrag : public Component, public IPointerDown, public IPointerUp {
  SCENE(ResetPositionOnEndDrag, Component, _setPositionOnStart, _startPosition, _duration,
        _isActive, ActivationSwitch, ResetPosition)

 public:
  void ActivationSwitch(bool active) { _isActive = active; }
  bool FliesBack() const { return _tweenMove.running(); }
  void ResetPosition();  // if it is active
  // In any case. Its & hides it from scene data, which so calls the one above.
  void ResetPosition(bool active) &;

 protected:
  void OnEnabled() override;
  void OnDisabled() override { _tweenMove.Kill(); }
  void OnPointerDown(PointerEvent&) override { _tweenMove.Kill(); }
  void OnPointerUp(PointerEvent&) override { ResetPosition(); }

 private:
  void FlyBack();

  bool _setPositionOnStart = true;  // the start is where it is when it is switched on
  Vec2 _startPosition{0};
  float _duration = 2;
  bool _isActive = true;
  Tween _tweenMove;
};

// What enters its trigger isn't sent back any more. No room uses it yet.
class DisableResetPositionOnEnterTrigger : public Component, public ITouch {
  SCENE(DisableResetPositionOnEnterTrigger, Component)

 protected:
  void OnTouchBegan(Collider& other) override;
};

// Pulses, and shows something, while another object is touched.
class ScalingOnDrag : public Component {
  SCENE(ScalingOnDrag, Component, _inputInformationDragIndex, _strangeScale, _durationScale,
        _visualElements, _needHide, Scaling, EndScaling)

 public:
  // Heard from the next time on that it is switched on.
  void SetInputInformation(Ref<IInput> input) { _inputInformationDragIndex = input; }
  void Scaling();
  void EndScaling();

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override {
    if (_scale) EndScaling();
  }
  virtual std::vector<Ref<IInput>> Inputs() const { return {_inputInformationDragIndex}; }

 private:
  void ShowVisualElements(bool visible);

  Maybe<IInput> _inputInformationDragIndex;
  Vec3 _defaultScale{1};
  float _strangeScale = 0.1f;                        // by how much it grows
  float _durationScale = 0.4f;                       // of each way
  std::vector<Ref<SpriteRenderer>> _visualElements;  // seen only meanwhile
  bool _needHide = true;                             // or always
  Tween _scale;
};

// The same for several objects. No room uses it yet.
class ScalingOnDragObjects : public ScalingOnDrag {
  SCENE(ScalingOnDragObjects, ScalingOnDrag, _draggableObjects)

 protected:
  std::vector<Ref<IInput>> Inputs() const override { return _draggableObjects; }

 private:
  std::vector<Ref<IInput>> _draggableObjects;
};

// Shows an outline while something is held.
class ShowOnDrag : public Component {
  SCENE(ShowOnDrag, Component, _inputInformation, _spriteRenderer, Show, Hide)

 public:
  void Show() { _spriteRenderer->SetEnabled(true); }
  void Hide() { _spriteRenderer->SetEnabled(false); }

 protected:
  void OnEnabled() override;
  void OnDisabled() override {
    if (_spriteRenderer) Hide();
  }

 private:
  Ref<IInput> _inputInformation;
  Ref<SpriteRenderer> _spriteRenderer;
};

// Grows while it is pressed.
class ZoomOnClick : public Component, public IPointerDown, public IPointerUp, public IGivesWay {
  SCENE(ZoomOnClick, Component, _scaleStrange, _duration)

 protected:
  void OnStarted() override { _startScale = transform().localScale(); }
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;

 private:
  float _scaleStrange = 0.2f;  // by how much
  float _duration = 1;         // of growing; half of it back
  Vec2 _startScale{1};
  Tween _tweenScale;
};

}  // namespace DragDropSystem
