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

  // What the child has earned is owed to it, under a name, until it sees the coins. All of them are
  // paid sooner if the program is put away or left, as it may end there.
  static void Owe(const std::string& name, int coins) { _owed[name] += coins; }
  static void Pay(const std::string& name, int atMost = std::numeric_limits<int>::max());
  static void PayAll();
  static int TakeOut(const std::string& name);  // so much was still owed, and is no longer

 private:
  static inline std::map<std::string, int> _owed;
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
