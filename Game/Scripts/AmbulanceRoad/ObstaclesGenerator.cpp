#include "Game/Scripts/AmbulanceRoad/ObstaclesGenerator.h"

#include "Game/Scripts/AmbulanceRoad/Run.h"
#include "core/Runtime/Utils/Utils.h"

namespace Game::AmbulanceRoad {

using ObstaclesControl::AObstacle;

namespace {
float BehindRightEdge() { return Camera::Main()->view().max.x + 1; }
}  // namespace

void ObstaclesGenerator::OnEnabled() {
  Hear(SceneTimer::timeDecreased, {this, &ObstaclesGenerator::ChangeDelayGeneration});
}

void ObstaclesGenerator::StartGeneration() {
  sceneTime = SceneTimer::Instance()->LevelTime();
  mainDelayGeneration = startDelayGenerationValue;
  generationRoutine = StartRoutine(Generate());
}

void ObstaclesGenerator::ChangeDelayGeneration(int secondsLeft) {
  if (secondsLeft >= 2) mainDelayGeneration = mainDelayGenerationValue * secondsLeft / sceneTime;
}

Routine ObstaclesGenerator::Generate() {
  co_yield Seconds(startDelayGenerationValue);
  while (true) {
    if (HasRoom()) Spawn();
    co_yield NextFrame();
  }
}

bool ObstaclesGenerator::HasRoom() const {
  const Thing& last = obstaclesInLine[lastLineIndex];
  return !last || std::abs(BehindRightEdge() - last->transform().position().x) >
                      last->DelayTonextGeneration() + mainDelayGeneration;
}

void ObstaclesGenerator::Spawn() {
  const auto blocked = std::ranges::count_if(obstaclesInLine, [](const Thing& thing) {
    return thing && thing->GetItemType() == ObstaclesControl::ItemType::OBSTACLE;
  });
  std::vector<Thing> candidates = blocked < 2 ? obstaclesTemplates : boostersTemplates;
  std::erase(candidates, lastObstacleTemplate);
  if (candidates.empty()) return;

  lastObstacleTemplate = JXT::Utils::GetRandomElement(candidates);
  lastLineIndex = (lastLineIndex + Random::Range(1, kLanes)) % kLanes;
  obstaclesInLine[lastLineIndex] = Place(*lastObstacleTemplate, lastLineIndex);
}

bool ObstaclesGenerator::IsFree(int lane) const {
  constexpr float kPassed = -8;  // also by the tail of a bus
  const Thing& last = obstaclesInLine.at(lane);
  return !last || last->GetItemType() != ObstaclesControl::ItemType::OBSTACLE ||
         last->transform().position().x < kPassed;
}

AObstacle& ObstaclesGenerator::Place(const AObstacle& original, int lane) {
  AObstacle& thing = Copy(original, holder.get());
  const float y = lines.at(lane)->position().y + thing.GenerationOffset().y;
  thing.transform().SetPosition(Vec3(BehindRightEdge(), y, 0));
  thing.Initialisation();
  thing.PutInLane(lane);
  return thing;
}

}  // namespace Game::AmbulanceRoad
