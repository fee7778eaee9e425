#pragma once

#include "engine/device/Clients.h"

// Where the store's prices are in roubles, an advert can pay for what coins are short for.
struct CurrencyChecker {
  static constexpr const char* _RUBCurrencyCode = "RUB";

  // False as long as the store has told no prices.
  static bool IsRussianUser() {
    return Clients::Get<engine::AppStore>().Currency() == _RUBCurrencyCode;
  }
};
