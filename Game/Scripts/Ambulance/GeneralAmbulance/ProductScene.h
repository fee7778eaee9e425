#pragma once

#include "Game/Scripts/Ambulance/GeneralAmbulance/Product.h"
#include "Game/Scripts/Ambulance/Timer/TimerRespawnScene.h"
#include "engine/interface/Text.h"

namespace Tavimor::AmbulanceGeneral {

// A button with a price.
class ProductBase : public Component {
  SCENE(ProductBase, Component, _price, _isBought)

 public:
  virtual void SetParameters(std::shared_ptr<Product> setting) = 0;
  virtual void Buy() = 0;
  int Price() const { return _price; }

 protected:
  int _price = 0;
  bool _isBought = false;
};

// A place's button for a shop that sells by itself: it hears TriedBuy and raises ProductIsBought.
// It stores a number where a BuyButton stores its record, so a place has only one of the two.
// No room uses it yet.
class ProductScene : public ProductBase {
  SCENE(ProductScene, ProductBase, _buttonByu, _buttonOpen, _priceText, _timer, SetParameters,
        TryBuy)

 public:
  static inline Event<Ref<ProductBase>> TriedBuy;
  Event<> ProductIsBought;

  void SetParameters(std::shared_ptr<Product> setting) override;
  void Buy() override { ActivateUiForBought(); }
  void TryBuy();  // an open place is entered

 protected:
  void OnStarted() override { ProductIsBought += {this, &ProductScene::Buy}; }

 private:
  void ActivateUiForBought();
  void ActivateUiForBuy();
  void SetOpen(bool open);
  std::string DateKey() const { return "PurchaseDate" + EnumName(_sceneProduct); }

  SceneProduct _sceneProduct = SceneProduct::Hike;
  Scenes _targetScene{};
  Ref<SceneObject> _buttonByu, _buttonOpen;
  Ref<Text> _priceText;
  Ref<TimerRespawnScene> _timer;
};

}  // namespace Tavimor::AmbulanceGeneral
