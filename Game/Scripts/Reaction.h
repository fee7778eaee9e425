#pragma once

namespace Tavimor {

// "When that happens there, do this here": hears an event of another object as long as it is
// switched on.
class Reaction : public Component {
  SCENE(Reaction, Component)

 protected:
  virtual Event<>* Cause() = 0;  // none while the object that raises it is missing
  virtual void React() = 0;

  void OnEnabled() override {
    if (Event<>* cause = Cause()) *cause += {this, &Reaction::React};
  }
  void OnDisabled() override {
    if (Event<>* cause = Cause()) *cause -= {this, &Reaction::React};
  }
};

}  // namespace Tavimor
