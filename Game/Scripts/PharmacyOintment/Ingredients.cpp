#include "Game/Scripts/PharmacyOintment/Ingredients.h"

#include "Game/Scripts/Doable/AnimationNodes.h"
#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/PharmacyOintment/Stupa.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmacyOintment {

Ref<IngredientOintment> FindIngredient(const std::vector<Ref<IngredientOintment>>& among,
                                       TypeIngredient type) {
  for (const auto& each : among) {
    if (each->TypeIngredient() == type) return each;
  }
  return nullptr;
}

// --- EffectIngredient ---

void EffectIngredient::OnStarted() {
  if (const auto clip = Clip::Load(_animationClipOpenIngredient)) {
    Extension::AddAnimationEvent(*_animator, *clip, _timeEvent, "DisbleIngredient");
  }
}

void EffectIngredient::Play() {
  _particle->SetColour(_color);
  _particle->Play();
  AudioController::PlaySound(_soundOnSpill);
  _animator->SetEnabled(true);
}

// --- IngredientOintment ---

void IngredientOintment::OnEnabled() {
  _effectIngredient = Get<class EffectIngredient>();
  Hear(_effectIngredient->AnimationFinish, {this, &IngredientOintment::MoveOutScreen});
}

void IngredientOintment::OnPointerUp(PointerEvent&) {
  IngredientSelected(*this, Action<>{this, &IngredientOintment::ResetPosition});
}

void IngredientOintment::ResetPosition() {
  _tweenMove.Kill();
  _tweenMove = Sequence(this)
                   .Then(ShakeScale(transform(), 0.5f, 0.5f, 5))
                   .Then(MoveTo(transform(), WithZ(_startPosition), 0.5f));
}

void IngredientOintment::PopOut(Vec3 position) {
  SayInstead(_effectIngredient->SoundOnEnabled());
  object().SetLayer(0);
  ScaleTo(transform(), 1.5f, 0.5f);
  AudioController::PlaySound("OutTheBox");
  _tweenMove = MoveTo(transform(), position, 1)
                   .Eased(Ease::OutElastic, 0.5f, 0.3f)
                   .OnDone({this, [this] { ReturnWhenLetGo(true); }});
  // It looks at rest long before the move ends, which would hold it back from the finger.
  Get<DragDropSystem::SimpleDrag>()->OnTouched += {this, [pop = _tweenMove] { pop.Complete(); }};
}

Tween IngredientOintment::FlyOnto(Vec3 position) {
  ReturnWhenLetGo(false);
  _tweenMove.Kill();
  return _tweenMove = MoveTo(transform(), position, 0.2f);
}

void IngredientOintment::ReturnWhenLetGo(bool returns) {
  if (auto reset = Get<DragDropSystem::ResetPositionOnEndDrag>()) reset->SetEnabled(returns);
}

void IngredientOintment::SetOnDropSlot(Vec3 pointOutScreen) {
  Get<DragDropSystem::SimpleDrag>()->Deativate();
  _effectIngredient->Play();
  StartRoutine(PourOut());
  _pointOutScreen = pointOutScreen;
}

Routine IngredientOintment::PourOut() {
  co_yield Seconds(2);
  AudioController::PlaySound(_effectIngredient->SoundOnPourOut());
  co_yield Seconds(1);
  AudioController::StopSound(_effectIngredient->SoundOnPourOut());
}

void IngredientOintment::MoveOutScreen() {
  transform().SetParent(object().parent()->parent());
  Get<SortingGroup>()->SetOrder(1);
  _tweenMove = MoveTo(transform(), _pointOutScreen, 0.5f);
  AudioController::PlaySound("PutToTrash");
}

// --- BoxIngredients ---

void BoxIngredients::OnEnabled() {
  _ingredientsInBox.clear();
  Hear(Stupa::AllIngredientsDelivered, {this, &BoxIngredients::MoveOutScreen});
}

IngredientOintment& BoxIngredients::ShowIngredient(TypeIngredient type) {
  const Ref<IngredientOintment> ingredient = FindIngredient(_ingredientsInBox, type);
  ingredient->PopOut(_pointOutBox->position());
  ingredient->transform().SetParent(object().parent());
  return *ingredient;
}

void BoxIngredients::MoveOutScreen() {
  MoveXTo(transform(), _pointOutScreen->position().x, 1)
      .Eased(Ease::InBack, 1)
      .OnDone(SwitchOff(*this));
}

}  // namespace Tavimor::PharmacyOintment
