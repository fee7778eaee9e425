#pragma once

#include "Game/Scripts/Effects/PoolMono.h"

namespace Tavimor::HeartProblem {

// A small heart on its way to the bar.
class HeartFlyingObject : public Component {
  SCENE(HeartFlyingObject, Component)

 public:
  void MoveTo(const Transform& target);  // there it is back in its pool
};

using HeartsPooler = PoolMono<HeartFlyingObject>;

// The flying hearts of the present scene, by name. A pool grows when all its hearts are flying.
class PoolManager {
 public:
  struct PoolPart {
    RECORD(PoolPart, name, prefab, count)

    std::string name;
    Ref<HeartFlyingObject> prefab;
    int count = 0;  // copies at the start
    std::optional<HeartsPooler> ferula;
  };

  static void Initialize(std::vector<PoolPart> newPools);
  // Switched on; none if no pool has that name.
  static Ref<SceneObject> GetObject(std::string_view name, Vec3 position, Vec3 rotation);

 private:
  static inline std::vector<PoolPart> pools;
  static inline Ref<SceneObject> objectsParent;  // of all copies, which go with their scene
};

// A scene's pools.
class PoolSetup : public Component {
  SCENE(PoolSetup, Component, pools, Initialize)

 public:
  void Initialize() { PoolManager::Initialize(pools); }

 private:
  void OnCreated() override { Initialize(); }

  std::vector<PoolManager::PoolPart> pools;
};

}  // namespace Tavimor::HeartProblem
