#include "Game/Scripts/HospitalHall/Floor/NewWay.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/NeedController.h"

namespace Tavimor::HospitalHall {

void NewWay::OnStarted() {
  const std::string known = "Known" + EnumName(_to);
  if (TVHelper::GetPrevScene() == _to) Store::SetInt(known, 1);
  if (!Store::Has(known)) StartRoutine(Point());
}

Routine NewWay::Point() {
  constexpr int kTimes = 3;
  for (int time = 0; time < kTimes; ++time) {
    co_yield Seconds(1);
    co_yield Until([this] { return IsOpen() && Bank::GetCoinsEverEarned() >= _coins; });
    s_pointing = this;
    if (!Extensions::IsVisible(_finger->transform())) {
      CameraContoller::s_instance->MoveTo(_finger->transform().position());
      co_yield Seconds(1);
    }
    _finger->ShowThenHide(FingerAnimation::Tap, 4);
    for (int second = 0; second < 5; ++second) {
      co_yield Seconds(1);
      if (TransitionMinigameButton::isPointedAt()) _finger->Hide();
    }
  }
  s_pointing = nullptr;
}

bool NewWay::IsOpen() const {
  const auto thing = Get<TransitionMinigame>();
  const bool isMute = thing && !thing->isInteractive;
  const bool othersPoint = (isPointing() && s_pointing != this) || TVHelper::isPointing() ||
                           TransitionMinigameButton::isPointedAt();
  return !isMute && !othersPoint && Fingers::Count() == 0 && !Departure::underWay() &&
         !CharacterBottomPanel::isShow() &&
         !GlobalSceneInteractionController::isGlobalLockInteractive() &&
         NeedController::lastTreatCharacter() == Character::None;
}

}  // namespace Tavimor::HospitalHall
