#pragma once

#include "Game/Scripts/Effects/PoolMono.h"

namespace Tavimor {

enum class TabletType { Green, Pink, Orange, Blue, Red, Yelow, LightGreen };

}  // namespace Tavimor

namespace Tavimor::PharmacyPills {

// A kind of tablet.
struct TabletData : SharedRecord {
  RECORD(TabletData, _type, _spriteTabletGame, _spriteProgressBarTablet, _spriteProgressBarFill)

  TabletType Type() const { return _type; }
  const std::shared_ptr<Picture>& SpriteTabletGame() const { return _spriteTabletGame; }
  const std::shared_ptr<Picture>& SpriteProgressBarTablet() const {
    return _spriteProgressBarTablet;
  }
  const std::shared_ptr<Picture>& SpriteProgressBarFill() const { return _spriteProgressBarFill; }

  TabletType _type = TabletType::Blue;
  std::shared_ptr<Picture> _spriteTabletGame, _spriteProgressBarTablet, _spriteProgressBarFill;
};

// One that falls, or lies somewhere. Below the screen it is switched off.
class Tablet : public Component {
  SCENE(Tablet, Component, _spriteRenderer)

 public:
  void ChangeSprite(std::shared_ptr<Picture> sprite, bool isCorrect);
  bool IsCorrect() const { return _isCorrect; }  // of the wanted kind

 private:
  void OnEnabled() override;
  void OnFrame() override;

  bool _isCorrect = false;
  Maybe<SpriteRenderer> _spriteRenderer;
  Ref<Camera> _camera;
};

// The tablets that fall.
class PillsPool : public Component {
  SCENE(PillsPool, Component, _poolCount, _autoExpand, _prefab)

 public:
  Ref<Tablet> CreateItem();  // none while all are falling, if it may not grow

 private:
  void OnCreated() override;

  int _poolCount = 3;
  bool _autoExpand = false;
  Ref<Tablet> _prefab;
  std::optional<PoolMono<Tablet>> _pool;
};

// Drops wanted tablets and others, never two in a row from one point, until the box is full.
class SpawnerPills : public Component {
  SCENE(SpawnerPills, Component, _dropTabletPoints, _delaySpawn, _delaySpawnCorrectTablet,
        _pillsPool)

 public:
  void SetParameters(std::shared_ptr<Picture> wanted,
                     const std::vector<std::shared_ptr<Picture>>& others);
  void StartSpawn();
  void StopSpawn();

 private:
  void OnEnabled() override;
  Routine TimeSpawnTablet();
  Routine SpawnCorrectTablet();
  void Drop(std::shared_ptr<Picture> sprite, bool isCorrect);

  std::vector<Ref<Transform>> _dropTabletPoints;
  float _delaySpawn = 1, _delaySpawnCorrectTablet = 3;  // seconds from one to the next
  Ref<PillsPool> _pillsPool;
  std::shared_ptr<Picture> _targetPill;
  std::vector<std::shared_ptr<Picture>> _spritesTablet;  // of the other kinds
  RoutineHandle _spawnCoroutine, _correctSpawnCoroutine;
  int _indexCurrentPoint = 0;  // that was used last
};

// Starts at the height of the screen's top edge.
class SetOnCameraBorder : public Component {
  SCENE(SetOnCameraBorder, Component)

 private:
  void OnStarted() override;
};

}  // namespace Tavimor::PharmacyPills
