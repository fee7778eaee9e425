#pragma once

#include "engine/drawing/Effects.h"

namespace Tavimor {

// An instrument whose work is done: told to Rejoice, it leaps three times among stars.
class Rejoicing : public Component {
  SCENE(Rejoicing, Component, _stars, _height, Rejoice)

 public:
  void Rejoice() { StartRoutine(Leap()); }

 private:
  void OnCreated() override { _rest = transform().localScale(); }
  Routine Leap();

  Maybe<Particles> _stars;
  float _height = 0.5f;
  Vec3 _rest{1};
};

}  // namespace Tavimor
