#include "engine/scene/SceneObject.h"

#include "engine/scene/RectTransform.h"
#include "engine/scene/World.h"

namespace engine {

// --- Component ---

Transform& Component::transform() const { return _object->transform(); }
const std::string& Component::name() const { return _object->name(); }

std::string Component::Describe() const {
  const std::string type = ReadableTypeName(typeid(*this).name());
  return _object ? type + " on " + _object->Describe() : type;
}

void Component::SetEnabled(bool enabled) {
  if (enabled == _enabled) return;
  _enabled = enabled;
  if (!_object || !_created) return;
  if (enabled) {
    World::Get().Enable(*this);
  } else {
    World::Get().Disable(*this);
  }
}

void Component::StopHearing() {
  for (const auto& farewell : std::exchange(_farewells, {})) farewell();
}

void Component::SkipCall(Call call) { World::Get().SkipCall(*this, call); }

// --- SceneObject ---

SceneObject::SceneObject(std::string name, bool rect) : _name(std::move(name)) {
  std::unique_ptr<Transform> transform;
  if (rect) {
    transform = std::make_unique<RectTransform>();
  } else {
    transform = std::make_unique<Transform>();
  }
  _transform = transform.get();
  _transform->_object = this;
  _components.push_back(std::move(transform));
}

SceneObject::~SceneObject() {
  EndLife();
  for (const auto& component : _components) component->EndLife();
}

SceneObject& SceneObject::Make(std::string name, SceneObject* parent) {
  return World::Get().Adopt(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), false)),
                            parent);
}

SceneObject& SceneObject::MakeRect(std::string name, SceneObject* parent) {
  return World::Get().Adopt(std::unique_ptr<SceneObject>(new SceneObject(std::move(name), true)),
                            parent);
}

std::string SceneObject::Describe() const {
  return "'" + Path() + "'" + (_scene ? " in " + _scene->name() : "");
}

std::string SceneObject::Path() const { return _parent ? _parent->Path() + "/" + _name : _name; }

SceneObject& SceneObject::root() const {
  const SceneObject* at = this;
  while (at->_parent) at = at->_parent;
  return const_cast<SceneObject&>(*at);
}

void SceneObject::SetLayer(int layer) {
  _layer = layer;
  _transform->TellColliders();
}

std::vector<SceneObject*> SceneObject::children() const {
  std::vector<SceneObject*> all;
  all.reserve(_children.size());
  for (const auto& child : _children) all.push_back(child.get());
  return all;
}

std::vector<std::unique_ptr<SceneObject>>& SceneObject::Siblings() const {
  return _parent ? _parent->_children : _scene->_roots;
}

int SceneObject::siblingIndex() const {
  const auto& all = Siblings();
  const auto at =
      std::find_if(all.begin(), all.end(), [&](auto& each) { return each.get() == this; });
  return static_cast<int>(at - all.begin());
}

void SceneObject::SetSiblingIndex(int index) {
  auto& all = Siblings();
  ++World::Get()._treeVersion;
  const int from = siblingIndex();
  const int to = std::clamp(index, 0, static_cast<int>(all.size()) - 1);
  auto at = [&](int i) { return all.begin() + i; };
  if (from < to) std::rotate(at(from), at(from + 1), at(to + 1));
  if (from > to) std::rotate(at(to), at(from), at(from + 1));
}

Ref<SceneObject> SceneObject::Child(std::string_view path) const {
  const size_t slash = path.find('/');
  const std::string_view first = path.substr(0, slash);
  for (const auto& child : _children) {
    if (child->_destroyed || child->_name != first) continue;
    if (slash == std::string_view::npos) return child.get();
    if (auto found = child->Child(path.substr(slash + 1))) return found;
  }
  return nullptr;
}

bool SceneObject::beingRemoved() const { return _removing || (_parent && _parent->beingRemoved()); }

void SceneObject::SetActive(bool active) {
  if (active == _active || (active && beingRemoved())) return;
  _active = active;
  World::Get().ActiveChanged(*this);
}

Component& SceneObject::Add(std::unique_ptr<Component> component) {
  Component& added = *component;
  added._object = this;
  _components.push_back(std::move(component));
  if (_activeInScene) {
    World::Get().Create(added);
    World::Get().Enable(added);
  }
  return added;
}

std::vector<Component*> SceneObject::components() const {
  std::vector<Component*> all;
  for (const auto& component : _components) {
    if (!component->_destroyed) all.push_back(component.get());
  }
  return all;
}

void SceneObject::MoveTo(SceneObject* parent, Scene& scene) {
  auto& from = Siblings();
  const auto at = from.begin() + siblingIndex();
  std::unique_ptr<SceneObject> self = std::move(*at);
  from.erase(at);
  World::Get().Adopt(std::move(self), parent, &scene);
}

void SceneObject::KeepForever() {
  Scene& kept = World::Get()._kept;
  if ((_scene != &kept || _parent) && !beingRemoved()) MoveTo(nullptr, kept);
}

void SceneObject::SetScene(Scene& scene) {
  _scene = &scene;
  for (const auto& child : _children) child->SetScene(scene);
}

}  // namespace engine
