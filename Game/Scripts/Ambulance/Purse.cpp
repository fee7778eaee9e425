#include "Game/Scripts/Ambulance/Purse.h"

namespace Tavimor::AmbulanceGeneral {

Routine Purse::Pay(Vec3 place) {
  constexpr int kCoins = 5;
  constexpr float kGap = 0.09f, kFlight = 0.7f;  // seconds
  for (int i = 0; i < kCoins; ++i) {
    SceneObject& coin = Copy(*_coin, _coin->parent());
    JumpTo(coin.transform(), place, 1.2f, 1, kFlight);
    coin.SetActive(true);
    Destroy(coin, kFlight);
    co_yield Seconds(kGap);
  }
  co_yield Seconds(kFlight - kGap);
}

}  // namespace Tavimor::AmbulanceGeneral
