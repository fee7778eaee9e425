#pragma once

#include "Game/Scripts/Ambulance/Items/CarriedItem.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::Ambulance {

// The bottle that drips on a wound.
class Iodine : public CarriedItem {
  SCENE(Iodine, CarriedItem, _tartgetPoint, _animator, _particle)

 protected:
  std::string Voice() const override { return "qm_hosp-24"; }
  Routine Work() override;

 private:
  Ref<Transform> _tartgetPoint;
  Ref<Animator> _animator;  // switched off until it pours
  Ref<Particles> _particle;
};

// A step without a touch: marks of iodine appear on the skin.
class TraceIodine : public Item {
  SCENE(TraceIodine, Item, _traceIodine)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 private:
  std::vector<Ref<SpriteRenderer>> _traceIodine;
};

// The cotton wool that wipes a wound.
class CottonWoolIodine : public CarriedItem {
  SCENE(CottonWoolIodine, CarriedItem, _targetPoint, IodineDelivered, ActivateNextItem)

 public:
  Event<> IodineDelivered;  // it begins to wipe
  void ActivateNextItem();  // ends the step in a second

 protected:
  std::string Voice() const override { return "qm_hosp-26"; }
  Routine Work() override;

 private:
  Ref<Transform> _targetPoint;
};

// What the cotton wool leaves on the skin for a while.
class IodineTrace : public Component {
  SCENE(IodineTrace, Component, _cotton, _spriteRenderer)

 protected:
  void OnEnabled() override {
    if (_cotton) Hear(_cotton->IodineDelivered, {this, &IodineTrace::ShowForAWhile});
  }

 private:
  void ShowForAWhile();

  Ref<CottonWoolIodine> _cotton;
  Ref<SpriteRenderer> _spriteRenderer;
};

}  // namespace Tavimor::Ambulance
