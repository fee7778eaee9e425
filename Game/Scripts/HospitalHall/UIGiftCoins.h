#pragma once

namespace Tavimor::HospitalHall {

// Shows a gift of coins and adds them to the bank. The child can close it; it closes by itself too.
// The template UI/CoinGift has all of it.
class UIGiftCoins : public Component, public IPointerClick {
  SCENE(UIGiftCoins, Component, _animator, _coinText, ShowPanel)

 public:
  static inline Event<> OnGiftDisabled;  // a gift has closed, and its coins are in the bank
  void ShowPanel(int coins);             // after the gift that is still on screen

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPointerClick(PointerEvent&) override { _touched = true; }

 private:
  Routine Show(int coins);
  void Pay(int coins);

  Ref<Animator> _animator;
  Ref<Text> _coinText;
  bool _isActive = false;  // a gift is on screen
  bool _touched = false;
  int _owed = 0;  // coins of all gifts that are not in the bank yet
};

}  // namespace Tavimor::HospitalHall
