#pragma once

#include <box2d/box2d.h>

#include <functional>
#include <map>
#include <optional>

#include "engine/physics/Physics.h"
#include "engine/scene/World.h"

// How Physics.h works inside: for Physics.cpp (contacts and queries), Colliders.cpp (shapes) and
// Bodies.cpp. Box2D's own world knows solid colliders only, and those only while there are bodies.
namespace engine {

inline b2Vec2 ToB2(Vec2 v) { return {v.x, v.y}; }
inline Vec2 FromB2(b2Vec2 v) { return {v.x, v.y}; }
inline b2AABB ToB2(const Box& box) { return {ToB2(box.min), ToB2(box.max)}; }
inline float Cross(Vec2 a, Vec2 b) { return a.x * b.y - a.y * b.x; }
inline const Box kEverywhere{Vec2(-b2_maxFloat), Vec2(b2_maxFloat)};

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
  uint32_t version = 0;       // of the transform, when both last agreed
  std::optional<Vec2> place;  // where it has put its object then,
  float angle = 0;            // and how it has turned it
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
  struct Gap {
    Vec2 from, to;  // the nearest points of two pieces, seen from the first one's first corner
    float width;
  };
  static Gap Between(const Piece& a, const Piece& b);
  static bool Overlap(const Piece& a, const Piece& b) { return Between(a, b).width < 1e-5f; }
  static Piece Upright(Vec2 center, Vec2 size);
  static Box BoxAround(const std::vector<Piece>& pieces);
  // What Box2D calls the piece: a polygon, a circle, or both for a capsule.
  static void EachShape(const Piece& piece, const std::function<void(const b2Shape&)>& use);

  void Add(Collider& collider);
  void Remove(Collider& collider);
  void Forget(Collider& collider);
  void Moved(Presence& presence);
  void Changed(Collider& collider);
  void Add(Body& body);
  void Remove(Body& body);
  void Weigh(Body& body);
  void Step();
  void Lead(float seconds);

  std::vector<Collider*> Near(const Box& box) const;  // perhaps some that are not quite in it
  std::vector<Ref<Collider>> Overlapping(const Piece& piece, uint32_t layers);
  std::vector<Physics::RayHit> AlongLine(Vec2 from, Vec2 to, uint32_t layers);
  std::vector<Physics::RayHit> BoxAlongLine(Vec2 size, Vec2 from, Vec2 to, uint32_t layers);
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
    for (int layer = 0; layer < Layers::kCount; ++layer) {
      _apart[size_t(layer)] = ~Layers::MetBy(layer);
    }
  }

  void PlaceMoved();
  bool Meet(const Collider& a, const Collider& b) const {
    const int one = a.object().layer() & 31, other = b.object().layer() & 31;
    return !((_apart[size_t(one)] >> other | _apart[size_t(other)] >> one) & 1);
  }
  bool Touching(const Collider& a, const Collider& b) const;
  bool FindPair(Touch& touch) const;
  void FindTouches();
  void TellTouches();
  void Tell(const Touch& touch, void (ITouch::*call)(Collider&));

  void Solidify(Collider& collider);
  void Melt(Collider& collider);
  void Follow(Body& body);
  void Carry(Body& body, float ahead = 0);
  void MoveBodies();
  void TellBumps();
  void TellEnded(const Bump& bump);

  void BeginContact(b2Contact* contact) override;
  void EndContact(b2Contact* contact) override;
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

  b2DynamicTree _tree;
  b2World _world;
  uint64_t _presences = 0;
  std::array<uint32_t, Layers::kCount> _apart{};
  std::vector<std::shared_ptr<Presence>> _moved, _changed, _reshaped;
  std::map<Key, Touch> _touches;
  std::map<Key, Bump> _bumps;
  std::vector<Body*> _bodies;
};

}  // namespace engine
