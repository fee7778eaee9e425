#pragma once

#include "Game/Scripts/CardsByColor/Cards.h"
#include "Game/Scripts/FingerTip/PromptComtroller.h"
#include "Game/Scripts/FingerTip/PromptController.h"

// What stands around the cards: the cat, the things on the desk, and the hints.
namespace Tavimor::CardsByColor {

// Pimsy carries the deck in, lays it on the table, and leaves.
class CardByColorPimsyController : public Component {
  SCENE(CardByColorPimsyController, Component, _animator, _pointOnTable, _cards, _cardPoint)

 public:
  static inline Event<> PimsyPlacedCards;  // and is gone

 private:
  void OnStarted() override { StartRoutine(BringCards()); }
  Routine BringCards();

  Ref<Animator> _animator;
  Ref<Transform> _pointOnTable;  // at whose x it stops
  Ref<Transform> _cards, _cardPoint;
};

// Grows with each filed card.
class CardsProgressBar : public Component {
  SCENE(CardsProgressBar, Component, _slider, _cardInProgresbar)

  void OnEnabled() override { Hear(DropSlotCard::CardDelivered, {this, &CardsProgressBar::Grow}); }
  void Grow();

  Ref<SpriteRenderer> _slider;
  Ref<Transform> _cardInProgresbar;
};

// The computer shows the colour and the emblem of the card on the table.
class CardOnComputer : public Component {
  SCENE(CardOnComputer, Component, _frontSprite, _emblem, _emblems)

  void OnEnabled() override { Hear(CardsConteiner::OnCardActivate, {this, &CardOnComputer::Show}); }
  void Show(CardType type);

  Ref<SpriteRenderer> _frontSprite, _emblem;
  std::vector<std::shared_ptr<Picture>> _emblems;  // of each colour
};

// Rings now and then; switched off and on again, it stays silent.
class Telephone : public Component {
  SCENE(Telephone, Component, _animator, _delayCall)

  void OnEnabled() override { _ringing.Stop(); }
  void OnStarted() override { _ringing = StartRoutine(Ring()); }
  Routine Ring();

  Ref<Animator> _animator;
  float _delayCall = 5;  // seconds of silence
  RoutineHandle _ringing;
};

// The finger's director, which also hears the cards of the deck.
class PromptCardsController : public Prompt::PromptComtroller {
  SCENE(PromptCardsController, PromptComtroller, _parentCards)

  void OnStarted() override;

  Ref<SceneObject> _parentCards;
};

// Lets the card on the table pulse while the finger points at it.
class PromptCard : public Prompt::PromptController {
  SCENE(PromptCard, PromptController, _parentCards, _needScale, fingerTip, SetCurrentCard)

 public:
  void SetCurrentCard(Ref<Card> card);
  void Activate(Ref<Transform> target) override;

 private:
  void OnStarted() override;
  void ScalePrompt();
  void SetStartScale();

  Ref<SceneObject> _parentCards;
  bool _needScale = false;
  Ref<Figure> fingerTip;
  Ref<Card> _currentCard;
  Vec3 _startScale{1};
  Tween _tweenScale;
};

}  // namespace Tavimor::CardsByColor
