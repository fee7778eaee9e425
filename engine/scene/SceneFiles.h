#pragma once

#include <optional>
#include <string>
#include <string_view>

#include "engine/scene/Scene.h"

namespace engine {

// Scene files and templates are JSON that people write by hand; the README beside the scenes tells
// how. Here they become objects.
namespace SceneFiles {
// The scene's topmost objects go to the scene that is being made. False for an unreadable file.
bool Build(std::string_view scene);
// `top` is the template's topmost object from before its fields are read, which may ask for it.
void BuildTemplate(std::string_view path, Ref<SceneObject>& top);
bool Exists(std::string_view scene);
// Reads the scene for the next Build of it, before anything is left for it. False if that fails.
bool Prepare(std::string_view scene);
}  // namespace SceneFiles

}  // namespace engine
