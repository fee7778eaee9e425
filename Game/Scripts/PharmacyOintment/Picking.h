#pragma once

#include "Game/Scripts/PharmacyOintment/Stupa.h"
#include "engine/scene/RecordRef.h"

namespace Tavimor::PharmacyOintment {

// One picture of the recipe, which is ticked when its ingredient has been picked.
class RecipeItem : public Component {
  SCENE(RecipeItem, Component, _spriteRendererSelectedFlag, _particle)

 public:
  void SetParameters(const Ingredient& ingredient);
  void IsFoundet();  // tells it so
  bool isFoundet() const { return _isFoundet; }
  TypeIngredient Type() const { return _type; }

 private:
  bool _isFoundet = false;
  TypeIngredient _type = TypeIngredient::drug;
  Ref<SpriteRenderer> _spriteRendererSelectedFlag;
  Ref<Particles> _particle;
};

// The first step: what the recipe shows is picked from the shelf, in any order.
class SelectItemController : public Item {
  SCENE(SelectItemController, Item, _recipeItems, _allIngredients, _pointsBox, _box)

 public:
  Event<TypeIngredient> IngredientFound;  // it sets off for the box

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void Select(IngredientOintment& ingredient, engine::Action<> sendBack);
  Routine PutIntoBox(Ref<IngredientOintment> ingredient);

  std::vector<Ref<RecipeItem>> _recipeItems;
  std::vector<Ref<IngredientOintment>> _allIngredients;  // that are still on the shelf
  std::vector<Ref<Transform>> _pointsBox;
  Ref<BoxIngredients> _box;
  int _indexPointInBox = 0;
  int _countIngredient = 0;  // still to pick
};

// Sends the finger to an ingredient that is still missing.
class PromptPharmaceOintmentController : public Component, public IHavePrompt {
  SCENE(PromptPharmaceOintmentController, Component, _ingredients, _selectItemController,
        _parametersPrompt)

 public:
  void SetMixtures(RecipeItem& item) { _items.push_back(item); }

 private:
  void OnEnabled() override;
  void OnStarted() override { RandomPrompt(); }
  void RandomPrompt();
  void DisablePromptItem(TypeIngredient found);

  std::vector<Ref<IngredientOintment>> _ingredients;
  Ref<SelectItemController> _selectItemController;
  Ref<ParametersPrompt> _parametersPrompt;
  std::vector<Ref<RecipeItem>> _items;  // still to be found
};

// Draws the recipe of this visit: another ingredient for each silhouette.
class InitController : public Component {
  SCENE(InitController, Component, _ingredients, _silhouettesOnStupa, _recipeItems,
        _promptController)

 private:
  void OnCreated() override;

  std::vector<RecordRef<Ingredient>> _ingredients;
  std::vector<Ref<IngredientDropSlot>> _silhouettesOnStupa;
  std::vector<Ref<RecipeItem>> _recipeItems;  // in the same order
  Ref<PromptPharmaceOintmentController> _promptController;
};

}  // namespace Tavimor::PharmacyOintment
