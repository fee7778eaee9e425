#include "engine/animation/Clip.h"

#include "engine/animation/ReadAnimation.h"

namespace engine {
namespace {

// A time with one to three numbers behind it; `rest` fills up what is not written.
std::optional<Clip::Key> ReadKey(const Json& json, Vec3 rest, bool turn) {
  if (!json.is_array() || json.size() < 2 || json.size() > 4) return std::nullopt;
  for (const Json& number : json) {
    if (!number.is_number()) return std::nullopt;
  }
  Clip::Key key{json[0].get<float>(), rest};
  if (json.size() == 2) {
    const float one = json[1].get<float>();
    key.value = turn ? Vec3(0, 0, one) : Vec3(one, one, rest.z);
  } else {
    for (size_t i = 1; i < json.size(); ++i) key.value[static_cast<int>(i) - 1] = json[i];
  }
  return key;
}

}  // namespace

std::shared_ptr<Clip> Clip::Load(std::string_view path) {
  static std::map<std::string, std::shared_ptr<Clip>, std::less<>> known;
  if (auto at = known.find(path); at != known.end()) return at->second;
  auto& clip = known[std::string(path)];
  const std::string file = Join("Animations/", path);
  const auto json = ReadAnimation(path);
  if (json && json->is_object()) {
    clip = std::make_shared<Clip>();
    clip->_name = path.substr(path.rfind('/') + 1);
    clip->Read(*json, file);
  } else {
    LogError("There is no animation ", file);
  }
  return clip;
}

std::shared_ptr<Clip> Clip::Empty(std::string name) {
  static std::map<std::string, std::shared_ptr<Clip>> known;
  auto& clip = known[name];
  if (!clip) {
    clip = std::make_shared<Clip>();
    clip->_name = std::move(name);
  }
  return clip;
}

std::shared_ptr<Clip> Clip::LoadOrEmpty(std::string_view path) {
  const auto clip = Load(path);
  return clip ? clip : Empty(std::string(path.substr(path.rfind('/') + 1)));
}

void Clip::Read(const Json& json, const std::string& file) {
  float last = 0;
  // Keys that make no sense are told and left out.
  auto read = [&](const Json& keys, const std::string& where, auto&& add) {
    if (!keys.is_array()) return LogError(file, ", ", where, ": not a list of keys");
    for (const Json& key : keys) {
      if (key.is_array() && key.size() >= 2 && key[0].is_number() && add(key)) {
        last = std::max(last, key[0].get<float>());
      } else {
        LogError(file, ", ", where, ": not a key: ", key.dump());
      }
    }
  };
  auto sort = [](auto& keys, auto time) {
    std::stable_sort(keys.begin(), keys.end(),
                     [&](const auto& a, const auto& b) { return a.*time < b.*time; });
  };
  auto numbers = [&](const Json& keys, const std::string& where, Vec3 rest, bool turn,
                     std::vector<Key>& into) {
    read(keys, where, [&](const Json& json) {
      const auto key = ReadKey(json, rest, turn);
      if (key) into.push_back(*key);
      return key.has_value();
    });
    sort(into, &Key::time);
  };

  for (auto& [name, value] : json.items()) {
    if (name == "length" || name == "loop" || name == "//") continue;
    if (name == "calls") {
      read(value, name, [&](const Json& key) {
        if (!key[1].is_string() || key.size() > 3) return false;
        _calls.push_back({key[0], key[1], key.size() == 3 ? key[2] : Json()});
        return true;
      });
      sort(_calls, &Call::time);
      continue;
    }
    if (!value.is_object()) {
      LogError(file, ": ", name, " has no { } with its keys");
      continue;
    }
    Track& track = _tracks[name];
    for (auto& [kind, keys] : value.items()) {
      const std::string where = name + "." + kind;
      if (kind == "turn") {
        numbers(keys, where, Vec3(0), true, track.turn);
      } else if (kind == "move") {
        numbers(keys, where, Vec3(0), false, track.move);
      } else if (kind == "scale") {
        numbers(keys, where, Vec3(1), false, track.scale);
      } else if (kind == "shown") {
        read(keys, where, [&](const Json& key) {
          if (key[1].is_boolean()) track.shown.emplace_back(key[0], key[1]);
          return key[1].is_boolean();
        });
        sort(track.shown, &std::pair<float, bool>::first);
      } else if (kind == "colour") {
        read(keys, where, [&](const Json& key) {
          Colour colour;
          if (!key[1].is_string() || !Colour::Parse(key[1].get<std::string>(), colour)) {
            return false;
          }
          track.colour.emplace_back(key[0], colour);
          return true;
        });
        sort(track.colour, &std::pair<float, Colour>::first);
      } else if (kind == "picture") {
        read(keys, where, [&](const Json& key) {
          if (key[1].is_string()) track.picture.emplace_back(key[0], key[1]);
          return key[1].is_string();
        });
        sort(track.picture, &std::pair<float, std::string>::first);
      } else if (kind == "stepped") {
        track.stepped = keys.is_boolean() && keys.get<bool>();
      } else {
        LogError(file, ", ", where, ": no such track");
      }
    }
  }

  if (json.contains("loop") && json["loop"].is_boolean()) _loop = json["loop"];
  if (json.contains("length") && json["length"].is_number()) {
    _length = json["length"];
  } else {
    _length = last;
  }
  constexpr float kShortest = 0.001f;  // seconds
  if (_length > 0 && _length < kShortest) LogError(file, ": too short a length: ", _length);
  if (!(_length >= kShortest)) _length = 1;
}

bool Clip::Run(const Call& call, const Component& beside) {
  auto runOn = [&](const SceneObject& object) {
    for (Component* component : object.components()) {
      const SceneMethod* method = component->type().FindMethod(call.function);
      if (!method) continue;
      Guarded(component, call.function.c_str(), [&] {
        std::shared_ptr<void> argument;
        if (!method->parameters.empty()) {
          const SceneValue value(call.argument, component, call.function, "a clip");
          argument = method->ReadArgument(value);
          if (!argument)
            return LogError(component->Describe(), ": ", call.function,
                            " needs another argument than a clip gives");
        }
        void* arguments[] = {argument.get(), nullptr};
        method->Call(*component, arguments);
      });
      return true;
    }
    return false;
  };
  for (const SceneObject* at = &beside.object(); at; at = at->parent()) {
    if (runOn(*at)) return true;
  }
  std::vector<SceneObject*> below = beside.object().children();
  for (size_t i = 0; i < below.size(); ++i) {
    if (runOn(*below[i])) return true;
    for (SceneObject* child : below[i]->children()) below.push_back(child);
  }
  return false;
}

}  // namespace engine
