#pragma once

#include "engine/Engine.h"

namespace Tavimor::Ambulance::Beach {

// Takes the dolphin one leap further, and from the left end of the sea back to its start.
class DolphinMover : public Component {
  SCENE(DolphinMover, Component, _startPosition, _finalPosition, _stepMove, Move)

 public:
  void Move() {
    transform().Move({_stepMove, 0, 0});
    if (transform().position().x <= _finalPosition->position().x) {
      transform().SetPosition(_startPosition->position());
    }
  }

 private:
  Ref<Transform> _startPosition, _finalPosition;
  float _stepMove = 5;  // to the right
};

}  // namespace Tavimor::Ambulance::Beach
