#pragma once

#include "engine/scene/Routine.h"

namespace engine {

// What a part outside the game is given to answer with, as often as it likes and from any thread.
// The game hears it on the main thread, in a later frame, and not at all once the owner is gone:
//
//   client.SignIn({this, &Entrance::OnSignedIn});
template <class... Args>
class Answer {
 public:
  Answer() = default;
  template <class... From>
    requires(sizeof...(From) > 0 && std::is_constructible_v<Action<Args...>, From...>)
  Answer(From&&... from) : _action(std::forward<From>(from)...) {}

  void operator()(Args... args) const {
    CallOnMainThread([action = _action, ... held = std::move(args)] { action(held...); });
  }

 private:
  Action<Args...> _action;
};

}  // namespace engine
