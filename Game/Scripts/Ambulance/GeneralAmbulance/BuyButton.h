#pragma once

#include "Game/Scripts/Ambulance/GeneralAmbulance/Product.h"
#include "Game/Scripts/Ambulance/Timer/TimerRespawnScene.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Text.h"
#include "engine/scene/RecordRef.h"

namespace Tavimor::AmbulanceGeneral {

// A place on the map. It is closed until it is paid for, and then open for four hours.
class BuyButton : public Component, public IPointerClick {
  SCENE(BuyButton, Component, _product, _timeToReset, isFree, SetForBought)

 public:
  static inline Event<std::shared_ptr<class Product>, bool> ClickBuyButton;  // and isFree
  Event<bool> Purchased;  // true: it is for sale; false: it is open

  static std::vector<Ref<BuyButton>> All();  // but for one whose record is missing
  void SetForBought() { SetTimerToReset(); }
  const class Product& Product() const { return *_product; }
  bool IsWithinReach() const;  // it is free, or the child has the coins for it
  bool IsAwaited() const;      // it is open, and friends wait there

  bool isFree = false;  // it is entered without being opened

 protected:
  void OnEnabled() override;
  void OnStarted() override { InitParameters(); }
  void OnPointerClick(PointerEvent&) override;

 private:
  void InitParameters();
  void UnlockScene(SceneProduct place);
  void SetForBuy();
  void SetTimerToReset();

  RecordRef<class Product> _product;
  Ref<TimerRespawnScene> _timeToReset;
};

// How a place looks: with its price while it is for sale, with its clock while it is open. It
// sleeps while the child has too few coins for it, and shakes its price if it is tapped then.
class ButtonVisual : public Component {
  SCENE(ButtonVisual, Component, _button, _backBought, _backNotBought, _price, _backPrice, _coin,
        _clock, _backSprite, _formerBack, _sights, _dreams)

 protected:
  void OnCreated() override;
  void OnEnabled() override;

 private:
  void SetParameters(bool forSale);
  Routine ChangeSign(float seconds);
  void ShakePrice(SceneProduct place);
  void SleepOrWake();

  Ref<BuyButton> _button;
  std::shared_ptr<Picture> _backBought, _backNotBought;
  Ref<Text> _price;
  Ref<SceneObject> _backPrice, _coin, _clock;    // the clock covers the others
  Ref<SpriteRenderer> _backSprite, _formerBack;  // the former one fades away over it
  Ref<Transform> _sights;                        // what is to be seen there
  std::vector<Ref<SpriteRenderer>> _veils;       // white over it: asleep it is pale
  Ref<Particles> _dreams;
  std::optional<bool> _forSale;  // none before it is known
  RoutineHandle _change;
};

// Answers a tap on a place: an open one is entered, a closed one is paid for.
class ShopController : public Component {
  SCENE(ShopController, Component)

 public:
  static inline Event<SceneProduct> BuyConfirmed;
  static inline Event<SceneProduct> TooDear;

  static void AskForMoreCoins(const Product& product);

 protected:
  void OnEnabled() override;

 private:
  void CheckingEnoughCoins(std::shared_ptr<Product> product, bool isFree);
  void Refuse(const Product& product);
  void ConfirmBuy(const Product& product);
  void OfferAdvert(std::shared_ptr<Product> product);

  bool _waitsForAdvert = false;
};

}  // namespace Tavimor::AmbulanceGeneral
