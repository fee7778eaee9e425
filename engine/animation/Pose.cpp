#include "engine/animation/Pose.h"

#include "engine/drawing/Visual.h"

namespace engine {

enum class Pose::Kind : uint8_t { Move, Turn, Scale, Shown, Colour, Picture };

// One value of one component. Places are offsets from the rest, scales factors on it.
struct Pose::Part {
  Ref<Component> what;
  Kind kind;
  bool taken = false;
  int round = 0;  // in which a clip has last moved it
  glm::vec4 rest{0}, value{0};
  glm::vec4 from{0};  // while it is blended
  float blendLeft = 0, blendLength = 0;
  std::shared_ptr<Picture> restPicture, picture;

  glm::vec4 Neutral() const {
    switch (kind) {
      case Kind::Move:
      case Kind::Turn:
        return glm::vec4(0);
      case Kind::Scale:
        return glm::vec4(1);
      default:
        return rest;
    }
  }
  glm::vec4 Mixed(const glm::vec4& a, const glm::vec4& b, float share) const {
    if (kind != Kind::Turn) return a + (b - a) * share;
    glm::vec4 turn = a;
    for (int i = 0; i < 3; ++i) turn[i] += ShortestTurn(a[i], b[i]) * share;
    return turn;
  }
};

// The keys of one part.
struct Pose::Channel {
  int part;
  Kind kind;
  bool stepped;
  int at = 0;  // the last key that has passed
  struct Key {
    float time;
    glm::vec4 value;
  };
  std::vector<Key> keys;
  std::vector<std::shared_ptr<Picture>> pictures;

