#pragma once

#include <cstddef>
#include <memory>
#include <optional>
#include <string>
#include <typeinfo>
#include <unordered_map>
#include <vector>

#include "engine/base/Log.h"
#include "engine/scene/Routine.h"
#include "engine/scene/SceneData.h"

namespace engine {

class Scene;
class SceneObject;
class Transform;

enum class Inactive { Skip, Include };

// What gives a scene object its behaviour. The calls below come in the order and at the moments
// that World.cpp's frame shows; what leaves them as an exception is logged, and the frame goes on.
class Component : public Object {
 public:
  using SceneClass = Component;
  static constexpr const char* kSceneName = "Component";
  template <class Lister>
  static void ListSceneMembers(Lister&& list) {
    list("SetEnabled", &Component::SetEnabled);
  }
  virtual const TypeInfo& type() const { return scene_type::Of<Component>(); }

  SceneObject& object() const { return *_object; }
  Transform& transform() const;
  const std::string& name() const;  // its object's
  std::string Describe() const override;

  bool enabled() const { return _enabled; }  // its own switch
  bool live() const { return _live; }        // switched on, and its object is active in the scene
  void SetEnabled(bool enabled);

  // Look-ups on and around its own object; see SceneObject.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  Ref<T> GetInParents() const;
  template <class T>
  Ref<T> GetInChildren(Inactive inactive = Inactive::Skip) const;
  template <class T>
  std::vector<Ref<T>> GetAllInChildren(Inactive inactive = Inactive::Skip) const;

  // The routine ends when the object is switched off or destroyed.
  RoutineHandle StartRoutine(Routine routine);
  void StopRoutines();

 protected:
  // Hears the event until the component is switched off, so it belongs into OnEnabled. Nothing is
  // taken back by hand, also if the event's owner goes first.
  //
  //   void Icon::OnEnabled() { Hear(_drag->OnDelivered, {this, &Icon::Rejoice}); }
  template <class AnyEvent>
  void Hear(AnyEvent& event, std::type_identity_t<typename AnyEvent::Handler> action);

  // Within each stage of a scene load, lower numbers come first.
  virtual int StartOrder() const { return 0; }

  virtual void OnCreated() {}
  virtual void OnEnabled() {}
  virtual void OnStarted() {}
  virtual void OnDisabled() {}
  virtual void OnDestroyed() {}

 private:
  friend class SceneObject;
  friend class World;

  // To be overridden like the others. They are private so that no override can call them: a class
  // that reaches one of these bodies is taken not to want the call.
  virtual void OnPhysicsStep() { SkipCall(Call::PhysicsStep); }
  virtual void OnFrame() { SkipCall(Call::Frame); }
  virtual void OnAnimate() { SkipCall(Call::Animate); }  // after the tweens: figures, particles
  virtual void OnLateFrame() { SkipCall(Call::LateFrame); }

  enum class Call { PhysicsStep, Frame, Animate, LateFrame, Count };
  void SkipCall(Call call);

  void StopHearing();

  SceneObject* _object = nullptr;
  std::vector<std::function<void()>> _farewells;                  // to what it hears
  int _places[static_cast<int>(Call::Count)] = {-1, -1, -1, -1};  // in the world's call lists
  bool _enabled = true;
  bool _created = false;
  bool _live = false;
  bool _started = false;
  bool _awaitsStart = false;
  bool _hasRoutines = false;
  bool _destroyed = false;
  bool _ended = false;  // has had its OnDestroyed
};

// The component as a T, which may be an interface; null if it is none. As dynamic_cast, but much
// faster: a T lies at the same offset in all objects of a class, so it is looked for only once.
template <class T>
T* As(Component& component) {
  static std::unordered_map<const std::type_info*, std::optional<std::ptrdiff_t>> offsets;
  char* const start = reinterpret_cast<char*>(&component);
  const auto [known, isNew] = offsets.try_emplace(&typeid(component));
  auto& offset = known->second;
  if (isNew) {
    if (T* found = dynamic_cast<T*>(&component)) offset = reinterpret_cast<char*>(found) - start;
  }
  return offset ? reinterpret_cast<T*>(start + *offset) : nullptr;
}

// A thing in a scene: a name, a place, components and children. A parent owns its children, a scene
// its topmost objects.
class SceneObject final : public Object {
 public:
  // In the active scene, or below a parent.
  static SceneObject& Make(std::string name, SceneObject* parent = nullptr);
  // With an interface rectangle for a transform.
  static SceneObject& MakeRect(std::string name, SceneObject* parent = nullptr);
  ~SceneObject() override;

  const std::string& name() const { return _name; }
  void SetName(std::string name) { _name = std::move(name); }
  const std::string& tag() const { return _tag; }
  void SetTag(std::string tag) { _tag = std::move(tag); }
  int layer() const { return _layer; }  // 0 to 31; 2 is never under a finger
  void SetLayer(int layer);
  std::string Describe() const override;
  std::string Path() const;  // "Desk/Bell"

  bool active() const { return _active; }                // its own switch
  bool activeInScene() const { return _activeInScene; }  // it and all its parents are switched on
  void SetActive(bool active);
  bool destroyed() const { return _destroyed; }  // goes at the end of this frame
  // During the last calls to its components, also those of a scene that closes. It can't be
  // switched on or moved any more, and nothing can be moved below it.
  bool beingRemoved() const;

  Transform& transform() const { return *_transform; }
  Scene& scene() const { return *_scene; }
  SceneObject* parent() const { return _parent; }
  SceneObject& root() const;
  // In drawing order; a list of its own, so that the tree may change meanwhile.
  std::vector<SceneObject*> children() const;
  int childCount() const { return static_cast<int>(_children.size()); }
  int siblingIndex() const;
  void SetSiblingIndex(int index);  // beyond the end is last
  // By name or by path, inactive ones too.
  Ref<SceneObject> Child(std::string_view path) const;

