#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/StomachProblem/States.h"
#include "engine/drawing/Effects.h"

// The card game: what may be eaten, and what not?
namespace Tavimor::StomachProblem {

enum class TypeStomathItem { Edible = 0, Inedible = 1 };

class SlotItemMiniGame;

// The one card; it comes anew with another picture.
class ItemMiniGame : public Component {
  SCENE(ItemMiniGame, Component, _spawnPoint, _spriteRenderer, _drag, _particleOnShow,
        _resetPosition)

 public:
  TypeStomathItem Type() const { return _type; }
  const Ref<DragDropSystem::ResetPositionOnEndDrag>& ResetPosition() const {
    return _resetPosition;
  }
  void SetParameters(TypeStomathItem type, Sprite sprite);
  Tween Move(const std::vector<Vec2>& path);

 protected:
  void OnEnabled() override { _defaultSortingOrder = _spriteRenderer->order(); }

 private:
  TypeStomathItem _type = TypeStomathItem::Edible;
  Ref<Transform> _spawnPoint;
  Ref<SpriteRenderer> _spriteRenderer;
  Ref<DragDropSystem::SimpleDrag> _drag;
  Ref<Particles> _particleOnShow;
  Ref<DragDropSystem::ResetPositionOnEndDrag> _resetPosition;
  int _defaultSortingOrder = 0;
};

// Says whether a slot is the right one, and sends the card there if it is.
struct ICardCheck {
  virtual ~ICardCheck() = default;
  virtual bool CardWaits() const = 0;  // not while it flies, nor when there is none
  virtual bool CheckCorrectSelect(SlotItemMiniGame& slot) = 0;
};

// The place for cards of one type. It is chosen by a tap, or by the card's touch.
class SlotItemMiniGame : public Component, public IPointerClick, public ITouch {
  SCENE(SlotItemMiniGame, Component, _particle, _path, _type, _startPoint)

 public:
  static inline std::vector<Ref<ICardCheck>> SelectType;  // all are asked; the last answer counts

  TypeStomathItem Type() const { return _type; }
  const std::vector<Vec2>& Path() const { return _path; }
  void Show();
  void CheckCorrectSelect();

 protected:
  void OnPointerClick(PointerEvent&) override { CheckCorrectSelect(); }
  void OnTouchBegan(Collider& other) override;

 private:
  void ItemDelevered();
  void Shake();

  Ref<Particles> _particle;
  std::vector<Vec2> _path;  // of a card into it, in the world
  TypeStomathItem _type = TypeStomathItem::Edible;
  Ref<Transform> _startPoint;  // where it comes to rest
  bool _canDelivered = true;   // no card flies to it, and it doesn't shake
};

// Grows into view; then its slots come.
class MiniGamePanel : public Component {
  SCENE(MiniGamePanel, Component, _slotsItemMiniGame)

 public:
  Tween ShowPanel();
  void ShowSlotItems();

 private:
  std::vector<Ref<SlotItemMiniGame>> _slotsItemMiniGame;
};

// Deals card after card, the first one edible.
class CardsEdibleNotEdible : public Component,
                             public IState,
                             public ICardCheck,
                             public IHavePrompt {
  SCENE(CardsEdibleNotEdible, Component, _spritesEdible, _spritesInedible, _countsCards, _item,
        _bordersPanel, _panelMiniGame, _parametersPrompt, OnAllSorted)

 public:
  Event<> OnAllSorted;
  static inline Event<> ItemOnPosition;  // a card has landed, and the next one is dealt

  void Activate(bool activate) override;
  bool CardWaits() const override { return !_isFirstEdible && !_currentSlot; }
  bool CheckCorrectSelect(SlotItemMiniGame& slot) override;

 protected:
  void OnEnabled() override { SlotItemMiniGame::SelectType.push_back(this); }
  void OnDisabled() override { std::erase(SlotItemMiniGame::SelectType, Ref<ICardCheck>(this)); }

 private:
  Routine Open();
  void SetItem();
  Sprite GetRandomSprite(TypeStomathItem type) const;
  void CardLanded();
  void Close();

  std::vector<Sprite> _spritesEdible, _spritesInedible;
  int _countsCards = 5;  // still to sort
  Ref<ItemMiniGame> _item;
  Ref<SceneObject> _bordersPanel;
  Ref<MiniGamePanel> _panelMiniGame;
  Ref<ParametersPrompt> _parametersPrompt;
  bool _isFirstEdible = true;          // no card has been dealt yet
  Ref<SlotItemMiniGame> _currentSlot;  // to which the card has been sent
};

// Fills with every card that lands.
class ProgressBarSorting : public Component {
  SCENE(ProgressBarSorting, Component, _slider, _countItem)

 public:
  void SetValue();

 protected:
  void OnEnabled() override;

 private:
  Ref<SpriteRenderer> _slider;
  float _countItem = 10;  // cards that fill it
};

// Checks one card without a game around it.
class Controller : public Component, public ICardCheck {
  SCENE(Controller, Component, _item, SetItem)

 public:
  static inline Event<> ItemOnPosotion;

  void SetItem() { _currentSlot = nullptr; }
  bool CardWaits() const override { return !_currentSlot; }
  bool CheckCorrectSelect(SlotItemMiniGame& slot) override;

 protected:
  void OnEnabled() override { SlotItemMiniGame::SelectType.push_back(this); }
  void OnDisabled() override { std::erase(SlotItemMiniGame::SelectType, Ref<ICardCheck>(this)); }

 private:
  Ref<ItemMiniGame> _item;
  Ref<SlotItemMiniGame> _currentSlot;
};

}  // namespace Tavimor::StomachProblem
