#include "Game/Scripts/Bank.h"

#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace Tavimor {
namespace {

// A sum that no longer fits stays at the largest number.
int Sum(int a, int b) {
  return static_cast<int>(std::min<int64_t>(int64_t{a} + b, std::numeric_limits<int>::max()));
}

const Program::RunOnLoad kPayInTime(Program::Moment::AfterFirstScene, 0, "Bank", [] {
  Program::Paused() += &Bank::PayAll;
  Program::Leaving() += &Bank::PayAll;
});

}  // namespace

int Bank::GetCoins() { return std::max(0, Store::GetInt(_playerPrefabsKey)); }
int Bank::GetCoinsEverEarned() { return Store::GetInt(_playerGeneralPrefabsKey); }

void Bank::AddCoins(int coins) {
  if (coins < 0) return;
  Store::SetInt(_playerPrefabsKey, Sum(GetCoins(), coins));
  const int general = Sum(Store::GetInt(_playerGeneralPrefabsKey), coins);
  Store::SetInt(_playerGeneralPrefabsKey, general);
  JXT::NextFrameCall::SavePrefs();
  Log(general);
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::Custom, std::to_string(general));
  CoinsAmountChanged();
}

bool Bank::SpendCoins(int coins) {
  const int balance = GetCoins();
  if (coins < 0 || coins > balance) return false;
  Store::SetInt(_playerPrefabsKey, balance - coins);
  JXT::NextFrameCall::SavePrefs();
  CoinsAmountChanged();
  return true;
}

void Bank::Pay(const std::string& name, int atMost) {
  const int coins = std::min(_owed[name], atMost);
  if (coins <= 0) return;
  _owed[name] -= coins;
  AddCoins(coins);
}

void Bank::PayAll() {
  for (const auto& [name, coins] : _owed) Pay(name);
}

int Bank::TakeOut(const std::string& name) { return std::exchange(_owed[name], 0); }

void UICions::OnEnabled() {
  Hear(Bank::CoinsAmountChanged, {this, &UICions::ChangeValue});
  _text = Get<Text>();
  ChangeValue();
}

void UICions::ChangeValue() { _text->SetText(std::to_string(Bank::GetCoins())); }

}  // namespace Tavimor
