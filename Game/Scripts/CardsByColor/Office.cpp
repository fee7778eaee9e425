#include "Game/Scripts/CardsByColor/Office.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/WithSteps.h"

namespace Tavimor::CardsByColor {

Routine CardByColorPimsyController::BringCards() {
  const float start = transform().position().x;
  co_yield WithSteps(MoveXTo(transform(), _pointOnTable->position().x, 1));
  _animator->SetTrigger("Placed");
  co_yield Seconds(1);

  _cards->SetParent(nullptr);
  ScaleTo(*_cards, 1.0f, 0.5f);
  _cards->SetAngles(Vec3(0));
  co_yield MoveTo(*_cards, _cardPoint->position(), 0.5f);

  AudioController::PlayVoice("qm_hosp-13");
  transform().SetAngles({0, 180, 0});
  co_yield WithSteps(MoveXTo(transform(), start, 2));
  PimsyPlacedCards();
  object().SetActive(false);
}

void CardsProgressBar::Grow() {
  constexpr float kShareOfCard = 0.17f;
  _slider->SetHiddenRight(_slider->hiddenRight() - kShareOfCard);
  Cheer(*_cardInProgresbar, 1.2f);
}

void CardOnComputer::Show(CardType type) {
  constexpr std::array kColours{"#54C0E8", "#C2E76B", "#FFEA00", "#E95296"};
  const auto number = static_cast<size_t>(type);
  _frontSprite->SetTint(Colour::Hex(kColours.at(number)));
  _emblem->SetPicture(_emblems.at(number));
  _frontSprite->object().SetActive(true);
}

Routine Telephone::Ring() {
  while (true) {
    co_yield Seconds(_delayCall);
    _animator->SetTrigger("Call");
    co_yield Seconds(4);
  }
}

// --- Hints ---

void PromptCardsController::OnStarted() {
  for (const auto& card : _parentCards->GetAllInChildren<IHavePrompt>()) AddSource(card);
}

void PromptCard::OnStarted() {
  for (const auto& card : _parentCards->GetAllInChildren<DragDropSystem::InputInformation>()) {
    AddInput(card);
  }
  PromptController::OnStarted();
  if (!_needScale) return;
  fingerTip->OnStart += {this, &PromptCard::ScalePrompt};
  fingerTip->OnEnd += {this, &PromptCard::SetStartScale};
}

void PromptCard::SetCurrentCard(Ref<Card> card) {
  _currentCard = card;
  _startScale = card->transform().localScale();
}

void PromptCard::Activate(Ref<Transform> target) {
  if (target && _currentCard) target = _currentCard->transform();
  PromptController::Activate(target);
}

void PromptCard::ScalePrompt() {
  if (!_currentCard) return;
  _tweenScale.Kill();
  _tweenScale = PulseTo(_currentCard->transform(), 0.9f, 0.5f).Delay(0.1f);
}

void PromptCard::SetStartScale() {
  if (!_currentCard || !_tweenScale) return;
  _tweenScale.Kill();
  const bool isBeingFiled = !_currentCard->Drag().enabled();
  if (!isBeingFiled) ScaleTo(_currentCard->transform(), _startScale, 0.3f);
}

}  // namespace Tavimor::CardsByColor
