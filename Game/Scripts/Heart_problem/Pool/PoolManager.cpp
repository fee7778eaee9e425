#include "Game/Scripts/Heart_problem/Pool/PoolManager.h"

#include "Game/Scripts/Effects/SwitchOff.h"

namespace Tavimor::HeartProblem {

void HeartFlyingObject::MoveTo(const Transform& target) {
  Sequence(this).Then(ScaleTo(transform(), 1.5f, 0.25f)).Then(ScaleTo(transform(), 1, 0.25f));
  engine::MoveTo(transform(), target.position(), 0.5f).OnDone(SwitchOff(*this));
}

void PoolManager::Initialize(std::vector<PoolPart> newPools) {
  pools = std::move(newPools);
  objectsParent = SceneObject::Make("Pool");
  for (PoolPart& part : pools) {
    if (!part.prefab) continue;
    part.ferula.emplace(part.prefab, part.count, objectsParent->transform());
    part.ferula->autoExpand = true;
  }
}

Ref<SceneObject> PoolManager::GetObject(std::string_view name, Vec3 position, Vec3 rotation) {
  const auto part = std::ranges::find(pools, name, &PoolPart::name);
  if (!objectsParent || part == pools.end() || !part->ferula) return nullptr;
  SceneObject& copy = part->ferula->GetFreeElement().object();
  copy.transform().SetPosition(position);
  copy.transform().SetAngles(rotation);
  return copy;
}

}  // namespace Tavimor::HeartProblem
