#include "engine/Launch.h"

#include "engine/device/Device.h"
#include "engine/scene/World.h"

namespace engine {

bool Launch(const std::string& scene) {
  Program::RunEntries(Program::Moment::BeforeFirstScene);
  if (!World::Get().OpenScene(scene)) return false;
  Program::RunEntries(Program::Moment::AfterFirstScene);
  return true;
}

}  // namespace engine
