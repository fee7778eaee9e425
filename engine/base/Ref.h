#pragma once

#include <atomic>
#include <stdexcept>
#include <string>
#include <type_traits>
#include <typeinfo>
#include <utility>

namespace engine {

class Object;

// The record that an object shares with everything that remembers it. It outlives the object.
struct Life {
  explicit Life(Object* of) : object(of) {}

  std::atomic<int> holders{0};
  std::atomic<Object*> object;  // none once the object is gone
};

// An untyped reference: what Ref, Action, tweens and routines have in common.
class LifeRef {
 public:
  LifeRef() = default;
  explicit LifeRef(Life* life) : _life(life) { Hold(); }
  LifeRef(const LifeRef& other) : _life(other._life) { Hold(); }
  LifeRef(LifeRef&& other) noexcept : _life(std::exchange(other._life, nullptr)) {}
  LifeRef& operator=(LifeRef other) noexcept {
    std::swap(_life, other._life);
    return *this;
  }
  ~LifeRef() {
    if (_life && --_life->holders == 0) delete _life;
  }

  Object* object() const { return _life ? _life->object.load(std::memory_order_relaxed) : nullptr; }
  bool set() const { return _life != nullptr; }  // also true for an object that has gone since
  bool gone() const { return _life && !object(); }
  bool operator==(const LifeRef& other) const { return _life == other._life; }

 private:
  friend class Object;
  void Hold() {
    if (_life) ++_life->holders;
  }

  Life* _life = nullptr;
};

// The base of everything that can be remembered and can own callbacks.
class Object {
 public:
  Object() : _life(new Life(this)) {}
  Object(const Object&) = delete;
  Object& operator=(const Object&) = delete;
  virtual ~Object() { EndLife(); }

  const LifeRef& life() const { return _life; }

  // How logs name it: class, object and scene as far as they are known.
  virtual std::string Describe() const;

 protected:
  // From here on every reference reads as none.
  void EndLife() { _life._life->object = nullptr; }

 private:
  LifeRef _life;
};

// Thrown where a reference to nothing is used. The message names the type that was asked for.
struct NoneError : std::logic_error {
  using std::logic_error::logic_error;
};
[[noreturn]] void ThrowNone(const char* type);

// How one object remembers another. It reads as none once that object is gone.
template <class T>
class Ref {
 public:
  Ref() = default;
  Ref(std::nullptr_t) {}
  Ref(T* object) : _pointer(object) {
    if (object) _life = LifeOf(object);
  }
  Ref(T& object) : Ref(&object) {}
  template <class U>
    requires(std::is_convertible_v<U*, T*> && !std::is_same_v<U, T>)
  Ref(const Ref<U>& other) : _pointer(other.get()), _life(_pointer ? other.life() : LifeRef()) {}
  Ref(void* typed, LifeRef life) : _pointer(static_cast<T*>(typed)), _life(std::move(life)) {}

  T* get() const { return _life.object() ? _pointer : nullptr; }
  T* operator->() const { return &**this; }
  T& operator*() const {
    T* object = get();
    if (!object) ThrowNone(typeid(T).name());
    return *object;
  }
  explicit operator bool() const { return _life.object() != nullptr; }
  const LifeRef& life() const { return _life; }

  template <class U>
  bool operator==(const Ref<U>& other) const {
    return _life.object() == other.life().object();
  }
  bool operator==(std::nullptr_t) const { return !*this; }
  bool operator==(const T* other) const { return get() == other; }

 private:
  template <class U>
  static const LifeRef& LifeOf(U* object) {
    if constexpr (std::is_base_of_v<Object, U>) {
      return object->life();
    } else {
      return dynamic_cast<const Object&>(*object).life();
    }
  }

  T* _pointer = nullptr;
  LifeRef _life;
};

// A reference that scene data may leave out. It reports a plain one that stays unset.
template <class T>
class Maybe : public Ref<T> {
 public:
  using Ref<T>::Ref;
  Maybe() = default;
  Maybe(const Ref<T>& other) : Ref<T>(other) {}

  Ref<T> Or(const Ref<T>& other) const { return this->get() ? Ref<T>(*this) : other; }
};

}  // namespace engine
