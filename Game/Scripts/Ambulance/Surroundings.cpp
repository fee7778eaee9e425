#include "Game/Scripts/Ambulance/Surroundings.h"

#include "Game/Scripts/Ambulance/AmbulanceProblemSceneControllerBase.h"

namespace Tavimor::Ambulance {

void Surroundings::OnLateFrame() {
  constexpr float kSmall = 0.4f;    // its size during the steps
  constexpr float kFarView = 4.1f;  // the camera's, from which on it has its own
  constexpr float kNearView = AmbulanceProblemSceneControllerBase::kStepsView;
  const float near = (kFarView - Camera::Main()->size()) / (kFarView - kNearView);
  const float size = std::lerp(1.0f, kSmall, std::clamp(near, 0.0f, 1.0f));
  const Vec2 fixed = _patient->position();
  for (const auto& land : _land) {
    land->SetLocalScale({size, size, 1});
    land->SetPosition(fixed * (1 - size));
  }
}

}  // namespace Tavimor::Ambulance
