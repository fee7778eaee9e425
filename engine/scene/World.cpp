#include "engine/scene/World.h"

#include "engine/base/Time.h"
#include "engine/base/Trace.h"
#include "engine/scene/Names.h"
#include "engine/scene/RectTransform.h"
#include "engine/scene/SceneFiles.h"
#include "engine/scene/Stages.h"

namespace engine {
namespace {

template <class T>
void SortByStartOrder(std::vector<T>& components, int (*order)(const T&)) {
  std::stable_sort(components.begin(), components.end(),
                   [&](const T& a, const T& b) { return order(a) < order(b); });
}

// The object, and then what is below it.
void AddTree(SceneObject& object, std::vector<SceneObject*>& tree) {
  tree.push_back(&object);
  for (SceneObject* child : object.children()) AddTree(*child, tree);
}

}  // namespace

World& World::Get() {
  static World* world = new World;  // never destroyed: objects may still be used while it quits
  return *world;
}

World::World() {
  _kept._kept = _kept._live = true;
  _active = _scenes.emplace_back(std::make_unique<Scene>("")).get();
  _active->_live = true;
}

void World::Frame(float seconds) {
  Time::Advance(seconds);
  ChangeScenes();
  RunStarts();
  stages::PointerEvents();

  for (_physicsTime += Time::Delta(); _physicsTime >= Time::kPhysicsStep;
       _physicsTime -= Time::kPhysicsStep) {
    RunStarts();
    CallAll(Call::PhysicsStep, &Component::OnPhysicsStep, "OnPhysicsStep");
    stages::MoveBodies();
    stages::PhysicsRoutines();
  }

  RunStarts();
  stages::QueuedCalls();
  CallAll(Call::Frame, &Component::OnFrame, "OnFrame");

  stages::Routines();
  RunStarts();
  stages::Tweens();
  RunStarts();
  CallAll(Call::Animate, &Component::OnAnimate, "OnAnimate");
  stages::Sounds();

  RunStarts();
  // At 60 pictures a second every sixth has no physics step: what flies would stand still in it.
  // What follows a body in OnLateFrame sees it where it is drawn.
  stages::LeadBodies(static_cast<float>(_physicsTime));
  CallAll(Call::LateFrame, &Component::OnLateFrame, "OnLateFrame");
  stages::LateTweens();
  stages::Draw();
  stages::LeadBodies(0);

  stages::LastRoutines();
  RemoveDestroyed();
}

// --- Objects and components change their state ---

SceneObject& World::Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent, Scene* scene) {
  SceneObject& adopted = *object;
  ++_treeVersion;
  if (!scene) scene = parent ? parent->_scene : _making ? _making : _active;
  adopted._parent = parent;
  adopted.SetScene(*scene);
  (parent ? parent->_children : scene->_roots).push_back(std::move(object));
  adopted.transform().Changed();
  ActiveChanged(adopted);
  return adopted;
}

void World::ActiveChanged(SceneObject& object) {
  const bool above = object._parent ? object._parent->_activeInScene : object._scene->_live;
  const bool active = above && object._active;
  if (active == object._activeInScene) return;
  if (Traced() && !_leaving) Trace(active ? "shown" : "hidden", object.Path());

  std::vector<SceneObject*> changed;
  Spread(object, above, changed);
  if (active) return Activate(changed);
  for (SceneObject* at : changed) {
    for (size_t i = 0; i < at->_components.size(); ++i) DisableWithRoutines(*at->_components[i]);
  }
}

// Lets the object, and what is below it, follow whether all above is active in the scene.
void World::Spread(SceneObject& object, bool above, std::vector<SceneObject*>& changed) {
  const bool active = above && object._active;
  if (active == object._activeInScene) return;
  object._activeInScene = active;
  changed.push_back(&object);
  for (const auto& child : object._children) Spread(*child, active, changed);
}

std::vector<Component*> World::ComponentsOf(const std::vector<SceneObject*>& objects) {
  std::vector<Component*> components;
  for (SceneObject* object : objects) {
    for (const auto& component : object->_components) components.push_back(component.get());
  }
  return components;
}

void World::Activate(const std::vector<SceneObject*>& objects) {
  std::vector<Component*> components = ComponentsOf(objects);
  SortByStartOrder<Component*>(components, [](Component* const& c) { return c->StartOrder(); });
  for (Component* component : components) Create(*component);
  for (Component* component : components) Enable(*component);
}

