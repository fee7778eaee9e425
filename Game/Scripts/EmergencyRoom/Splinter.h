#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/DraggDropSystem/Takers.h"
#include "Game/Scripts/Effects/SVGColor.h"
#include "Game/Scripts/EmergencyRoom/EmergencyRoom.h"
#include "Game/Scripts/Glue/SceneGlue.h"

// The steps that take a splinter out of a paw, in their order. Each tool can be taken once it has
// come forward: the scene has its drag switched off until then.
namespace Tavimor::EmergencyRoom::Splinter {

// The paw; it flinches.
class Leg : public Component {
  SCENE(Leg, Component, _animator, ActivateReaction)

 public:
  void ActivateReaction() { _animator->SetTrigger("Reaction"); }

 private:
  Ref<Animator> _animator;
};

// The sole from near, in the colour of the patient's fur; a doll has taken off its shoe.
class BigSole : public Component {
  SCENE(BigSole, Component, _characterSelector, _animalSole, _dollSole)

 protected:
  void OnStarted() override;

 private:
  Ref<CharacterSelector> _characterSelector;
  Ref<SpriteRenderer> _animalSole, _dollSole;  // white, and inactive
};

// Is carried over the paw, pours, and goes back.
class Antiseptic : public PouringItem, public IHavePrompt {
  SCENE(Antiseptic, PouringItem, _newColorAbrasion, _leg, _dropSlotAntiseptic, _markAbrasion,
        _positionToStartMove, OnPointerDown)

 public:
  void EnableAction(bool flag) override;
  void Action() override;
  void OnAnimationEnd() override;
  void OnPointerDown();  // bound by the scene

 private:
  void PutAway();

  // Of the wound, once it is clean.
  Colour _newColorAbrasion{0.8679245f, 0.6673193f, 0.6673193f, 1};
  Ref<Leg> _leg;
  Ref<DragDropSystem::DropSlotIndex> _dropSlotAntiseptic;
  Ref<SVGColor> _markAbrasion;
  Ref<Transform> _positionToStartMove;  // where it waits to be taken
};

// Sticks in the paw until the tweezers touch it, and rides on them then.
class Splinter : public Item, public DragDropSystem::ICanBeTaken, public IHavePrompt {
  SCENE(Splinter, Item, _tweezersDrag, _leg, _startPoinTweezers)

 public:
  void EnableAction(bool flag) override;
  void Action() override;
  void Taken(Transform& point, float durationMove) override;

 private:
  Ref<DragDropSystem::SimpleDrag> _tweezersDrag;  // their parent stands at the world's origin
  Ref<Leg> _leg;
  Ref<Transform> _startPoinTweezers;  // where they wait to be taken
};

// The dish that comes for the splinter, and leaves with it; the tweezers follow.
class TraySplinter : public Item, public ITouch {
  SCENE(TraySplinter, Item, _pointSplinter, _finalPoint, _startPoint, OnFilled)

 public:
  Event<> OnFilled;  // it has taken the splinter

  void EnableAction(bool flag) override;
  void Action() override;
  Tween StartMove();
  Tween FinalMove();

 protected:
  void OnStarted() override { _startScale = Vec3(1); }
  void OnTouching(Collider& other) override;

 private:
  Routine Leave();

  Ref<Transform> _pointSplinter;
  Ref<Transform> _finalPoint, _startPoint;  // off the screen; where it waits
  Ref<DragDropSystem::Taker> _currentTaker;
  bool _isEmpty = true;
  bool _canTake = false;  // it has arrived
};

// Is carried onto the paw.
class Patch : public Item {
  SCENE(Patch, Item, _dragIndexPatch, _dropSlotIndexPatch, _durationMove, _positionToStartMove,
        _patchOnHand, promptHelper, OnPointerDown)

 public:
  void EnableAction(bool flag) override;
  void Action() override;
  void OnPointerDown();  // bound by the scene; nothing else ends its pulse

 protected:
  void OnEnabled() override { Hear(_dragIndexPatch->OnDelivered, {this, &Item::Action}); }

 private:
  Ref<DragDropSystem::DragIndex> _dragIndexPatch;
  Ref<DragDropSystem::DropSlotIndex> _dropSlotIndexPatch;
  float _durationMove = 1;
  Ref<Transform> _positionToStartMove;  // where it waits to be taken
  Ref<SceneObject> _patchOnHand;        // as it sits on the paw
  Ref<ShowPromptHelper> promptHelper;
};

}  // namespace Tavimor::EmergencyRoom::Splinter
