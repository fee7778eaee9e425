#include "core/Runtime/Utils/ObsoletedPrefabComponent.h"

namespace JXT::Utility {

void ObsoletedPrefabComponent::OnStarted() {
  LogError("Game object ", object().name(), " on scene ", Scene::Active().name(),
           " are obsoleted: ", comment);
  object().SetActive(false);
}

}  // namespace JXT::Utility