void World::Create(Component& component) {
  if (component._created || component._destroyed || !component._object->_activeInScene) return;
  component._created = true;
  Guarded(&component, "OnCreated", [&] { component.OnCreated(); });
}

void World::Enable(Component& component) {
  if (component._live || !component._created || !component._enabled || component._destroyed ||
      !component._object->_activeInScene) {
    return;
  }
  component._live = true;
  Guarded(&component, "OnEnabled", [&] { component.OnEnabled(); });
  if (!component._live) return;
  if (component._started) {
    Listen(component);
  } else if (!component._awaitsStart) {
    component._awaitsStart = true;
    _awaitingStart.push_back(component);
  }
}

void World::Disable(Component& component) {
  if (!component._live) return;
  component._live = false;
  for (int call = 0; call < static_cast<int>(Call::Count); ++call) {
    Leave(component, static_cast<Call>(call));
  }
  component.StopHearing();
  Guarded(&component, "OnDisabled", [&] { component.OnDisabled(); });
}

void World::DisableWithRoutines(Component& component) {
  if (component._hasRoutines) component.StopRoutines();
  Disable(component);
}

void World::RunStarts() {
  while (!_awaitingStart.empty()) {
    auto starting = std::exchange(_awaitingStart, {});
    SortByStartOrder<Ref<Component>>(
        starting, [](const Ref<Component>& c) { return c ? c->StartOrder() : 0; });
    for (const Ref<Component>& component : starting) {
      if (!component) continue;
      component->_awaitsStart = false;
      if (!component->_live || component->_started) continue;
      component->_started = true;
      Guarded(component.get(), "OnStarted", [&] { component->OnStarted(); });
      if (component->_live) Listen(*component);
    }
  }
}

// --- The calls of a frame ---

void World::Listen(Component& component) {
  const unsigned skipped = _skippedCalls[typeid(component)];
  for (int call = 0; call < static_cast<int>(Call::Count); ++call) {
    if (skipped >> call & 1 || component._places[call] >= 0) continue;
    auto& entries = _lists[call].entries;
    component._places[call] = static_cast<int>(entries.size());
    entries.push_back(&component);
  }
}

void World::Leave(Component& component, Call call) {
  int& place = component._places[static_cast<int>(call)];
  if (place < 0) return;
  CallList& list = _lists[static_cast<int>(call)];
  list.entries[static_cast<size_t>(place)] = nullptr;
  ++list.gaps;
  place = -1;
}

void World::SkipCall(Component& component, Call call) {
  _skippedCalls[typeid(component)] |= 1u << static_cast<int>(call);
  Leave(component, call);
}

void World::CallAll(Call call, void (Component::*function)(), const char* name) {
  CallList& list = _lists[static_cast<int>(call)];
  // Components that join meanwhile are called from the next time on.
  for (size_t i = 0, count = list.entries.size(); i < count; ++i) {
    if (Component* component = list.entries[i]) {
      Guarded(component, name, [&] { (component->*function)(); });
    }
  }
  if (list.gaps * 2 <= list.entries.size()) return;
  std::erase(list.entries, nullptr);
  list.gaps = 0;
  for (size_t i = 0; i < list.entries.size(); ++i) {
    list.entries[i]->_places[static_cast<int>(call)] = static_cast<int>(i);
  }
}

// --- Scenes ---

bool World::OpenScene(const std::string& name) {
  if (!SceneFiles::Prepare(name)) return false;
  SceneLoad load;
  load._name = name;
  Open(load);
  return true;
}

void World::ChangeScenes() {
  for (auto& load : std::vector(_loads)) {
    if (load->_progress < 0.9f) {
      load->_progress = 0.9f;
      continue;
    }
    if (!load->activationAllowed) continue;
    std::erase(_loads, load);
    if (load->_unload) {
      if (Scene* scene = Scene::FindOpen(load->_name)) {
        _leaving = true;
        Close(*scene);
        _leaving = false;
      }
      load->_progress = 1;
    } else {
      Open(*load);
    }
  }
}

void World::Open(SceneLoad& load) {
  auto opening = std::make_unique<Scene>(load._name);
  Scene& scene = *opening;
  _making = &scene;
  const std::string before = _active ? _active->name() : "";
  if (load._mode == SceneMode::Single) {
    _leaving = true;
    while (!_scenes.empty()) Close(*_scenes.front());
    _leaving = false;
  }
  _scenes.push_back(std::move(opening));
  if (load._mode == SceneMode::Single) _active = &scene;
  SceneFiles::Build(load._name);
  _making = nullptr;

  Trace("scene", load._name);
  scene._live = true;
  std::vector<SceneObject*> active;
  for (const auto& root : scene._roots) Spread(*root, true, active);
  Activate(active);
  load._progress = 1;
  if (load._mode == SceneMode::Single) Scene::ActiveChanged()(before, scene.name());
}

