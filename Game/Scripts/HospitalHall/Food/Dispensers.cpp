#include "Game/Scripts/HospitalHall/Food/Dispensers.h"

#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::HospitalHall {

bool FoodMashine::OnTapped(Vec2) {
  if (!isInteractive || _isOpen) return false;
  StartRoutine(ThrowFood());
  return true;
}

Routine FoodMashine::ThrowFood() {
  static constexpr const char* _foodNames[] = {
      "candy",           "candyPink",          "cookie_light",
      "cookie_dark",     "round_blue_candy",   "round_green_candy",
      "round_red_candy", "round_yellow_candy", "greenBoutlle",
      "pinkSprite",      "yellowSprite",       "drinkOrange"};
  AudioController::PlaySound("Click");
  const Ref<SceneObject> food = PoolManager::GetRandomObject(
      JXT::Utils::GetRandomElement(_foodNames), _foodPos->position(), Vec3(0));
  if (!food) co_return;
  const Ref<FoodItem> item = food->Get<FoodItem>();
  _isOpen = true;
  _animator->SetBool("Open", true);
  item->SetStartPos(_startPoint);
  item->SetInteractiveFalse();
  item->transform().SetLocalScale(0);
  item->OnClick += {this, &FoodMashine::FoodItem_OnClick};
  co_yield ScaleTo(item->transform(), 0.8f, 0.5f).Eased(Ease::OutBack);
  item->SetInteractiveTrue();
  if (item->IsDrink()) SayInstead("qm_hosp-8");
}

void FoodMashine::FoodItem_OnClick(Ref<FoodItem> item) {
  item->OnClick -= {this, &FoodMashine::FoodItem_OnClick};
  _animator->SetBool("Open", false);
  After(Seconds(2), {this, [this] { _isOpen = false; }});
}

void Cooler::OnPointerClick(PointerEvent&) {
  if (!isInteractive) return;
  TouchAnswers::Use();  // also while it fills a glass
  if (!_filling) _filling = StartRoutine(EnableGlass());
}

Routine Cooler::EnableGlass() {
  AudioController::PlaySound("Click");
  AudioController::PlaySoundWithDelay(*this, "Cooler", 0.5f);
  _glassOutLine->SetActive(true);
  _animator->SetBool("FillGlass", true);
  co_yield Seconds(2);
  _glassOutLine->SetActive(false);
  _animator->SetBool("FillGlass", false);
  const Ref<SceneObject> glass =
      PoolManager::GetObject("glass_set", _glassPos->position(), Vec3(0));
  if (glass) glass->Get<FoodItem>()->SetStartPos(_startPoint);
  co_yield Seconds(0.2f);
  SayInstead("qm_hosp-7");
}

}  // namespace Tavimor::HospitalHall
