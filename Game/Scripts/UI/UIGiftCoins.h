#pragma once

#include "Game/Scripts/SceneLock.h"
#include "engine/interface/Text.h"

namespace Tavimor::HospitalHall {

// Shows the gifts of coins one after another, and adds each to the bank once: at the latest when
// the scene is left or the program goes to the background.
class GiftPanel : public Component, public IPointerClick {
  SCENE(GiftPanel, Component, _animator, _coinText, _coinPanel, _globalSceneInteraction, ShowPanel)

 public:
  void ShowPanel(int coins);

 protected:
  virtual Routine Present(int coins) = 0;  // from its coming to its going
  virtual void Finished() = 0;
  // In half a second what shows them flies to the counter, and they are in the bank. Without a
  // counter it stays where it is.
  Routine Pay(int coins, Transform& shown);
  // Until the next tap; `_touched` tells whether that came in time.
  Wait WaitForTap(float atMost);

  Ref<Animator> _animator;
  Ref<Text> _coinText;
  Maybe<Transform> _coinPanel;  // the counter
  bool _touched = false;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnPointerClick(PointerEvent&) override { _touched = true; }
  Routine Show(int coins);

  Maybe<GlobalSceneInteractionController> _globalSceneInteraction;  // locked meanwhile
  bool _isActive = false;                                           // a gift is on screen
};

// The coins and their number. The child can close it; it closes by itself too. The template
// UI/CoinGift has all of it.
class UIGiftCoins : public GiftPanel {
  SCENE(UIGiftCoins, GiftPanel, _coins)

 public:
  static inline Event<> OnGiftDisabled;  // a gift has closed, and its coins are in the bank

 private:
  Routine Present(int coins) override;
  void Finished() override { OnGiftDisabled(); }

  Ref<Transform> _coins;
};

// A box: one tap opens it, the next sends its coins to the counter. Untouched it does both by
// itself, and if only the second tap doesn't come, the hand taps. The template UI/GiftBox.
class UIGift : public GiftPanel {
  SCENE(UIGift, GiftPanel, _giftRoot, _textRoot, _fadePanel, _hand)

 public:
  static inline Event<> OnGiftDisabled;

 private:
  Routine Present(int coins) override;
  void Finished() override { OnGiftDisabled(); }
  Routine TapByHand();

  Ref<Transform> _giftRoot, _textRoot;
  Ref<Transform> _hand;  // at scale 0
  Ref<SceneObject> _fadePanel;
};

}  // namespace Tavimor::HospitalHall
