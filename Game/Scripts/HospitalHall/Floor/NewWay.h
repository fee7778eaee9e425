#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/GameEnums.h"

namespace Tavimor::HospitalHall {

// Shows a way out of the hall that the child has never gone, once it has earned its first coins.
// The hand comes once a visit, after that of those who wait. Where the way isn't in view, the hall
// goes there, but only if the child has touched nothing for a while.
class NewWay : public Component {
  SCENE(NewWay, Component, _finger, _to, _coins)

 private:
  void OnStarted() override;
  Routine Point();
  bool IsOpen() const;
  bool IsInView() const;

  Ref<Finger> _finger;
  Scenes _to{};
  int _coins = 0;  // ever earned
};

}  // namespace Tavimor::HospitalHall
