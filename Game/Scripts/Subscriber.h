#pragma once

namespace Tavimor {

// A thing that hears static events as long as it is switched on:
//
//   void Tray::OnEnabled() { Hear(Bolt::Unscrewed, {this, &Tray::Catch}); }
//
// One that has an OnDisabled of its own calls this one there.
class Subscriber : public Component {
  SCENE(Subscriber, Component)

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

}  // namespace Tavimor
