#include "Game/Scripts/Items/Item.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace Tavimor {

void Item::EnableAction(bool flag) {
  _isEnabled = flag;
  if (!flag) return;
  OnItemActivated();
  ScalingLoop();
}

void Item::Action() {
  _isScaling = false;
  if (!std::exchange(_hasGrown, false) && !_tweenScale) return;
  _tweenScale.Kill();
  ScalingToStartValue();
}

void Item::ScalingLoop() {
  if (!_isScaling) return;
  _tweenScale.Kill();
  _hasGrown = true;
  _tweenScale = Pulse(transform(), transform().localScale(), _scaleStrange, _duration);
}

Tween Item::ScalingToStartValue() { return ScaleTo(transform(), WithZ(_startScale), 0.2f); }

}  // namespace Tavimor
