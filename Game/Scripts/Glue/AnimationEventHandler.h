#pragma once

namespace Tavimor {

// Lets code hear what the clips of the animator beside it tell by name. In the clip:
//
//   "calls": [[0.5, "EventHandler", "StarTouched"]]
// No room uses it yet.
class AnimationEventHandler : public Component {
  SCENE(AnimationEventHandler, Component, EventHandler)

 public:
  void AddEvent(const std::string& eventName, Action<> callback);  // throws if the name has one
  // Once; a name that AddEvent has taken never comes to it.
  void AddEventOnceExecution(const std::string& eventName, Action<> callback);
  void RemoveEvent(const std::string& eventName) { m_Events.erase(eventName); }
  void EventHandler(const std::string& eventName);

 private:
  std::map<std::string, Action<>> m_Events, m_EventsOnceExecution;
};

}  // namespace Tavimor
