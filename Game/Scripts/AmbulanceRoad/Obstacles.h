#pragma once

#include "Game/Scripts/AmbulanceRoad/Car.h"
#include "Game/Scripts/Effects/TouchAnswers.h"

// What stands on the road: obstacles hurt the ambulance, boosters give it a power for a while.
namespace Game::AmbulanceRoad::ObstaclesControl {

enum class ItemType { OBSTACLE, BOOSTER };

// What the ambulance may come upon.
struct IObstacle {
  virtual ~IObstacle() = default;
  virtual ItemType GetItemType() const = 0;
  virtual void OnInteractionAction(CarControl::CarController& car) = 0;  // the car has touched it
  virtual void Destruction() = 0;
};

// It goes by itself when it is far behind. It refuses no touch: those are for the lane.
class AObstacle : public Component, public IObstacle, public Tavimor::IAnswersTouch {
  SCENE(AObstacle, Component, itemType, generationOffset, damage, delayTonextGeneration)

 public:
  ItemType GetItemType() const override { return itemType; }
  Vec2 GenerationOffset() const { return generationOffset; }
  int Damage() const { return damage; }
  float DelayTonextGeneration() const { return delayTonextGeneration; }

  virtual void Initialisation() {}  // it has been placed
  void PutInLane(int lane);         // where it meets the ambulance, and where it is drawn
  void OnInteractionAction(CarControl::CarController&) override {}
  void Destruction() override { Destroy(object()); }
  void AnswerTouch() override {}

 protected:
  void OnFrame() override;

 private:
  ItemType itemType = ItemType::OBSTACLE;
  Vec2 generationOffset{0};  // its y is added to the lane's
  int damage = 0;
  float delayTonextGeneration = 0;  // units of road that stay free behind it
};

// One that the ambulance drives into.
class TriggerObstacle : public AObstacle, public ITouch {
  SCENE(TriggerObstacle, AObstacle)

 protected:
  // Neither does anything to a car with a shield.
  void Hurt(CarControl::CarController& car) const;
  void Hit(CarControl::CarController& car) const;  // the same with a bang

 private:
  void OnTouchBegan(Collider& other) override;
};

// One that the ambulance drives over: it takes the shadow that the lane would, and may take taps.
class Ramp : public TriggerObstacle, public ITouchable, public IRaycastable {
  SCENE(Ramp, TriggerObstacle, touchIndex, raycastIndex)

  int TouchIndex() const override { return touchIndex; }
  int RaycastIndex() const override { return raycastIndex; }

  int touchIndex = 1, raycastIndex = 1;
};

namespace Obstacles {

// Breaks with a clatter.
class Breakable : public TriggerObstacle {
  SCENE(Breakable, TriggerObstacle)

  void OnInteractionAction(CarControl::CarController& car) override;
};

class Barrel : public Breakable {
  SCENE(Barrel, Breakable)
};

class Box : public Breakable {
  SCENE(Box, Breakable)
};

class Cone : public Breakable {
  SCENE(Cone, Breakable)
};

class Partition : public Breakable {
  SCENE(Partition, Breakable)
};

class Bus : public Breakable {
  SCENE(Bus, Breakable, busTransform, isMoving, speed)

  void OnEnabled() override;
  void OnFrame() override;

  Ref<Transform> busTransform;
  bool isMoving = false;
  float speed = 0;  // towards the ambulance, on top of the road's
};

// The roof of a bus.
class BusBody : public Component, public IRaycastable {
  SCENE(BusBody, Component, raycastIndex)

  int RaycastIndex() const override { return raycastIndex; }

  int raycastIndex = 1;
};

class Wall : public TriggerObstacle {
  SCENE(Wall, TriggerObstacle)

  void OnInteractionAction(CarControl::CarController& car) override;
};

class Sofa : public TriggerObstacle {
  SCENE(Sofa, TriggerObstacle)

  void OnInteractionAction(CarControl::CarController& car) override { Hit(car); }
};

// A stack of tyres that scatters.
class Tire : public TriggerObstacle {
  SCENE(Tire, TriggerObstacle, skeletonAmimation)

  void OnInteractionAction(CarControl::CarController& car) override;

  Ref<Figure> skeletonAmimation;
};

class Pit : public TriggerObstacle {
  SCENE(Pit, TriggerObstacle)

  void OnInteractionAction(CarControl::CarController& car) override { Hurt(car); }
};

// A sleeping one: a bump across the lane.
class Policeman : public Pit {
  SCENE(Policeman, Pit)
};

class Puddle : public TriggerObstacle {
  SCENE(Puddle, TriggerObstacle, animator)

  void Initialisation() override { animator->SetTrigger("Idle"); }
  void OnInteractionAction(CarControl::CarController& car) override;

  Ref<Animator> animator;
};

class Bridge : public Ramp {
  SCENE(Bridge, Ramp)
};

class Springboard : public Ramp {
  SCENE(Springboard, Ramp)

  void OnInteractionAction(CarControl::CarController& car) override;
};

}  // namespace Obstacles

namespace Boosters {

// It is taken by driving through it.
class Booster : public TriggerObstacle {
  SCENE(Booster, TriggerObstacle, OnTaken)

  virtual void Give(CarControl::CarController& car) = 0;
  void OnInteractionAction(CarControl::CarController& car) override;

  Event<> OnTaken;
};

class MagnetBooster : public Booster {
  SCENE(MagnetBooster, Booster)

  void Give(CarControl::CarController& car) override;
};

class ShieldBooster : public Booster {
  SCENE(ShieldBooster, Booster)

  void Give(CarControl::CarController& car) override;
};

class SpeedUpBooster : public Booster {
  SCENE(SpeedUpBooster, Booster)

  void Give(CarControl::CarController& car) override;
};

class SpeedDownBooster : public Booster {
  SCENE(SpeedDownBooster, Booster)

  void Give(CarControl::CarController& car) override;
};

}  // namespace Boosters
}  // namespace Game::AmbulanceRoad::ObstaclesControl
