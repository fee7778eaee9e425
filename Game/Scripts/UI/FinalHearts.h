#pragma once

#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

namespace Tavimor {

// A heart that grows, trembles, and pops when it is touched.
class FinalHeart : public Component, public IPointerDown {
  SCENE(FinalHeart, Component, _particle, _visual)

 public:
  Event<> OnClick;  // popped
  void Show(Vec3 position);

 protected:
  void OnCreated() override;
  void OnPointerDown(PointerEvent&) override;

 private:
  Ref<Particles> _particle;
  Ref<SpriteRenderer> _visual;
  Ref<Collider> _collider;  // switched on while it can be popped
  Tween _scaleTween, _shakeTween;
  bool _canClick = false;
};

// Thanks the child with hearts to pop; the template UI/FinalHearts. The room waits for
// OnHeartsHide.
class FinalHeartsPanel : public Component {
  SCENE(FinalHeartsPanel, Component, _hearts, _leftDownPoint, _rightTopPoint, ShowHeart)

 public:
  static inline Event<> OnShowHeart;
  static inline Event<> OnHeartsHide;  // the last one has popped
  void ShowHeart();

 protected:
  void OnEnabled() override;
  void OnFrame() override;

 private:
  Vec2 GetPosition(const std::vector<Vec2>& taken) const;  // by other hearts
  void HeartHide();

  std::vector<Ref<FinalHeart>> _hearts;
  // Between them the hearts appear, beside the patients and each other.
  Ref<Transform> _leftDownPoint, _rightTopPoint;
  int _countHeart = 0;  // that have not popped yet
};

}  // namespace Tavimor
