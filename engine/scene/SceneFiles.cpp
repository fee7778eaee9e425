#include "engine/scene/SceneFiles.h"

#include <cctype>
#include <filesystem>
#include <map>
#include <set>

#include "engine/base/Resources.h"
#include "engine/scene/ClassNames.h"
#include "engine/scene/Layers.h"
#include "engine/scene/RectTransform.h"

namespace engine {
namespace {

// A folder of scenes. They may lie in folders of their own, but those in one called "shared" are
// only there to be extended, and are named by their paths.
struct SceneFolder {
  explicit SceneFolder(std::string path) : path(std::move(path)) {
    std::error_code missing;
    for (std::filesystem::recursive_directory_iterator at(this->path, missing), end; at != end;
         at.increment(missing)) {
      const std::filesystem::path& file = at->path();
      if (file.filename() == "shared") at.disable_recursion_pending();
      if (file.extension() != ".json") continue;
      const auto [first, isFirst] = files.emplace(file.stem(), file);
      if (!isFirst) SceneReport::Add(file, "", "has the name of " + first->second);
    }
  }

  std::string path;
  std::map<std::string, std::string, std::less<>> files;  // by the scene's name
};

std::vector<SceneFolder>& SceneRoots() {
  static std::vector<SceneFolder> roots{SceneFolder(Resources::SceneRoot())};
  return roots;
}

std::string SceneFile(std::string_view scene) {
  if (!Resources::IsSafe(scene)) return {};
  for (const SceneFolder& root : SceneRoots()) {
    if (const auto known = root.files.find(scene); known != root.files.end()) return known->second;
    const std::string file = Join(root.path, "/", scene, ".json");
    std::error_code noSuchName;
    if (std::filesystem::is_regular_file(file, noSuchName)) return file;
  }
  return {};
}

std::map<std::string, Json>& PreparedScenes() {
  static std::map<std::string, Json> prepared;
  return prepared;
}

bool NamesComponent(const std::string& key) {
  return std::isupper(static_cast<unsigned char>(key[0])) || key.find('.') != std::string::npos;
}

// --- Merging: what a file takes from others becomes one tree ---

Json* FindObject(Json& object, std::string_view path) {
  const std::string_view first = path.substr(0, path.find('/'));
  const std::string_view rest = path.substr(std::min(path.size(), first.size() + 1));
  if (!object.contains("children")) return nullptr;
  for (Json& child : object["children"]) {
    if (child.value("name", "") != first) continue;
    if (rest.empty()) return &child;
    if (Json* found = FindObject(child, rest)) return found;
  }
  // Otherwise anywhere below, but not in a figure.
  for (Json& child : object["children"]) {
    if (child.contains("engine.OwnNames")) continue;
    if (Json* found = FindObject(child, path)) return found;
  }
  return nullptr;
}

// "Cast/*" means each object directly below Cast, "*" each one directly below this.
std::vector<Json*> FindObjects(Json& object, std::string_view path) {
  const bool each = path == "*" || path.ends_with("/*");
  if (each) path.remove_suffix(std::min<size_t>(path.size(), 2));
  Json* found = path.empty() ? &object : FindObject(object, path);
  if (!found || !each) return found ? std::vector{found} : std::vector<Json*>{};
  std::vector<Json*> children;
  for (Json& child : (*found)["children"]) children.push_back(&child);
  return children;
}

bool Remove(Json& object, const Json* gone) {
  if (!object.contains("children")) return false;
  Json& children = object["children"];
  for (size_t i = 0; i < children.size(); ++i) {
    if (&children[i] == gone) {
      children.erase(i);
      return true;
    }
    if (Remove(children[i], gone)) return true;
  }
  return false;
}

// Room for that many members more. Left to grow by itself, the object would copy all that is in it,
// since its keys can't be moved.
void MakeRoom(Json& object, size_t more) {
  auto& members = object.get_ref<Json::object_t&>();
  if (members.capacity() - members.size() >= more) return;
  Json::object_t roomy;
  roomy.reserve(members.size() + more);
  for (auto& [key, value] : members) roomy.emplace_back(key, std::move(value));
  members = std::move(roomy);
}

// One file while it is merged. In the tree that comes of it, components have their full names.
class Source {
 public:
  // `taker` is the file that extends this one or uses it as a template.
  Source(std::string file, const Json& json, const Source* taker)
      : _file(std::move(file)), _taker(taker) {
    if (!json.is_object() || !json.contains("using")) return;
    std::vector<std::string> used;
    ReadValue(SceneValue(json["using"], nullptr, "using", _file), used);
    _classes = ClassNames(std::move(used));
  }

