#include "Game/Scripts/InflateAmbulanceTires/Pump.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Scenes.h"
#include "audio/AudioController.h"

namespace Tavimor::InflateAmbulanceTires {

void Pump::OnStarted() {
  Get<Animator>()->SetEnabled(false);
  // A wide screen would show a cheek and a hand beside the wheel while that is near.
  constexpr float kUsual = 8.9f, kAside = 0.23f;  // half of a 16:9 view; for each unit more
  const float more = Camera::Main()->view().size().x / 2 - kUsual;
  _pimsy->transform().Move({kAside * std::max(0.0f, more), 0, 0});
}

void Pump::ActivatePump(Ref<ServiceableWheel> wheel) {
  _serviceableWheel = wheel;
  MoveTo(transform(), _pointOnScreen->position(), 2).OnDone({this, &Pump::Connect});
}

void Pump::Connect() {
  Get<Animator>()->SetEnabled(true);
  Get<Animator>()->SetTrigger("Connect");
  _serviceableWheel->ConnectPump();
  AudioController::PlaySound("ConnectPump");
  SayInstead("wheel-pump");
  _canPumping = true;
  StartPrompt(*_spring, Get<ParametersPrompt>());
}

void Pump::OnPointerClick(PointerEvent&) {
  if (_stroke.running()) TouchAnswers::Use();  // it hasn't come up yet
  if (!std::exchange(_canPumping, false)) return;
  StopShowPrompt();
  if (_needClickOnPump < 0) return Leave();
  _stroke = StartRoutine(Pumping());
}

Routine Pump::Pumping() {
  _pimsy->SetTrigger("pumping");
  Get<Animator>()->SetTrigger("pumping");
  _serviceableWheel->WheelAnimator().SetTrigger("pumping");
  AudioController::PlaySound("PupmSound");
  StartPrompt(*_spring, Get<ParametersPrompt>());
  co_yield RealSeconds(_delayClick);
  _canPumping = true;
  --_needClickOnPump;
}

void Pump::Leave() {
  WheelPumped();
  const auto rejoice = [this] { _pimsy->SetTrigger("joi"); };
  rejoice();
  After(Seconds(3), {this, rejoice});  // as the ambulance drives past
  MoveTo(transform(), _startPoint->position(), 2).OnDone(SwitchOff(*this));
}

Routine Ambulancecar::StartMove() {
  SwitchSceneAfterGift::Earned();
  StartEngine();
  _animator->SetTrigger("StartMove");
  AudioController::PlaySound("AmbulanceCarIdle");
  constexpr float kRolledUp = 0.1f;
  ScaleYTo(*_gate, kRolledUp, 1);
  co_yield Seconds(1);
  const Vec3 street = _pointInStreet->position();
  MoveTo(transform(), street, 1.8f);
  ScaleTo(transform(), _pointInStreet->localScale(), 1.8f);
  co_yield Seconds(2);

  SortingGroup& layer = *Get<SortingGroup>();
  layer.SetSorting("Background");
  layer.SetOrder(-1);  // behind the wall
  const float away = _pointOutScreen->position().x;
  co_yield MoveXTo(transform(), away, 2);
  AudioController::PlaySound("AmbulanceRide");
  SceneSwitcher::NextScene = Scenes::GeneralAmbulance;
  SwitchSceneAfterGift::SwitchSceneWithGift();

  // Once round the house, and it stops before the gate, beside the coins.
  transform().SetPosition({-away, street.y, street.z});
  co_yield MoveXTo(transform(), street.x, 2).Eased(Ease::OutQuad);
  JumpTo(transform(), street, 0.3f, 2, 0.8f);
}

}  // namespace Tavimor::InflateAmbulanceTires
