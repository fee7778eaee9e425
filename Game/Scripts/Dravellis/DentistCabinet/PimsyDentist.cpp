#include "Game/Scripts/Dravellis/DentistCabinet/PimsyDentist.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "audio/AudioController.h"

namespace Tavimor::Dravellis::DentistCabinet {

void PimsyDentist::EnterScene() {
  _animator->SetFloat("Rotation", _rotation);
  WalkTo(*_sceneCenter, "Walk");
}

void PimsyDentist::ExitScene() { WalkTo(*_backgroundPoint, "WalkEmpty").OnDone(SwitchOff(*this)); }

Tween PimsyDentist::WalkTo(const Transform& place, const std::string& trigger) {
  const auto arrived = [this] {
    _walk.Stop();
    _animator->SetTrigger("Idle");
  };
  KillTweens(*_rootPimsy);
  if (!_walk) _walk = AudioController::PlaySound("PimsySteps").Loop(true);
  _animator->SetTrigger(trigger);
  return MoveTo(*_rootPimsy, place.position(), 2).Eased(Ease::Linear).OnDone({this, arrived});
}

}  // namespace Tavimor::Dravellis::DentistCabinet