  // What other templates build on is kept, as the rig that all figures share. One with a fault is
  // read anew, so that each use of it is reported.
  static std::optional<Json> ReadTemplate(const std::string& path, const Source* taker = nullptr) {
    static std::unordered_map<std::string, Json> kept;
    if (const auto known = kept.find(path); known != kept.end()) return known->second;
    const size_t reports = SceneReport::All().size();
    const auto text = Resources::ReadText("Templates/" + path + ".json");
    const auto json = text ? Parse("Templates/" + path, *text) : std::nullopt;
    if (!json) return std::nullopt;
    Json whole = Source("Templates/" + path, *json, taker).Merged(*json, "");
    const bool shared = taker && taker->_file.starts_with("Templates/");
    if (shared && SceneReport::All().size() == reports) kept[path] = whole;
    return whole;
  }

  static std::optional<Json> ReadScene(std::string_view scene, const Source* taker = nullptr) {
    const std::string file = SceneFile(scene);
    const auto text = file.empty() ? std::nullopt : ReadFile(file);
    if (!text) return std::nullopt;
    auto json = Parse(file, *text);
    if (!json) return std::nullopt;
    Json own = std::move(*json);
    if (own.contains("objects")) {  // a scene's objects are the children of a tree without a top
      Json objects = std::move(own["objects"]);
      own.erase("objects");
      own["children"] = std::move(objects);
    }
    const Source source(file, own, taker);
    Json whole = Json::object();
    const std::string base = source.Text(own, "extends", "");
    if (!base.empty() && !source.Circles(SceneFile(base), "")) {
      if (auto read = ReadScene(base, &source)) {
        whole = std::move(*read);
      } else {
        SceneReport::Add(file, "", "there is no scene " + base);
      }
    }
    source.Overlay(whole, own, "");
    return whole;
  }

 private:
  // None, with a report, for what holds no object.
  static std::optional<Json> Parse(const std::string& file, const std::string& text) {
    std::string error;
    std::vector<RepeatedKey> repeated;
    auto json = ParseJson(text, &error, &repeated);
    for (const auto& [key, object] : repeated) {
      SceneReport::Add(file, object, Join('"', key, "\" is written twice"));
    }
    if (json && json->is_object()) return json;
    SceneReport::Add(file, "", "can't be read: " + error);
    return std::nullopt;
  }

  // Empty if the key is missing, and with a report if it holds no text.
  std::string Text(const Json& object, const char* key, const std::string& where) const {
    const auto value = object.find(key);
    if (value == object.end() || value->is_null()) return {};
    if (value->is_string()) return value->get<std::string>();
    SceneReport::Add(_file, where, Join(key, ": not a text (", value->dump(), ")"));
    return {};
  }

  // Whether taking from that file would lead round to this one again; it is reported.
  bool Circles(const std::string& file, const std::string& where) const {
    for (const Source* at = this; at; at = at->_taker) {
      if (at->_file != file) continue;
      SceneReport::Add(_file, where, "a circle: " + file + " would contain itself");
      return true;
    }
    return false;
  }

