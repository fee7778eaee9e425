#include "engine/Physics.h"

#include <box2d/b2_distance.h>
#include <box2d/box2d.h>

#include <map>

#include "engine/Painter.h"
#include "engine/RectTransform.h"
#include "engine/Scene.h"
#include "engine/Sprite.h"
#include "engine/Stages.h"
#include "engine/Time.h"
#include "engine/World.h"

namespace engine {

// --- Shapes ---

namespace {

b2Vec2 ToB2(Vec2 v) { return {v.x, v.y}; }
Vec2 FromB2(b2Vec2 v) { return {v.x, v.y}; }
float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
// Twice the area of a triangle; positive if it runs counter-clockwise.
float Area(Vec2 a, Vec2 b, Vec2 c) { return Cross(b - a, c - a); }

// Cuts a simple polygon into triangles, ear by ear, and joins neighbours that stay convex.
std::vector<std::vector<Vec2>> ConvexParts(const std::vector<Vec2>& points) {
  std::vector<size_t> left;
  float area = 0;
  for (size_t i = 0; i < points.size(); ++i) {
    area += Cross(points[i], points[(i + 1) % points.size()]);
    if (points[i] != points[(i + 1) % points.size()]) left.push_back(i);
  }
  if (area < 0) std::reverse(left.begin(), left.end());

  std::vector<std::vector<size_t>> parts;
  auto isEar = [&](size_t before, size_t at, size_t after) {
    const Vec2 a = points[before], b = points[at], c = points[after];
    if (Area(a, b, c) <= 0) return false;
    return std::none_of(left.begin(), left.end(), [&](size_t other) {
      const Vec2 p = points[other];
      return p != a && p != b && p != c && Area(a, b, p) >= 0 && Area(b, c, p) >= 0 &&
             Area(c, a, p) >= 0;
    });
  };
  while (left.size() >= 3) {
    const size_t count = left.size();
    size_t ear = 0;  // of a polygon that crosses itself, any corner goes
    for (size_t i = 0; i < count; ++i) {
      const size_t before = left[(i + count - 1) % count], after = left[(i + 1) % count];
      if (Area(points[before], points[left[i]], points[after]) == 0 ||
          isEar(before, left[i], after)) {
        ear = i;
        break;
      }
    }
    const std::vector<size_t> triangle{left[(ear + count - 1) % count], left[ear],
                                       left[(ear + 1) % count]};
    if (Area(points[triangle[0]], points[triangle[1]], points[triangle[2]]) > 0) {
      parts.push_back(triangle);
    }
    left.erase(left.begin() + static_cast<std::ptrdiff_t>(ear));
  }

  auto joined = [&](const std::vector<size_t>& a, const std::vector<size_t>& b) {
    std::vector<size_t> whole;
    for (size_t i = 0; i < a.size() && whole.empty(); ++i) {
      for (size_t j = 0; j < b.size() && whole.empty(); ++j) {
        if (a[i] != b[(j + 1) % b.size()] || a[(i + 1) % a.size()] != b[j]) continue;
        for (size_t k = 1; k <= a.size(); ++k) whole.push_back(a[(i + k) % a.size()]);
        for (size_t k = 2; k < b.size(); ++k) whole.push_back(b[(j + k) % b.size()]);
      }
    }
    const size_t count = whole.size();
    if (count > b2_maxPolygonVertices) whole.clear();
    for (size_t i = 0; i < whole.size(); ++i) {
      if (Area(points[whole[i]], points[whole[(i + 1) % count]], points[whole[(i + 2) % count]]) <
          0) {
        whole.clear();
      }
    }
    return whole;
  };
  for (size_t i = 0; i < parts.size(); ++i) {
    for (size_t j = i + 1; j < parts.size(); ++j) {
      auto whole = joined(parts[i], parts[j]);
      if (whole.empty()) continue;
      parts[i] = std::move(whole);
      parts.erase(parts.begin() + static_cast<std::ptrdiff_t>(j));
      j = i;  // the larger part may now fit an earlier one
    }
  }

  std::vector<std::vector<Vec2>> shapes;
  for (const auto& part : parts) {
    auto& shape = shapes.emplace_back();
    for (size_t i : part) shape.push_back(points[i]);
  }
  return shapes;
}

template <class Piece>
bool Overlap(const Piece& a, const Piece& b) {
  // Seen from a corner of the first one: exact wherever in the world they are.
  std::array<b2Vec2, 8> cornersA, cornersB;
  const Vec2 origin = a.corners[0];
  for (int i = 0; i < a.count; ++i) cornersA[size_t(i)] = ToB2(a.corners[size_t(i)] - origin);
  for (int i = 0; i < b.count; ++i) cornersB[size_t(i)] = ToB2(b.corners[size_t(i)] - origin);
  b2DistanceInput input;
  input.proxyA.Set(cornersA.data(), a.count, a.radius);
  input.proxyB.Set(cornersB.data(), b.count, b.radius);
  input.transformA.SetIdentity();
  input.transformB.SetIdentity();
  input.useRadii = true;
  b2SimplexCache cache;
  cache.count = 0;
  b2DistanceOutput output;
  b2Distance(&output, &cache, &input);
  return output.distance < 1e-5f;
}

template <class Piece>
Box BoxAround(const std::vector<Piece>& pieces) {
  if (pieces.empty()) return {};
  Box box{Vec2(INFINITY), Vec2(-INFINITY)};
  for (const Piece& piece : pieces) {
    for (int i = 0; i < piece.count; ++i) {
      box.min = glm::min(box.min, piece.corners[size_t(i)] - piece.radius);
      box.max = glm::max(box.max, piece.corners[size_t(i)] + piece.radius);
    }
  }
  return box;
}

// What Box2D calls the piece: a polygon, a circle, or both for a capsule.
template <class Piece, class F>
void EachShape(const Piece& piece, F&& use) {
  auto circle = [&](Vec2 center) {
    b2CircleShape shape;
    shape.m_p = ToB2(center);
    shape.m_radius = piece.radius;
    if (piece.radius > 1e-4f) use(shape);
  };
  auto polygon = [&](const Vec2* corners, int count) {
    std::array<Vec2, 8> kept;
    size_t n = 0;
    for (int i = 0; i < count; ++i) {
      if (n == 0 || Distance(kept[n - 1], corners[i]) > 1e-4f) kept[n++] = corners[i];
    }
    while (n > 1 && Distance(kept[n - 1], kept[0]) <= 1e-4f) --n;
    float area = 0;
    Vec2 centroid{0};
    for (size_t i = 1; i + 1 < n; ++i) {
      const float part = Area(kept[0], kept[i], kept[i + 1]);
      area += part;
      centroid += part * (kept[0] + kept[i] + kept[i + 1]) / 3.0f;
    }
    if (std::abs(area) < 1e-6f) return;
    if (area < 0) std::reverse(kept.begin(), kept.begin() + static_cast<std::ptrdiff_t>(n));
    b2PolygonShape shape;
    shape.m_count = static_cast<int>(n);
    shape.m_centroid = ToB2(centroid / area);
    for (size_t i = 0; i < n; ++i) {
      const Vec2 edge = kept[(i + 1) % n] - kept[i];
      shape.m_vertices[i] = ToB2(kept[i]);
      shape.m_normals[i] = ToB2(Vec2(edge.y, -edge.x) / Length(edge));
    }
    use(shape);
  };
  if (piece.count > 2) return polygon(piece.corners.data(), piece.count);
  for (int i = 0; i < piece.count; ++i) circle(piece.corners[size_t(i)]);
  if (piece.count == 2 && piece.corners[0] != piece.corners[1]) {
    const Vec2 way = piece.corners[1] - piece.corners[0];
    const Vec2 side = Vec2(way.y, -way.x) * (piece.radius / Length(way));
    const Vec2 corners[] = {piece.corners[0] + side, piece.corners[1] + side,
                            piece.corners[1] - side, piece.corners[0] - side};
    polygon(corners, 4);
  }
}

const Box kEverywhere{Vec2(-b2_maxFloat), Vec2(b2_maxFloat)};

// The object's direction in the plane, in radians, mirrored or not.
float Angle(const Transform& transform) {
  const Vec2 up = transform.up();
  return std::atan2(-up.x, up.y);
}

}  // namespace

// The colliders of one object, as contacts see them.
struct Presence : std::enable_shared_from_this<Presence> {
  uint64_t number = 0;               // in the order in which objects first had a live collider
  std::vector<Collider*> colliders;  // that are switched on
  bool moved = false;                // they are not yet where their object is
  bool changed = false;              // since the last contacts
  bool reshaped = false;             // since bodies last bumped into them
};

// What bodies bump into: fixtures of the body above it, or of one that stands still.
struct Collider::Solid {
  b2Body* on = nullptr;
  int layer = 0;
  bool own = false;           // `on` is only for this collider
  std::vector<Piece> pieces;  // seen from `on`
  std::vector<b2Fixture*> fixtures;
};

struct Body::Flight {
  b2Body* body = nullptr;
  uint32_t version = 0;  // of the transform, when both last agreed
  std::optional<Vec2> target;
};

// All that touches and falls.
class Space : b2ContactListener, b2ContactFilter {
 public:
  static Space& Get() {
    static Space* space = new Space;  // never destroyed, as the world
    return *space;
  }

