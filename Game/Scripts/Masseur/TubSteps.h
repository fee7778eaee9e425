#pragma once

#include "Game/Scripts/Effects/SVGColor.h"
#include "Game/Scripts/Masseur/MasseurCats.h"
#include "Game/Scripts/PimsyHelper/IUseStateMashine.h"

// What goes into the mixing tub before the oil.
namespace Tavimor::Masseur {

// The water. Its turn begins when the tub stands on the table.
class Boutle : public MasseurItem {
  SCENE(Boutle, MasseurItem, _animator, _bathPoint, _pimsy)

 public:
  static inline Event<> OnFill;  // the water begins to pour

 private:
  void OnEnabled() override;
  const char* Voice() const override { return "qm_hosp-83"; }
  void ClickAction(bool isScaleToStart) override;
  void StartAction() { EnableAction(true); }
  Routine FillBath();

  Ref<Animator> _animator;  // the bool Pour
  Ref<Transform> _bathPoint;
  Ref<PimsyShakinIngridients> _pimsy;
};

// Something that tips over the tub, pours and rights itself. Its animator has the bools Open and
// Close, and the marked states "Open" and `ClosingState`.
class TippingItem : public MasseurItem, public IUseStateMashine {
  SCENE(TippingItem, MasseurItem, _animator, _bathPoint, _inside, _particle, _particleLiquid)

 protected:
  virtual const char* Sound() const = 0;
  virtual const char* ClosingState() const = 0;
  virtual void OnReachedTub() {}
  virtual void OnBackInPlace() {}

  Ref<Particles> _particleLiquid;  // in the tub

 private:
  void ClickAction(bool isScaleToStart) override;
  void EnterAnimation(const std::string& state) override;
  void ExitAnimation(const std::string& state) override;
  void Open();
  Routine FillTheBath();

  Ref<Animator> _animator;
  Ref<Transform> _bathPoint;
  Ref<Transform> _inside;    // what it holds
  Ref<Particles> _particle;  // what it pours
};

// The green liquid, which bubbles in the tub for a while.
class GreenBoutle : public TippingItem {
  SCENE(GreenBoutle, TippingItem)

 public:
  static inline Event<> OnFillBath;

 private:
  const char* Voice() const override { return "qm_hosp-55"; }
  const char* Sound() const override { return "GreenBoutle"; }
  const char* ClosingState() const override { return "Closing"; }
  void OnReachedTub() override { OnFillBath(); }
  void OnBackInPlace() override { _particleLiquid->Stop(); }
};

// The flowers, which stay afloat and go with the tub.
class SlaveFlower : public TippingItem {
  SCENE(SlaveFlower, TippingItem, _afloat)

 private:
  const char* Voice() const override { return "qm_hosp-64"; }
  const char* Sound() const override { return "AddFlowerIntoWater"; }
  const char* ClosingState() const override { return "Close"; }
  void OnReachedTub() override { _afloat->SetActive(true); }

  Ref<SceneObject> _afloat;  // on the water
};

// The salt: tapped, or let go anywhere, it pours into the tub. The
// animator beside it has the triggers FallSalt and FallSaltBack.
class Salt : public MasseurItem, public IClickWhenCarried {
  SCENE(Salt, MasseurItem, _bathPoint, _particle, _particleLiquid, _root)

 public:
  static inline Event<> OnFillBath;  // it dissolves

 private:
  void OnDisabled() override { _pouring.Stop(); }
  void OnPointerUp(PointerEvent& event) override;
  const char* Voice() const override { return "qm_hosp-62"; }
  void ClickAction(bool) override;
  Routine Pour();

  Ref<Transform> _bathPoint;
  Ref<Particles> _particle, _particleLiquid;  // the grains; in the tub
  Ref<Transform> _root;                       // keeps the grains when the salt goes back
  Tween _toTub;
  RoutineHandle _pouring;
};

// The water in the tub: it rises, and takes the colour of what is added.
class LiquidColor : public Component {
  SCENE(LiquidColor, Component, _liqids, _liquid, _greenBoutleColor, _saltColor, _oilColor)

 private:
  void OnEnabled() override;
  void FillLiquid() { LocalMoveYTo(*_liquid, 0, 1.7f); }
  void GreenBoutleFill() { ChangeLiqiudColor(_greenBoutleColor); }
  void SaltFill() { ChangeLiqiudColor(_saltColor); }
  void OilFill() { ChangeLiqiudColor(_oilColor); }
  void ChangeLiqiudColor(Colour colour);

  std::vector<Ref<SVGColor>> _liqids;
  Ref<Transform> _liquid;
  Colour _greenBoutleColor, _saltColor, _oilColor;
};

}  // namespace Tavimor::Masseur