  // `above` is the path of its parent within this file, for reports.
  Json Merged(const Json& own, const std::string& above) const {
    Json whole = Json::object();
    if (!own.is_object()) {
      SceneReport::Add(_file, above, "not an object: " + own.dump());
      return whole;
    }
    const auto name = own.find("name");
    const std::string where =
        (above.empty() ? "" : above + "/") +
        (name != own.end() && name->is_string() ? name->get<std::string>() : "(no name)");
    const std::string base = Text(own, own.contains("template") ? "template" : "extends", where);
    if (!base.empty() && !Circles("Templates/" + base, where)) {
      if (auto read = ReadTemplate(base, this)) {
        whole = std::move(*read);
      } else {
        SceneReport::Add(_file, where, "there is no template " + base);
      }
    }
    Overlay(whole, own, where);
    return whole;
  }

  // Lays what this file says of an object over what it had.
  void Overlay(Json& object, const Json& own, const std::string& where) const {
    MakeRoom(object, own.size());
    for (auto& [key, value] : own.items()) {
      if (key == "template" || key == "extends" || key == "change" || key == "using") continue;
      if (NamesComponent(key)) {
        OverlayComponent(object, key, value, where);
      } else if (key == "children") {
        AddChildren(object, value, where);
      } else if (value.is_null()) {
        object.erase(key);
      } else if (key != "name" || !Text(own, "name", where).empty()) {
        object[key] = value;
      }
    }
    if (own.contains("change")) Change(object, own["change"], where);
  }

  void OverlayComponent(Json& object, const std::string& written, const Json& value,
                        const std::string& where) const {
    std::string whyNot;
    const TypeInfo* type = _classes.Find(written, whyNot);
    if (!type) return SceneReport::Add(_file, where, whyNot);
    const auto had = object.find(type->fullName);
    if (value.is_null()) {
      object.erase(type->fullName);
    } else if (value.is_string() && had != object.end()) {
      const TypeInfo* successor = _classes.Find(value.get<std::string>(), whyNot);
      if (!successor) return SceneReport::Add(_file, where, whyNot);
      Json values = std::move(*had);
      object.erase(type->fullName);
      object[successor->fullName] = std::move(values);
    } else if (value.is_object() && had != object.end() && had->is_object()) {
      for (auto& [field, one] : value.items()) (*had)[field] = one;
    } else {
      object[type->fullName] = value;
    }
  }

  void AddChildren(Json& object, const Json& children, const std::string& where) const {
    if (!children.is_array()) return SceneReport::Add(_file, where, "its objects need a list");
    for (const Json& child : children) object["children"].push_back(Merged(child, where));
  }

  void Change(Json& object, const Json& changes, const std::string& where) const {
    if (!changes.is_object())
      return SceneReport::Add(_file, where, "change needs its names in { }");
    for (auto& [path, change] : changes.items()) {
      if (!change.is_object() && !change.is_null()) {
        SceneReport::Add(_file, path, "a change needs its values in { }");
        continue;
      }
      std::vector<Json*> found = FindObjects(object, path);
      if (found.empty()) SceneReport::Add(_file, path, "there is no such object to change");
      std::ranges::reverse(found);  // so that removing one moves no other
      for (Json* changed : found) {
        if (change.is_null()) {
          Remove(object, changed);
        } else {
          Overlay(*changed, change, path);
        }
      }
    }
  }

  std::string _file;
  const Source* _taker;
  ClassNames _classes;
};

// --- Building: the tree becomes objects ---

class Builder {
 public:
  explicit Builder(std::string file) : _file(std::move(file)) {}

