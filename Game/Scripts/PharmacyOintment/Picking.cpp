#include "Game/Scripts/PharmacyOintment/Picking.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "audio/AudioController.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::PharmacyOintment {

// --- RecipeItem ---

void RecipeItem::SetParameters(const Ingredient& ingredient) {
  _type = ingredient.TypeIngredient();
  Get<SpriteRenderer>()->SetPicture(ingredient.SpriteIngredient());
}

void RecipeItem::IsFoundet() {
  _isFoundet = true;
  _spriteRendererSelectedFlag->object().SetActive(true);
  _particle->Play();
}

// --- SelectItemController ---

void SelectItemController::OnEnabled() {
  Hear(IngredientOintment::IngredientSelected, {this, &SelectItemController::Select});
}

void SelectItemController::OnStarted() {
  Item::OnStarted();
  _countIngredient = static_cast<int>(_recipeItems.size());
}

void SelectItemController::Select(IngredientOintment& ingredient, engine::Action<> sendBack) {
  ingredient.object().SetLayer(Layers::kUntouchable);
  const auto line = std::ranges::find(_recipeItems, ingredient.TypeIngredient(),
                                      [](const auto& item) { return item->Type(); });
  if (line == _recipeItems.end() || (*line)->isFoundet()) return sendBack();

  std::erase(_allIngredients, Ref<IngredientOintment>(ingredient));
  AudioController::PlaySound("Click");
  (*line)->IsFoundet();
  _box->AddItemInBox(ingredient);
  StartRoutine(PutIntoBox(ingredient));
}

Routine SelectItemController::PutIntoBox(Ref<IngredientOintment> ingredient) {
  co_yield Bounce(ingredient->transform(), 1.2f, 0.2f);
  MoveTo(ingredient->transform(), _pointsBox.at(_indexPointInBox++)->position(), 1)
      .OnDone({this, [] { AudioController::PlaySound("OutTheBox"); }});
  ingredient->transform().SetParent(_box->transform());
  IngredientFound(ingredient->TypeIngredient());
  if (--_countIngredient > 0) co_return;

  for (const auto& left : _allIngredients) FadeOut(left->object());
  ItemEndedWork();
  SetEnabled(false);
}

// --- PromptPharmaceOintmentController ---

void PromptPharmaceOintmentController::OnEnabled() {
  Hear(_selectItemController->IngredientFound,
       {this, &PromptPharmaceOintmentController::DisablePromptItem});
}

void PromptPharmaceOintmentController::RandomPrompt() {
  StartPrompt(*FindIngredient(_ingredients, JXT::Utils::GetRandomElement(_items)->Type()),
              _parametersPrompt);
}

void PromptPharmaceOintmentController::DisablePromptItem(TypeIngredient found) {
  if (std::erase_if(_items, [&](const auto& item) { return item->Type() == found; }) == 0) return;
  StopShowPrompt();
  if (!_items.empty()) RandomPrompt();
}

// --- InitController ---

void InitController::OnCreated() {
  for (size_t i = 0; i < _silhouettesOnStupa.size(); ++i) {
    const auto ingredient = Extensions::TakeRandom(_ingredients);
    _silhouettesOnStupa[i]->Init(*ingredient);
    _recipeItems.at(i)->SetParameters(*ingredient);
    _promptController->SetMixtures(*_recipeItems[i]);
  }
}

}  // namespace Tavimor::PharmacyOintment
