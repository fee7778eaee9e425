#pragma once

#include "Game/Scripts/BubblesRoom/Bubbles.h"
#include "Game/Scripts/CameraTools.h"
#include "engine/drawing/Effects.h"

// The second half of the bubbles room: the child pumps three big bubbles.
namespace Tavimor::BubblesRoom {

// Grows with each push of the pump.
class ProgresbarPumpingBubble : public Component {
  SCENE(ProgresbarPumpingBubble, Component, _slider, _bubleInProgresbar, _point)

 public:
  void SetValue();  // one push more

 private:
  void OnEnabled() override;
  void OnStarted() override { _startPosition = transform().position(); }
  void Show();
  void Hide() { MoveTo(transform(), WithZ(_startPosition), 1); }

  Ref<SpriteRenderer> _slider;
  Ref<Transform> _bubleInProgresbar, _point;
  Vec2 _startPosition{0};
};

// The pump. It rests after each tap; the third one lets the bubble go, and the clip of that calls
// CreateRandomBubble.
class PumpingBubble : public Component,
                      public IPointerClick,
                      public IClickWhenCarried,
                      public IHavePrompt {
  SCENE(PumpingBubble, Component, _bubblesSprite, _pump, _bubbles, _progressBar, _spawnPointBubble,
        _animator, _pointMove, _particles, _needCreateBubbles, _blower, _breath, CreateRandomBubble)

 public:
  static inline Event<> AllBubbleCreated;

  void CreateRandomBubble() { StartRoutine(Blow()); }

 private:
  static constexpr int _needClicks = 3;

  void OnEnabled() override {
    Hear(PimsyBubbleRoom::PimsyBlowBubble, {this, &PumpingBubble::Come});
  }
  void Come() { _arrival = StartRoutine(MoveToStartPosition()); }
  void OnPointerClick(PointerEvent&) override;
  Routine MoveToStartPosition();
  void Pump();
  void Rest();
  Routine Blow();
  Routine EndScene();

  std::vector<std::shared_ptr<Picture>> _bubblesSprite;
  Ref<Transform> _pump;  // the marker that pulses until the first tap
  std::vector<Ref<Bubble>> _bubbles;
  Ref<ProgresbarPumpingBubble> _progressBar;
  Ref<Transform> _spawnPointBubble, _pointMove;
  Ref<Animator> _animator;  // off until the first tap
  std::vector<Ref<Particles>> _particles;
  Ref<Transform> _blower;  // stays when the pump leaves, and blows by itself
  Ref<Particles> _breath;
  int _needCreateBubbles = 3;
  bool _isCanPump = true;
  int _currentClicks = 0;
  size_t _currentIndexBubble = 0;
  RoutineHandle _arrival;
  Tween _scalePupm;
};

// Looks up to where the bubbles fly.
class CameraControllerbubbleRoom : public Component {
  SCENE(CameraControllerbubbleRoom, Component, _cameraModificator, _pointForPumping)

  void OnEnabled() override {
    Hear(PimsyBubbleRoom::PimsyBlowBubble, {this, &CameraControllerbubbleRoom::LookUp});
  }
  void LookUp() { _cameraModificator->Move(_pointForPumping->position(), 1, Ease::Linear); }

  Ref<CameraModificator> _cameraModificator;
  Ref<Transform> _pointForPumping;
};

}  // namespace Tavimor::BubblesRoom
