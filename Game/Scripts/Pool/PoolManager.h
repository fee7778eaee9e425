#pragma once

#include "Game/Scripts/Pool/NamedPools.h"

// Marks an effect that comes from the `PoolManager`.
class PoolObject : public Component {
  SCENE(PoolObject, Component, ReturnToPool)

 public:
  void ReturnToPool();
  bool IsActivated() const { return activated; }  // handed out, where its pool keeps track
  void SetActivated(bool value) { activated = value; }

 private:
  bool activated = false;
};

class ObjectPooling : public Pooling<PoolObject> {
 public:
  // Where it keeps track, a copy is only free again after `ReturnToPool`.
  Ref<PoolObject> GetObject(bool itCanBeActivated);
};

struct EffectPoolPart {
  RECORD(EffectPoolPart, name, prefab, count, IsCanBeActivated)

  std::string name;
  Ref<PoolObject> prefab;
  int count = 0;
  bool IsCanBeActivated = false;
  ObjectPooling ferula{};
};

// Short-lived effects by name, for any scene.
class PoolManager : NamedPools<EffectPoolPart> {
 public:
  using PoolPart = EffectPoolPart;

  static void Initialize(std::vector<PoolPart> newPools);
  // At z 0 and switched on; none if there is no such pool.
  static Ref<SceneObject> GetObject(std::string_view name, Vec3 position);
};
