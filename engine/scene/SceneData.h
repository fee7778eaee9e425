#pragma once

#include <array>
#include <map>
#include <memory>
#include <optional>
#include <string>
#include <tuple>
#include <type_traits>
#include <unordered_map>
#include <vector>

#include "engine/base/Action.h"
#include "engine/base/Enum.h"
#include "engine/base/Json.h"
#include "engine/base/Log.h"
#include "engine/base/Math.h"

// How scene files and templates reach the members of components.
//
//   SCENE(Bell, Component, _rings, _nurse, OnCalled, Ring)
//
// lists, after the class and its base, what scene data may set (fields), fill (events) and call
// (member functions). RECORD does the same for a plain structure that is a field of a component.

namespace engine {

class SceneObject;
class Component;

// The address of TypeKey<T> names a type that may still be incomplete.
template <class T>
inline constexpr char TypeKey = 0;

// One value of scene data, with what is needed to resolve it and to report it.
class SceneValue {
 public:
  SceneValue(const Json& json, Component* component, std::string field, std::string file)
      : _json(json), _component(component), _field(std::move(field)), _file(std::move(file)) {}

  const Json& json() const { return _json; }
  size_t size() const { return _json.size(); }
  SceneValue At(size_t index) const;
  SceneValue At(const std::string& key) const;  // only where the key is known to be there
  bool Has(const std::string& key) const { return _json.is_object() && _json.contains(key); }
  // What is written for a record's member, with or without its leading "_" or "m_".
  std::optional<SceneValue> Member(std::string_view member) const;

  // Tells that the value is wrong; the scene goes on loading.
  void Report(const std::string& what) const;

  // The object that a name or a path means, seen from the component: below itself first, then
  // around each of its parents, at last in the whole scene. "." is its own object, "@Path" a
  // template.
  SceneObject* FindObject(std::string_view path) const;
  // The same as a pointer to the wanted type; reports what is missing.
  void* FindReference(const void* typeKey, LifeRef& life) const;

 private:
  const Json& _json;
  Component* _component;
  std::string _field;
  std::string _file;
};

// From an original to its copy, for the references inside a copied tree.
class CopyMap {
 public:
  void Add(const Object* original, Object* copy) { _copies[original] = copy; }
  Object* Find(const Object* original) const {
    auto at = _copies.find(original);
    return at == _copies.end() ? nullptr : at->second;
  }
  // The copy as the type that `typeKey` names; none if the original stands outside the tree.
  void* FindAs(const void* typeKey, const LifeRef& original, LifeRef& life) const;