  SceneObject* Make(const Json& json, SceneObject* parent) {
    const std::string name = json.value("name", "Object");
    const bool rect = HasRect(json);
    SceneObject& object =
        rect ? SceneObject::MakeRect(name, parent) : SceneObject::Make(name, parent);
    Component& transform = object.transform();
    Component* drawn = nullptr;
    for (auto& [key, value] : json.items()) {
      if (NamesComponent(key)) {
        if (value.is_array()) {
          for (const Json& one : value) Add(object, key, one);
        } else if (drawn && drawn->type().fullName == key) {
          Fill(*drawn, value);
        } else {
          Add(object, key, value);
        }
      } else if (!Place(object, key, SceneValue(json, &transform, "", _file).At(key))) {
        // What is left belongs to the picture or the text that the object shows.
        if (!drawn) {
          const char* type = json.contains("text") ? "engine.Text"
                             : rect                ? "engine.Image"
                                                   : "engine.SpriteRenderer";
          drawn = Find(object, type);
          if (!drawn) drawn = Add(object, type, Json::object());
          if (!drawn) continue;
        }
        _fields.push_back({drawn, key, &value});
      }
    }
    if (json.contains("children")) {
      for (const Json& child : json["children"]) Make(child, &object);
    }
    return &object;
  }

  void ReadFields() {
    std::set<std::pair<const Component*, const SceneField*>> named;
    for (const Field& each : _fields) {
      const SceneValue value(*each.value, each.component, each.name, _file);
      if (const SceneField* field = each.component->type().FindField(each.name)) {
        Guarded(each.component, "scene data", [&] { field->Read(*each.component, value); });
        if (!each.value->is_null()) named.emplace(each.component, field);
      } else {
        value.Report("no such field in " + each.component->type().fullName);
      }
    }
    // A reference that names something wrong has been reported already.
    for (const Component* component : _components) {
      for (const TypeInfo* type = &component->type(); type; type = type->base) {
        for (const auto& field : type->fields) {
          if (!field->IsUnsetIn(*component) || named.contains({component, field.get()})) continue;
          SceneReport::Add(_file, component->object().Path(),
                           type->name + "." + field->name + ": names nothing");
        }
      }
    }
  }

 private:
  struct Field {
    Component* component;
    std::string name;
    const Json* value;
  };

  // Parts of an interface need a rectangle, whether or not the file gives it a size.
  static bool HasRect(const Json& json) {
    return std::any_of(json.items().begin(), json.items().end(), [](const auto& item) {
      const TypeInfo* type = ClassNames::ByFullName(item.key());
      return (type && type->needsRect) || item.key() == "rect" || item.key() == "text";
    });
  }

  static Component* Find(const SceneObject& object, std::string_view type) {
    for (Component* component : object.components()) {
      if (component->type().fullName == type) return component;
    }
    return nullptr;
  }

  Component* Add(SceneObject& object, const std::string& name, const Json& fields) {
    const TypeInfo* type = ClassNames::ByFullName(name);
    if (!type || !type->make) {
      SceneReport::Add(_file, object.Path(), "there is no component " + name);
      return nullptr;
    }
    Component& component = *_components.emplace_back(&object.Add(type->make()));
    Fill(component, fields);
    return &component;
  }

  void Fill(Component& component, const Json& fields) {
    if (!fields.is_object()) {
      return SceneReport::Add(_file, component.object().Path(),
                              component.type().fullName + " needs its values in { }");
    }
    for (auto& [field, value] : fields.items()) {
      if (field == "enabled" && value.is_boolean()) {
        component.SetEnabled(value.get<bool>());
      } else {
        _fields.push_back({&component, field, &value});
      }
    }
  }

  // What every object has; false for any other key.
  bool Place(SceneObject& object, const std::string& key, const SceneValue& value) {
    Transform& transform = object.transform();
    if (key == "name" || key == "children" || key == "//") return true;
    if (key == "at") {
      Vec3 at(0);
      ReadValue(value, at);
      if (auto* rect = dynamic_cast<RectTransform*>(&transform)) {
        rect->SetAnchoredPosition(Vec2(at));
      } else {
        transform.SetLocalPosition(at);
      }
    } else if (key == "turn") {
      Vec3 turn(0);
      value.json().is_number() ? ReadValue(value, turn.z) : ReadValue(value, turn);
      transform.SetLocalAngles(turn);
    } else if (key == "scale") {
      Vec3 scale(1);
      if (value.json().is_number()) {
        ReadValue(value, scale.x);
        scale.y = scale.x;
      } else {
        ReadValue(value, scale);
        if (value.size() == 2) scale.z = 1;
      }
      transform.SetLocalScale(scale);
    } else if (key == "active") {
      bool active = true;
      ReadValue(value, active);
      object.SetActive(active);
    } else if (key == "layer") {
      object.SetLayer(Layers::Read(value));
    } else if (key == "tag") {
      std::string tag;
      ReadValue(value, tag);
      object.SetTag(tag);
    } else if (key == "rect") {
      PlaceRect(static_cast<RectTransform&>(transform), value);
    } else {
      return false;
    }
    return true;
  }