  void Seek(float time) {
    if (keys[static_cast<size_t>(at)].time > time) at = 0;
    while (static_cast<size_t>(at) + 1 < keys.size() &&
           keys[static_cast<size_t>(at) + 1].time <= time) {
      ++at;
    }
  }
  glm::vec4 At(float time) {
    if (keys.size() == 1) return keys[0].value;
    Seek(time);
    const Key& key = keys[static_cast<size_t>(at)];
    if (stepped || time <= key.time || static_cast<size_t>(at) + 1 == keys.size()) return key.value;
    const Key& next = keys[static_cast<size_t>(at) + 1];
    const float share = (time - key.time) / (next.time - key.time);
    return key.value + (next.value - key.value) * Smooth(share);
  }
};

struct Pose::Bound {
  std::shared_ptr<const Clip> clip;
  std::vector<Channel> channels;
};

Pose::Pose() = default;
Pose::Pose(Pose&&) noexcept = default;
Pose& Pose::operator=(Pose&&) noexcept = default;
Pose::~Pose() = default;

Ref<SceneObject> Pose::Find(SceneObject& root, std::string_view name) {
  if (name == ".") return root;
  std::vector<SceneObject*> all{&root};
  for (size_t i = 0; i < all.size(); ++i) {
    if (auto found = all[i]->Child(name)) return found;
    for (SceneObject* child : all[i]->children()) all.push_back(child);
  }
  return nullptr;
}

int Pose::FindPart(Component& what, Kind kind) {
  for (size_t i = 0; i < _parts.size(); ++i) {
    if (_parts[i].kind == kind && _parts[i].what == &what) return static_cast<int>(i);
  }
  _parts.push_back({&what, kind});
  return static_cast<int>(_parts.size()) - 1;
}

Pose::Bound& Pose::Bind(SceneObject& root, std::shared_ptr<const Clip> clip) {
  for (const auto& bound : _bound) {
    if (bound->clip == clip) return *bound;
  }
  Bound& bound = *_bound.emplace_back(std::make_unique<Bound>());
  for (const auto& each : clip->tracks()) {
    const auto& track = each.second;
    const auto object = Find(root, each.first);
    if (!object) continue;
    auto add = [&](Component& what, Kind kind, const auto& keys, auto&& value) {
      if (keys.empty()) return;
      Channel channel{FindPart(what, kind), kind, track.stepped || kind == Kind::Shown};
      for (const auto& key : keys) channel.keys.push_back(value(key));
      bound.channels.push_back(std::move(channel));
    };
    auto place = [](const Clip::Key& key) {
      return Channel::Key{key.time, glm::vec4(key.value, 0)};
    };
    Transform& transform = object->transform();
    add(transform, Kind::Move, track.move, place);
    add(transform, Kind::Turn, track.turn, place);
    add(transform, Kind::Scale, track.scale, place);
    add(transform, Kind::Shown, track.shown,
        [](auto& key) { return Channel::Key{key.first, glm::vec4(key.second ? 1 : 0, 0, 0, 0)}; });

    const auto visual = object->Get<Visual>();
    if (!visual) continue;
    add(*visual, Kind::Colour, track.colour, [](auto& key) {
      const Colour c = key.second;
      return Channel::Key{key.first, {c.r, c.g, c.b, c.a}};
    });
    if (track.picture.empty()) continue;
    add(*visual, Kind::Picture, track.picture,
        [](auto& key) { return Channel::Key{key.first, glm::vec4(0)}; });
    for (const auto& [time, path] : track.picture) {
      bound.channels.back().pictures.push_back(path.empty() ? nullptr : Picture::Load(path));
    }
  }
  bound.clip = std::move(clip);
  return bound;
}

void Pose::Take(int index) {
  Part& part = _parts[static_cast<size_t>(index)];
  if (part.taken || !part.what) return;
  part.taken = true;
  _taken.push_back(index);
  Component& what = *part.what;
  switch (part.kind) {
    case Kind::Move:
      part.rest = glm::vec4(static_cast<Transform&>(what).localPosition(), 0);
      break;
    case Kind::Turn:
      part.rest = glm::vec4(static_cast<Transform&>(what).localAngles(), 0);
      break;
    case Kind::Scale:
      part.rest = glm::vec4(static_cast<Transform&>(what).localScale(), 0);
      break;
    case Kind::Shown:
      part.rest = glm::vec4(what.object().active() ? 1 : 0, 0, 0, 0);
      break;
    case Kind::Colour: {
      const Colour colour = static_cast<Visual&>(what).colour();
      part.rest = {colour.r, colour.g, colour.b, colour.a};
      break;
    }
    case Kind::Picture:
      part.restPicture = static_cast<Visual&>(what).picture();
      break;
  }
  part.value = part.Neutral();
  part.picture = part.restPicture;
}

void Pose::Write(Part& part) {
  Component& what = *part.what;
  const glm::vec4 value = part.value;
  switch (part.kind) {
    case Kind::Move:
      return static_cast<Transform&>(what).SetLocalPosition(Vec3(part.rest + value));
    case Kind::Turn:
      return static_cast<Transform&>(what).SetLocalAngles(Vec3(part.rest + value));
    case Kind::Scale:
      return static_cast<Transform&>(what).SetLocalScale(Vec3(part.rest * value));
    case Kind::Shown:
      return what.object().SetActive(value.x > 0);
    case Kind::Colour:
      return static_cast<Visual&>(what).SetColour({value.x, value.y, value.z, value.w});
    case Kind::Picture: {
      auto& visual = static_cast<Visual&>(what);
      if (visual.picture() != part.picture) visual.SetPicture(part.picture);
      return;
    }
  }
}

void Pose::Blend(Bound& clip, float seconds) {
  for (const Channel& channel : clip.channels) {
    Take(channel.part);
    Part& part = _parts[static_cast<size_t>(channel.part)];
    part.from = part.value;
    // What nobody sees yet has nothing to go over from.
    const bool seen = part.what && part.what->object().activeInScene();
    part.blendLeft = part.blendLength = seen ? seconds : 0;
  }
}

bool Pose::Show(std::span<const Layer> layers, float passed) {
  ++_round;
  for (const Layer& layer : layers) {
    for (Channel& channel : layer.clip->channels) {
      Take(channel.part);
      Part& part = _parts[static_cast<size_t>(channel.part)];
      if (!channel.pictures.empty()) {
        channel.Seek(layer.time);
        part.picture = channel.pictures[static_cast<size_t>(channel.at)];
      } else {
        part.value = channel.At(layer.time);
      }
      part.round = _round;
    }
  }

  bool blends = false;
  // Switching an object on or off can bring in new parts: no reference lives longer than a write.
  for (size_t i = 0, count = _taken.size(); i < count; ++i) {
    Part& part = _parts[static_cast<size_t>(_taken[i])];
    const bool moved = part.round == _round;
    if (!moved) {
      part.value = part.Neutral();
      part.picture = part.restPicture;
    }
    if (part.blendLeft > 0 && part.kind == Kind::Shown) part.blendLeft = 0;
    if (part.blendLeft > 0) {
      part.blendLeft -= passed;
      const float share = std::clamp(part.blendLeft / part.blendLength, 0.0f, 1.0f);
      part.value = part.Mixed(part.value, part.from, Smooth(share));
      blends |= part.blendLeft > 0;
    }
    if (!part.what || (!moved && part.blendLeft <= 0)) part.taken = false;
    if (part.what) Write(part);
  }
  std::erase_if(_taken, [&](int part) { return !_parts[static_cast<size_t>(part)].taken; });
  return blends;
}

void CopyValue(const Pose& from, Pose& into, const CopyMap& map) {
  into = Pose();
  for (const int index : from._taken) {
    const Pose::Part& part = from._parts[static_cast<size_t>(index)];
    Object* copy = part.what ? map.Find(part.what.get()) : nullptr;
    if (!copy) continue;
    into._taken.push_back(static_cast<int>(into._parts.size()));
    into._parts.push_back(part);
    into._parts.back().what = static_cast<Component*>(copy);
    into._parts.back().blendLeft = 0;
  }
}

void ReadValue(const SceneValue& from, Pose&) { from.Report("not a value of scene data"); }

}  // namespace engine
