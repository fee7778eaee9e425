#include "engine/scene/SceneData.h"

#include <algorithm>

#include "engine/scene/Names.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

std::unordered_map<const void*, const TypeInfo& (*)()>& TypeList() {
  static std::unordered_map<const void*, const TypeInfo& (*)()> types;
  return types;
}
std::unordered_map<const void*, scene_type::Cast>& Casts() {
  static std::unordered_map<const void*, scene_type::Cast> casts;
  return casts;
}

[[maybe_unused]] const bool kRootsAreKnown = [] {
  scene_type::AddClass<Component>();
  scene_type::AddInterface<SceneObject>();
  return true;
}();
// What every object can be told, whatever its components are.
const scene_type::MethodOf<SceneObject, void (SceneObject::*)(bool), bool> kSetActive(
    &SceneObject::SetActive);

// "Desk:Bell" names one of the desk's components.
std::pair<std::string, std::string> ObjectAndComponent(const std::string& name) {
  const size_t colon = name.find(':');
  if (colon == std::string::npos) return {name, ""};
  return {name.substr(0, colon), name.substr(colon + 1)};
}

// A member's leading "_" or "m_" may be left out.
std::string_view WithoutPrefix(std::string_view member) {
  return member.substr(member.starts_with("m_") ? 2 : member.starts_with('_'));
}

template <class T>
void ReadNumber(const SceneValue& from, T& into) {
  if (!from.json().is_number()) return from.Report("not a number");
  if constexpr (std::is_integral_v<T>) {
    if (!from.json().is_number_integer()) return from.Report("not a whole number");
  }
  into = from.json().get<T>();
}

template <class T, int N>
void ReadNumbers(const SceneValue& from, T& into) {
  if (!from.json().is_array() || from.size() != N) {
    return from.Report(Join("not a list of ", N, " numbers"));
  }
  for (int i = 0; i < N; ++i) ReadNumber(from.At(static_cast<size_t>(i)), into[i]);
}

}  // namespace

SceneValue SceneValue::At(size_t index) const {
  return {_json.at(index), _component, Join(_field, "[", index, "]"), _file};
}
SceneValue SceneValue::At(const std::string& key) const {
  return {_json.at(key), _component, _field.empty() ? key : _field + "." + key, _file};
}

std::optional<SceneValue> SceneValue::Member(std::string_view member) const {
  for (const std::string_view spelling : {member, WithoutPrefix(member)}) {
    if (const std::string key(spelling); Has(key)) return At(key);
  }
  return std::nullopt;
}

void SceneValue::Report(const std::string& what) const {
  SceneReport::Add(_file, _component ? _component->object().Path() : "",
                   Join(_component ? _component->type().name + "." : "", _field, ": ", what, " (",
                        _json.dump(), ")"));
}

SceneObject* SceneValue::FindObject(std::string_view path) const {
  if (path.starts_with("@")) {
    SceneObject* top = Template(path.substr(1)).get();
    const bool itself = _component && top == &_component->object().root();
    return itself ? World::Get().Template(path.substr(1), /*twin=*/true).get() : top;
  }
  if (!_component) return nullptr;  // a record's file stands in no scene
  SceneObject* own = &_component->object();
  if (path == ".") return own;
  while (path.starts_with("..")) {
    own = own->parent();
    path.remove_prefix(std::min<size_t>(3, path.size()));
    if (!own || path.empty()) return own;
  }
  for (SceneObject* at = own; at; at = at->parent()) {
    if (auto* found = FindNamed(at->children(), path)) return found;
  }
  return FindNamed(own->scene().roots(), path);
}

void* SceneValue::FindReference(const void* typeKey, LifeRef& life) const {
  if (_json.is_null()) return nullptr;
  if (!_json.is_string()) {
    Report("not the name of an object");
    return nullptr;
  }
  std::string text = _json.get<std::string>();
  int earlier = 0;  // "Door:MoveNode#2" passes one over
  if (const size_t mark = text.find('#', text.find(':')); mark != std::string::npos) {
    earlier = std::atoi(text.c_str() + mark + 1) - 1;
    text.resize(mark);
  }
  const auto [path, wanted] = ObjectAndComponent(text);
  SceneObject* object = FindObject(path.empty() ? "." : path);
  if (!object) {
    Report("no such object");
    return nullptr;
  }
  if (typeKey == &TypeKey<SceneObject>) {
    life = object->life();
    return object;
  }
  for (Component* component : object->components()) {
    if (!wanted.empty() && !component->type().IsCalled(wanted)) continue;
    if (void* found = scene_type::CastTo(typeKey, component)) {
      if (earlier-- != 0) continue;
      life = component->life();
      return found;
    }
  }
  Report("the object has no such component");
  return nullptr;
}

void* CopyMap::FindAs(const void* typeKey, const LifeRef& original, LifeRef& life) const {
  Object* copy = original.object() ? Find(original.object()) : nullptr;
  if (!copy) return nullptr;
  life = copy->life();
  return scene_type::CastTo(typeKey, copy);
}

