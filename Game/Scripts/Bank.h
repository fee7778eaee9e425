#pragma once

#include "engine/interface/Text.h"

namespace Tavimor {

// The player's coins.
class Bank {
 public:
  static int GetCoins();
  static int GetCoinsEverEarned();
  static void AddCoins(int coins);
  static bool SpendCoins(int coins);  // false, and nothing is spent, if there are too few
  static inline Event<> CoinsAmountChanged;

 private:
  static constexpr const char* _playerPrefabsKey = "Coins";
  static constexpr const char* _playerGeneralPrefabsKey = "GeneralCoins";
};

// Writes the balance into the text on its object.
class UICions : public Component {
  SCENE(UICions, Component, ChangeValue)

 public:
  void ChangeValue();

 protected:
  void OnEnabled() override;

 private:
  Ref<Text> _text;
};

// Coins by hand, for the buttons of a developers' panel. No room uses it yet.
class DevelopmentCoinsController : public Component {
  SCENE(DevelopmentCoinsController, Component, Add100, Spend100, Reset)

 public:
  void Add100() { Bank::AddCoins(100); }
  void Spend100() { Bank::SpendCoins(100); }
  void Reset() { Bank::SpendCoins(Bank::GetCoins()); }
};

}  // namespace Tavimor
