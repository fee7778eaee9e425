#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/Effects/FinalParticle.h"
#include "Game/Scripts/FingerTip/PromptWay.h"

// The child puts each piece of garbage into the bin of its kind.
namespace Tavimor::GarbageSorting {

enum class TrashType { organic = 1, paper, plastic };

// A piece of garbage, beside what drags it and what sends it back.
class Trash : public Component, public Prompt::IHavePlace {
  SCENE(Trash, Component, _trashType)

 public:
  static inline Event<TrashType> TrashDrag;  // one has been picked up

  TrashType trashType() const { return _trashType; }
  Ref<Transform> Place() const override;  // its bin
  DragDropSystem::SimpleDrag& SimpleDrag() const { return *Get<DragDropSystem::SimpleDrag>(); }
  DragDropSystem::ResetPositionOnEndDrag& ResetPosition() const {
    return *Get<DragDropSystem::ResetPositionOnEndDrag>();
  }

 private:
  void OnStarted() override;

  TrashType _trashType = TrashType::organic;
};

// A bin. It flashes when a piece of its kind is picked up, and judges the one that is let go over
// it.
class CanTrash : public Component, public ITouch {
  SCENE(CanTrash, Component, _trashType, _trashPosition, TrashDelivered)

 public:
  Event<> TrashDelivered;

  TrashType trashType() const { return _trashType; }

 private:
  void OnEnabled() override;
  void OnTouchBegan(Collider& other) override { OnTouching(other); }
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  void Flash(TrashType pickedUp);
  void CheakCorrect();
  Routine Swallow(Ref<Trash> piece);

  TrashType _trashType = TrashType::organic;
  Ref<Transform> _trashPosition;  // where a piece vanishes
  Ref<Animator> _animator;
  Ref<Trash> _currentTrash;  // the one over it
};

// Shows how much has been sorted; it slides in by itself.
class TrashSortingProgresBar : public Component {
  SCENE(TrashSortingProgresBar, Component, _slider, _trashOnProgresbar, _positionOnScreen)

 public:
  void SetTrashCount(int count) { _trashCount = count; }
  void SetValue();  // one piece more
  void Hide() { MoveXTo(transform(), _startPosition.x, 0.5f); }

 private:
  void OnEnabled() override;

  Ref<SpriteRenderer> _slider;
  Ref<Transform> _trashOnProgresbar, _positionOnScreen;
  int _trashCount = 0;
  Vec3 _startPosition{0};
};

}  // namespace Tavimor::GarbageSorting

// Counts the sorted pieces; the last one brings the gift.
class TrashSortingController : public Component {
  SCENE(TrashSortingController, Component, _finalParticle, _trash, _progresBar, _countTrash)

  void OnEnabled() override;
  void OnStarted() override;
  void CleanTrash();

  Ref<FinalParticle> _finalParticle;
  std::vector<Ref<Tavimor::GarbageSorting::CanTrash>> _trash;
  Ref<Tavimor::GarbageSorting::TrashSortingProgresBar> _progresBar;
  int _countTrash = 0;  // still to be sorted
};
