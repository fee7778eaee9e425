#include "Game/Scripts/Pool/PoolManager.h"

void PoolObject::ReturnToPool() {
  activated = false;
  object().SetActive(false);
}

Ref<PoolObject> ObjectPooling::GetObject(bool itCanBeActivated) {
  if (!itCanBeActivated) return Pooling::GetObject();
  for (const auto& copy : objects()) {
    if (!IsFree(copy) || copy->IsActivated()) continue;
    copy->SetActivated(true);
    return copy;
  }
  return AddObject();
}

void PoolManager::Initialize(std::vector<PoolPart> newPools) {
  NamedPools::Initialize(std::move(newPools)).SetTag("MainPool");
}

Ref<SceneObject> PoolManager::GetObject(std::string_view name, Vec3 position) {
  PoolPart* part = Find(name);
  if (!part) return nullptr;
  return HandOut(part->ferula.GetObject(part->IsCanBeActivated), WithZ(position), std::nullopt);
}
