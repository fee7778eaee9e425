#include "engine/physics/Physics.h"

#include "engine/drawing/Painter.h"
#include "engine/physics/Space.h"
#include "engine/scene/Scene.h"
#include "engine/scene/Stages.h"

namespace engine {

void HasMoved(Presence& presence) { Space::Get().Moved(presence); }

// --- Colliders ---

void Space::Add(Collider& collider) {
  if (!collider._presence) {
    for (auto& other : collider.object().GetAll<Collider>()) {
      if (other->_presence) collider._presence = other->_presence;
    }
  }
  if (!collider._presence) {
    collider._presence = std::make_shared<Presence>();
    collider._presence->number = ++_presences;
  }
  collider._presence->colliders.push_back(&collider);
  collider.transform()._presence = collider._presence.get();
  Moved(*collider._presence);
}

void Space::Remove(Collider& collider) {
  Presence& presence = *collider._presence;
  std::erase(presence.colliders, &collider);
  if (presence.colliders.empty()) collider.transform()._presence = nullptr;
  if (collider._proxy >= 0) _tree.DestroyProxy(std::exchange(collider._proxy, -1));
  collider._pieces.clear();
  Melt(collider);
  Moved(presence);
}

void Space::Moved(Presence& presence) {
  if (std::exchange(presence.moved, true)) return;
  _moved.push_back(presence.shared_from_this());
}

void Space::Changed(Collider& collider) {
  if (collider.live()) Moved(*collider._presence);
}

void Space::PlaceMoved() {
  while (!_moved.empty()) {
    for (const auto& presence : std::exchange(_moved, {})) {
      presence->moved = false;
      for (Collider* collider : presence->colliders) {
        collider->_pieces = collider->Pieces();
        int& proxy = collider->_proxy;
        if (collider->_pieces.empty()) {
          Melt(*collider);
          if (proxy >= 0) _tree.DestroyProxy(std::exchange(proxy, -1));
          continue;
        }
        const b2AABB box = ToB2(BoxAround(collider->_pieces));
        if (proxy < 0) {
          proxy = _tree.CreateProxy(box, collider);
        } else {
          _tree.MoveProxy(proxy, box, b2Vec2_zero);
        }
      }
      if (!std::exchange(presence->changed, true)) _changed.push_back(presence);
      if (!std::exchange(presence->reshaped, true)) _reshaped.push_back(presence);
    }
  }
}

// --- Contacts with triggers ---

bool Space::Touching(const Collider& a, const Collider& b) const {
  if (!(a.trigger() || b.trigger()) || !Meet(a, b)) return false;
  for (const Piece& one : a._pieces) {
    for (const Piece& other : b._pieces) {
      if (Overlap(one, other)) return true;
    }
  }
  return false;
}

bool Space::FindPair(Touch& touch) const {
  for (Collider* a : touch.a->colliders) {
    for (Collider* b : touch.b->colliders) {
      if (!Touching(*a, *b)) continue;
      touch.ofA = a;
      touch.ofB = b;
      return true;
    }
  }
  return false;
}

void Space::FindTouches() {
  PlaceMoved();
  for (const auto& presence : _changed) {
    for (Collider* collider : presence->colliders) {
      if (collider->_proxy < 0) continue;
      for (Collider* other : Near(BoxAround(collider->_pieces))) {
        if (other->_presence == presence) continue;
        const bool first = presence->number < other->_presence->number;
        const auto& a = first ? presence : other->_presence;
        const auto& b = first ? other->_presence : presence;
        const Key key{a->number, b->number};
        if (_touches.contains(key) || !Touching(*collider, *other)) continue;
        _touches[key] = {a, b, first ? collider : other, first ? other : collider};
      }
    }
  }
}

void Space::TellTouches() {
  std::vector<Key> beginning, lasting;
  std::vector<Touch> ended;
  for (auto at = _touches.begin(); at != _touches.end();) {
    auto& [key, touch] = *at;
    if ((touch.a->changed || touch.b->changed) && !FindPair(touch)) {
      if (touch.begun) ended.push_back(touch);
      at = _touches.erase(at);
      continue;
    }
    (touch.begun ? lasting : beginning).push_back(key);
    ++at;
  }
  for (const auto& presence : std::exchange(_changed, {})) presence->changed = false;

  for (const Touch& touch : ended) Tell(touch, &ITouch::OnTouchEnded);
  auto tell = [&](const std::vector<Key>& keys, void (ITouch::*call)(Collider&)) {
    for (const Key& key : keys) {
      const auto at = _touches.find(key);
      // What an earlier call has switched off is settled in the next step.
      if (at == _touches.end() || !at->second.ofA->live() || !at->second.ofB->live()) continue;
      at->second.begun = true;
      Tell(Touch(at->second), call);
    }
  };
  tell(beginning, &ITouch::OnTouchBegan);
  tell(lasting, &ITouch::OnTouching);
}

void Space::Tell(const Touch& touch, void (ITouch::*call)(Collider&)) {
  auto tell = [&](const Ref<Collider>& own, const Ref<Collider>& other) {
    if (!own || !other) return;
    TellComponents<ITouch>(own->object(), "contact", [&](ITouch& told) {
      if (other) (told.*call)(*other);
    });
  };
  tell(touch.ofA, touch.ofB);
  tell(touch.ofB, touch.ofA);
}

// The collider is about to be gone: whoever it touches hears it now, while it can still be asked.
void Space::Forget(Collider& collider) {
  if (!collider._presence) return;  // it was never switched on
  std::vector<Touch> ended;
  for (auto at = _touches.begin(); at != _touches.end();) {
    Touch& touch = at->second;
    if ((touch.ofA != &collider && touch.ofB != &collider) || FindPair(touch)) {
      ++at;
      continue;
    }
    if (touch.begun) ended.push_back(touch);
    at = _touches.erase(at);
  }
  std::vector<Bump> parted;
  for (auto at = _bumps.begin(); at != _bumps.end();) {
    Ref<Collider>& own = at->second.a == &collider ? at->second.a : at->second.b;
    const auto& others = collider._presence->colliders;
    if (own == &collider && at->second.contacts > 0 && !others.empty()) own = others.front();
    if (own != &collider) {
      ++at;
      continue;
    }
    if (at->second.begun) parted.push_back(at->second);
    at = _bumps.erase(at);
  }
  if (Scene::BeingLeft()) return;
  for (const Touch& touch : ended) Tell(touch, &ITouch::OnTouchEnded);
  for (const Bump& bump : parted) TellEnded(bump);
}

void Space::Step() {
  MoveBodies();
  FindTouches();
  TellBumps();
  TellTouches();
}

void stages::MoveBodies() { Space::Get().Step(); }
void stages::LeadBodies(float seconds) { Space::Get().Lead(seconds); }

// --- Queries ---

std::vector<Collider*> Space::Near(const Box& box) const {
  struct {
    bool QueryCallback(int proxy) {
      found.push_back(static_cast<Collider*>(tree.GetUserData(proxy)));
      return true;
    }
    const b2DynamicTree& tree;
    std::vector<Collider*> found;
  } query{_tree, {}};
  _tree.Query(&query, ToB2(box));
  return query.found;
}

namespace {

struct Rank {
  DrawingRank drawn;
  int steps = 0;  // from the picture
  uint64_t number = 0;
  auto operator<=>(const Rank&) const = default;
};

// An object without a picture ranks as the nearest one below it, else above it.
Rank RankOf(const SceneObject& object, uint64_t number) {
  int steps = 0;
  for (std::vector<SceneObject*> level{const_cast<SceneObject*>(&object)}; !level.empty();
       ++steps) {
    std::vector<SceneObject*> next;
    for (SceneObject* at : level) {
      if (!at->activeInScene()) continue;
      if (at->HasLive<Drawable>()) return {DrawingRank(*at), -steps, number};
      for (SceneObject* child : at->children()) next.push_back(child);
    }
    level = std::move(next);
  }
  for (const SceneObject* at = object.parent(); at; at = at->parent()) {
    // It lies on what it belongs to.
    if (at->HasLive<Drawable>()) return {DrawingRank(*at), 1, number};
  }
  return {DrawingRank(object), 0, number};
}

std::vector<Physics::RayHit> NearestFirst(std::vector<Physics::RayHit> hits) {
  std::stable_sort(hits.begin(), hits.end(),
                   [](const auto& a, const auto& b) { return a.distance < b.distance; });
  return hits;
}

// Moves a box on, again and again, as far as its gap to the piece surely lets it. It stops a hair
// short, where the gap still has a direction.
std::optional<Physics::RayHit> Sweep(Vec2 size, Vec2 from, Vec2 to, const Space::Piece& piece) {
  constexpr float kHair = 0.002f;
  const float length = Distance(from, to);
  const Vec2 way = length > 0 ? (to - from) / length : Vec2(0);
  for (float gone = 0; gone <= length;) {
    const Space::Piece box = Space::Upright(from + way * gone, size);
    const Space::Gap gap = Space::Between(box, piece);
    if (gap.width < 1e-5f) return Physics::RayHit{nullptr, from + way * gone, Vec2(0), gone};
    const Vec2 normal = (gap.from - gap.to) / gap.width;
    const float nearing = -(way.x * normal.x + way.y * normal.y);
    if (nearing <= 0) break;
    if (gap.width < 2 * kHair) {
      return Physics::RayHit{nullptr, box.corners[0] + gap.to, normal, gone};
    }
    const float further = gone + (gap.width - kHair) / nearing;
    if (further == gone) break;  // so far out that numbers are coarser than a hair
    gone = further;
  }
  return std::nullopt;
}

}  // namespace

std::vector<Ref<Collider>> Space::Overlapping(const Piece& piece, uint32_t layers) {
  PlaceMoved();
  std::vector<std::pair<Rank, Collider*>> found;
  for (Collider* collider : Near(BoxAround({piece}))) {
    if (!(layers >> (collider->object().layer() & 31) & 1)) continue;
    const auto& pieces = collider->_pieces;
    if (std::any_of(pieces.begin(), pieces.end(), [&](auto& p) { return Overlap(p, piece); })) {
      found.emplace_back(RankOf(collider->object(), collider->_presence->number), collider);
    }
  }
  std::stable_sort(found.begin(), found.end(),
                   [](const auto& a, const auto& b) { return a.first > b.first; });
  std::vector<Ref<Collider>> colliders;
  for (auto& [rank, collider] : found) colliders.push_back(collider);
  return colliders;
}

std::vector<Physics::RayHit> Space::AlongLine(Vec2 from, Vec2 to, uint32_t layers) {
  const float length = Distance(from, to);
  std::vector<Physics::RayHit> hits;
  for (auto& inside : Overlapping({{from}, 1}, layers)) hits.push_back({inside, from, Vec2(0), 0});
  if (length == 0) return hits;

  const size_t around = hits.size();
  for (auto& collider : Overlapping({{from, to}, 2}, layers)) {
    const auto known = hits.begin() + static_cast<std::ptrdiff_t>(around);
    if (std::any_of(hits.begin(), known, [&](auto& hit) { return hit.collider == collider; })) {
      continue;
    }
    // A line that only grazes it meets it where Box2D sees nothing: at its nearest end.
    Physics::RayHit hit{collider, to, Vec2(0), length};
    b2Transform world;
    world.SetIdentity();
    for (const Piece& piece : collider->_pieces) {
      EachShape(piece, [&](const b2Shape& shape) {
        b2RayCastOutput output;
        if (!shape.RayCast(&output, {ToB2(from), ToB2(to), 1}, world, 0)) return;
        if (output.fraction * length >= hit.distance) return;
        hit.distance = output.fraction * length;
        hit.point = from + (to - from) * output.fraction;
        hit.normal = FromB2(output.normal);
      });
    }
    hits.push_back(hit);
  }
  return NearestFirst(std::move(hits));
}

std::vector<Physics::RayHit> Space::BoxAlongLine(Vec2 size, Vec2 from, Vec2 to, uint32_t layers) {
  std::vector<Physics::RayHit> hits;
  const Piece swept = Upright((from + to) * 0.5f, glm::abs(to - from) + glm::abs(size));
  for (auto& collider : Overlapping(swept, layers)) {
    std::optional<Physics::RayHit> first;
    for (const Piece& piece : collider->_pieces) {
      const auto hit = Sweep(size, from, to, piece);
      if (hit && (!first || hit->distance < first->distance)) first = hit;
    }
    if (first) hits.push_back({collider, first->point, first->normal, first->distance});
  }
  return NearestFirst(std::move(hits));
}

void Space::SetMeeting(int a, int b, bool meet) {
  for (auto [one, other] : {std::pair(a, b), std::pair(b, a)}) {
    uint32_t& apart = _apart[size_t(one & 31)];
    const uint32_t bit = 1u << (other & 31);
    apart = meet ? apart & ~bit : apart | bit;
  }
  for (Collider* collider : Near(kEverywhere)) {
    Moved(*collider->_presence);
    if (!collider->_solid) continue;
    for (b2Fixture* fixture : collider->_solid->fixtures) fixture->Refilter();
  }
}

namespace Physics {

std::vector<Ref<Collider>> At(Vec2 point, uint32_t layers) { return InCircle(point, 0, layers); }

std::vector<Ref<Collider>> InBox(Vec2 center, Vec2 size, uint32_t layers) {
  return Space::Get().Overlapping(Space::Upright(center, size), layers);
}

std::vector<Ref<Collider>> InCircle(Vec2 center, float radius, uint32_t layers) {
  return Space::Get().Overlapping({{center}, 1, radius}, layers);
}

std::vector<RayHit> AlongLine(Vec2 from, Vec2 to, uint32_t layers) {
  return Space::Get().AlongLine(from, to, layers);
}

std::vector<RayHit> BoxAlongLine(Vec2 size, Vec2 from, Vec2 to, uint32_t layers) {
  return Space::Get().BoxAlongLine(size, from, to, layers);
}

void SetMeeting(int layerA, int layerB, bool meet) {
  Space::Get().SetMeeting(layerA, layerB, meet);
}
void SetGravity(Vec2 gravity) { Space::Get().SetGravity(gravity); }

}  // namespace Physics

}  // namespace engine
