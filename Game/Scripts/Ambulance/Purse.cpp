#include "Game/Scripts/Ambulance/Purse.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "audio/AudioController.h"

namespace Tavimor::AmbulanceGeneral {

Routine Purse::Pay(Vec3 place) { co_yield Fly(_coin->transform().position(), place); }

void Purse::Earn(int coins, Vec3 from) {
  Bank::AddCoins(coins);  // at once: the child may leave before they have arrived
  StartRoutine(ShowEarned(from));
}

Routine Purse::ShowEarned(Vec3 from) {
  co_yield Seconds(0.7f);  // until the scene is seen
  AudioController::PlaySound("AddCoins");
  co_yield Fly(from, _coin->transform().position());
  Bounce(transform(), 1.12f, 0.15f);
}

Routine Purse::Fly(Vec3 from, Vec3 to) {
  constexpr int kCoins = 5;
  constexpr float kGap = 0.09f, kFlight = 0.7f;  // seconds
  for (int i = 0; i < kCoins; ++i) {
    SceneObject& coin = Copy(*_coin, _coin->parent());
    coin.transform().SetPosition(from);
    JumpTo(coin.transform(), to, 1.2f, 1, kFlight);
    coin.SetActive(true);
    Destroy(coin, kFlight);
    co_yield Seconds(kGap);
  }
  co_yield Seconds(kFlight - kGap);
}

}  // namespace Tavimor::AmbulanceGeneral
