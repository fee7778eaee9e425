#pragma once

#include "engine/Engine.h"

namespace Tavimor::Infection {

// The things of this room meet through static events. What one of them hears from OnEnabled on, it
// hears until it is switched off.
class Listener : public Component {
  SCENE(Listener, Component)

 protected:
  template <class... Args>
  void Hear(Event<Args...>& staticEvent, std::type_identity_t<Action<Args...>> handler) {
    staticEvent += handler;
    _farewells.push_back([&staticEvent, handler] { staticEvent -= handler; });
  }

  void OnDisabled() override {
    for (const auto& farewell : std::exchange(_farewells, {})) farewell();
  }

 private:
  std::vector<std::function<void()>> _farewells;
};

}  // namespace Tavimor::Infection
