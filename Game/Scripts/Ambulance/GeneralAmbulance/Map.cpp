#include "Game/Scripts/Ambulance/GeneralAmbulance/Map.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/SceneLoader.h"

namespace Tavimor::AmbulanceGeneral {

void MiniGameButton::OnPointerDown(PointerEvent&) {
  if (std::exchange(_isDown, true)) return;
  AudioController::PlaySound("Click");
  _button->PopUp();
  After(Seconds(3), {this, [this] { _isDown = false; }});
}

void CameraMovement::OnFrame() {
  Vec3 place = transform().position();
  if (Fingers::Count() > 0) {
    const float finger = Get<Camera>()->ScreenToWorld(Fingers::Position()).x;
    if (Fingers::Phase() == FingerPhase::Began) _startPosition = finger;
    _tragetPosition =
        std::clamp(place.x - (finger - _startPosition), _leftBorderTransform->position().x,
                   _rightBorderTransform->position().x);
  }
  place.x = std::lerp(place.x, _tragetPosition, std::clamp(_speed * Time::Delta(), 0.0f, 1.0f));
  transform().SetPosition(place);
}

void MapGuide::OnEnabled() {
  Hear(ShopController::BuyConfirmed,
       {this, [this](SceneProduct place) { StartRoutine(Open(place)); }});
}

Routine MapGuide::Begin() {
  co_yield NextFrame();  // the places have read what is stored of them
  const BuyButton* best = nullptr;
  for (const auto& place : FindAllInScenes<BuyButton>()) {
    const auto rank = [](const BuyButton& each) {
      return each.Product().IsBought() ? 0 : each.Product().Price();
    };
    if (!place->Product().IsBought() && !place->IsWithinReach()) continue;
    if (!best || rank(*place) < rank(*best)) best = place.get();
  }
  if (best) PointAt(*best);
}

Routine MapGuide::Open(SceneProduct place) {
  constexpr int kCoins = 5;
  constexpr float kGap = 0.09f, kFlight = 0.7f;  // seconds
  const auto places = FindAllInScenes<BuyButton>();
  const auto opened = std::ranges::find_if(
      places, [&](auto& each) { return each->Product().SceneProduct() == place; });
  StopShowPrompt();
  for (int i = 0; i < kCoins; ++i) {
    SceneObject& coin = Copy(*_coin, _coin->parent());
    JumpTo(coin.transform(), (*opened)->transform().position(), 1.2f, 1, kFlight);
    coin.SetActive(true);
    Destroy(coin, kFlight);
    co_yield Seconds(kGap);
  }
  co_yield Seconds(kFlight - kGap);
  AudioController::PlaySound("Tadam");
  Bounce((*opened)->transform(), 1.1f, 0.2f);
  PointAt(**opened);
  co_yield Seconds(1.2f);
  if (!JXT::SceneLoader::IsLoadingLevel()) SayInstead("map-opened");
}

void MapGuide::PointAt(const BuyButton& place) {
  StartShowPrompt(Get<ParametersPrompt>(), place.transform(), place.transform().position());
}

}  // namespace Tavimor::AmbulanceGeneral
