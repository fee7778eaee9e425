#pragma once

#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/Effects/SVGColor.h"
#include "engine/drawing/Effects.h"
#include "engine/physics/Physics.h"

// What the child sees of the scan.
namespace Tavimor::StomachProblem {

// A swallowed thing. It is neither seen nor touched until the scan has found it.
class InedibleItem : public Component, public IPointerDown {
  SCENE(InedibleItem, Component)

 public:
  Ref<engine::SpriteRenderer> SpriteRenderer() const;
  void Reveal();
  void Lock();  // out of the child's hands for good
  bool locked() const { return _isLocked; }
  Tween MoveToUrn(std::vector<Vec3> path);

 protected:
  void OnEnabled() override;
  void OnPointerDown(PointerEvent&) override;

 private:
  Vec2 _startScale{1};
  Tween _scaling;
  bool _isLocked = false;
};

// Puts a thing on each of its points, no two alike.
class SpawnItemInStomach : public Component {
  SCENE(SpawnItemInStomach, Component, _sprites, _pointsToSpawn, _itemPrefab, _parentSpawn)

 public:
  void Spawn();
  const std::vector<Ref<InedibleItem>>& InedibleItems() const { return _inedibleItems; }

 private:
  std::vector<Sprite> _sprites;  // not used yet
  std::vector<Ref<Transform>> _pointsToSpawn;
  Ref<InedibleItem> _itemPrefab;
  Ref<SceneObject> _parentSpawn;
  std::vector<Ref<InedibleItem>> _inedibleItems;
};

// Sweeps to the right and back.
class ScanLine : public Component {
  SCENE(ScanLine, Component, _leftPoint, _rightPoint)

 public:
  Tween Scanning();

 private:
  Ref<Transform> _leftPoint, _rightPoint;
};

// Slides in, lights up under the scan, and shows what lies in it. Its collider is its inside.
class Stomach : public Component, public ITouch {
  SCENE(Stomach, Component, _scanLine, _stomachSVG, _spawnerItemInStomach)

 public:
  static inline Event<> OnScanningEnd;
  Event<InedibleItem&> ItemOutFromStomach;

  Tween MoveOnScreen();
  void MoveOutScreen();
  const auto& Items() const { return _spawnerItemInStomach->InedibleItems(); }

 protected:
  void OnEnabled() override { _startPosition = transform().position(); }
  void OnTouchEnded(Collider& other) override;

 private:
  void EndScan();
  Routine ShowStomatch();

  Ref<ScanLine> _scanLine;
  Ref<SVGColor> _stomachSVG;
  Ref<SpawnItemInStomach> _spawnerItemInStomach;
  Vec2 _startPosition{0};
};

// Comes in after the scan, for what is taken out.
class TrashUrn : public Component {
  SCENE(TrashUrn, Component, _pointOutScreen, _pointOnScreen, _duration, _animator, _particle)

 public:
  Event<> UrnOnPosition;

  void MoveOnScreen();
  void MoveOutScreen();
  void ReactionOnTrash();

 protected:
  void OnEnabled() override { Hear(Stomach::OnScanningEnd, {this, &TrashUrn::MoveOnScreen}); }

 private:
  Ref<Transform> _pointOutScreen, _pointOnScreen;
  float _duration = 1;  // of each way
  Ref<Animator> _animator;
  Ref<Particles> _particle;
};

}  // namespace Tavimor::StomachProblem
