#pragma once

#include "Game/Scripts/AmbulanceRoad/Car.h"
#include "Game/Scripts/AmbulanceRoad/ObstaclesGenerator.h"
#include "Game/Scripts/AmbulanceRoad/Scrolling.h"
#include "Game/Scripts/Pool/PoolManager.h"

// One run of the road game, from its start to the final panel.
namespace Game::Scripts::NewPlayground {

// The buttons that steer the ambulance, below one CanvasGroup.
class UIService : public Component {
  SCENE(UIService, Component, _gui, JumpButton, UpMoveButton, DownMoveButton, HideUI)

 public:
  void HideUI();

  Ref<Button> JumpButton, UpMoveButton, DownMoveButton;

 private:
  Ref<Canvas> _gui;
};

}  // namespace Game::Scripts::NewPlayground

namespace Game::AmbulanceRoad {

// Counts the run's seconds down.
class SceneTimer : public Component {
  SCENE(SceneTimer, Component, levelTime, StartLevel)

 public:
  static inline Event<int> timeDecreased;  // seconds left
  static inline Event<> levelFinished;

  static const Ref<SceneTimer>& Instance() { return instance; }  // the scene's first
  static int TotalTime() { return timer; }                       // seconds left
  int LevelTime() const { return levelTime; }
  void StartLevel() { StartRoutine(Countdown()); }

 private:
  static inline Ref<SceneTimer> instance;
  static inline int timer = 0;

  void OnCreated() override;
  Routine Countdown();

  int levelTime = 0;
};

// Starts the run, and lets the buttons steer.
class CompositionRootAmbulanceRoad : public Component {
  SCENE(CompositionRootAmbulanceRoad, Component, lines, obstaclesGenerator, timer,
        obstaclesHolderMovementController, _heroCar, _uiService)

  void OnCreated() override { _heroCar->MovementController().Initialize(lines); }
  void OnStarted() override;

  std::vector<Ref<Transform>> lines;  // from the top one down
  Ref<ObstaclesGenerator> obstaclesGenerator;
  Ref<SceneTimer> timer;
  Ref<ObstaclesHolderMovementController> obstaclesHolderMovementController;
  Ref<CarControl::CarController> _heroCar;
  Ref<Scripts::NewPlayground::UIService> _uiService;
};

// Makes the puffs of dust that the ambulance needs.
class EffectPools : public Component {
  SCENE(EffectPools, Component, pools)

  void OnCreated() override { PoolManager::Initialize(pools); }

  std::vector<PoolManager::PoolPart> pools;
};

// Shows a child who hasn't found out how to steer the way down, while nothing comes there. The
// ambulance sets out in the top lane.
class SteeringHand : public Component {
  SCENE(SteeringHand, Component, _road, _hand)

  void OnFrame() override {
    constexpr float kFirst = 4, kLast = 14, kShortest = 2;  // seconds
    _time += Time::Delta();
    const bool isTime = _time > kFirst && _time < (_hand->active() ? kLast : kLast - kShortest);
    Tavimor::Fade(*_hand, isTime && _road->IsFree(1));
  }

  Ref<ObstaclesGenerator> _road;
  Ref<SceneObject> _hand;
  float _time = 0;
};

// Tells the scene how the run goes. However that ends, the final panel leads back to the map.
class RoadRun : public Component {
  SCENE(RoadRun, Component, _car, _leavingCar, _kerb, OnBegan, OnSpeedChanged, OnNearlyThere,
        OnBrokenDown, OnEnded, OnInSight, OnSlowed, OnArrived)

 public:
  Event<> OnBegan, OnBrokenDown, OnEnded;
  Event<> OnNearlyThere;         // what is on the road now is passed before the run ends
  Event<> OnInSight, OnArrived;  // the hospital
  Event<float> OnSpeedChanged;   // by how much it is faster than usual
  Event<float> OnSlowed;         // to which share of the usual speed

 private:
  void OnEnabled() override;
  void OnStarted() override { OnBegan(); }
  void ChangeSpeed(float by) { OnSpeedChanged(by); }
  void SpeedNormal() { OnSpeedChanged(0); }
  void CountDown(int secondsLeft);
  void Arrive() { StartRoutine(StopAtTheHospital()); }
  Routine StopAtTheHospital();
  void BreakDown();
  void ShowLeavingCar();
  void End();
  void ShowStar(float delay);

  // The second takes the first one's place at the end: at the hospital, or where it broke down.
  Ref<Transform> _car, _leavingCar;
  Ref<Transform> _kerb;  // the lane in which it stops at the hospital
  float _speed = 1;      // the share of the usual one
};

}  // namespace Game::AmbulanceRoad
