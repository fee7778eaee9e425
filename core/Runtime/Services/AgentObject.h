#pragma once

#include "core/Runtime/Services/ServiceContainer.h"

namespace JXT {

// The base of a service of which there is one in the program, made when it is first needed:
//
//   class KeyListener : public AgentObject<KeyListener> { … };
//   KeyListener::CheckAgent();
//   KeyListener::Instance()->…
//
// The first one that is created is the service; any other removes itself. A service that comes from
// a template registers as soon as the template's copy is active, so the template is active and the
// service hides what is to be hidden in OnAgentCreated.
template <class T>
class AgentObject : public Component {
 public:
  static Ref<T> Instance() { return agent; }  // none if there is none; makes nothing

  // Makes it on the service host if there is none.
  static void CheckAgent() {
    if (!agent && !Program::Quitting()) ServiceContainer::container().Add<T>();
  }
  // The same from a template; false if there is no such template.
  static bool CheckAgent(std::string_view path) {
    return CheckAgent(path, [](SceneObject& it) { ServiceContainer::Instantiate(it); });
  }
  // The same on the services' canvas.
  static bool CheckUIAgent(std::string_view path, bool add_beginning = false) {
    return CheckAgent(path,
                      [&](SceneObject& it) { ServiceContainer::InstantiateUI(it, add_beginning); });
  }

  // So that no service that removes its object takes all the others with it.
  static void Destroy(SceneObject& object, float seconds = 0) {
    if (ServiceContainer::Is(object)) {
      LogError("It is impossible to destroy a service container!");
    } else if (seconds > 0) {
      engine::Destroy(object, seconds);
    } else {
      engine::Destroy(object);
    }
  }
  static void Destroy(Component& component) { engine::Destroy(component); }

 protected:
  // In place of OnCreated.
  virtual void OnAgentCreated() {}

 private:
  template <class F>
  static bool CheckAgent(std::string_view path, F&& copy) {
    if (agent) return true;
    if (Program::Quitting()) return false;
    const auto original = Template(path);
    if (original) {
      copy(*original);
    } else {
      LogWarning(ReadableTypeName(typeid(T).name()), ": template not found: ", path);
    }
    return bool(original);
  }

  void OnCreated() final {
    if (agent) return Destroy(*this);
    agent = static_cast<T*>(this);
    OnAgentCreated();
  }

  static inline Ref<T> agent;
};

}  // namespace JXT
