#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Items/Item.h"

// What both scenes of the emergency room are set up with. Neither has a controller: a treatment is
// the steps of an ItemController.
namespace Tavimor::EmergencyRoom {

// Says where on a patient the wound is.
class CharacterEmergencyRoom : public Component {
  SCENE(CharacterEmergencyRoom, Component, _parentForSilhouettes)

 public:
  const Ref<Transform>& ParentForSilhouettes() const { return _parentForSilhouettes; }

 private:
  Ref<Transform> _parentForSilhouettes;
};

// Hangs the outline of the wound on the patient who has come.
class InitScene : public Component {
  SCENE(InitScene, Component, _silhouettes, _characterSelector)

 protected:
  void OnStarted() override;

 private:
  Ref<SceneObject> _silhouettes;
  Ref<CharacterSelector> _characterSelector;
};

// Flies to a point when the scene starts. No room uses it yet.
class MoveOnStart : public Component {
  SCENE(MoveOnStart, Component, _startPoint, _duration, _delay)

 protected:
  void OnStarted() override;

 private:
  Ref<Transform> _startPoint;
  float _duration = 0.5f, _delay = 0;  // seconds
};

// Lays the tools out in another order at each visit.
class ShuffleItemPositions : public Component {
  SCENE(ShuffleItemPositions, Component, _items, _pointsSpawn)

 protected:
  void OnCreated() override;

 private:
  std::vector<Ref<Transform>> _items;  // those that find no point stay where they are
  std::vector<Ref<Transform>> _pointsSpawn;
};

// Slides in with the tools, and out again when the treatment is over.
class Tray : public Item {
  SCENE(Tray, Item, _positionToMove, MoveToStart)

 public:
  void EnableAction(bool flag) override;
  void Action() override;
  void MoveToStart();

 protected:
  void OnEnabled() override;

 private:
  Ref<Transform> _positionToMove;
  Vec3 _startPosition{0};
};

// A step in which a bottle is tipped over the wound.
class PouringItem : public Item {
  SCENE(PouringItem, Item, _animator, _rotateClip, _eventTime, Animation, OnAnimationEnd)

 public:
  void Animation() { _animator->SetTrigger("AntisepticDelivered"); }
  virtual void OnAnimationEnd() = 0;  // the pouring is over

 protected:
  void OnEnabled() override;
  void Pour();

  Vec3 _startPosition{0};  // where it stood when its turn came

 private:
  Ref<Animator> _animator;
  std::string _rotateClip;  // by its name in the animator
  float _eventTime = 0;     // seconds into it at which the pouring is over
};

}  // namespace Tavimor::EmergencyRoom
