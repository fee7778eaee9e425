#include "Game/Scripts/Glue/AnimationEventHandler.h"

namespace Tavimor {

void AnimationEventHandler::AddEvent(const std::string& eventName, Action<> callback) {
  if (!m_Events.emplace(eventName, std::move(callback)).second) {
    throw std::invalid_argument("The event " + eventName + " has a callback already");
  }
}

void AnimationEventHandler::AddEventOnceExecution(const std::string& eventName, Action<> callback) {
  m_EventsOnceExecution[eventName] = std::move(callback);
}

void AnimationEventHandler::EventHandler(const std::string& eventName) {
  if (const auto kept = m_Events.find(eventName); kept != m_Events.end()) {
    const Action<> callback = kept->second;  // it may remove itself
    callback();
  } else if (auto once = m_EventsOnceExecution.extract(eventName)) {
    once.mapped()();
  }
}

}  // namespace Tavimor