 private:
  std::unordered_map<const Object*, Object*> _copies;
};

void ReadValue(const SceneValue& from, bool& into);
void ReadValue(const SceneValue& from, int& into);
void ReadValue(const SceneValue& from, int64_t& into);
void ReadValue(const SceneValue& from, float& into);
void ReadValue(const SceneValue& from, double& into);
void ReadValue(const SceneValue& from, std::string& into);
void ReadValue(const SceneValue& from, Vec2& into);
void ReadValue(const SceneValue& from, Vec3& into);
void ReadValue(const SceneValue& from, Colour& into);  // "#RRGGBB", "#RRGGBBAA" or four numbers
void ReadValue(const SceneValue& from, Json& into);

template <class T>
concept Record = requires { typename T::SceneRecord; };
// A record with a file of its own; see SharedRecord.h.
class SharedRecord;
template <class T>
concept Shared = std::is_base_of_v<SharedRecord, T>;
// Pictures, clips, fonts: read by their path below the resources' root; "" is none.
template <class T>
concept Loadable = requires(std::string_view path) {
  { T::Load(path) } -> std::convertible_to<std::shared_ptr<T>>;
};

template <class E>
  requires std::is_enum_v<E>
void ReadValue(const SceneValue& from, E& into);
template <class T>
void ReadValue(const SceneValue& from, Ref<T>& into);
template <class T>
void ReadValue(const SceneValue& from, std::vector<T>& into);
template <class T, size_t N>
void ReadValue(const SceneValue& from, std::array<T, N>& into);
template <class T>
void ReadValue(const SceneValue& from, std::optional<T>& into);
template <class T>
void ReadValue(const SceneValue& from, std::map<std::string, T>& into);
template <class T>
void ReadValue(const SceneValue& from, std::shared_ptr<T>& into);
template <Shared T>
void ReadValue(const SceneValue& from, std::shared_ptr<T>& into);
template <Record T>
void ReadValue(const SceneValue& from, T& into);

template <class E>
  requires std::is_enum_v<E>
void ReadValue(const SceneValue& from, E& into) {
  if (from.json().is_string()) {
    if (auto value = EnumFromName<E>(from.json().get<std::string>())) {
      into = *value;
      return;
    }
  }
  from.Report("no value of " + ReadableTypeName(typeid(E).name()));
}

template <class T>
void ReadValue(const SceneValue& from, Ref<T>& into) {
  LifeRef life;
  void* object = from.FindReference(&TypeKey<T>, life);
  into = object ? Ref<T>(object, life) : Ref<T>();
}

template <class T>
void ReadValue(const SceneValue& from, std::vector<T>& into) {
  if (!from.json().is_array()) return from.Report("not a list");
  into.clear();
  for (size_t i = 0; i < from.size(); ++i) {
    T value{};
    ReadValue(from.At(i), value);
    into.push_back(std::move(value));
  }
}

template <class T, size_t N>
void ReadValue(const SceneValue& from, std::array<T, N>& into) {
  if (!from.json().is_array() || from.size() != N) return from.Report(Join("not a list of ", N));
  for (size_t i = 0; i < N; ++i) ReadValue(from.At(i), into[i]);
}

template <class T>
void ReadValue(const SceneValue& from, std::optional<T>& into) {
  into.reset();
  if (!from.json().is_null()) ReadValue(from, into.emplace());
}

template <class T>
void ReadValue(const SceneValue& from, std::map<std::string, T>& into) {
  if (!from.json().is_object()) return from.Report("not a table");
  into.clear();
  for (auto& [key, value] : from.json().items()) ReadValue(from.At(key), into[key]);
}

template <class T>
void ReadValue(const SceneValue& from, std::shared_ptr<T>& into) {
  static_assert(Loadable<T>, "only resources and a SharedRecord are shared by scene data");
  std::string path;
  ReadValue(from, path);
  into = path.empty() ? nullptr : T::Load(path);
  if (!into && !path.empty()) from.Report("no such resource: " + path);
}

template <Record T>
void ReadValue(const SceneValue& from, T& into) {
  if (!from.json().is_object()) return from.Report("not a record");
  size_t known = 0;
  T::ListSceneMembers([&](const char* name, auto member) {
    const auto value = from.Member(name);
    if (!value) return;
    ++known;
    ReadValue(*value, into.*member);
  });
  if (known != from.size()) from.Report("a record with unknown members");
}

template <class T>
void CopyValue(const T& from, T& into, const CopyMap& map) {
  if constexpr (Record<T>) {
    T::ListSceneMembers(
        [&](const char*, auto member) { CopyValue(from.*member, into.*member, map); });
  } else if constexpr (requires { into.CopyBindings(from, map); }) {  // an event of any kind
    into.CopyBindings(from, map);
  } else {
    into = from;
  }
}
template <class T>
void CopyValue(const Ref<T>& from, Ref<T>& into, const CopyMap& map) {
  LifeRef life;
  void* copy = map.FindAs(&TypeKey<T>, from.life(), life);
  into = copy ? Ref<T>(copy, life) : from;
}
template <class T>
void CopyValue(const Maybe<T>& from, Maybe<T>& into, const CopyMap& map) {
  CopyValue<T>(static_cast<const Ref<T>&>(from), static_cast<Ref<T>&>(into), map);
}
template <class T>
void CopyValue(const std::vector<T>& from, std::vector<T>& into, const CopyMap& map) {
  into.clear();
  for (const T& each : from) {
    T value{};
    CopyValue(each, value, map);
    into.push_back(std::move(value));
  }
}

// Whether it is a reference that should have been set. A Maybe never is.
template <class T>
bool IsUnset(const T&) {
  return false;
}
template <class T>
bool IsUnset(const Ref<T>& reference) {
  return !reference.life().set();
}

template <class T>
concept Readable = requires(const SceneValue& from, T& into) { ReadValue(from, into); };

// A member function that scene data may call.
class SceneMethod {
 public:
  virtual ~SceneMethod() = default;
  virtual void Call(Object& on, void* const* arguments) const = 0;
  // A value for its only parameter; none if it takes none, or one that can't be written.
  virtual std::shared_ptr<void> ReadArgument(const SceneValue& from) const = 0;

  std::string name;
  std::vector<const void*> parameters;  // type keys
};

// What an event does that scene data has filled: a method of some object, perhaps with a fixed
// argument.
struct SceneBinding {
  LifeRef target;
  const SceneMethod* method = nullptr;
  std::shared_ptr<void> argument;

