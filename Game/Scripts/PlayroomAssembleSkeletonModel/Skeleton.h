#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

// The child puts bones from a tray into an animal's outline.
namespace PlayroomAssembleSkeletonModel {

enum class Bones { Head = 1, Leg, LeftHand, RightHand, Pelvis, Ribs, Ridge, Tail };

// Says which bone the thing beside it is.
class TypeBones : public Component {
  SCENE(TypeBones, Component, _typeBones)

 public:
  Bones bones() const { return _typeBones; }

 private:
  Bones _typeBones = Bones::Head;
};

// The place of one bone: it takes any of its kind that is let go in it.
class BoneDropSlot : public DragDropSystem::DropSlotIndex {
  SCENE(BoneDropSlot, DropSlotIndex, _typeBone, BoneDelivered)

 public:
  Event<> BoneDelivered;

  Bones TypeBone() const { return _typeBone; }
  bool WaitsFor(const DragDropSystem::DragIndex& item) const override;

 private:
  void OnTouching(Collider& other) override;
  void SetParent() override;

  Bones _typeBone = Bones::Head;
};

// An animal's outline with the places of its bones.
class Skeleton : public Component {
  SCENE(Skeleton, Component, _headSprite, _tailSprite, _parentDropSlots)

 public:
  const std::shared_ptr<Picture>& HeadSprite() const { return _headSprite; }
  const std::shared_ptr<Picture>& TailSprite() const { return _tailSprite; }  // if it has one
  const Ref<Transform>& ParentDropSlots() const { return _parentDropSlots; }

 private:
  std::shared_ptr<Picture> _headSprite, _tailSprite;
  Ref<Transform> _parentDropSlots;
};

// Puts one of the animals into the cupboard, and its own bones on the tray and the monitor.
class InitController : public Component {
  SCENE(InitController, Component, _silhouettes, _pointSpawnSilhouette, _headBonesOnTray,
        _taiBonesOnTray, _headOnMonitor, _tailOnMonitor)

 public:
  static inline Event<Ref<Transform>> DropSlotInited;  // the places lie below it

 private:
  void OnStarted() override;

  std::vector<Ref<Skeleton>> _silhouettes;  // templates
  Ref<SceneObject> _pointSpawnSilhouette;
  Ref<SpriteRenderer> _headBonesOnTray, _taiBonesOnTray;
  Ref<SpriteRenderer> _headOnMonitor, _tailOnMonitor;
};

// Counts the empty places; the last bone brings the gift.
class SuppliedItemsController : public Component {
  SCENE(SuppliedItemsController, Component)

  void OnCreated() override;
  void CollectSlots(Ref<Transform> parent);
  void CheckNumberSlots();

  int _amountDropSlots = 0;
};

// After a while without a touch, the first bone that still lies on the tray pulses.
class ScalingIfIdle : public Component {
  SCENE(ScalingIfIdle, Component, _items, _duration, _strangeSceling)

  void OnStarted() override;
  void OnDisabled() override { _wait.Stop(); }
  void RestartTimer();
  Routine Hint();

  std::vector<Ref<DragDropSystem::DragIndex>> _items;
  float _duration = 5;
  float _strangeSceling = 0.1f;
  Tween _scaling;
  RoutineHandle _wait;
};

}  // namespace PlayroomAssembleSkeletonModel
