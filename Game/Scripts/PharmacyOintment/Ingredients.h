#pragma once

#include "engine/drawing/Effects.h"

namespace Tavimor::PharmacyOintment {

enum class TypeIngredient { drug = 1, flowers2, honey, oil, petals, floewrs1 };

// What a recipe can ask for.
struct Ingredient : SharedRecord {
  RECORD(Ingredient, _spriteIngredient, _typeIngredient)

  const std::shared_ptr<Picture>& SpriteIngredient() const { return _spriteIngredient; }
  enum TypeIngredient TypeIngredient() const { return _typeIngredient; }

  std::shared_ptr<Picture> _spriteIngredient;
  enum TypeIngredient _typeIngredient = TypeIngredient::drug;
};

// How an ingredient is poured out over the mortar, and how it sounds.
class EffectIngredient : public Component {
  SCENE(EffectIngredient, Component, _animator, _animationClipOpenIngredient, _particle,
        _soundOnSpill, _soundOnPourOut, _soundOnEnabled, _timeEvent, _color, DisbleIngredient)

 public:
  Event<> AnimationFinish;

  void Play();
  void DisbleIngredient() { AnimationFinish(); }
  // Two seconds later: in the mortar.
  const std::string& SoundOnPourOut() const { return _soundOnPourOut; }
  // Said as it leaves the box.
  const std::string& SoundOnEnabled() const { return _soundOnEnabled; }
  Colour Color() const { return _color; }  // that it gives the mixture

 private:
  void OnStarted() override;

  Ref<Animator> _animator;  // switched off until it plays
  std::string _animationClipOpenIngredient;
  Ref<Particles> _particle;
  std::string _soundOnSpill = "IngredientSpills";
  std::string _soundOnPourOut = "AddAromaIntoWater", _soundOnEnabled;
  float _timeEvent = 0.73f;  // seconds into the clip at which it is over
  Colour _color;
};

// An ingredient on its way from the shelf through the box to the mortar.
class IngredientOintment : public Component, public IPointerUp {
  SCENE(IngredientOintment, Component, _typeIngredient)

 public:
  // A finger has let go of it; the action sends it back to the shelf.
  static inline Event<IngredientOintment&, Action<>> IngredientSelected;

  enum TypeIngredient TypeIngredient() const { return _typeIngredient; }
  class EffectIngredient& EffectIngredient() const { return *_effectIngredient; }
  void ResetPosition();
  void PopOut(Vec3 position);    // of the box; let go, it comes back there
  Tween FlyOnto(Vec3 position);  // its silhouette, for good
  void SetOnDropSlot(Vec3 pointOutScreen);

 private:
  void OnEnabled() override;
  void OnStarted() override { _startPosition = transform().position(); }
  void OnDisabled() override { _tweenMove.Kill(); }
  void OnPointerUp(PointerEvent&) override;
  void ReturnWhenLetGo(bool returns);
  Routine PourOut();
  void MoveOutScreen();

  enum TypeIngredient _typeIngredient = TypeIngredient::drug;
  Ref<class EffectIngredient> _effectIngredient;
  Vec2 _startPosition{0};
  Vec3 _pointOutScreen{0};  // where it goes when it is empty
  Tween _tweenMove;
};

// Keeps what has been picked until the mortar asks for it.
class BoxIngredients : public Component {
  SCENE(BoxIngredients, Component, _pointOutBox, _pointOutScreen)

 public:
  void AddItemInBox(IngredientOintment& ingredient) { _ingredientsInBox.push_back(ingredient); }
  IngredientOintment& ShowIngredient(TypeIngredient type);

 private:
  void OnEnabled() override;
  void MoveOutScreen();

  Ref<Transform> _pointOutBox, _pointOutScreen;
  std::vector<Ref<IngredientOintment>> _ingredientsInBox;
};

// The first of that type; none if there is none.
Ref<IngredientOintment> FindIngredient(const std::vector<Ref<IngredientOintment>>& among,
                                       TypeIngredient type);

}  // namespace Tavimor::PharmacyOintment
