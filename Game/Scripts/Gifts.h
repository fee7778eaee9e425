#pragma once

namespace Tavimor {

// Gives the player coins: the scene's gift panel shows them and adds them to the bank.
class CoinGift {
 public:
  static void MakeGift(int coins) { OnMakeGift(coins); }  // lost where there is no panel
  static inline Event<int> OnMakeGift;
  static constexpr const char* kName = "Gift";  // under which the bank owes its coins
};

// Ends a room that thanks the child with coins: the gift, then the final panel.
class SwitchSceneAfterGift : public Component {
  SCENE(SwitchSceneAfterGift, Component, _canvasCoins, ShowGift, SwitchScene)

 public:
  static inline Event<> SwitchSceneWithGift;  // raised by the room when it is done
  // Raised with its last step if something else comes before the gift: the coins are the child's
  // from then on, also if it leaves at once.
  static inline Event<> Earned;
  static inline Event<> GivenUp;  // the child plays it anew instead

  void ShowGift();
  void SwitchScene();

 protected:
  void OnEnabled() override;
  void OnDisabled() override;

 private:
  int ForgetEarned();  // so much of it is in the bank already

  Ref<SceneObject> _canvasCoins;  // holds the gift panel; inactive until the gift
  int _earned = 0;                // coins, until the gift
};

}  // namespace Tavimor
