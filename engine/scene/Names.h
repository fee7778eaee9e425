#pragma once

#include <functional>
#include <string_view>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

// Marks a figure, which keeps the names of its parts to itself: from outside, "Mouth" is never one
// of them. "Cat/Mouth" is, however deep in the cat it lies.
class OwnNames : public Component {
  SCENE(OwnNames, Component)
};
// A search asks each object for them, so this has to be quicker than for any other class.
template <>
Ref<OwnNames> SceneObject::Get() const;

// The nearest object of a name or path, among these and below them. Those that `fits` refuses are
// passed over.
SceneObject* FindNamed(const std::vector<SceneObject*>& among, std::string_view path,
                       Inactive inactive = Inactive::Include,
                       const std::function<bool(SceneObject&)>& fits = nullptr);

}  // namespace engine
