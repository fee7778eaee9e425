#pragma once

#include "engine/drawing/Effects.h"

// The ambulance keeps its place; all else moves to the left.
namespace Game::AmbulanceRoad {

// Carries everything that stands on the road.
class ObstaclesHolderMovementController : public Component {
  SCENE(ObstaclesHolderMovementController, Component, SpeedParalax, defaultSpeed, SetCanMove,
        ChangeSpeed, SlowTo)

 public:
  void SetCanMove(bool can) { isCanMove = can; }
  void ChangeSpeed(float changeTo) { defaultSpeed = SpeedParalax + changeTo; }
  void SlowTo(float share) { defaultSpeed = SpeedParalax * share; }

 private:
  void OnFrame() override {
    if (isCanMove) transform().Move({-defaultSpeed * Time::Delta(), 0, 0});
  }

  bool isCanMove = false;
  float SpeedParalax = 0;  // units a second: the usual speed
  float defaultSpeed = 0;  // and the present one
};

// A layer of the background: two tiles, of which the left one leaps ahead when it is out of sight.
class ParalaxControl : public Component {
  SCENE(ParalaxControl, Component, paralaxObj, ReloadPosX, SpeedParalax, DefaultPosX, MaxPosY,
        MinPosY, DoubleType, SetCanMove, ChangeSpeed, MoveY)

 public:
  void SetCanMove(bool can) { isCanMove = can; }
  void ChangeSpeed(float changeTo) { targetSpeed = SpeedParalax + changeTo; }
  void SlowTo(float share) { targetSpeed = SpeedParalax * share; }
  void MoveY(float needPosY);  // the other way, within its bounds
  float Speed() const { return SpeedParalax; }
  float TargetSpeed() const { return targetSpeed; }

 private:
  void OnCreated() override { targetSpeed = SpeedParalax; }
  void OnFrame() override;

  std::array<Ref<SpriteRenderer>, 2> paralaxObj;  // the left one first
  float ReloadPosX = 0;                           // left of it a tile leaps:
  bool DoubleType = false;                        // by two widths,
  float DefaultPosX = 0;                          // or else to here
  float SpeedParalax = 0, targetSpeed = 0;        // the usual speed, and the present one
  float MaxPosY = 0, MinPosY = 0;
  bool isCanMove = false;
};

// Steers all layers at once.
class ActiveParalaxControl : public Component {
  SCENE(ActiveParalaxControl, Component, ParalaxControls, move_Y_Koof, staticBackGround,
        particleEffects, StartParalaxMove, StopMoving, MoveY, ChangeSpeed, SlowTo)

 public:
  static inline Ref<ActiveParalaxControl> Instance;

  void StartParalaxMove();
  void StopMoving();
  void MoveY(float needPosY);
  void ChangeSpeed(float speed);
  void SlowTo(float share);  // of each layer's usual speed

 private:
  void OnCreated() override { Instance = this; }

  std::vector<Ref<ParalaxControl>> ParalaxControls;
  std::vector<float> move_Y_Koof;  // for the still background, then for each layer
  Maybe<Transform> staticBackGround;
  std::vector<Ref<Particles>> particleEffects;
};

}  // namespace Game::AmbulanceRoad
