#pragma once

#include "engine/Engine.h"

namespace Tavimor::Ambulance {

// The place around the patient. While the camera comes near it grows less than the patient does, as
// it does for a child that steps closer: so the sea, the shops or the houses stay in view beside
// the board.
class Surroundings : public Component {
  SCENE(Surroundings, Component, _patient, _land)

 protected:
  void OnLateFrame() override;

 private:
  Ref<Transform> _patient;            // the ground below it stays there
  std::vector<Ref<Transform>> _land;  // each at 0, 0
};

}  // namespace Tavimor::Ambulance
