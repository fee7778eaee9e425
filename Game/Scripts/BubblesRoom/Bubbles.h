#pragma once

#include "Game/Scripts/BubblesRoom/SoapyWater.h"
#include "Game/Scripts/Effects/PoolMono.h"
#include "Game/Scripts/Effects/SVGColor.h"

namespace Tavimor::BubblesRoom {

// A bubble, big or small: it floats up, and bursts at its goal or when it is tapped.
class Bubble : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(Bubble, Component, _spriteRenderer, _animator, _finalPosition, _sVGColor)

 public:
  // `speed` is how many seconds it floats.
  void SetParameters(Vec2 start, std::shared_ptr<Picture> sprite, float speed, float size,
                     float alpha);
  void SetParameters(std::shared_ptr<Picture> sprite) { _spriteRenderer->SetPicture(sprite); }
  void FadeShow();
  void StartMove();
  void StopMove(float loudness = 1);  // it bursts, and is put away a second later

 private:
  void OnDisabled() override { Halt(); }
  void OnPointerClick(PointerEvent&) override;
  void Halt();

  Ref<SpriteRenderer> _spriteRenderer;
  Ref<Animator> _animator;
  float _speed = 1;
  Vec2 _finalPosition{0};  // it ends up to 15 units to the left or right of it
  Ref<SVGColor> _sVGColor;
  bool _isActive = false;
  Tween _moveTween;
};

class BubblePool : public Component {
  SCENE(BubblePool, Component, _bubbleCount, _autoExpand, _bubbleTemplate)

 public:
  Ref<Bubble> GetBubble();  // none while all are in use and there may be no more

 private:
  void OnStarted() override;

  int _bubbleCount = 10;
  bool _autoExpand = false;
  Ref<Bubble> _bubbleTemplate;
  std::optional<PoolMono<Bubble>> _pool;
};

// Lets small bubbles rise on both sides: faint ones, and coloured ones when the pump is done.
class BubbleCreator : public Component {
  SCENE(BubbleCreator, Component, _bubbleSprites, _bubblePool, _maxSpeed, _minSize, _leftBorder,
        _leftCenterBorder, _rightBorder, _righCenterBorder, _pointY, _defaulSprite)

  enum class Look { Plain, Coloured };

  void OnEnabled() override;
  void StartCreateBubble() { Begin(Look::Plain); }
  void StopCreateBubble() { Begin(Look::Coloured); }
  void Begin(Look look);
  Routine Spawn(Look look);
  float GetRandomPoint() const;

  std::vector<std::shared_ptr<Picture>> _bubbleSprites;
  std::shared_ptr<Picture> _defaulSprite;
  Ref<BubblePool> _bubblePool;
  float _maxSpeed = 10;  // the longest flight, in seconds
  float _minSize = 0.5f;
  Ref<Transform> _leftBorder, _leftCenterBorder, _rightBorder, _righCenterBorder, _pointY;
  RoutineHandle _spawning;
};

}  // namespace Tavimor::BubblesRoom
