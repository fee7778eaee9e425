#include "Game/Scripts/CardsByColor/Cards.h"

#include "Game/Scripts/CardsByColor/Office.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::CardsByColor {

// --- Card ---

void Card::Activate() {
  _isEmpty = true;
  StartPrompt(*this, nullptr);
  _drag->SetEnabled(true);
  _resetPosition->SetEnabled(true);
}

void Card::Deactivate() {
  _isEmpty = false;
  _drag->SetEnabled(false);
  _resetPosition->ActivationSwitch(false);
  _resetPosition->SetEnabled(false);
  StopShowPrompt();
}

// --- ScalingSlotOnDragCard ---

void ScalingSlotOnDragCard::SetCurrentCard(Ref<DragDropSystem::IInput> card) {
  if (_card) {
    _card->OnTouched -= {this, &ScalingOnDrag::Scaling};
    _card->OnEndTouched -= {this, &ScalingOnDrag::EndScaling};
  }
  _card = card;
  if (!_card) return;
  _card->OnTouched += {this, &ScalingOnDrag::Scaling};
  _card->OnEndTouched += {this, &ScalingOnDrag::EndScaling};
}

void ScalingSlotOnDragCard::StopScale() {
  SetCurrentCard(nullptr);
  EndScaling();
}

void ScalingSlotOnDragCard::OnDisabled() {
  SetCurrentCard(nullptr);
  ScalingOnDrag::OnDisabled();
}

// --- The deck ---

void CardsConteiner::OnEnabled() {
  Hear(CardByColorPimsyController::PimsyPlacedCards, {this, &CardsConteiner::ActivateNextCard});
  Hear(DropSlotCard::CardDelivered, {this, &CardsConteiner::ActivateNextCard});
}

void CardsConteiner::AddCard(const Card& original) {
  Copy(original, &object()).transform().SetLocalPosition(Vec3(0));
}

void CardsConteiner::ActivateNextCard() {
  if (_currentCurd) _currentCurd->Deactivate();
  const auto deck = GetAllInChildren<Card>();
  if (deck.empty()) {
    SetEnabled(false);
    return SwitchSceneAfterGift::SwitchSceneWithGift();
  }

  _currentCurd = deck.back();
  MoveTo(_currentCurd->transform(), _positionCardInScene->position(), 1)
      .Eased(Ease::OutBack, 1)
      .OnDone({_currentCurd.get(), &Card::Activate});
  AudioController::PlaySound("CardMove");
  OnCardActivate(_currentCurd->Type());
  OnCardDealt(_currentCurd);
  for (const auto& folder : _scalingSlotOnDragCards) {
    folder->StopScale();
    if (folder->Index() != _currentCurd->Type()) continue;
    _currentCurd->SetFolder(folder->transform());
    folder->SetCurrentCard(_currentCurd->Get<DragDropSystem::InputInformation>());
  }
}

void InitSortingCards::OnCreated() {
  for (int i = 0; i < _countCards; ++i) {
    auto choice = _cards;
    std::erase_if(choice, [this](const auto& card) { return card->Type() == _currentCardType; });
    if (choice.empty()) choice = _cards;
    const Card& drawn = *JXT::Utils::GetRandomElement(choice);
    _cardsConteiner->AddCard(drawn);
    _currentCardType = drawn.Type();
  }
}

// --- DropSlotCard ---

void DropSlotCard::OnTouching(Collider& other) {
  if (_currentCard) return;
  const auto card = other.Get<Card>();
  if (!card || !card->enabled()) return;
  if (card->Type() != _cardType) {
    _currentCard = card;
    card->Drag().OnEndTouched += {this, &DropSlotCard::ResetCard};
  } else if (card->IsEmpty()) {
    _currentCard = card;
    _hasClaimed = true;
    card->EnterFolderHandler(false);
    Log("CARD DELIVERE ENTER TRIGERR");
    card->Drag().OnEndTouched += {this, &DropSlotCard::SetParent};
    if (_deactivate) MakeInVisible();
  }
}

void DropSlotCard::OnTouchEnded(Collider& other) {
  if (_filing || !_currentCard || other.Get<Card>() != _currentCard) return;
  if (_hasClaimed) _currentCard->EnterFolderHandler(true);
  LetGoOfCard();
}

void DropSlotCard::OnPointerClick(PointerEvent&) {
  const auto cards = FindAllInScenes<Card>();
  const auto card = std::ranges::find_if(cards, [](const auto& each) { return each->IsOnTable(); });
  if (_currentCard || card == cards.end()) return;
  if ((*card)->Type() != _cardType) {
    SayNo();
    return;
  }
  _currentCard = *card;
  SetParent();
}

void DropSlotCard::LetGoOfCard() {
  _currentCard->Drag().OnEndTouched -= {this, &DropSlotCard::SetParent};
  _currentCard->Drag().OnEndTouched -= {this, &DropSlotCard::ResetCard};
  _currentCard = nullptr;
  _hasClaimed = false;
}

Routine DropSlotCard::File() {
  TaskLine::ChoseRightly();
  AudioController::PlaySound("Drop");
  _currentCard->Deactivate();
  Transform& card = _currentCard->transform();
  card.SetParent(object().parent());

  // From above it slides in behind the folder's front.
  constexpr int kBeforeTheFolder = 40;
  constexpr Vec3 kAboveTheFolder{0, 1.15f, 0};
  constexpr float kPace = 10;
  const float way = Distance(card.localPosition(), kAboveTheFolder);
  SortingGroup& layer = *card.Get<SortingGroup>();
  const int inTheFolder = layer.order();
  layer.SetOrder(kBeforeTheFolder);
  ScaleTo(card, Vec3(0.65f, 0.77f, 0), 0.25f);
  co_yield LocalMoveTo(card, kAboveTheFolder, std::max(0.25f, way / kPace));
  layer.SetOrder(inTheFolder);
  co_yield LocalMoveTo(card, Vec3(0, _cardFolder->localPosition().y, 0), 0.25f);

  _currentCard->SetEnabled(false);
  LetGoOfCard();
  card.Get<Collider>()->SetEnabled(false);
  CardDelivered();
  ItemDelivered();
  if (JXT::Utils::RandomBool()) SayInstead("qm_hosp-15");
}

// A card that also touches its own folder is that one's.
void DropSlotCard::ResetCard() {
  if (_currentCard->IsEmpty()) SayNo();
  LetGoOfCard();
}

}  // namespace Tavimor::CardsByColor
