#pragma once

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/DraggDropSystem/EarlyGrab.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/FingerTip/PromptWay.h"
#include "engine/physics/Physics.h"

// The child files the patients' cards, each in the folder of its colour.
namespace Tavimor::CardsByColor {

enum class CardType { Blue, Green, Yellow, Pink };

class Card : public Component,
             public IHavePrompt,
             public Prompt::IHavePlace,
             public DragDropSystem::ITouchableAtTimes {
  SCENE(Card, Component, _type, _drag, _resetPosition, EnterFolderHandler)

 public:
  CardType Type() const { return _type; }
  DragDropSystem::SimpleDrag& Drag() const { return *_drag; }
  bool IsEmpty() const { return _isEmpty; }  // no folder has claimed it, and it isn't filed
  bool IsOnTable() const { return _isEmpty && _drag->enabled(); }
  void EnterFolderHandler(bool isEmpty) { _isEmpty = isEmpty; }
  bool isItsTurn() const override { return _drag->enabled(); }
  Ref<Transform> Place() const override { return _folder; }
  void SetFolder(Ref<Transform> folder) { _folder = folder; }
  void Activate();  // it lies on the table
  void Deactivate();

 private:
  void OnStarted() override { _resetPosition->SetEnabled(false); }

  CardType _type = CardType::Blue;
  Ref<DragDropSystem::SimpleDrag> _drag;
  Ref<DragDropSystem::ResetPositionOnEndDrag> _resetPosition;
  Ref<Transform> _folder;  // of its colour, once it has been dealt
  bool _isEmpty = true;
};

// A folder pulses while the card of its colour is held.
class ScalingSlotOnDragCard : public DragDropSystem::ScalingOnDrag {
  SCENE(ScalingSlotOnDragCard, ScalingOnDrag, _index)

 public:
  CardType Index() const { return _index; }
  void SetCurrentCard(Ref<DragDropSystem::IInput> card);
  void StopScale();

 private:
  void OnDisabled() override;

  CardType _index = CardType::Blue;
  Ref<DragDropSystem::IInput> _card;
};

// The deck: its children are the cards, the last one on top. One at a time comes to the table, and
// when none is left the gift does.
class CardsConteiner : public Component {
  SCENE(CardsConteiner, Component, _positionCardInScene, _scalingSlotOnDragCards, OnCardDealt)

 public:
  static inline Event<CardType> OnCardActivate;  // one is on its way to the table
  Event<Ref<Card>> OnCardDealt;                  // likewise

  void AddCard(const Card& original);

 private:
  void OnEnabled() override;
  void ActivateNextCard();

  Ref<Transform> _positionCardInScene;
  std::vector<Ref<ScalingSlotOnDragCard>> _scalingSlotOnDragCards;
  Ref<Card> _currentCurd;
};

// Draws the deck, so that no card has the colour of the one before it.
class InitSortingCards : public Component {
  SCENE(InitSortingCards, Component, _cards, _countCards, _cardsConteiner, _currentCardType)

  void OnCreated() override;

  std::vector<Ref<Card>> _cards;  // templates
  int _countCards = 5;
  Ref<CardsConteiner> _cardsConteiner;
  CardType _currentCardType = CardType::Blue;  // of the card that was drawn last
};

// A folder: it files the card of its colour that is let go over it, and refuses any other. When it
// is tapped it fetches the card from the table.
class DropSlotCard : public DragDropSystem::DropSlotIndex, public IPointerClick {
  SCENE(DropSlotCard, DropSlotIndex, _cardFolder, _cardType)

 public:
  static inline Event<> CardDelivered;

  CardType cardType() const { return _cardType; }

 private:
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  void OnPointerClick(PointerEvent&) override;
  void SetParent() override { _filing = StartRoutine(File()); }
  Routine File();
  void ResetCard();
  void LetGoOfCard();

  Ref<Transform> _cardFolder;  // at whose height filed cards stand
  CardType _cardType = CardType::Blue;
  Ref<Card> _currentCard;  // the one over it
  bool _hasClaimed = false;
  RoutineHandle _filing;
};

}  // namespace Tavimor::CardsByColor