void World::Close(Scene& scene) {
  const std::string name = scene.name();
  std::vector<SceneObject*> objects;
  for (SceneObject* root : scene.roots()) {
    root->_removing = true;
    AddTree(*root, objects);
  }
  for (Component* component : ComponentsOf(objects)) DisableWithRoutines(*component);
  scene._live = false;
  while (!scene._roots.empty()) Remove(*scene._roots.front());
  const bool wasActive = _active == &scene;
  std::erase_if(_scenes, [&](auto& each) { return each.get() == &scene; });
  if (wasActive) _active = _making ? _making : _scenes.empty() ? &_kept : _scenes.front().get();
  Scene::Unloaded()(name);
}

void World::CloseAll() {
  _leaving = true;
  _making = &_kept;
  while (!_scenes.empty()) Close(*_scenes.front());
  while (!_kept._roots.empty()) Remove(*_kept._roots.front());
  _making = nullptr;
  _active = _scenes.emplace_back(std::make_unique<Scene>("")).get();
}

void World::RemoveDestroyed() {
  while (!_destroyedComponents.empty() || !_destroyedObjects.empty()) {
    for (auto& component : std::exchange(_destroyedComponents, {})) {
      if (component) Remove(*component);
    }
    for (auto& object : std::exchange(_destroyedObjects, {})) {
      if (object) Remove(*object);
    }
  }
}

void World::End(Component& component) {
  if (!component._created || std::exchange(component._ended, true)) return;
  Guarded(&component, "OnDestroyed", [&] { component.OnDestroyed(); });
}

void World::Remove(Component& component) {
  DisableWithRoutines(component);
  End(component);
  component.EndLife();
  std::erase_if(component._object->_components,
                [&](auto& each) { return each.get() == &component; });
}

void World::Remove(SceneObject& object) {
  object._removing = true;
  object._active = false;
  ActiveChanged(object);
  std::vector<SceneObject*> tree;
  AddTree(object, tree);
  for (SceneObject* at : tree) {
    for (size_t i = 0; i < at->_components.size(); ++i) End(*at->_components[i]);
  }
  for (SceneObject* at : tree) {
    at->EndLife();
    for (const auto& component : at->_components) component->EndLife();
  }
  auto& siblings = object.Siblings();
  std::erase_if(siblings, [&](auto& each) { return each.get() == &object; });
}

void World::Destroy(SceneObject& object) {
  if (std::exchange(object._destroyed, true)) return;
  _destroyedObjects.push_back(object);
}

void World::Destroy(Component& component) {
  if (std::exchange(component._destroyed, true)) return;
  _destroyedComponents.push_back(component);
}

void Destroy(SceneObject& object) { World::Get().Destroy(object); }
void Destroy(Component& component) { World::Get().Destroy(component); }

void Destroy(SceneObject& object, float seconds) {
  After(Seconds(seconds), {&object, [&object] { Destroy(object); }});
}

// --- Copies ---

SceneObject& World::CopyInactive(const SceneObject& original, SceneObject* parent) {
  CopyMap map;
  std::vector<std::pair<const Component*, Component*>> components;
  auto clone = [&](auto& self, const SceneObject& from) -> std::unique_ptr<SceneObject> {
    const bool rect = dynamic_cast<const RectTransform*>(&from.transform());
    std::unique_ptr<SceneObject> copy(new SceneObject(from._name, rect));
    copy->_tag = from._tag;
    copy->_layer = from._layer;
    copy->_active = from._active;
    map.Add(&from, copy.get());
    map.Add(&from.transform(), &copy->transform());
    for (const auto& component : from._components) {
      if (component.get() == from._transform || component->_destroyed) continue;
      auto made = component->type().make ? component->type().make() : nullptr;
      const Component &original = *component, *copied = made.get();
      if (!copied || typeid(*copied) != typeid(original)) {
        LogError("A copy of ", component->Describe(), " lacks it: its class has no scene members");
        continue;
      }
      made->_object = copy.get();
      made->_enabled = component->_enabled;
      map.Add(component.get(), made.get());
      components.emplace_back(component.get(), made.get());
      copy->_components.push_back(std::move(made));
    }
    for (const auto& child : from._children) {
      if (child->_destroyed) continue;
      auto below = self(self, *child);
      below->_parent = copy.get();
      copy->_children.push_back(std::move(below));
    }
    copy->transform().CopyPlace(from.transform());
    return copy;
  };
  auto copy = clone(clone, original);
  for (auto& [from, into] : components) {
    for (const TypeInfo* type = &from->type(); type; type = type->base) {
      for (const auto& field : type->fields) field->Copy(*from, *into, map);
    }
  }
  copy->_active = false;
  return Adopt(std::move(copy), parent);
}

