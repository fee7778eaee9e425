#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"
#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

// What belongs to a patient or belongs together, as lists in scene data.

template <class T>
struct ComponentCharacterAccordanceBase {
  RECORD(ComponentCharacterAccordanceBase, _component, _characterType)

  const Ref<T>& component() const { return _component; }

  Ref<T> _component;
  Character _characterType = Character::None;
};

using ComponentCharacterAccordanceSpriteRenderer = ComponentCharacterAccordanceBase<SpriteRenderer>;
using ComponentCharacterAccordanceTransform = ComponentCharacterAccordanceBase<Transform>;
using ComponentCharacterAccordanceCharacterAnimatorController =
    ComponentCharacterAccordanceBase<CharacterAnimatorController>;

template <class T1, class T2, class T3 = void>
struct ComponentAccordanceBase;

template <class T1, class T2>
struct ComponentAccordanceBase<T1, T2, void> {
  RECORD(ComponentAccordanceBase, _component_1, _component_2)

  const Ref<T1>& component_1() const { return _component_1; }
  const Ref<T2>& component_2() const { return _component_2; }

  Ref<T1> _component_1;
  Ref<T2> _component_2;
};

template <class T1, class T2, class T3>
struct ComponentAccordanceBase {
  RECORD(ComponentAccordanceBase, _component_1, _component_2, _component_3)

  const Ref<T1>& component_1() const { return _component_1; }
  const Ref<T2>& component_2() const { return _component_2; }
  const Ref<T3>& component_3() const { return _component_3; }
  void SetComponent3(Ref<T3> comp3) { _component_3 = std::move(comp3); }

  Ref<T1> _component_1;
  Ref<T2> _component_2;
  Ref<T3> _component_3;
};

}  // namespace Tavimor
