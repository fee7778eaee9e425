#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::InteractiveObjects {

// Swims from side to side at a pace of its own. Its picture looks to the left.
class Fish : public Component {
  SCENE(Fish, Component, _leftBorder, _rightBorder)

 public:
  void Scare();                                // it dashes about, and then swims on
  void Eating(Ref<Transform> eatingPosition);  // it goes there, nibbles, comes back and swims on

 private:
  void OnStarted() override;
  void Interrupt(Routine with);
  Routine Swim(bool toTheRight, float seconds);  // and then from side to side
  Routine Dash();
  Routine Eat(Vec3 food);
  Routine Cross(bool toTheRight, float seconds);
  void Rotate(Vec3 target);

  Ref<Transform> _leftBorder, _rightBorder;
  float _secondsToTheLeft = 0, _secondsToTheRight = 0;
  bool _toTheRight = false;
  double _arrival = 0;  // at that side, if nothing interrupts it
  RoutineHandle _doing;
};

// The box of fish food. Wherever it is let go, it goes to the water and pours.
class FoodFish : public HospitalHall::InteractiveObject {
  SCENE(FoodFish, HospitalHall::InteractiveObject, _drag, _targetPoint, _particleFood)

 public:
  Event<> FoodClick;  // let go

  void PourOutFood();
  void Rest(bool rests) { _rests = rests; }  // it can't be taken meanwhile

 private:
  void OnStarted() override;
  void OnFrame() override;
  Routine Pour();

  Ref<DragDropSystem::SimpleDrag> _drag;
  Ref<Transform> _targetPoint;
  Ref<Particles> _particleFood;
  Vec3 _startPosition{0};
  bool _rests = false;
};

// A touch on the glass scares the fish, and the box feeds them. After either they have ten seconds
// of peace.
class Aquarium : public Component, public IPointerDown {
  SCENE(Aquarium, Component, _fishes, _foodFish, _eatTransform)

 public:
  void ScareFish();
  void FeedFish();

 private:
  void OnCreated() override { _foodFish->FoodClick += {this, &Aquarium::FeedFish}; }
  void OnPointerDown(PointerEvent&) override { ScareFish(); }
  bool Disturb();  // false while they have their peace

  std::vector<Ref<Fish>> _fishes;
  Ref<FoodFish> _foodFish;
  Ref<Transform> _eatTransform;
  DelayHandle _peace;
};

}  // namespace Tavimor::InteractiveObjects
