#include "Game/Scripts/Ambulance/GeneralAmbulance/ProductScene.h"

#include "Game/Scripts/Ambulance/Storage/DateText.h"
#include "Game/Scripts/HallMemory/DataManager.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::AmbulanceGeneral {

void ProductScene::SetParameters(std::shared_ptr<Product> setting) {
  _sceneProduct = setting->SceneProduct();
  _targetScene = setting->TargetScene();
  _price = setting->Price();
  _priceText->SetText(std::to_string(_price));
  _isBought = BoolConvector::Convert(Store::GetInt(EnumName(_sceneProduct)));
  if (!Store::Has(DateKey())) return;
  const double elapsed = DateText::SecondsSince(Store::GetText(DateKey())).value_or(0);
  elapsed > 24 * DateText::kHour ? ActivateUiForBuy() : ActivateUiForBought();
}

void ProductScene::TryBuy() {
  if (!_isBought) return TriedBuy(this);
  SceneSwitcher::NextScene = _targetScene;
  SceneSwitcher::FinishScene();
}

void ProductScene::ActivateUiForBought() {
  SetOpen(true);
  const auto elapsed = DateText::SecondsSince(Store::GetText(DateKey()));
  if (!elapsed) Store::SetText(DateKey(), DateText::Now());
  _timer->StartTimer(elapsed.value_or(0));
  _timer->TimerFinished -= {this, &ProductScene::ActivateUiForBuy};
  _timer->TimerFinished += {this, &ProductScene::ActivateUiForBuy};
}

void ProductScene::ActivateUiForBuy() {
  SetOpen(false);
  Store::Delete(DateKey());
}

void ProductScene::SetOpen(bool open) {
  _isBought = open;
  Store::SetInt(EnumName(_sceneProduct), BoolConvector::Convert(open));
  _buttonByu->SetActive(!open);
  _buttonOpen->SetActive(open);
  _priceText->object().SetActive(!open);
}

}  // namespace Tavimor::AmbulanceGeneral
