#pragma once

namespace Tavimor {

// Pours once and goes away.
class Bottle : public Component {
  SCENE(Bottle, Component, _animator)

 public:
  void PourOut();

 private:
  Ref<Animator> _animator;
};

// Grow when the child has watered them with a touch.
class Flowers : public Component, public IPointerDown {
  SCENE(Flowers, Component, _bottle, _animator)

 protected:
  void OnPointerDown(PointerEvent&) override;

 private:
  void Water();

  Ref<Bottle> _bottle;
  Ref<Animator> _animator;
  bool _isWater = false;  // they had theirs
};

class PlantOnTheWall : public Component, public IPointerDown {
  SCENE(PlantOnTheWall, Component)

 protected:
  void OnPointerDown(PointerEvent&) override;
};

}  // namespace Tavimor
