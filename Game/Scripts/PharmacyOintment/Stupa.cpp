#include "Game/Scripts/PharmacyOintment/Stupa.h"

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/FingerTip/PromptWay.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmacyOintment {

// --- MixedOintmentPanel ---

void MixedOintmentPanel::Action() {
  const Transform& goal = _index < _positionToMove.size() ? *_positionToMove[_index] : transform();
  MoveTo(transform(), goal.position(), _durationMove)
      .Eased(Ease::InOutElastic, 0.01f, 2)
      .OnDone({this, &MixedOintmentPanel::Arrived});
}

void MixedOintmentPanel::Arrived() {
  _boxIngredient->SetParent(transform());
  _boxIngredient->SetPosition(_positionBox->position());
  ++_index;
  ItemEndedWork();
}

// --- IngredientDropSlot ---

void IngredientDropSlot::Init(const Ingredient& ingredient) {
  SetVisual(ingredient.SpriteIngredient());
  SetType(ingredient.TypeIngredient());
}

void IngredientDropSlot::OnTouchBegan(Collider& other) {
  const auto ingredient = other.Get<IngredientOintment>();
  if (_currentIngredient || !ingredient || ingredient->TypeIngredient() != _type) return;
  _currentIngredient = ingredient;
  AudioController::PlaySound("Drop");
  FadeImage(object(), 0.2f);
  _spriteRenderer->SetEnabled(false);
  ingredient->transform().SetParent(object().parent());
  ingredient->FlyOnto(transform().position()).OnDone({this, &IngredientDropSlot::Pour});
}

void IngredientDropSlot::Pour() {
  _currentIngredient->SetOnDropSlot(_pointMoveAfterEffect->position());
  Hear(_currentIngredient->EffectIngredient().AnimationFinish,
       {this, &IngredientDropSlot::EffectEnded});
}

void IngredientDropSlot::EffectEnded() {
  IngredientDelivered(_currentIngredient->EffectIngredient().Color());
  SetEnabled(false);
}

// --- FillBowl ---

void FillBowl::OnEnabled() {
  for (const auto& slot : _dropSlots) {
    Hear(slot->IngredientDelivered, {this, &FillBowl::RaiseLevel});
  }
}

void FillBowl::RaiseLevel(Colour) {
  const float step = _maxPositionY / static_cast<float>(_dropSlots.size());
  transform().SetLocalPosition(transform().localPosition() + Vec3(0, step, 0));
}

// --- Stupa ---

void Stupa::OnEnabled() {
  _animatorStupa = Get<Animator>();
  _amountSlots = static_cast<int>(_dropSlots.size());
  for (const auto& slot : _dropSlots) {
    Hear(slot->IngredientDelivered, {this, &Stupa::ItemDelivered});
  }
}

void Stupa::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (flag) AskForIngredient();
}

void Stupa::AskForIngredient() {
  const auto& slot = _dropSlots.at(_indexCurrentSlot);
  slot->object().SetActive(true);
  Get<Prompt::PromptWay>()->SetTo(slot->transform());
  StartPrompt(_boxIngredients->ShowIngredient(slot->Type()), Get<ParametersPrompt>());
}

void Stupa::ItemDelivered(Colour colour) {
  StopShowPrompt();
  _dropSlots[_indexCurrentSlot]->object().SetActive(false);
  _animatorStupa->SetTrigger("StartMix");
  AudioController::PlaySound("MixPounder");
  if (--_amountSlots <= 0) AllIngredientsDelivered();
  mixture = colour.WithAlpha(1);
  for (const auto& liquid : _liquid) TintTo(*liquid, mixture, 0.5f);
  _particle->SetColour(colour);
}

void Stupa::NextSilhouette() {
  if (_amountSlots > 0) {
    ++_indexCurrentSlot;
    AskForIngredient();
  } else {
    StartRoutine(FinishMixing());
  }
}

Routine Stupa::FinishMixing() {
  _animatorStupa->SetTrigger("FinishMixing");
  co_yield Seconds(2);
  Get<DragDropSystem::DragIndex>()->SetEnabled(true);
  ItemEndedWork();
}

void Stupa::PourOut() {
  _animatorStupa->SetTrigger("Pourout");
  AudioController::PlaySound("AddOintment");
  _particle->Play();
}

void Stupa::DisbleStupa() {
  AnimationFinish();
  MoveTo(transform(), _finalPoint->position(), 2).OnDone(SwitchOff(*this));
}

}  // namespace Tavimor::PharmacyOintment