  using Piece = Collider::Piece;

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Forget(Collider& collider);
  void Moved(Presence& presence);
  void Changed(Collider& collider);
  void Add(Body& body);
  void Remove(Body& body);
  void Weigh(Body& body);
  void Step();

  template <class F>
  void Each(const Box& box, F&& visit);
  std::vector<Ref<Collider>> Overlapping(const Piece& piece, uint32_t layers);
  std::vector<Physics::RayHit> AlongLine(Vec2 from, Vec2 to, uint32_t layers);
  void SetMeeting(int a, int b, bool meet);
  void SetGravity(Vec2 gravity) { _world.SetGravity(ToB2(gravity)); }

 private:
  using Key = std::pair<uint64_t, uint64_t>;
  struct Touch {
    std::shared_ptr<Presence> a, b;
    Ref<Collider> ofA, ofB;  // two of them that overlap
    bool begun = false;
  };
  struct Bump {
    Ref<Collider> a, b;
    int contacts = 0;
    bool begun = false;
    std::vector<Vec2> points;
    float speed = 0;
  };

  Space() : _world(b2Vec2(0, -9.81f)) {
    _world.SetContactListener(this);
    _world.SetContactFilter(this);
  }

  void PlaceMoved();
  bool Meet(const Collider& a, const Collider& b) const {
    return !(_apart[size_t(a.object().layer() & 31)] >> (b.object().layer() & 31) & 1);
  }
  bool Touching(const Collider& a, const Collider& b) const;
  bool FindPair(Touch& touch) const;
  void FindTouches();
  void TellTouches();
  void Tell(const Touch& touch, void (ITouch::*call)(Collider&));

