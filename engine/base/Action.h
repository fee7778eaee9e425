#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Ref.h"

namespace engine {

class CopyMap;

// Whose code runs, until the end of the block that this stands in: what it draws by chance is its
// own.
class RunningAs {
 public:
  explicit RunningAs(const Object* owner) : _before(_now) {
    if (owner) _now = owner;
  }
  ~RunningAs() { _now = _before; }
  RunningAs(const RunningAs&) = delete;
  RunningAs& operator=(const RunningAs&) = delete;

  static const Object* Now() { return _now; }  // none outside of all

 private:
  static inline thread_local const Object* _now = nullptr;
  const Object* _before;
};

// Runs `call`; what it throws is logged with the owner's name, and the program goes on.
void LogCaught(const Object* owner, const char* where);
template <class F>
void Guarded(const Object* owner, const char* where, F&& call) {
  const RunningAs as(owner);
  try {
    call();
  } catch (...) {
    LogCaught(owner, where);
  }
}

template <class F>
concept Captures =
    std::is_class_v<std::remove_cvref_t<F>> && !std::is_empty_v<std::remove_cvref_t<F>>;

// A callback with an identity. Two are equal when they call the same function on the same object;
// a closure equals only its own copies. Once its owner is gone, calling it does nothing.
template <class... Args>
class Action {
 public:
  struct Body {
    virtual ~Body() = default;
    virtual void Call(Args... args) const = 0;
    virtual bool Equals(const Body& other) const { return this == &other; }
    // What a copied object's event calls instead; none for what code has subscribed.
    virtual std::shared_ptr<const Body> Copied(const CopyMap&) const { return nullptr; }

    LifeRef owner;
  };

  Action() = default;
  Action(std::nullptr_t) {}
  explicit Action(std::shared_ptr<const Body> body) : _body(std::move(body)) {}

  // A member function; it may leave out the arguments.
  template <class Owner, class Class, class R, class... P>
    requires std::is_base_of_v<Class, Owner>
  Action(Owner* owner, R (Class::*function)(P...)) {
    if (owner) _body = std::make_shared<Member<Class, R (Class::*)(P...)>>(owner, function);
  }
  template <class Owner, class Class, class R, class... P>
    requires std::is_base_of_v<Class, Owner>
  Action(Owner* owner, R (Class::*function)(P...) const) {
    if (owner) _body = std::make_shared<Member<Class, R (Class::*)(P...) const>>(owner, function);
  }

  // A closure that lives as long as its owner: with an owner that is none, it is never called.
  template <class F>
    requires(std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>)
  Action(const Object* owner, F closure) {
    if (!owner) return;
    auto body = std::make_shared<Closure<F>>(std::move(closure));
    body->owner = owner->life();
    _body = std::move(body);
  }
  // A closure that says outright that it needs no owner.
  template <class F>
    requires(std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>)
  Action(std::nullptr_t, F closure) : _body(std::make_shared<Closure<F>>(std::move(closure))) {}

  // A free function, or a closure that captures nothing.
  template <class F>
    requires((std::is_invocable_v<F&, Args...> || std::is_invocable_v<F&>) && !Captures<F> &&
             !std::is_same_v<std::remove_cvref_t<F>, Action>)
  Action(F function) {
    if constexpr (std::is_pointer_v<F>) {
      if (function) _body = std::make_shared<Function<F>>(function);
    } else {
      _body = std::make_shared<Closure<F>>(function);
    }
  }

  void operator()(Args... args) const {
    if (auto body = _body; body && !body->owner.gone()) body->Call(std::forward<Args>(args)...);
  }
  explicit operator bool() const { return _body && !_body->owner.gone(); }
  bool operator==(const Action& other) const {
    return _body == other._body || (_body && other._body && _body->Equals(*other._body));
  }

  const Object* owner() const { return _body ? _body->owner.object() : nullptr; }
  const std::shared_ptr<const Body>& body() const { return _body; }

 private:
  template <class F>
  struct Closure : Body {
    explicit Closure(F f) : closure(std::move(f)) {}
    void Call(Args... args) const override {
      if constexpr (std::is_invocable_v<F&, Args...>) {
        closure(std::forward<Args>(args)...);
      } else {
        closure();
      }
    }
    mutable F closure;
  };

  template <class F>
  struct Function : Closure<F> {
    using Closure<F>::Closure;
    bool Equals(const Body& other) const override {
      auto* same = dynamic_cast<const Function*>(&other);
      return same && same->closure == this->closure;
    }
  };

  template <class Class, class F>
  struct Member : Body {
    Member(Class* target, F f) : object(target), function(f) { this->owner = target->life(); }
    void Call(Args... args) const override {
      if constexpr (std::is_invocable_v<F, Class*, Args...>) {
        (object->*function)(std::forward<Args>(args)...);
      } else {
        (object->*function)();
      }
    }
    bool Equals(const Body& other) const override {
      auto* same = dynamic_cast<const Member*>(&other);
      return same && same->object == object && same->owner == this->owner &&
             same->function == function;
    }
    Class* object;
    F function;
  };

  std::shared_ptr<const Body> _body;
};

// What can be heard for a while, and tells whether it is still there when that is over.
class Audible {
 public:
  Audible() = default;
  Audible(const Audible&) {}  // a copy is an event of its own
  Audible& operator=(const Audible&) { return *this; }

  std::weak_ptr<const void> presence() {
    if (!_presence) _presence = std::make_shared<char>();
    return _presence;
  }

 private:
  std::shared_ptr<const void> _presence;
};

// A list of actions. Raising walks the list as it was when raising began; an action that throws is
// logged and the others run. A component hears it by Component::Hear.
template <class... Args>
class Event : public Audible {
 public:
  using Handler = Action<Args...>;

  Event& operator+=(Handler action) {
    if (!action.body()) return *this;
    auto next = std::make_shared<std::vector<Handler>>();
    if (_list) {
      for (const Handler& each : *_list) {
        if (each) next->push_back(each);
      }
    }
    next->push_back(std::move(action));
    _list = std::move(next);
    return *this;
  }

  // Takes out the last equal action.
  Event& operator-=(const Handler& action) {
    if (!_list) return *this;
    for (size_t i = _list->size(); i-- > 0;) {
      if ((*_list)[i] == action) {
        auto next = std::make_shared<std::vector<Handler>>(*_list);
        next->erase(next->begin() + static_cast<std::ptrdiff_t>(i));
        _list = std::move(next);
        break;
      }
    }
    return *this;
  }

  void operator()(Args... args) const {
    if (!_list) return;
    for (auto list = _list; const Handler& action : *list) {
      Guarded(action.owner(), "event", [&] { action(args...); });
    }
  }

  void Clear() { _list = nullptr; }
  bool empty() const { return count() == 0; }
  size_t count() const {
    size_t living = 0;
    if (_list) {
      for (const Handler& action : *_list) living += bool(action);
    }
    return living;
  }

  // Takes over what scene data has bound in the event of a copied component.
  void CopyBindings(const Event& original, const CopyMap& map) {
    if (!original._list) return;
    for (const Handler& action : *original._list) {
      if (auto copied = action.body()->Copied(map)) *this += Handler(copied);
    }
  }

 private:
  std::shared_ptr<const std::vector<Handler>> _list;
};

}  // namespace engine
