#include "Game/Scripts/PimsyHelper/WalkingCat.h"

namespace Tavimor {

void WalkingCat::Walk(const Tween& way, int rotation, bool dish, PlayingSound steps,
                      Action<> arrived) {
  _way.Kill();
  _steps.Stop();
  _steps = steps;
  _arrived = std::move(arrived);
  _way = way.Eased(Ease::Linear).OnDone({this, &WalkingCat::Arrive});
  _animator->ResetTrigger("Idle");
  _animator->ResetTrigger(dish ? "Walk" : "WalkDish");
  _animator->SetInt("Rotation", rotation);
  _animator->SetTrigger(dish ? "WalkDish" : "Walk");
}

void WalkingCat::Arrive() {
  _steps.Stop();
  _animator->ResetTrigger("Walk");
  _animator->ResetTrigger("WalkDish");
  _animator->SetTrigger("Idle");
  std::exchange(_arrived, nullptr)();
}

}  // namespace Tavimor
