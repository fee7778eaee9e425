#include "Game/Scripts/Ambulance/GeneralAmbulance/Map.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/TaskLine.h"

namespace Tavimor::AmbulanceGeneral {

void MiniGameButton::OnPointerDown(PointerEvent&) {
  if (std::exchange(_isDown, true)) return;
  AudioController::PlaySound("Click");
  _button->PopUp();
  After(Seconds(3), {this, [this] { _isDown = false; }});
}

void CameraMovement::OnEnabled() { Hear(Fingers::Swiped(), &TouchAnswers::Use); }

void CameraMovement::OnStarted() {
  _wider = Wider();
  _tragetPosition = RightEnd();
}

void CameraMovement::OnFrame() {
  const float wider = Wider();
  if (std::exchange(_wider, wider) != wider) GlideToTheEndNear(_tragetPosition);
  Vec3 place = transform().position();
  if (Fingers::Count() > 0) {
    const float finger = Get<Camera>()->ScreenToWorld(Fingers::Position()).x;
    if (_isSent || Fingers::Phase() == FingerPhase::Began) _startPosition = finger;
    _isSent = _isSent && Fingers::IsSecondPress();
    if (!_isSent) {
      _tragetPosition = std::clamp(place.x - (finger - _startPosition), LeftEnd(), RightEnd());
    }
  }
  place.x = std::lerp(place.x, _tragetPosition, std::clamp(_speed * Time::Delta(), 0.0f, 1.0f));
  transform().SetPosition(place);
}

void CameraMovement::GlideToTheEndNear(float x) {
  _tragetPosition = x - LeftEnd() < RightEnd() - x ? LeftEnd() : RightEnd();
  _isSent = true;
  Fingers::ExpectSecondPress();
}

float CameraMovement::Wider() const {
  constexpr float kPurse = -1.6f, kLand = 2.8f;  // then a place lies below it, or the land ends
  const Camera& camera = *Get<Camera>();
  return std::clamp(camera.size() * (camera.aspect() - 16 / 9.0f), kPurse, kLand);
}

// --- Signpost ---

void Signpost::OnFrame() {
  constexpr float kBesideTheEnd = 3;
  const bool leadsOn = std::abs(_map->Target() - _end->position().x) > kBesideTheEnd;
  if (std::exchange(_isUp, leadsOn) == leadsOn) return;
  KillTweens(transform());
  ScaleTo(transform(), leadsOn ? 1 : 0, 0.35f).Eased(leadsOn ? Ease::OutBack : Ease::InQuad);
}

void Signpost::OnPointerClick(PointerEvent&) {
  AudioController::PlaySound("Button - Click");
  _map->GlideToTheEndNear(_end->position().x);
}

// --- MapGuide ---

void MapGuide::OnEnabled() {
  Hear(ShopController::BuyConfirmed,
       {this, [this](SceneProduct place) { StartRoutine(Open(place)); }});
  Hear(ShopController::TooDear, {this, [this](SceneProduct) {
                                   _leading.Stop();
                                   _leading = StartRoutine(Answer());
                                 }});
}

// The hand comes at once, then as often as always.
Routine MapGuide::Answer() {
  constexpr float kHandHasGone = 3;  // seconds
  Lead(NextPlace(), _atOnce);
  co_yield Seconds(kHandHasGone);
  Lead(NextPlace(), Get<ParametersPrompt>());
}

Routine MapGuide::Welcome() {
  constexpr float kWait = 1.5f;  // seconds
  co_yield RealSeconds(kWait);
  co_yield Until([] { return Attention::IsQuiet(0); });
  const auto place = NextPlace();
  if (!place) {
    const auto places = BuyButton::All();
    if (places.empty()) co_return;
    const auto price = [](const auto& each) { return each->Product().Price(); };
    co_return ShopController::AskForMoreCoins(
        (*std::ranges::min_element(places, {}, price))->Product());
  }
  Lead(place, Get<ParametersPrompt>());
  if (Attention::Untouched() >= kWait && !Extensions::IsVisible(*_goal)) BringIntoView();
  co_yield Until([this] { return Extensions::IsVisible(*_goal) && Attention::IsQuiet(0); });
  SayInstead(_voice);
}

Ref<BuyButton> MapGuide::NextPlace() const {
  auto places = BuyButton::All();
  std::erase_if(places, [](const auto& place) {
    return !place->IsAwaited() && (place->Product().IsBought() || !place->IsWithinReach());
  });
  const auto price = [](const auto& place) {
    return place->IsAwaited() ? 0 : place->Product().Price();
  };
  return places.empty() ? nullptr : *std::ranges::min_element(places, {}, price);
}

Routine MapGuide::Open(SceneProduct place) {
  constexpr int kCoins = 5;
  constexpr float kGap = 0.09f, kFlight = 0.7f;  // seconds
  _goal = nullptr;
  _leading.Stop();
  StopShowPrompt();
  const auto places = BuyButton::All();
  const auto opened = std::ranges::find_if(
      places, [&](auto& each) { return each->Product().SceneProduct() == place; });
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
  Lead(*opened, Get<ParametersPrompt>());
  co_yield Seconds(1.2f);
  co_yield Until([] { return Attention::IsQuiet(0); });
  SayInstead(_voice);
}

void MapGuide::Lead(Ref<BuyButton> place, Ref<ParametersPrompt> how) {
  _goal = place ? &place->transform() : _hospital.get();
  _open = place && place->IsAwaited() ? place : nullptr;
  _voice = "map-choose";
  if (!place) _voice = "map-coins";
  if (_open) _voice = "map-opened";
  _how = how;
  _shown = nullptr;
}

void MapGuide::OnFrame() {
  constexpr float kLeftAlone = 8;  // seconds
  if (!_goal) return;
  if (_open && !_open->IsAwaited()) Lead(NextPlace(), _how);  // its time is up
  if (Extensions::IsVisible(*_goal)) {
    TaskLine::Expect(_voice);
    return PointAt(_goal);
  }
  TaskLine::Withdraw(_voice);
  const bool isToTheLeft = _goal->position().x < Camera::Main()->transform().position().x;
  PointAt(isToTheLeft ? _toTheLeft : _toTheRight);
  if (Attention::Untouched() >= kLeftAlone) BringIntoView();
}

void MapGuide::BringIntoView() {
  Camera::Main()->Get<CameraMovement>()->GlideToTheEndNear(_goal->position().x);
}

void MapGuide::PointAt(Ref<Transform> thing) {
  if (std::exchange(_shown, thing) == thing) return;
  StartShowPrompt(_how, thing, thing->position());
}

}  // namespace Tavimor::AmbulanceGeneral