  void Solidify(Collider& collider);
  void Melt(Collider& collider);
  void Follow(Body& body);
  void Carry(Body& body);
  void MoveBodies();
  void TellBumps();
  void TellEnded(const Bump& bump);

  void BeginContact(b2Contact* contact) override;
  void EndContact(b2Contact* contact) override;
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

  b2DynamicTree _tree;
  b2World _world;
  uint64_t _presences = 0;
  std::array<uint32_t, 32> _apart{};
  std::vector<std::shared_ptr<Presence>> _moved, _changed, _reshaped;
  std::map<Key, Touch> _touches;
  std::map<Key, Bump> _bumps;
  std::vector<Body*> _bodies;
};

namespace {

// Calls the switched-on components of an object that implement the interface; they may do to each
// other and to the object what they like.
template <class Interface, class F>
void TellComponents(const SceneObject& object, const char* name, F&& call) {
  std::vector<Ref<Component>> components;
  for (Component* component : object.components()) {
    if (component->live() && dynamic_cast<Interface*>(component)) components.push_back(component);
  }
  for (const auto& component : components) {
    World::Get().RunStarts();
    if (!component || !component->live()) continue;
    Guarded(component.get(), name, [&] { call(dynamic_cast<Interface&>(*component)); });
  }
}

b2AABB ToB2(const Box& box) { return {ToB2(box.min), ToB2(box.max)}; }

}  // namespace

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
      Each(BoxAround(collider->_pieces), [&](Collider& other) {
        if (other._presence == presence) return;
        const bool first = presence->number < other._presence->number;
        const auto& a = first ? presence : other._presence;
        const auto& b = first ? other._presence : presence;
        const Key key{a->number, b->number};
        if (_touches.contains(key) || !Touching(*collider, other)) return;
        _touches[key] = {a, b, first ? *collider : other, first ? other : *collider};
      });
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
    if (at->second.a != &collider && at->second.b != &collider) {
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

// --- Bodies ---

void Space::Add(Body& body) {
  b2BodyDef def;
  def.type = body._kinematic ? b2_kinematicBody : b2_dynamicBody;
  def.position = ToB2(Vec2(body.transform().position()));
  def.angle = Angle(body.transform());
  def.gravityScale = body._gravity;
  def.linearDamping = body._damping;
  def.angularDamping = body._turnDamping;
  def.fixedRotation = body._fixedTurn;
  def.userData.pointer = reinterpret_cast<uintptr_t>(&body);
  body._flight = std::make_shared<Body::Flight>();
  body._flight->body = _world.CreateBody(&def);
  body._flight->version = body.transform().version();
  Weigh(body);
  if (_bodies.empty()) {
    // Nobody has looked after what is solid until now.
    Each(kEverywhere, [&](Collider& collider) { Moved(*collider._presence); });
  }
  _bodies.push_back(&body);
  for (auto& collider : body.GetAllInChildren<Collider>()) Changed(*collider);
}

void Space::Remove(Body& body) {
  b2Body* flying = body._flight->body;
  while (b2Fixture* fixture = flying->GetFixtureList()) {
    Collider& collider = *reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
    Melt(collider);
    Changed(collider);
  }
  _world.DestroyBody(flying);
  std::erase(_bodies, &body);
  body._flight = nullptr;
}

// Its mass is the body's own, spread as its shapes are.
void Space::Weigh(Body& body) {
  b2Body& flying = *body._flight->body;
  if (flying.GetType() != b2_dynamicBody) return;
  const float mass = std::max(body._mass, 1e-4f);
  flying.ResetMassData();
  b2MassData data;
  flying.GetMassData(&data);
  if (flying.GetFixtureList() && data.mass > 0) {
    data.I *= mass / data.mass;
  } else {
    data.center.SetZero();
    data.I = mass * 0.1f;
  }
  data.mass = mass;
  flying.SetMassData(&data);
}

void Space::Melt(Collider& collider) {
  auto solid = std::exchange(collider._solid, nullptr);
  if (!solid) return;
  for (b2Fixture* fixture : solid->fixtures) solid->on->DestroyFixture(fixture);
  if (solid->own) {
    _world.DestroyBody(solid->on);
  } else if (!solid->fixtures.empty()) {
    Weigh(*reinterpret_cast<Body*>(solid->on->GetUserData().pointer));
  }
}

void Space::Solidify(Collider& collider) {
  if (collider.trigger()) return Melt(collider);
  Body* above = nullptr;
  for (const SceneObject* at = &collider.object(); at && !above; at = at->parent()) {
    if (auto body = at->Get<Body>(); body && body->_flight) above = body.get();
  }
  b2Body* carrier = above ? above->_flight->body : nullptr;
  if (collider._solid &&
      (collider._solid->own ? carrier != nullptr : collider._solid->on != carrier)) {
    Melt(collider);
  }
  if (!collider._solid) {
    collider._solid = std::make_shared<Collider::Solid>();
    collider._solid->own = !carrier;
    b2BodyDef standing;
    collider._solid->on = carrier ? carrier : _world.CreateBody(&standing);
  }
  Collider::Solid& solid = *collider._solid;
  if (solid.own) {
    const b2Vec2 position = ToB2(Vec2(collider.transform().position()));
    const float angle = Angle(collider.transform());
    if (position != solid.on->GetPosition() || angle != solid.on->GetAngle()) {
      solid.on->SetTransform(position, angle);
      // What rests on it feels that it goes.
      for (auto* edge = solid.on->GetContactList(); edge; edge = edge->next) {
        edge->other->SetAwake(true);
      }
    }
  }

  std::vector<Piece> pieces = collider._pieces;
  bool same = pieces.size() == solid.pieces.size();
  for (size_t i = 0; i < pieces.size(); ++i) {
    Piece& piece = pieces[i];
    same = same && std::abs(piece.radius - solid.pieces[i].radius) < 1e-3f &&
           piece.count == solid.pieces[i].count;
    for (size_t k = 0; k < size_t(piece.count); ++k) {
      piece.corners[k] = FromB2(solid.on->GetLocalPoint(ToB2(piece.corners[k])));
      same = same && Distance(piece.corners[k], solid.pieces[i].corners[k]) < 1e-3f;
    }
  }
  if (std::exchange(solid.layer, collider.object().layer()) != collider.object().layer()) {
    for (b2Fixture* fixture : solid.fixtures) fixture->Refilter();
  }
  if (same) return;
  for (b2Fixture* fixture : std::exchange(solid.fixtures, {})) solid.on->DestroyFixture(fixture);
  for (const Piece& piece : pieces) {
    EachShape(piece, [&](const b2Shape& shape) {
      b2FixtureDef def;
      def.shape = &shape;
      def.density = 1;
      def.friction = collider._friction;
      def.restitution = collider._bounce;
      def.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
      solid.fixtures.push_back(solid.on->CreateFixture(&def));
    });
  }
  solid.pieces = std::move(pieces);
  if (above) Weigh(*above);
}

// The scene has moved the object: the body goes there.
void Space::Follow(Body& body) {
  Body::Flight& flight = *body._flight;
  const Transform& transform = body.transform();
  if (flight.version == transform.version()) return;
  flight.version = transform.version();
  const Vec2 position(transform.position());
  const float turn = std::remainder(Angle(transform) - flight.body->GetAngle(), 2 * kPi);
  if (Distance(position, FromB2(flight.body->GetPosition())) < 1e-5f && std::abs(turn) < 1e-4f) {
    return;
  }
  flight.body->SetTransform(ToB2(position), flight.body->GetAngle() + turn);
  flight.body->SetAwake(true);
}

// The body has moved: its object goes along.
void Space::Carry(Body& body) {
  Body::Flight& flight = *body._flight;
  Transform& transform = body.transform();
  transform.SetPosition(FromB2(flight.body->GetPosition()));
  const float turn =
      std::remainder(flight.body->GetAngle() - Angle(transform), 2 * kPi) * 180 / kPi;
  if (std::abs(turn) > 1e-3f) {
    const bool mirrored = Cross(transform.right(), transform.up()) < 0;
    transform.SetAngles(transform.angles() + Vec3(0, 0, mirrored ? -turn : turn));
  }
  flight.version = transform.version();
}

void Space::MoveBodies() {
  for (Body* body : _bodies) Follow(*body);
  PlaceMoved();
  for (const auto& presence : std::exchange(_reshaped, {})) {
    presence->reshaped = false;
    if (_bodies.empty()) continue;
    for (Collider* collider : presence->colliders) Solidify(*collider);
  }
  if (_bodies.empty()) return;

  std::vector<std::pair<b2Body*, b2Vec2>> guided;
  for (Body* body : _bodies) {
    Body::Flight& flight = *body->_flight;
    if (!flight.target) continue;
    const Vec2 target = *std::exchange(flight.target, std::nullopt);
    const Vec2 way = target - FromB2(flight.body->GetPosition());
    if (Length(way) >= b2_maxTranslation) {
      // Further than Box2D lets anything fly in one step.
      flight.body->SetTransform(ToB2(target), flight.body->GetAngle());
      continue;
    }
    guided.emplace_back(flight.body, flight.body->GetLinearVelocity());
    flight.body->SetLinearVelocity(ToB2(way / Time::kPhysicsStep));
  }
  _world.Step(Time::kPhysicsStep, 8, 3);
  for (auto& [body, velocity] : guided) body->SetLinearVelocity(velocity);
  for (Body* body : _bodies) {
    if (body->_flight->body->IsAwake()) Carry(*body);
  }
}

namespace {

Collider& Of(b2Fixture* fixture) {
  return *reinterpret_cast<Collider*>(fixture->GetUserData().pointer);
}

}  // namespace

bool Space::ShouldCollide(b2Fixture* a, b2Fixture* b) { return Meet(Of(a), Of(b)); }

void Space::BeginContact(b2Contact* contact) {
  Collider* a = &Of(contact->GetFixtureA());
  Collider* b = &Of(contact->GetFixtureB());
  if (a->_presence->number > b->_presence->number) std::swap(a, b);
  Bump& bump = _bumps[{a->_presence->number, b->_presence->number}];
  if (bump.contacts++ > 0) return;
  bump.a = a;
  bump.b = b;
  b2WorldManifold manifold;
  contact->GetWorldManifold(&manifold);
  bump.points.clear();
  for (int i = 0; i < contact->GetManifold()->pointCount; ++i) {
    bump.points.push_back(FromB2(manifold.points[i]));
  }
  const b2Vec2 at = manifold.points[0];
  const b2Vec2 speed = contact->GetFixtureA()->GetBody()->GetLinearVelocityFromWorldPoint(at) -
                       contact->GetFixtureB()->GetBody()->GetLinearVelocityFromWorldPoint(at);
  bump.speed = speed.Length();
}

void Space::EndContact(b2Contact* contact) {
  const uint64_t a = Of(contact->GetFixtureA())._presence->number;
  const uint64_t b = Of(contact->GetFixtureB())._presence->number;
  const auto bump = _bumps.find({std::min(a, b), std::max(a, b)});
  if (bump != _bumps.end()) --bump->second.contacts;
}

namespace {

// Components on the collider's own object, and on that of the body that carries it.
template <class F>
void TellHit(const Ref<Collider>& own, F&& call) {
  if (!own) return;
  const Ref<Body> body = own->GetInParents<Body>();
  TellComponents<IHit>(own->object(), "contact", call);
  if (body && own && &body->object() != &own->object()) {
    TellComponents<IHit>(body->object(), "contact", call);
  }
}

}  // namespace

void Space::TellBumps() {
  std::vector<Bump> begun, ended;
  for (auto at = _bumps.begin(); at != _bumps.end();) {
    Bump& bump = at->second;
    if (bump.contacts > 0) {
      if (!std::exchange(bump.begun, true)) begun.push_back(bump);
      ++at;
    } else {
      if (bump.begun) ended.push_back(bump);
      at = _bumps.erase(at);
    }
  }
  for (const Bump& bump : ended) TellEnded(bump);
  for (const Bump& bump : begun) {
    TellHit(bump.a, [&](IHit& told) { told.OnHit({bump.b, bump.points, bump.speed}); });
    TellHit(bump.b, [&](IHit& told) { told.OnHit({bump.a, bump.points, bump.speed}); });
  }
}

void Space::TellEnded(const Bump& bump) {
  TellHit(bump.a, [&](IHit& told) {
    if (bump.b) told.OnHitEnded(*bump.b);
  });
  TellHit(bump.b, [&](IHit& told) {
    if (bump.a) told.OnHitEnded(*bump.a);
  });
}

void Space::Step() {
  MoveBodies();
  FindTouches();
  TellBumps();
  TellTouches();
}

void stages::MoveBodies() { Space::Get().Step(); }

// --- Queries ---

template <class F>
void Space::Each(const Box& box, F&& visit) {
  struct {
    bool QueryCallback(int proxy) {
      found.push_back(static_cast<Collider*>(tree.GetUserData(proxy)));
      return true;
    }
    const b2DynamicTree& tree;
    std::vector<Collider*> found;
  } query{_tree, {}};
  _tree.Query(&query, ToB2(box));
  for (Collider* collider : query.found) visit(*collider);
}

namespace {

struct Rank {
  DrawingRank drawn;
  int steps = 0;  // from the picture
  uint64_t number = 0;
  auto operator<=>(const Rank&) const = default;
};

bool HasPicture(const SceneObject& object) {
  for (Component* component : object.components()) {
    if (component->live() && dynamic_cast<Drawable*>(component)) return true;
  }
  return false;
}

// An object without a picture ranks as the nearest one below it, else above it.
Rank RankOf(const SceneObject& object, uint64_t number) {
  int steps = 0;
  for (std::vector<SceneObject*> level{const_cast<SceneObject*>(&object)}; !level.empty();
       ++steps) {
    std::vector<SceneObject*> next;
    for (SceneObject* at : level) {
      if (!at->activeInScene()) continue;
      if (HasPicture(*at)) return {DrawingRank(*at), -steps, number};
      for (SceneObject* child : at->children()) next.push_back(child);
    }
    level = std::move(next);
  }
  for (const SceneObject* at = object.parent(); at; at = at->parent()) {
    // It lies on what it belongs to.
    if (HasPicture(*at)) return {DrawingRank(*at), 1, number};
  }
  return {DrawingRank(object), 0, number};
}

}  // namespace

std::vector<Ref<Collider>> Space::Overlapping(const Piece& piece, uint32_t layers) {
  PlaceMoved();
  std::vector<std::pair<Rank, Collider*>> found;
  Each(BoxAround(std::vector{piece}), [&](Collider& collider) {
    if (!(layers >> (collider.object().layer() & 31) & 1)) return;
    const auto& pieces = collider._pieces;
    if (std::any_of(pieces.begin(), pieces.end(), [&](auto& p) { return Overlap(p, piece); })) {
      found.emplace_back(RankOf(collider.object(), collider._presence->number), &collider);
    }
  });
  std::stable_sort(found.begin(), found.end(),
                   [](const auto& a, const auto& b) { return a.first > b.first; });
  std::vector<Ref<Collider>> colliders;
  for (auto& [rank, collider] : found) colliders.push_back(collider);
  return colliders;
}

std::vector<Physics::RayHit> Space::AlongLine(Vec2 from, Vec2 to, uint32_t layers) {
  const float length = Distance(from, to);
  std::vector<Physics::RayHit> hits;
  Piece start;
  start.corners[0] = from;
  start.count = 1;
  for (auto& inside : Overlapping(start, layers)) hits.push_back({inside, from, Vec2(0), 0});
  if (length == 0) return hits;

  const size_t around = hits.size();
  Piece line = start;
  line.corners[1] = to;
  line.count = 2;
  for (auto& collider : Overlapping(line, layers)) {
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
  std::stable_sort(hits.begin(), hits.end(),
                   [](const auto& a, const auto& b) { return a.distance < b.distance; });
  return hits;
}

void Space::SetMeeting(int a, int b, bool meet) {
  for (auto [one, other] : {std::pair(a, b), std::pair(b, a)}) {
    uint32_t& apart = _apart[size_t(one & 31)];
    const uint32_t bit = 1u << (other & 31);
    apart = meet ? apart & ~bit : apart | bit;
  }
  Each(kEverywhere, [&](Collider& collider) {
    Moved(*collider._presence);
    if (!collider._solid) return;
    for (b2Fixture* fixture : collider._solid->fixtures) fixture->Refilter();
  });
}

namespace Physics {

std::vector<Ref<Collider>> At(Vec2 point, uint32_t layers) { return InCircle(point, 0, layers); }

std::vector<Ref<Collider>> InBox(Vec2 center, Vec2 size, uint32_t layers) {
  const Vec2 half = glm::abs(size) * 0.5f;
  Space::Piece box;
  box.corners = {center - half, center + Vec2(half.x, -half.y), center + half,
                 center + Vec2(-half.x, half.y)};
  box.count = 4;
  return Space::Get().Overlapping(box, layers);
}

std::vector<Ref<Collider>> InCircle(Vec2 center, float radius, uint32_t layers) {
  Space::Piece circle;
  circle.corners[0] = center;
  circle.count = 1;
  circle.radius = radius;
  return Space::Get().Overlapping(circle, layers);
}

std::vector<RayHit> AlongLine(Vec2 from, Vec2 to, uint32_t layers) {
  return Space::Get().AlongLine(from, to, layers);
}

void SetMeeting(int layerA, int layerB, bool meet) {
  Space::Get().SetMeeting(layerA, layerB, meet);
}
void SetGravity(Vec2 gravity) { Space::Get().SetGravity(gravity); }

}  // namespace Physics

// --- Collider ---

void Collider::OnEnabled() { Space::Get().Add(*this); }
void Collider::OnDisabled() { Space::Get().Remove(*this); }
void Collider::OnDestroyed() { Space::Get().Forget(*this); }
void Collider::ShapeChanged() { Space::Get().Changed(*this); }

void Collider::SetTrigger(bool trigger) {
  if (trigger == _trigger) return;
  _trigger = trigger;
  ShapeChanged();
}

void Collider::SetOffset(Vec2 offset) {
  _offset = offset;
  ShapeChanged();
}

std::vector<Collider::Piece> Collider::Pieces() const {
  std::vector<Piece> pieces;
  const Mat4& m = transform().matrix();
  if (std::abs(Cross(Vec2(m[0]), Vec2(m[1]))) > 1e-10f) AddPieces(pieces);
  return pieces;
}

bool Collider::Contains(Vec2 world) const {
  Piece point;
  point.corners[0] = world;
  point.count = 1;
  const auto pieces = Pieces();
  return std::any_of(pieces.begin(), pieces.end(), [&](auto& p) { return Overlap(p, point); });
}

Box Collider::bounds() const {
  const auto pieces = Pieces();
  const Vec2 place(transform().position());
  return pieces.empty() ? Box{place, place} : BoxAround(pieces);
}

bool Collider::Touches(const Collider& other) const {
  const auto pieces = Pieces(), others = other.Pieces();
  return std::any_of(pieces.begin(), pieces.end(), [&](auto& one) {
    return std::any_of(others.begin(), others.end(), [&](auto& two) { return Overlap(one, two); });
  });
}

void BoxCollider::SetSize(Vec2 size) {
  _size = size;
  ShapeChanged();
}

void BoxCollider::AddPieces(std::vector<Piece>& pieces) const {
  Box box{-_size * 0.5f, _size * 0.5f};
  if (_size == Vec2(0)) {
    if (auto picture = Get<SpriteRenderer>()) {
      box = picture->localBounds();
    } else if (auto* rect = dynamic_cast<const RectTransform*>(&transform())) {
      box = rect->rect();
    }
  }
  if (box.size().x == 0 || box.size().y == 0) return;
  Piece& piece = pieces.emplace_back();
  piece.count = 4;
  const Vec2 corners[] = {box.min, {box.max.x, box.min.y}, box.max, {box.min.x, box.max.y}};
  for (size_t i = 0; i < 4; ++i) {
    piece.corners[i] = Vec2(transform().ToWorld(WithZ(corners[i] + _offset)));
  }
}

void CircleCollider::SetRadius(float radius) {
  _radius = radius;
  ShapeChanged();
}

void CircleCollider::AddPieces(std::vector<Piece>& pieces) const {
  const Mat4& m = transform().matrix();
  Piece& piece = pieces.emplace_back();
  piece.count = 1;
  piece.corners[0] = Vec2(transform().ToWorld(WithZ(_offset)));
  piece.radius = _radius * std::max(Length(Vec2(m[0])), Length(Vec2(m[1])));
}

void CapsuleCollider::AddPieces(std::vector<Piece>& pieces) const {
  const Mat4& m = transform().matrix();
  Vec2 along = Vec2(m[1]) * _size.y * 0.5f, across = Vec2(m[0]) * _size.x * 0.5f;
  if (_lying) std::swap(along, across);
  const Vec2 center(transform().ToWorld(WithZ(_offset)));
  Piece& piece = pieces.emplace_back();
  piece.radius = Length(across);
  const float length = Length(along);
  const Vec2 way = length > piece.radius ? along * (1 - piece.radius / length) : Vec2(0);
  piece.count = way == Vec2(0) ? 1 : 2;
  piece.corners[0] = center - way;
  piece.corners[1] = center + way;
}

void PolygonCollider::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  ShapeChanged();
}

void PolygonCollider::AddPieces(std::vector<Piece>& pieces) const {
  if (_split != _points) {
    _split = _points;
    _parts = ConvexParts(_points);
  }
  for (const auto& part : _parts) {
    Piece& piece = pieces.emplace_back();
    for (Vec2 corner : part) {
      piece.corners[size_t(piece.count++)] = Vec2(transform().ToWorld(WithZ(corner + _offset)));
    }
  }
}

// --- Body ---

void Body::OnEnabled() { Space::Get().Add(*this); }
void Body::OnDisabled() { Space::Get().Remove(*this); }

Vec2 Body::velocity() const {
  return _flight ? FromB2(_flight->body->GetLinearVelocity()) : Vec2(0);
}

void Body::SetVelocity(Vec2 velocity) {
  if (_flight) _flight->body->SetLinearVelocity(ToB2(velocity));
}

float Body::spin() const { return _flight ? _flight->body->GetAngularVelocity() * 180 / kPi : 0; }

void Body::SetSpin(float spin) {
  if (_flight) _flight->body->SetAngularVelocity(spin * kPi / 180);
}

void Body::Push(Vec2 impulse) {
  if (_flight) _flight->body->ApplyLinearImpulseToCenter(ToB2(impulse), true);
}

void Body::AddForce(Vec2 force) {
  if (_flight) _flight->body->ApplyForceToCenter(ToB2(force), true);
}

void Body::AddTorque(float torque) {
  if (_flight) _flight->body->ApplyTorque(torque, true);
}

void Body::SetKinematic(bool kinematic) {
  if (kinematic == _kinematic) return;
  _kinematic = kinematic;
  if (!_flight) return;
  _flight->body->SetType(kinematic ? b2_kinematicBody : b2_dynamicBody);
  Space::Get().Weigh(*this);
}

void Body::SetGravity(float gravity) {
  _gravity = gravity;
  if (!_flight) return;
  _flight->body->SetGravityScale(gravity);
  _flight->body->SetAwake(true);
}

void Body::SetMass(float mass) {
  _mass = mass;
  if (_flight) Space::Get().Weigh(*this);
}

void Body::MoveTo(Vec2 position) {
  if (!_flight) return;
  _flight->target = position;
  _flight->body->SetAwake(true);
}

}  // namespace engine
