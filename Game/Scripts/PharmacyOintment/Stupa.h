#pragma once

#include "Game/Scripts/Items/PromptItem.h"
#include "Game/Scripts/PharmacyOintment/Ingredients.h"
#include "engine/physics/Physics.h"

namespace Tavimor::PharmacyOintment {

// The second step: the table with the mortar comes, and the box is put on it.
class MixedOintmentPanel : public Item {
  SCENE(MixedOintmentPanel, Item, _durationMove, _positionToMove, _boxIngredient, _positionBox)

 public:
  void EnableAction(bool flag) override {
    if (flag) Action();
  }
  void Action() override;

 private:
  void Arrived();

  float _durationMove = 1;
  std::vector<Ref<Transform>> _positionToMove;  // one for each run; without one it stays
  Ref<Transform> _boxIngredient, _positionBox;
  size_t _index = 0;  // runs so far
};

// The silhouette over the mortar, onto which one ingredient is brought.
class IngredientDropSlot : public Component, public ITouch {
  SCENE(IngredientDropSlot, Component, _spriteRenderer, _pointMoveAfterEffect)

 public:
  Event<Colour> IngredientDelivered;  // it has been poured out

  void Init(const Ingredient& ingredient);
  void SetVisual(std::shared_ptr<Picture> sprite) {
    _spriteRenderer->SetPicture(std::move(sprite));
  }
  void SetType(TypeIngredient type) { _type = type; }
  TypeIngredient Type() const { return _type; }

 private:
  void OnTouchBegan(Collider& other) override;
  void Pour();
  void EffectEnded();

  TypeIngredient _type = TypeIngredient::drug;
  Ref<SpriteRenderer> _spriteRenderer;
  Ref<Transform> _pointMoveAfterEffect;  // where the empty ingredient goes
  Ref<IngredientOintment> _currentIngredient;
};

// The mixture in the mortar, which rises with each ingredient.
class FillBowl : public Component {
  SCENE(FillBowl, Component, _dropSlots, _maxPositionY)

 private:
  void OnEnabled() override;
  void RaiseLevel(Colour);

  std::vector<Ref<IngredientDropSlot>> _dropSlots;
  float _maxPositionY = 0.6f;  // with all of them
};

// The third step, the mortar: it asks for one ingredient after another and pounds it. After the
// last one it can be carried. Its clips call NextSilhouette and DisbleStupa at their ends.
class Stupa : public PromptItem {
  SCENE(Stupa, PromptItem, _particle, _dropSlots, _boxIngredients, _finalPoint, _liquid,
        AnimationFinish, NextSilhouette, DisbleStupa)

 public:
  static inline Event<> AllIngredientsDelivered;
  static inline Colour mixture = Colour::Hex("#A9C6FF");  // the last; before it, as on the sign
  Event<> AnimationFinish;                                // it has been poured out

  void EnableAction(bool flag) override;
  void PourOut();
  void NextSilhouette();
  void DisbleStupa();

 private:
  void OnEnabled() override;
  void AskForIngredient();
  void ItemDelivered(Colour colour);
  Routine FinishMixing();

  Ref<Particles> _particle;
  std::vector<Ref<IngredientDropSlot>> _dropSlots;  // in the order in which they are filled
  Ref<BoxIngredients> _boxIngredients;
  Ref<Transform> _finalPoint;
  std::vector<Ref<SpriteRenderer>> _liquid;  // take the last ingredient's colour
  Ref<Animator> _animatorStupa;
  int _amountSlots = 0;  // ingredients still to come
  int _indexCurrentSlot = 0;
};

// What shows the ointment in the hall has the colour that the child has mixed.
class MixtureColour : public Component {
  SCENE(MixtureColour, Component)

  void OnEnabled() override { Get<SpriteRenderer>()->SetColour(Stupa::mixture); }
};

}  // namespace Tavimor::PharmacyOintment