  // "Door.Open", or ["Lamp.Paint", "red"]; `offered` are the type keys of the event's arguments.
  static std::optional<SceneBinding> Read(const SceneValue& from,
                                          const std::vector<const void*>& offered);
  std::optional<SceneBinding> Copied(const CopyMap& map) const;
};

template <class... Args>
struct BoundCall : Action<Args...>::Body {
  explicit BoundCall(SceneBinding b) : binding(std::move(b)) { this->owner = binding.target; }

  void Call(Args... args) const override {
    std::array<void*, sizeof...(Args) + 1> given{
        const_cast<void*>(static_cast<const void*>(&args))..., nullptr};
    if (binding.argument) given[0] = binding.argument.get();
    binding.method->Call(*binding.target.object(), given.data());
  }
  bool Equals(const typename Action<Args...>::Body& other) const override {
    auto* same = dynamic_cast<const BoundCall*>(&other);
    return same && same->binding.target == binding.target &&
           same->binding.method == binding.method && same->binding.argument == binding.argument;
  }
  std::shared_ptr<const typename Action<Args...>::Body> Copied(const CopyMap& map) const override {
    auto copied = binding.Copied(map);
    return copied ? std::make_shared<BoundCall>(*copied) : nullptr;
  }

  SceneBinding binding;
};

template <class... Args>
void ReadValue(const SceneValue& from, Event<Args...>& into) {
  const std::vector<const void*> offered{&TypeKey<std::remove_cvref_t<Args>>...};
  auto add = [&](const SceneValue& one) {
    if (auto binding = SceneBinding::Read(one, offered)) {
      into += Action<Args...>(std::make_shared<BoundCall<Args...>>(*binding));
    }
  };
  if (!from.json().is_array()) return add(from);
  for (size_t i = 0; i < from.size(); ++i) add(from.At(i));
}

// A field or event of a component.
class SceneField {
 public:
  virtual ~SceneField() = default;
  virtual void Read(Object& object, const SceneValue& from) const = 0;
  virtual void Copy(const Object& from, Object& into, const CopyMap& map) const = 0;
  virtual bool IsUnsetIn(const Object& object) const = 0;

  std::string name;
};

// What scene data knows of a class.
class TypeInfo {
 public:
  std::string name;        // Bell
  std::string fullName;    // Tavimor.HospitalHall.Bell
  bool needsRect = false;  // its class, or a base, has a kNeedsRect
  const TypeInfo* base = nullptr;
  std::unique_ptr<Component> (*make)() = nullptr;  // none for a class that can't be made itself
  std::vector<std::unique_ptr<SceneField>> fields;
  std::vector<std::unique_ptr<SceneMethod>> methods;

  const SceneField* FindField(std::string_view field) const;     // its bases' too
  const SceneMethod* FindMethod(std::string_view method) const;  // its bases' too

  // Whether a name is its own, alone or with the end of its namespace: Bell, HospitalHall.Bell.
  bool IsCalled(std::string_view written) const;