  // "fill", a size, or { "anchor": [x, y] or [left, bottom, right, top], "pivot":, "size": }.
  static void PlaceRect(RectTransform& rect, const SceneValue& value) {
    if (value.json() == "fill") {
      rect.SetAnchors(Vec2(0), Vec2(1));
      rect.SetSizeDelta(Vec2(0));
      return;
    }
    Vec2 size = rect.sizeDelta(), pivot = rect.pivot();
    if (value.json().is_array()) {
      ReadValue(value, size);
    } else {
      if (value.Has("size")) ReadValue(value.At("size"), size);
      if (value.Has("anchor")) {
        const SceneValue anchor = value.At("anchor");
        std::array<float, 4> sides{0.5f, 0.5f, 0.5f, 0.5f};
        if (anchor.size() == 2) {
          Vec2 point(0.5f);
          ReadValue(anchor, point);
          sides = {point.x, point.y, point.x, point.y};
          pivot = point;
        } else {
          ReadValue(anchor, sides);
        }
        rect.SetAnchors({sides[0], sides[1]}, {sides[2], sides[3]});
      }
      if (value.Has("pivot")) ReadValue(value.At("pivot"), pivot);
    }
    rect.SetPivot(pivot);
    rect.SetSizeDelta(size);
  }

  std::string _file;
  std::vector<Component*> _components;
  std::vector<Field> _fields;
};

}  // namespace

namespace SceneFiles {

bool Exists(std::string_view scene) { return !SceneFile(scene).empty(); }

bool Prepare(std::string_view scene) {
  auto json = Source::ReadScene(scene);
  if (json) PreparedScenes()[std::string(scene)] = std::move(*json);
  return json.has_value();
}

bool Build(std::string_view scene) {
  auto prepared = PreparedScenes().extract(std::string(scene));
  const auto json =
      prepared ? std::optional(std::move(prepared.mapped())) : Source::ReadScene(scene);
  if (!json) return false;
  Builder builder{std::string(scene)};
  if (json->contains("children")) {
    for (const Json& object : (*json)["children"]) builder.Make(object, nullptr);
  }
  builder.ReadFields();
  return true;
}

void BuildTemplate(std::string_view path, Ref<SceneObject>& top) {
  const auto json = Source::ReadTemplate(std::string(path));
  if (!json) return;
  Builder builder("Templates/" + std::string(path));
  top = builder.Make(*json, nullptr);
  builder.ReadFields();
}

}  // namespace SceneFiles

std::vector<std::string> Scene::Names() {
  std::vector<std::string> names;
  for (const SceneFolder& root : SceneRoots()) {
    for (const auto& [name, file] : root.files) names.push_back(name);
  }
  return names;
}

void Scene::AddFolder(const std::string& folder) { SceneRoots().emplace_back(folder); }

namespace {
std::vector<std::string>& Reports() {
  static std::vector<std::string> reports;
  return reports;
}
}  // namespace

void SceneReport::Add(const std::string& file, const std::string& object, const std::string& what) {
  Reports().push_back(Join(file, object.empty() ? "" : ", " + object, ": ", what));
  LogError("scene data: ", Reports().back());
}
const std::vector<std::string>& SceneReport::All() { return Reports(); }

}  // namespace engine
