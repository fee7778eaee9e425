#pragma once

namespace Dravellis {

// A second door to an event, through which an action that is already there is not added again.
template <class... Args>
class CheckedEvent {
 public:
  explicit CheckedEvent(Event<Args...>& event) : _event(event) {}

  void operator+=(Action<Args...> action) const {
    Event<Args...> without = _event;
    without -= action;
    if (without.count() == _event.count()) _event += std::move(action);
  }
  void operator-=(const Action<Args...>& action) const { _event -= action; }

 private:
  Event<Args...>& _event;
};

}  // namespace Dravellis
