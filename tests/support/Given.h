#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// Adds a component as scene data would: Given<MoveNode>(door, {{"axis", "Y"}, {"value", {0, 2,
// 0}}}).
template <class T>
T& Given(SceneObject& object, const Json& members = Json::object()) {
  const bool active = object.active();
  object.SetActive(false);
  T& component = object.Add<T>();
  for (const auto& [name, value] : members.items()) {
    const SceneField* field = component.type().FindField(name);
    if (!field) throw std::invalid_argument("no member " + name);
    field->Read(component, SceneValue(value, &component, name, "test"));
  }
  object.SetActive(active);
  return component;
}

}  // namespace engine
