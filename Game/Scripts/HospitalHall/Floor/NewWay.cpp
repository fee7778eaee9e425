#include "Game/Scripts/HospitalHall/Floor/NewWay.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/SceneLoader.h"

namespace Tavimor::HospitalHall {

void NewWay::OnStarted() {
  const std::string known = "Known" + EnumName(_to);
  if (JXT::SceneLoader::GetPreviousScene() == _to) Store::SetInt(known, 1);
  if (!Store::Has(known)) StartRoutine(Point());
}

Routine NewWay::Point() {
  constexpr float kPointing = 5, kAfterWhoWaits = 3, kLeftAlone = 10;  // seconds
  const auto getsTurn = [this] {
    return IsOpen() && (IsInView() || Attention::Untouched() >= kLeftAlone) &&
           Attention::Ask(kPointing, {this, [this] { _finger->Hide(); }}, kAfterWhoWaits);
  };
  co_yield Until(getsTurn);
  if (!IsInView()) {
    CameraContoller::s_instance->MoveTo(_finger->transform().position());
    co_yield Seconds(1);
  }
  if (Attention::IsWith(*this)) _finger->Show(FingerAnimation::Tap, -1);
}

bool NewWay::IsInView() const { return Extensions::IsVisible(_finger->transform()); }

bool NewWay::IsOpen() const {
  const auto thing = Get<TransitionMinigame>();
  const auto isComing = [](const auto& patient) {
    return patient->object().activeInScene() && patient->patientInputManager().isBusy;
  };
  return (!thing || thing->isInteractive) && Bank::GetCoinsEverEarned() >= _coins &&
         NeedController::lastTreatCharacter() == Character::None &&
         !Lift::s_instance->GetPatient() &&
         std::ranges::none_of(CharacterHolder::s_instance->All<Patient>(), isComing);
}

}  // namespace Tavimor::HospitalHall
