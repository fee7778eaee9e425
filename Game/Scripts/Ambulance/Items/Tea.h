#pragma once

#include "Game/Scripts/Ambulance/Items/CarriedItem.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "engine/physics/Physics.h"

namespace Tavimor::Ambulance::SkiResort {

// What is in the cup.
class Tea : public Component {
  SCENE(Tea, Component, _water, _upPointTea, _colorWithTea, _defaultColor)

 public:
  void Show() { LocalMoveTo(transform(), _upPointTea->localPosition(), 0.5f); }  // the water rises
  void AddTeaBag();

 protected:
  void OnStarted() override;

 private:
  std::vector<Ref<SpriteRenderer>> _water;
  Ref<Transform> _upPointTea;
  Colour _colorWithTea, _defaultColor;
};

// The cup, with a slot for the kettle and one for the tea bag.
class CupTea : public Component {
  SCENE(CupTea, Component, _tea, _kettleSlot, _teaBagSlot, Show)

 public:
  Tween Show() { return ScaleTo(transform(), 0.3f, 1); }

 protected:
  void OnEnabled() override;

 private:
  void AddWater() { After(RealSeconds(0.5f), {_tea.get(), &Tea::Show}); }
  void AddTeaBag() { After(RealSeconds(2), {_tea.get(), &Tea::AddTeaBag}); }

  Ref<Tea> _tea;
  Ref<DragDropSystem::DropSlotIndex> _kettleSlot, _teaBagSlot;
};

// Three taps heat it; then it is carried to the cup.
class Kettle : public PromptItem, public IPointerClick, public IClickWhenCarried {
  SCENE(Kettle, PromptItem, _slider, _kattleAnimator, _drag, _slot, _cup)

 public:
  void EnableAction(bool flag) override;

 protected:
  void OnPointerClick(PointerEvent&) override;

 private:
  Routine Heat();
  void PourOut();

  Ref<SpriteRenderer> _slider;  // shows more of itself with each tap
  Ref<Animator> _kattleAnimator;
  Ref<DragDropSystem::DragIndex> _drag;
  Ref<DragDropSystem::DropSlotIndex> _slot;
  Ref<CupTea> _cup;
  bool _canClick = true;
  int _currentClick = 0;
};

// It flies over the cup and drops in.
class TeaBag : public CarriedItem {
  SCENE(TeaBag, CarriedItem, _bag, _label, _slot)

 public:
  void EnableAction(bool flag) override;

 protected:
  std::string Voice() const override { return "qm_hosp-45"; }
  Routine Work() override;

 private:
  Ref<Body> _bag, _label;  // kinematic until they drop
  Ref<DragDropSystem::DropSlotIndex> _slot;
  DelayHandle _showSlot;
};

}  // namespace Tavimor::Ambulance::SkiResort
