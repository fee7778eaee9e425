#include "Game/Scripts/HospitalHall/Door/WayHome.h"

#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneSwitcher.h"

namespace Tavimor::HospitalHall {

void WayHome::OnEnabled() {
  Scenes& target = Get<JXT::SceneManagement::GoToSceneButton>()->target;
  if (target == Scenes::None) {
    target = DoorsHospitalHallSelector::GetFloorOf(JXT::SceneLoader::GetCurrentScene());
  }
  if (target == Scenes::None) target = FindInScenes<SceneSwitcher>()->nextScene();
}

}  // namespace Tavimor::HospitalHall