  static std::vector<const TypeInfo*> All();
};

namespace scene_type {

using Cast = void* (*)(Object*);
void Register(const TypeInfo& (*type)(), const void* key, Cast cast);
const TypeInfo& Known(const void* typeKey);
// Asks by key, so that a header that names a type does not have to describe it again.
template <class Class>
const TypeInfo& Of() {
  static const TypeInfo& info = Known(&TypeKey<Class>);
  return info;
}
std::string FullName(const std::type_info& type);
void* CastTo(const void* typeKey, Object* object);  // none if it is no such thing

template <class Class, class T>
struct FieldOf : SceneField {
  explicit FieldOf(T Class::* m) : member(m) {}
  void Read(Object& object, const SceneValue& from) const override {
    ReadValue(from, static_cast<Class&>(object).*member);
  }
  void Copy(const Object& from, Object& into, const CopyMap& map) const override {
    CopyValue(static_cast<const Class&>(from).*member, static_cast<Class&>(into).*member, map);
  }
  bool IsUnsetIn(const Object& object) const override {
    return IsUnset(static_cast<const Class&>(object).*member);
  }
  T Class::* member;
};

template <class Class, class F, class... P>
struct MethodOf : SceneMethod {
  explicit MethodOf(F f) : function(f) { parameters = {&TypeKey<std::remove_cvref_t<P>>...}; }
  void Call(Object& on, void* const* arguments) const override {
    [&]<size_t... I>(std::index_sequence<I...>) {
      (static_cast<Class&>(on).*
       function)(static_cast<P>(*static_cast<std::remove_cvref_t<P>*>(arguments[I]))...);
    }(std::index_sequence_for<P...>());
  }
  std::shared_ptr<void> ReadArgument([[maybe_unused]] const SceneValue& from) const override {
    if constexpr (sizeof...(P) == 1) {
      using Value = std::tuple_element_t<0, std::tuple<std::remove_cvref_t<P>...>>;
      if constexpr (Readable<Value> && std::is_default_constructible_v<Value>) {
        auto value = std::make_shared<Value>();
        ReadValue(from, *value);
        return value;
      }
    }
    return nullptr;
  }
  F function;
};

template <class Class>
struct Lister {
  template <class C, class T>
    requires(!std::is_function_v<T>)
  void operator()(const char* name, T C::* field) {
    Add(info.fields, std::make_unique<FieldOf<Class, T>>(field), name);  // C may be an interface
  }
  template <class C, class R, class... P>
  void operator()(const char* name, R (C::*method)(P...)) {
    Add(info.methods, std::make_unique<MethodOf<C, R (C::*)(P...), P...>>(method), name);
  }
  template <class C, class R, class... P>
  void operator()(const char* name, R (C::*method)(P...) const) {
    Add(info.methods, std::make_unique<MethodOf<C, R (C::*)(P...) const, P...>>(method), name);
  }
  template <class List, class Entry>
  void Add(List& list, std::unique_ptr<Entry> entry, const char* name) {
    entry->name = name;
    list.push_back(std::move(entry));
  }

  TypeInfo& info;
};

template <class Class>
const TypeInfo& Described() {
  static const TypeInfo info = [] {
    TypeInfo made;
    made.name = Class::kSceneName;
    made.fullName = FullName(typeid(Class));
    made.needsRect = requires { Class::kNeedsRect; };
    if constexpr (requires { typename Class::SceneBase::SceneClass; }) {
      made.base = &Of<typename Class::SceneBase::SceneClass>();
    }
    if constexpr (!std::is_abstract_v<Class>) {
      made.make = []() -> std::unique_ptr<Component> { return std::make_unique<Class>(); };
    }
    Class::ListSceneMembers(Lister<Class>{made});
    return made;
  }();
  return info;
}

// The build writes these calls, one for each SCENE and SCENE_INTERFACE: see scripts/join-sources.
template <class Class>
void AddClass() {
  Register(&Described<Class>, &TypeKey<Class>,
           [](Object* object) -> void* { return dynamic_cast<Class*>(object); });
}
template <class Interface>
void AddInterface() {
  Register(nullptr, &TypeKey<Interface>,
           [](Object* object) -> void* { return dynamic_cast<Interface*>(object); });
}

}  // namespace scene_type
}  // namespace engine

#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) \
  ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) \
  ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) \
  ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
#define ENGINE_EACH(Class, ...) __VA_OPT__(ENGINE_EXPAND(ENGINE_EACH_ONE(Class, __VA_ARGS__)))
#define ENGINE_EACH_ONE(Class, member, ...) \
  list(#member, &Class::member);            \
  __VA_OPT__(ENGINE_EACH_AGAIN ENGINE_PARENS(Class, __VA_ARGS__))
#define ENGINE_EACH_AGAIN() ENGINE_EACH_ONE

#define SCENE(Class, Base, ...)                                                             \
 public:                                                                                    \
  using SceneClass = Class;                                                                 \
  using SceneBase = Base;                                                                   \
  static constexpr const char* kSceneName = #Class;                                         \
  template <class Lister>                                                                   \
  static void ListSceneMembers([[maybe_unused]] Lister&& list) {                            \
    ENGINE_EACH(Class, __VA_ARGS__)                                                         \
  }                                                                                         \
  const engine::TypeInfo& type() const override { return engine::scene_type::Of<Class>(); } \
                                                                                            \
 private:

#define RECORD(Struct, ...)                                      \
  using SceneRecord = Struct;                                    \
  template <class Lister>                                        \
  static void ListSceneMembers([[maybe_unused]] Lister&& list) { \
    ENGINE_EACH(Struct, __VA_ARGS__)                             \
  }

// Lets components refer to an interface in scene data; it stands after the interface.
#define SCENE_INTERFACE(Interface) static_assert(std::is_polymorphic_v<Interface>);
