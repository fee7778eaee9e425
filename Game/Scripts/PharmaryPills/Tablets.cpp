#include "Game/Scripts/PharmaryPills/Tablets.h"

#include "Game/Scripts/Extensions/AnotherRandomIndex.h"
#include "Game/Scripts/PharmaryPills/Catching.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::PharmacyPills {

// --- Tablet ---

void Tablet::ChangeSprite(std::shared_ptr<Picture> sprite, bool isCorrect) {
  if (!_spriteRenderer) _spriteRenderer = Get<SpriteRenderer>();
  _spriteRenderer->SetPicture(std::move(sprite));
  _isCorrect = isCorrect;
}

void Tablet::OnEnabled() {
  if (auto collider = Get<Collider>()) collider->SetEnabled(true);
  if (_spriteRenderer) _spriteRenderer->SetOrder(4);
}

void Tablet::OnFrame() {
  if (!_camera) _camera = Camera::Main();
  if (_camera->WorldToView(transform().position()).y < 0) object().SetActive(false);
}

// --- PillsPool ---

void PillsPool::OnCreated() {
  _pool.emplace(_prefab, _poolCount, transform());
  _pool->autoExpand = _autoExpand;
}

Ref<Tablet> PillsPool::CreateItem() { return _pool.value().TryGetFreeElement(); }

// --- SpawnerPills ---

void SpawnerPills::OnEnabled() {
  Hear(PharmacyPillsBox::PillsCollected, {this, &SpawnerPills::StopSpawn});
}

void SpawnerPills::SetParameters(std::shared_ptr<Picture> wanted,
                                 const std::vector<std::shared_ptr<Picture>>& others) {
  _targetPill = std::move(wanted);
  _spritesTablet.insert(_spritesTablet.end(), others.begin(), others.end());
}

void SpawnerPills::StartSpawn() {
  _spawnCoroutine = StartRoutine(TimeSpawnTablet());
  _correctSpawnCoroutine = StartRoutine(SpawnCorrectTablet());
}

void SpawnerPills::StopSpawn() {
  _spawnCoroutine.Stop();
  _correctSpawnCoroutine.Stop();
}

Routine SpawnerPills::TimeSpawnTablet() {
  while (true) {
    co_yield Seconds(_delaySpawn);
    Drop(JXT::Utils::GetRandomElement(_spritesTablet), false);
  }
}

Routine SpawnerPills::SpawnCorrectTablet() {
  while (true) {
    Drop(_targetPill, true);
    co_yield Seconds(_delaySpawnCorrectTablet);
  }
}

void SpawnerPills::Drop(std::shared_ptr<Picture> sprite, bool isCorrect) {
  const Ref<Tablet> tablet = _pillsPool->CreateItem();
  if (!tablet) return;
  _indexCurrentPoint = AnotherRandomIndex(_dropTabletPoints, _indexCurrentPoint);
  tablet->transform().SetPosition(_dropTabletPoints.at(_indexCurrentPoint)->position());
  tablet->ChangeSprite(std::move(sprite), isCorrect);
}

// --- SetOnCameraBorder ---

void SetOnCameraBorder::OnStarted() {
  transform().SetPosition(Vec2(transform().position().x, Camera::Main()->view().max.y));
}

}  // namespace Tavimor::PharmacyPills
