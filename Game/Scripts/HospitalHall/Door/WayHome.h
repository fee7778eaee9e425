#pragma once

#include "Game/Scripts/Navigation.h"

namespace Tavimor::HospitalHall {

// Tells the button beside it, the house in the pause panel, where a room belongs: to the floor on
// which its door stands, or else where it leads at its end. A scene that names a target is obeyed.
class WayHome : public Component {
  SCENE(WayHome, Component)

 private:
  void OnEnabled() override;
};

}  // namespace Tavimor::HospitalHall
