#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/GameEnums.h"

namespace Tavimor::HospitalHall {

// Shows a way out of the hall that the child has never gone, once it has earned its first coins.
// The hand comes when the hall has come to rest; unheeded it gives way to those who wait, until the
// next visit.
class NewWay : public Component {
  SCENE(NewWay, Component, _finger, _to, _coins)

 public:
  static bool isPointing() { return s_pointing.operator bool(); }

 private:
  void OnStarted() override;
  Routine Point();
  bool IsOpen() const;

  static inline Ref<NewWay> s_pointing;  // one at a time

  Ref<Finger> _finger;
  Scenes _to = Scenes::None;
  int _coins = 0;  // ever earned
};

}  // namespace Tavimor::HospitalHall
