#pragma once

#include "Game/Scripts/AmbulanceRoad/Obstacles.h"

namespace Game::AmbulanceRoad {

// Puts one thing after another behind the right edge, never the same twice and never into the same
// lane; they come closer together as time runs out. While two lanes hold obstacles, a booster
// comes.
class ObstaclesGenerator : public Component {
  SCENE(ObstaclesGenerator, Component, lines, obstaclesTemplates, boostersTemplates, holder,
        startDelayGenerationValue, mainDelayGenerationValue, StartGeneration, StopGeneration)

 public:
  void StartGeneration();
  void StopGeneration() { generationRoutine.Stop(); }
  ObstaclesControl::AObstacle& Place(const ObstaclesControl::AObstacle& original, int lane);
  bool IsFree(int lane) const;  // of obstacles that the ambulance hasn't passed

 private:
  using Thing = Ref<ObstaclesControl::AObstacle>;

  void OnEnabled() override;
  void ChangeDelayGeneration(int secondsLeft);
  Routine Generate();
  bool HasRoom() const;
  void Spawn();

  std::array<Ref<Transform>, kLanes> lines;
  std::vector<Thing> obstaclesTemplates, boostersTemplates;
  Ref<SceneObject> holder;
  float startDelayGenerationValue = 0;  // seconds before the first, and the spacing of one second
  float mainDelayGenerationValue = 0;   // the spacing at the start, in units
  float mainDelayGeneration = 0;        // and now
  int sceneTime = 0;
  std::array<Thing, kLanes> obstaclesInLine;  // the latest of each
  Thing lastObstacleTemplate;
  int lastLineIndex = 0;
  RoutineHandle generationRoutine;
};

}  // namespace Game::AmbulanceRoad
