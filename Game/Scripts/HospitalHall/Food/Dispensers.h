#pragma once

#include "Game/Scripts/HospitalHall/Food/FoodItem.h"
#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "Game/Scripts/Pool/NamedPools.h"

namespace Tavimor::HospitalHall {

using GlassPooler = Pooling<FoodItem>;
using PoolManager = NamedPools<PoolPartOf<FoodItem>>;

// Makes the floor's stock of food and drinks; the template Hall/Pantry.
class PoolSetup : public Component {
  SCENE(PoolSetup, Component, pools)

 private:
  void OnCreated() override { PoolManager::Initialize(pools); }

  std::vector<PoolManager::PoolPart> pools;
};

// A tap brings one sweet or drink; the next comes only when that has been taken.
class FoodMashine : public InteractiveObject, public ITapped {
  SCENE(FoodMashine, InteractiveObject, _animator, _foodPos, _startPoint)

 private:
  bool OnTapped(Vec2) override;
  bool TappedThroughPatients() const override { return true; }
  Routine ThrowFood();
  void FoodItem_OnClick(Ref<FoodItem> item);

  Ref<Animator> _animator;
  Ref<Transform> _foodPos;
  Ref<Transform> _startPoint;  // what it hands out is dropped to this height
  bool _isOpen = false;
};

// A tap fills a glass of water.
class Cooler : public InteractiveObject, public IPointerClick {
  SCENE(Cooler, InteractiveObject, _animator, _glassPos, _startPoint, _glassOutLine)

 private:
  void OnPointerClick(PointerEvent&) override;
  Routine EnableGlass();

  Ref<Animator> _animator;
  Ref<Transform> _glassPos;
  Ref<Transform> _startPoint;      // its glasses are dropped to this height
  Ref<SceneObject> _glassOutLine;  // the glass while it fills
  RoutineHandle _filling;
};

}  // namespace Tavimor::HospitalHall
