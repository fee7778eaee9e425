#pragma once

namespace Tavimor {

// One step of a treatment: open the box, take the cotton, dab the wound. While it is its turn it
// pulses, until the child first uses it. Rooms derive their steps from it.
class Item : public Component {
  SCENE(Item, Component, _scaleStrange, _isScaling, _duration, OnEnableNextItem, OnItemActivated,
        EnableAction, Action, ItemEndedWork)

 public:
  Event<> OnItemActivated;   // it is its turn now
  Event<> OnEnableNextItem;  // its work is done

  virtual void EnableAction(bool flag);  // whether it is its turn; told by the ItemController
  virtual void Action();                 // the child has used it
  void ItemEndedWork() { OnEnableNextItem(); }

 protected:
  void OnStarted() override { _startScale = transform().localScale(); }
  void ScalingLoop();
  Tween ScalingToStartValue();

  bool _isEnabled = false;     // it is its turn
  float _scaleStrange = 0.2f;  // by how much the pulse grows
  float _duration = 1;         // of one leg of it
  bool _isScaling = true;      // it may pulse
  Vec3 _startScale{1};
  Tween _tweenScale;

 private:
  bool _hasGrown = false;  // by a pulse, which may have been ended from outside
};

}  // namespace Tavimor
