#include "Game/Scripts/StomachProblem/Cards.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::StomachProblem {

// --- ItemMiniGame ---

void ItemMiniGame::SetParameters(TypeStomathItem type, Sprite sprite) {
  _type = type;
  _spriteRenderer->SetPicture(std::move(sprite));
  transform().SetPosition(_spawnPoint->position());
  transform().SetLocalScale(0);
  ScaleTo(transform(), 0.8f, 0.4f);
  _particleOnShow->Play();
  _spriteRenderer->SetOrder(_defaultSortingOrder + 2);  // before the slots, until it falls into one
  _drag->SetEnabled(true);
  _resetPosition->ActivationSwitch(true);
}

Tween ItemMiniGame::Move(const std::vector<Vec2>& path) {
  _drag->SetEnabled(false);
  _spriteRenderer->SetOrder(_defaultSortingOrder);
  ScaleTo(transform(), 0.7f, 0.5f);
  std::vector<Vec3> points;
  for (const Vec2 point : path) points.push_back(WithZ(point));
  return FollowPath(transform(), std::move(points), 1, false);
}

// --- SlotItemMiniGame ---

void SlotItemMiniGame::Show() {
  transform().SetLocalScale({1, 1, 0});
  MoveTo(transform(), _startPoint->position(), 1);
}

void SlotItemMiniGame::OnTouchBegan(Collider& other) {
  if (other.Get<ItemMiniGame>()) CheckCorrectSelect();
}

void SlotItemMiniGame::CheckCorrectSelect() {
  const auto waits = [](const Ref<ICardCheck>& check) { return check->CardWaits(); };
  if (!_canDelivered || !std::ranges::all_of(SelectType, waits)) return;
  _canDelivered = false;
  bool correct = false;
  for (const auto& check : SelectType) correct = check->CheckCorrectSelect(*this);
  if (!correct) return Shake();
  AudioController::PlaySound("Click");
  Hear(CardsEdibleNotEdible::ItemOnPosition, {this, &SlotItemMiniGame::ItemDelevered});
}

void SlotItemMiniGame::Shake() {
  AudioController::PlaySound("PutPatientOnFloor");
  ShakeScale(transform(), 0.5f, 0.5f, 5).OnDone({this, [this] { _canDelivered = true; }});
}

void SlotItemMiniGame::ItemDelevered() {
  AudioController::PlaySound("Drop");
  _particle->Play();
  Bounce(transform(), 1.1f, 0.2f);
  _canDelivered = true;
  CardsEdibleNotEdible::ItemOnPosition -= {this, &SlotItemMiniGame::ItemDelevered};
}

// --- MiniGamePanel ---

Tween MiniGamePanel::ShowPanel() {
  After(RealSeconds(1), {this, &MiniGamePanel::ShowSlotItems});
  return ScaleTo(transform(), 1, 1);
}

void MiniGamePanel::ShowSlotItems() {
  for (const auto& slot : _slotsItemMiniGame) slot->Show();
}

// --- CardsEdibleNotEdible ---

void CardsEdibleNotEdible::Activate(bool activate) {
  if (activate) StartRoutine(Open());
}

Routine CardsEdibleNotEdible::Open() {
  _bordersPanel->SetActive(true);
  ScaleTo(_bordersPanel->transform(), 1, 0.5f);
  co_yield _panelMiniGame->ShowPanel();
  SetItem();
  SayInstead("qm_hosp-68");
}

void CardsEdibleNotEdible::SetItem() {
  auto type = static_cast<TypeStomathItem>(Random::Range(0, 2));
  if (std::exchange(_isFirstEdible, false)) {
    StartPrompt(*_item, _parametersPrompt);
    type = TypeStomathItem::Edible;
  }
  _currentSlot = nullptr;
  _item->SetParameters(type, GetRandomSprite(type));
}

Sprite CardsEdibleNotEdible::GetRandomSprite(TypeStomathItem type) const {
  const auto& sprites = type == TypeStomathItem::Edible ? _spritesEdible : _spritesInedible;
  if (sprites.empty()) LogError(Describe(), ": no picture for a card that is ", EnumName(type));
  return Extensions::RandomOne(sprites);
}

bool CardsEdibleNotEdible::CheckCorrectSelect(SlotItemMiniGame& slot) {
  const bool correct = slot.Type() == _item->Type();
  _item->ResetPosition()->ActivationSwitch(!correct);
  if (!correct) return false;
  StopShowPrompt();
  _currentSlot = slot;
  _item->Move(slot.Path()).OnDone({this, &CardsEdibleNotEdible::CardLanded});
  return true;
}

void CardsEdibleNotEdible::CardLanded() {
  --_countsCards > 0 ? SetItem() : Close();
  ItemOnPosition();
}

void CardsEdibleNotEdible::Close() {
  OnAllSorted();
  const auto shrink = [](Transform& what) { return ScaleTo(what, 0, 0.2f).Delay(0.5f); };
  shrink(_bordersPanel->transform()).OnDone({this, [this] { _bordersPanel->SetActive(false); }});
  shrink(_panelMiniGame->transform()).OnDone({this, [this] { OnEnableNextState(*this); }});
}

// --- ProgressBarSorting ---

void ProgressBarSorting::OnEnabled() {
  Hear(CardsEdibleNotEdible::ItemOnPosition, {this, &ProgressBarSorting::SetValue});
}

void ProgressBarSorting::SetValue() {
  if (_countItem <= 0) return LogError(Describe(), ": the bar has no steps");
  _slider->SetHiddenRight(_slider->hiddenRight() - 1 / _countItem);
}

// --- Controller ---

bool Controller::CheckCorrectSelect(SlotItemMiniGame& slot) {
  if (slot.Type() != _item->Type()) return false;
  _currentSlot = slot;
  const auto landed = [this] {
    SetItem();
    ItemOnPosotion();
  };
  _item->Move(slot.Path()).OnDone({this, landed});
  return true;
}

}  // namespace Tavimor::StomachProblem
