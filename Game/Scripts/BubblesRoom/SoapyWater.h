#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/Items/PromptItem.h"
#include "engine/drawing/Effects.h"

// The first half of the bubbles room: water, scent and soap go into Pimsy's bowl.
namespace Tavimor::BubblesRoom {

// Pimsy brings the bowl, is glad of each step, and blows the first bubbles.
class PimsyBubbleRoom : public Component {
  SCENE(PimsyBubbleRoom, Component, _items, _pimsyAnimator, _bowl, _bowlPoint)

 public:
  static inline Event<> BowlOnTable;
  static inline Event<> PimsyBlowBubble;  // the second half begins

 private:
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(MoveToCenter()); }
  Routine MoveToCenter();
  void ReactionOnItem() { _pimsyAnimator->SetTrigger("Joy"); }
  void BlowBubble();

  std::vector<Ref<Item>> _items;
  Ref<Animator> _pimsyAnimator;
  Ref<Transform> _bowl, _bowlPoint;
};

// The steps, from the moment when the bowl stands; the cat's cloud shows each.
class CreateSoapyWaterController : public ItemController {
  SCENE(CreateSoapyWaterController, ItemController, _spritesInCloud)

  void OnEnabled() override;
  void OnStarted() override {}
  void ActivateFirsItem();
  void NextItem() override;
  void ShowCloud();

  std::vector<Ref<SceneObject>> _spritesInCloud;  // their parent is the cloud
  size_t _indexCloud = 0;
};

// A step that is poured: tapped, or let go anywhere, it flies over the bowl.
class PouredItem : public PromptItem, public IPointerDown, public IPointerClick, public IEndDrag {
  SCENE(PouredItem, PromptItem, _pointBath, _animator, _drag)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 protected:
  virtual Routine Pour() = 0;  // over the bowl
  void GoBack();               // and end the step

  Ref<Animator> _animator;

 private:
  void OnStarted() override;
  void OnPointerDown(PointerEvent&) override;
  void OnPointerClick(PointerEvent&) override { Action(); }
  void OnEndDrag(PointerEvent&) override { Action(); }
  Routine Use();

  Ref<Transform> _pointBath;
  Ref<DragDropSystem::SimpleDrag> _drag;
  Vec3 _startPosition{0};
};

// The water.
class Bottle : public PouredItem {
  SCENE(Bottle, PouredItem)

 public:
  static inline Event<> BathFilled;

  void EnableAction(bool flag) override;

 private:
  Routine Pour() override;
};

// The scent; its animator is off until it is poured.
class Mixture : public PouredItem {
  SCENE(Mixture, PouredItem, _particleBath, _particleMixture, _nameAudioClipOnEnable)

 public:
  void EnableAction(bool flag) override;

 private:
  Routine Pour() override;

  Ref<Particles> _particleBath, _particleMixture;
  std::string _nameAudioClipOnEnable;
};

// One soap on the panel. The first that is tapped hops into the bowl; then none answers any more.
class SoapUI : public Component, public IPointerClick, public IClickWhenCarried {
  SCENE(SoapUI, Component, _pointInBowl, _soap)

 public:
  static inline Event<> OnSelectedSoapUI;
  static inline Event<Ref<SceneObject>> SoapInBowl;

 private:
  void OnEnabled() override { Hear(OnSelectedSoapUI, {this, &SoapUI::Lock}); }
  void OnPointerClick(PointerEvent&) override;
  void Lock() { _isInteractive = false; }
  Routine HopIntoBowl();

  Ref<Transform> _pointInBowl;
  Ref<SceneObject> _soap;
  bool _isInteractive = true;
};

// The last step: the panel with the soaps slides in, and the chosen one dissolves.
class Soap : public Item, public IHavePrompt {
  SCENE(Soap, Item, _scrollViewOils, _pointScrollViewOnScreen, _pointScrollViewOutScreen, _particle,
        _splashAnimator)

 public:
  static inline Event<> SoapAdded;

  void EnableAction(bool flag) override;
  void Action() override;

 private:
  void OnEnabled() override;
  void OnDisabled() override { _delayNextItem.Stop(); }
  void SlidePanelTo(const Transform& point);
  void FillSoap();
  void SoapInBowl(Ref<SceneObject> soap) { _delayNextItem = StartRoutine(Dissolve(soap)); }
  Routine Dissolve(Ref<SceneObject> soap);

  Ref<Transform> _scrollViewOils, _pointScrollViewOnScreen, _pointScrollViewOutScreen;
  Ref<Particles> _particle;
  Ref<Animator> _splashAnimator;
  RoutineHandle _delayNextItem;
};

// Rises when the bottle has been poured.
class Water : public Component {
  SCENE(Water, Component, _waters, _pointFill)

  void OnEnabled() override { Hear(Bottle::BathFilled, {this, &Water::Rise}); }
  void Rise();

  std::vector<Ref<Transform>> _waters;
  Ref<Transform> _pointFill;
};

// The table with all of it sinks out of sight.
class PanelMixedSoap : public Component {
  SCENE(PanelMixedSoap, Component, _positionOutScreen)

  void OnEnabled() override {
    Hear(PimsyBubbleRoom::PimsyBlowBubble, {this, &PanelMixedSoap::Sink});
  }
  void Sink() { MoveYTo(transform(), _positionOutScreen, 3); }

  float _positionOutScreen = -15;
};

}  // namespace Tavimor::BubblesRoom
