#include "Game/Scripts/DentistCabinet/GameScene/ProductSorting.h"

#include <numeric>

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Services/AnalyticsManager.h"

void TargetProduct::Init(std::shared_ptr<Picture> sprite, std::string name) {
  productSprite->SetPicture(std::move(sprite));
  nameTargetProduct = std::move(name);
}

void TargetProduct::CompletedProduct(Vec3 from) {
  _completedIcon->SetActive(true);
  _inBasket->SetPicture(productSprite->picture());
  _inBasket->object().SetActive(true);
  Transform& food = _inBasket->transform();
  const Vec3 place = food.localPosition();
  food.SetPosition(from);
  LocalMoveTo(food, place, 0.8f).Eased(Ease::InOutSine);
}

// --- NewScorePanel ---

void NewScorePanel::OnCreated() {
  const auto foods = Extensions::Shuffle(_products->GetItems());
  if (foods.size() < targetProductList.size()) {
    LogError(Describe(), " has more targets than there are products");
    targetProductList.resize(foods.size());
  }
  for (size_t i = 0; i < targetProductList.size(); ++i) {
    targetProductList[i]->Init(foods[i].mainImage, foods[i].name);
  }
  ActivatedHelper();
}

void NewScorePanel::OnEnabled() {
  Hear(Product::OnSelectGoodProduct, {this, &NewScorePanel::CheckTargetProduct});
}

void NewScorePanel::ShowPanel() {
  Dravellis::PlayEffect(_movePanelClip);
  MoveTo(transform(), _startPos->position(), 1).Eased(Ease::OutSine);
}

void NewScorePanel::ActivatedHelper() {
  _helpTimer.Cancel();
  _helpTimer =
      After(RealSeconds(static_cast<float>(Random::Range(2, 7))), {this, &NewScorePanel::Helper});
}

void NewScorePanel::SetIsNeedHelp(bool needed) {
  _isNeedsHelp = needed;
  ActivatedHelper();
}

std::string NewScorePanel::AnyTargetName() const {
  const auto target = Extensions::RandomOne(targetProductList);
  return target ? target->nameTargetProduct : "";
}

void NewScorePanel::CheckTargetProduct(std::string name, Product& product) {
  _phrase->StartVNPhrase();
  _autoCompletion->StartTimer();
  const auto target = std::ranges::find_if(
      targetProductList, [&](const auto& each) { return each->nameTargetProduct == name; });
  if (target != targetProductList.end()) {
    OnFound(*target, product);
  } else {
    OnWrongTap();
  }
  if (!targetProductList.empty()) return;
  _phrase->StopVNPhrase();
  GameOver();
}

void NewScorePanel::OnFound(Ref<TargetProduct> target, Product& product) {
  target->CompletedProduct(product.transform().position());
  product.CompletedProduct(target->transform());
  std::erase(targetProductList, target);
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen,
                             Join("Level_№_3_product_number_№_", _numberProduct++));
  _vnPhraseClip->Do();
  SetIsNeedHelp(false);
}

void NewScorePanel::OnWrongTap() {
  if (_badPhrasePause.running()) return;
  _vnBadPhraseClip->Do();
  _badPhrasePause = After(RealSeconds(2), {this, [] {}});
}

void NewScorePanel::GameOver() {
  if (!std::exchange(_isCompletedTask, true)) _endNode->Do();
}

// --- ProductSpawner ---

void ProductSpawner::InitSpawnProduct() {
  _objectPooler = ObjectPooler::Instance;
  if (!_courutine) _courutine = StartRoutine(KeepThrowing());
}

Routine ProductSpawner::KeepThrowing() {
  while (_isSpawner) {
    co_yield Seconds(_timeSpawn);
    if (_newScore && !_newScore->targetProductList.empty() && _newScore->IsNeedHelp()) {
      Throw(ProductTag::kGood, _newScore->AnyTargetName());
      _newScore->SetIsNeedHelp(false);
    } else {
      Throw(ProductTag::GetRandomTag());
    }
    Throw("fan");
    After(Seconds(1), {this, [this] { Throw("microbefan"); }});
    if (_objectPooler->CountLeft(ProductTag::kGood) >= 4) continue;
    if (_newScore) _newScore->GameOver();
    co_return;
  }
}

void ProductSpawner::ClearAir() {
  for (const auto& flying : FindAllInScenes<TossedObject>()) Tavimor::FadeOut(flying->object());
}

void ProductSpawner::Throw(const std::string& tag, const std::string& nameItem) {
  if (!_isSpawner) return;
  _objectPooler->SpawnFromPool(tag, nameItem, transform().position());
}

// --- ProductSorterTutorial ---

void ProductSorterTutorial::OnEnabled() {
  Hear(Product::OnSelectGoodProduct, {this, &ProductSorterTutorial::OnProductTapped});
}

void ProductSorterTutorial::ShowTutorial() {
  _tutorialProduct->object().SetActive(true);
  _tutorialProduct->OnObjectSpawn(_newScore->AnyTargetName());
  // On the clock that it flies by: a pause must not hold it below the screen.
  After(Seconds(1), {this, &ProductSorterTutorial::ProductFocus});
}

void ProductSorterTutorial::ProductFocus() {
  _tutorialProduct->StopProduct();
  _tutorialProduct->Get<BoxCollider>()->SetEnabled(true);
  _mask->transform().SetPosition(_tutorialProduct->transform().position());
  _blocker->SetActive(true);
  Tavimor::FadeIn(*_mask);
}

void ProductSorterTutorial::HideTutorial() {
  _startNode->Do();
  _blocker->SetActive(false);
  Tavimor::FadeOut(*_mask);
}

// --- The shelf ---

void PanelProducts::OnStarted() {
  MoveTo(transform(), _posStart->position(), 2)
      .Eased(Ease::Linear)
      .OnDone({this, &PanelProducts::SpawnRandomProducts});
}

void PanelProducts::SpawnRandomProducts() {
  const auto& foods = _products->GetItems();
  std::vector<int> places(foods.size());
  std::iota(places.begin(), places.end(), 0);
  for (const int i : Extensions::Shuffle(places))
    OnGetProductSkin(foods[i].mainImage, i, foods[i].name);
}

void PanelProducts::CompleteScene() {
  if (++numComletedTooth == std::ssize(_products->GetItems())) OnCompleteScene();
}

void ProductOnPanel::ChangeProduct(std::shared_ptr<Picture> sprite, int index, std::string name) {
  if (index != _index) return;
  Get<SpriteRenderer>()->SetPicture(std::move(sprite));
  Tavimor::Reveal(object());
  _name = std::move(name);
}
