#pragma once

#include "Game/Scripts/PimsyHelper/WalkingCat.h"

namespace Tavimor {

// The cat that walks in, to the right, with what the room needs next, and out again.
class PimsyGiver : public WalkingCat {
  SCENE(PimsyGiver, WalkingCat, _offsetMoving, rotation, _duration, _isTakeSmth, OnPimsyEndMoving,
        TakeSmth, Enter, Exit)

 public:
  Event<> OnPimsyEndMoving;  // it has walked in

  void TakeSmth(bool take) { _isTakeSmth = take; }
  void Enter();
  void Exit();

 protected:
  void OnEnabled() override { _startPoint = transform().position(); }

 private:
  void WalkTo(float x, int turn, Action<> arrived);

  float _offsetMoving = 1;
  int rotation = 0;          // on the way in
  float _duration = 1;       // of each way
  bool _isTakeSmth = false;  // it carries something
  Vec3 _startPoint{0};
};

}  // namespace Tavimor
