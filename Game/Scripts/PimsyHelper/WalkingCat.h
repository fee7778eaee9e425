#pragma once

#include "audio/PlayingSound.h"

namespace Tavimor {

// A cat that walks with the sound of its steps: the animator's triggers Walk, WalkDish and Idle,
// and its number Rotation.
class WalkingCat : public Component {
  SCENE(WalkingCat, Component, _animator)

 protected:
  // One walk at a time; with something in its paws if `dish`. `arrived` is called at its end.
  void Walk(const Tween& way, int rotation, bool dish, PlayingSound steps, Action<> arrived);

 private:
  void Arrive();

  Ref<Animator> _animator;
  Tween _way;
  PlayingSound _steps;
  Action<> _arrived;
};

}  // namespace Tavimor