SceneObject& CopyInactive(const SceneObject& original, SceneObject* parent) {
  return World::Get().CopyInactive(original, parent);
}

SceneObject& Copy(const SceneObject& original, SceneObject* parent) {
  SceneObject& copy = CopyInactive(original, parent);
  copy.SetActive(original.active());
  return copy;
}

Ref<SceneObject> World::Template(std::string_view path, bool twin) {
  auto& known = (twin ? _twinByPath : _templateByPath)[std::string(path)];
  if (!known) {
    Scene* before = std::exchange(_making, &_templates);
    SceneFiles::BuildTemplate(path, known);
    _making = before;
    if (!known) LogError("There is no template ", path);
  }
  return known;
}

Ref<SceneObject> Template(std::string_view path) { return World::Get().Template(path); }

// --- Scene ---

std::vector<SceneObject*> Scene::roots() const {
  std::vector<SceneObject*> all;
  for (const auto& root : _roots) all.push_back(root.get());
  return all;
}

Ref<SceneObject> Scene::Find(std::string_view path) const {
  const std::string_view first = path.substr(0, path.find('/'));
  for (SceneObject* root : roots()) {
    if (root->destroyed() || root->name() != first) continue;
    if (first.size() == path.size()) return root;
    if (auto found = root->Child(path.substr(first.size() + 1))) return found;
  }
  return nullptr;
}

Scene& Scene::Active() { return *World::Get()._active; }

void Scene::SetActive(Scene& scene) {
  Scene*& active = World::Get()._active;
  if (active == &scene) return;
  const std::string before = active ? active->name() : "";
  active = &scene;
  ++World::Get()._treeVersion;
  ActiveChanged()(before, scene.name());
}

std::vector<Scene*> Scene::Open() {
  World& world = World::Get();
  std::vector<Scene*> all;
  if (world._active) all.push_back(world._active);
  for (auto& scene : world._scenes) {
    if (scene.get() != world._active) all.push_back(scene.get());
  }
  all.push_back(&world._kept);
  return all;
}

Scene* Scene::FindOpen(std::string_view name) {
  for (Scene* scene : Open()) {
    if (scene->name() == name && !scene->kept()) return scene;
  }
  return nullptr;
}

Scene& Scene::MakeEmpty(std::string name) {
  auto& scenes = World::Get()._scenes;
  scenes.push_back(std::make_unique<Scene>(std::move(name)));
  scenes.back()->_live = true;
  return *scenes.back();
}

std::shared_ptr<SceneLoad> Scene::Load(std::string_view name, SceneMode mode) {
  if (!SceneFiles::Prepare(name)) return nullptr;
  auto load = std::make_shared<SceneLoad>();
  load->_name = name;
  load->_mode = mode;
  return World::Get()._loads.emplace_back(std::move(load));
}

std::shared_ptr<SceneLoad> Scene::Unload(Scene& scene) {
  auto load = std::make_shared<SceneLoad>();
  load->_name = scene.name();
  load->_unload = true;
  return World::Get()._loads.emplace_back(std::move(load));
}

bool Scene::Exists(std::string_view name) { return SceneFiles::Exists(name); }
bool Scene::BeingLeft() { return World::Get()._leaving; }

Event<std::string, std::string>& Scene::ActiveChanged() {
  static Event<std::string, std::string> event;
  return event;
}

Event<std::string>& Scene::Unloaded() {
  static Event<std::string> event;
  return event;
}

std::vector<SceneObject*> TopObjects() {
  std::vector<SceneObject*> all;
  for (Scene* scene : Scene::Open()) {
    for (SceneObject* root : scene->roots()) all.push_back(root);
  }
  return all;
}

Ref<SceneObject> FindObject(std::string_view path) {
  for (Scene* scene : Scene::Open()) {
    if (auto found = scene->Find(path)) return found;
  }
  for (SceneObject* top : TopObjects()) {
    if (SceneObject* found = FindNamed({top}, path)) return found;
  }
  return nullptr;
}

}  // namespace engine