  template <class T>
  T& Add() {
    return static_cast<T&>(Add(std::make_unique<T>()));
  }
  Component& Add(std::unique_ptr<Component> component);
  std::vector<Component*> components() const;

  // A component, or whatever implements an interface, on this object.
  template <class T>
  Ref<T> Get() const;
  template <class T>
  std::vector<Ref<T>> GetAll() const;
  template <class T>
  bool HasLive() const;  // one that is switched on
  // Both searches begin with the object itself.
  template <class T>
  Ref<T> GetInParents() const;
  template <class T>
  Ref<T> GetInChildren(Inactive inactive = Inactive::Skip) const;
  template <class T>
  std::vector<Ref<T>> GetAllInChildren(Inactive inactive = Inactive::Skip) const;

  // It is moved to the top and survives every scene change.
  void KeepForever();

 private:
  friend class World;
  friend class Transform;
  friend class Component;
  friend class Scene;
  friend class Drawing;

  SceneObject(std::string name, bool rect);
  std::vector<std::unique_ptr<SceneObject>>& Siblings() const;
  void MoveTo(SceneObject* parent, Scene& scene);
  void SetScene(Scene& scene);
  template <class F>
  void Walk(F&& visit, Inactive inactive) const;  // until it returns true

  std::string _name, _tag;
  int _layer = 0;
  mutable int _placeInScene = 0;  // counted through all scenes when something is drawn
  bool _active = true;
  bool _activeInScene = false;
  bool _destroyed = false;
  bool _removing = false;  // with all that is below it
  Scene* _scene = nullptr;
  SceneObject* _parent = nullptr;
  Transform* _transform = nullptr;  // the first component
  std::vector<std::unique_ptr<Component>> _components;
  std::vector<std::unique_ptr<SceneObject>> _children;
};

// It stays whole until the end of the frame, or of the frame in which the delay has passed.
void Destroy(SceneObject& object);
void Destroy(SceneObject& object, float seconds);
void Destroy(Component& component);

// A copy of an object with its children, its components' scene values and the references among
// them. It keeps the original's name, its local place and its own switch.
SceneObject& Copy(const SceneObject& original, SceneObject* parent = nullptr);
SceneObject& CopyInactive(const SceneObject& original, SceneObject* parent = nullptr);
template <class T>
T& Copy(const T& component, SceneObject* parent = nullptr) {
  return *Copy(component.object(), parent).template Get<T>();
}

// The original of a template, by its path below the templates' folder: to be copied, never itself
// in a scene. None, with an error in the log, if there is no such file.
Ref<SceneObject> Template(std::string_view path);

template <class T>
Ref<T> SceneObject::Get() const {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return Ref<T>(const_cast<SceneObject*>(this));
  } else {
    for (const auto& component : _components) {
      if (component->_destroyed) continue;
      if (auto* found = As<T>(*component)) return Ref<T>(found);
    }
    return nullptr;
  }
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAll() const {
  std::vector<Ref<T>> all;
  for (const auto& component : _components) {
    if (component->_destroyed) continue;
    if (auto* found = As<T>(*component)) all.push_back(Ref<T>(found));
  }
  return all;
}

template <class T>
bool SceneObject::HasLive() const {
  for (const auto& component : _components) {
    if (component->_destroyed || !component->_live) continue;
    if (As<T>(*component)) return true;
  }
  return false;
}

template <class T>
Ref<T> SceneObject::GetInParents() const {
  for (const SceneObject* at = this; at; at = at->_parent) {
    if (auto found = at->Get<T>()) return found;
  }
  return nullptr;
}

template <class F>
void SceneObject::Walk(F&& visit, Inactive inactive) const {
  auto walk = [&](auto& self, const SceneObject& at) -> bool {
    if (at._destroyed || (inactive == Inactive::Skip && !at._activeInScene)) return false;
    if (visit(at)) return true;
    for (const auto& child : at._children) {
      if (self(self, *child)) return true;
    }
    return false;
  };
  walk(walk, *this);
}

template <class T>
Ref<T> SceneObject::GetInChildren(Inactive inactive) const {
  Ref<T> found;
  Walk([&](const SceneObject& at) { return bool(found = at.Get<T>()); }, inactive);
  return found;
}

template <class T>
std::vector<Ref<T>> SceneObject::GetAllInChildren(Inactive inactive) const {
  std::vector<Ref<T>> all;
  Walk(
      [&](const SceneObject& at) {
        for (auto& each : at.GetAll<T>()) all.push_back(each);
        return false;
      },
      inactive);
  return all;
}

template <class AnyEvent>
void Component::Hear(AnyEvent& event, std::type_identity_t<typename AnyEvent::Handler> action) {
  if (!_live) return;
  event += action;
  _farewells.push_back([&event, presence = event.presence(), action = std::move(action)] {
    if (!presence.expired()) event -= action;
  });
}

template <class T>
Ref<T> Component::Get() const {
  return _object->Get<T>();
}
template <class T>
Ref<T> Component::GetInParents() const {
  return _object->GetInParents<T>();
}
template <class T>
Ref<T> Component::GetInChildren(Inactive inactive) const {
  return _object->GetInChildren<T>(inactive);
}
template <class T>
std::vector<Ref<T>> Component::GetAllInChildren(Inactive inactive) const {
  return _object->GetAllInChildren<T>(inactive);
}

}  // namespace engine
