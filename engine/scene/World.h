#pragma once

#include <functional>
#include <memory>
#include <string>
#include <typeindex>
#include <unordered_map>
#include <vector>

#include "engine/scene/Scene.h"

namespace engine {

// The running game: its scenes, and the calls that components get. Game code uses Scene, Component
// and SceneObject; this class is for the program's frame and for the engine's own files.
class World {
 public:
  static World& Get();

  // One frame of the game; `seconds` is the real time since the last one.
  void Frame(float seconds);

  // Opens a scene right away, between frames: for the start of the program.
  bool OpenScene(const std::string& name);
  void CloseAll();

  void Destroy(SceneObject& object);
  void Destroy(Component& component);
  SceneObject& CopyInactive(const SceneObject& original, SceneObject* parent);
  // A template that names itself is given its twin, a second original. A reference to its own top
  // would, in each copy, lead to that copy.
  Ref<SceneObject> Template(std::string_view path, bool twin = false);
  // Starts what has been switched on since the last time; before each call that may be a first one.
  void RunStarts();
  // Grows when an object comes, or finds another place among the others.
  uint32_t treeVersion() const { return _treeVersion; }

 private:
  friend class Scene;
  friend class SceneObject;
  friend class Component;

  using Call = Component::Call;
  // The components that get one of the calls; they may come and go while it is walked.
  struct CallList {
    std::vector<Component*> entries;  // none where one has left
    size_t gaps = 0;
  };

  World();

  // Objects and components change their state.
  SceneObject& Adopt(std::unique_ptr<SceneObject> object, SceneObject* parent,
                     Scene* scene = nullptr);
  void ActiveChanged(SceneObject& object);
  void Spread(SceneObject& object, bool above, std::vector<SceneObject*>& changed);
  void Activate(const std::vector<SceneObject*>& objects);
  static std::vector<Component*> ComponentsOf(const std::vector<SceneObject*>& objects);
  void Create(Component& component);
  void Enable(Component& component);
  void Disable(Component& component);
  void DisableWithRoutines(Component& component);
  void End(Component& component);

  // The calls of a frame.
  void Listen(Component& component);
  void Leave(Component& component, Call call);
  void SkipCall(Component& component, Call call);
  void CallAll(Call call, void (Component::*function)(), const char* name);

  void ChangeScenes();
  void Open(SceneLoad& load);
  void Close(Scene& scene);
  void RemoveDestroyed();
  void Remove(SceneObject& object);
  void Remove(Component& component);

  std::vector<std::unique_ptr<Scene>> _scenes;
  Scene* _active = nullptr;
  Scene* _making = nullptr;  // gets new objects in place of the active one
  uint32_t _treeVersion = 1;
  bool _leaving = false;
  Scene _kept{"Kept"};
  Scene _templates{"Templates"};
  std::unordered_map<std::string, Ref<SceneObject>> _templateByPath, _twinByPath;
  std::vector<std::shared_ptr<SceneLoad>> _loads;
  std::vector<Ref<SceneObject>> _destroyedObjects;
  std::vector<Ref<Component>> _destroyedComponents;
  std::vector<Ref<Component>> _awaitingStart;
  CallList _lists[static_cast<int>(Call::Count)];
  // Which calls a class leaves as they are, learnt from the first one that gets them.
  std::unordered_map<std::type_index, unsigned> _skippedCalls;
  double _physicsTime = 0;  // game time that no physics step has used yet
};

// Calls the switched-on components of an object that implement the interface; they may do to each
// other and to the object what they like.
template <class Interface, class F>
void TellComponents(const SceneObject& object, const char* name, F&& call) {
  std::vector<Ref<Component>> components;
  for (Component* component : object.components()) {
    if (component->live() && As<Interface>(*component)) components.push_back(component);
  }
  for (const auto& component : components) {
    World::Get().RunStarts();
    if (!component || !component->live()) continue;
    Guarded(component.get(), name, [&] { call(*As<Interface>(*component)); });
  }
}

}  // namespace engine