void ReadValue(const SceneValue& from, bool& into) {
  if (!from.json().is_boolean()) return from.Report("neither true nor false");
  into = from.json().get<bool>();
}
void ReadValue(const SceneValue& from, int& into) { ReadNumber(from, into); }
void ReadValue(const SceneValue& from, int64_t& into) { ReadNumber(from, into); }
void ReadValue(const SceneValue& from, float& into) { ReadNumber(from, into); }
void ReadValue(const SceneValue& from, double& into) { ReadNumber(from, into); }
void ReadValue(const SceneValue& from, std::string& into) {
  if (!from.json().is_string()) return from.Report("not a text");
  into = from.json().get<std::string>();
}
void ReadValue(const SceneValue& from, Vec2& into) { ReadNumbers<Vec2, 2>(from, into); }
void ReadValue(const SceneValue& from, Vec3& into) {
  if (from.json().is_array() && from.size() == 2) {
    Vec2 plane(0);
    ReadValue(from, plane);
    into = WithZ(plane);
  } else {
    ReadNumbers<Vec3, 3>(from, into);
  }
}
void ReadValue(const SceneValue& from, Colour& into) {
  if (from.json().is_string()) {
    if (!Colour::Parse(from.json().get<std::string>(), into)) from.Report("not a colour");
    return;
  }
  glm::vec4 parts(1);
  ReadNumbers<glm::vec4, 4>(from, parts);
  into = {parts.r, parts.g, parts.b, parts.a};
}
void ReadValue(const SceneValue& from, Json& into) { into = from.json(); }

// --- Methods and types ---

std::optional<SceneBinding> SceneBinding::Read(const SceneValue& from,
                                               const std::vector<const void*>& offered) {
  const bool fixed = from.json().is_array() && from.size() == 2;
  const Json& call = fixed ? from.json()[0] : from.json();
  const std::string text = call.is_string() ? call.get<std::string>() : "";
  const size_t dot = text.rfind('.');
  if (dot == std::string::npos || dot == 0) {
    from.Report("not a call, as \"Door.Open\"");
    return std::nullopt;
  }
  const auto [path, wanted] = ObjectAndComponent(text.substr(0, dot));
  const SceneObject* object = from.FindObject(path.empty() ? "." : path);
  if (!object) {
    from.Report("no such object");
    return std::nullopt;
  }
  const std::string function = text.substr(dot + 1);
  SceneBinding binding;
  if (wanted.empty() && function == "SetActive") binding = {object->life(), &kSetActive, nullptr};
  for (Component* component : object->components()) {
    if (binding.method) break;
    if (!wanted.empty() && !component->type().IsCalled(wanted)) continue;
    binding = {component->life(), component->type().FindMethod(function), nullptr};
  }
  if (!binding.method) {
    from.Report("the object has no such function");
    return std::nullopt;
  }
  if (fixed) {
    const size_t reports = SceneReport::All().size();
    binding.argument = binding.method->ReadArgument(from.At(1));
    if (!binding.argument) from.Report("the function doesn't take such an argument");
    if (SceneReport::All().size() > reports) return std::nullopt;
  } else if (!binding.method->parameters.empty() && binding.method->parameters != offered) {
    from.Report("the function needs an argument that the event doesn't give");
    return std::nullopt;
  }
  return binding;
}

std::optional<SceneBinding> SceneBinding::Copied(const CopyMap& map) const {
  SceneBinding copied = *this;
  if (Object* copy = target.object() ? map.Find(target.object()) : nullptr) {
    copied.target = copy->life();
  }
  return copied;
}

const SceneField* TypeInfo::FindField(std::string_view field) const {
  for (const TypeInfo* type = this; type; type = type->base) {
    for (const auto& each : type->fields) {
      if (each->name == field || WithoutPrefix(each->name) == field) return each.get();
    }
  }
  return nullptr;
}

const SceneMethod* TypeInfo::FindMethod(std::string_view method) const {
  for (const TypeInfo* type = this; type; type = type->base) {
    for (const auto& each : type->methods) {
      if (each->name == method) return each.get();
    }
  }
  return nullptr;
}

std::vector<const TypeInfo*> TypeInfo::All() {
  std::vector<const TypeInfo*> all;
  for (auto& [key, type] : TypeList()) all.push_back(&type());
  return all;
}

bool TypeInfo::IsCalled(std::string_view written) const {
  return fullName.ends_with(written) && (fullName.size() == written.size() ||
                                         fullName[fullName.size() - written.size() - 1] == '.');
}

namespace scene_type {

void Register(const TypeInfo& (*type)(), const void* key, Cast cast) {
  if (type) TypeList().emplace(key, type);
  Casts()[key] = cast;
}

const TypeInfo& Known(const void* typeKey) {
  const auto type = TypeList().find(typeKey);
  if (type != TypeList().end()) return type->second();
  LogError("A class with a SCENE line is in no source of its name: scene data can't know it");
  return Of<Component>();
}

std::string FullName(const std::type_info& type) {
  std::string name = ReadableTypeName(type.name());
  constexpr std::string_view kUnnamed = "(anonymous namespace)::";
  for (size_t at; (at = name.find(kUnnamed)) != std::string::npos;) name.erase(at, kUnnamed.size());
  for (size_t at; (at = name.find("::")) != std::string::npos;) name.replace(at, 2, ".");
  return name;
}

void* CastTo(const void* typeKey, Object* object) {
  const auto cast = Casts().find(typeKey);
  return cast == Casts().end() ? nullptr : cast->second(object);
}

}  // namespace scene_type

}  // namespace engine
