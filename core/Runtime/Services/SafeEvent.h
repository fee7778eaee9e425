#pragma once

#include "core/Runtime/Services/CatchedException.h"

namespace JXT {

// The framework's event: it holds no handler twice, and one that throws is logged and taken out, so
// that a broken subscriber never stops the others.
//
// What is removed while the event is raised is not called any more. What is added then is called in
// the same raise, unless the last handler has added it.
template <class... Args>
class SafeEvent : public Audible {
 public:
  using Handler = Action<Args...>;

  SafeEvent& operator+=(Handler handler) {
    if (handler && std::find(_handlers.begin(), _handlers.end(), handler) == _handlers.end()) {
      _handlers.push_back(std::move(handler));
    }
    return *this;
  }

  SafeEvent& operator-=(const Handler& handler) {
    auto at = std::find(_handlers.begin(), _handlers.end(), handler);
    if (at == _handlers.end()) return *this;
    if (_raising > 0) {
      *at = nullptr;  // keeps the others' places until the raise is over
    } else {
      _handlers.erase(at);
    }
    return *this;
  }

  void Invoke(Args... args) {
    ++_raising;
    for (size_t i = 0; i < _handlers.size(); ++i) {
      const Handler handler = _handlers[i];
      const bool last = CountFrom(i + 1) == 0;
      try {
        handler(args...);
      } catch (...) {
        CatchedException::Log("SafeEvent");
        *this -= handler;
      }
      if (last) break;
    }
    if (--_raising == 0) std::erase_if(_handlers, [](const Handler& each) { return !each; });
  }

  // Raises it once for those who are in it now; who joins meanwhile stays for the next time.
  void InvokeAndClear(Args... args) {
    const auto handlers = std::exchange(_handlers, {});
    for (const Handler& handler : handlers) {
      try {
        handler(args...);
      } catch (...) {
        CatchedException::Log("SafeEvent");
      }
    }
  }

  void Clear() { _handlers.clear(); }
  size_t Count() const { return CountFrom(0); }
  explicit operator bool() const { return Count() > 0; }

 private:
  size_t CountFrom(size_t first) const {
    size_t living = 0;
    for (size_t i = first; i < _handlers.size(); ++i) living += bool(_handlers[i]);
    return living;
  }

  std::vector<Handler> _handlers;
  int _raising = 0;
};

}  // namespace JXT
