#pragma once

#include <array>

#include "engine/scene/Layers.h"
#include "engine/scene/Transform.h"

namespace engine {

class Collider;
class Body;

// Gets the contacts of its own object with others, of which one has a trigger. An object touches
// another one once, however many of their colliders overlap; the collider that is told is one of
// the other's. The calls may switch off and destroy whatever they like.
struct ITouch {
  virtual ~ITouch() = default;
  virtual void OnTouchBegan(Collider&) {}
  virtual void OnTouching(Collider&) {}  // every physics step after that
  virtual void OnTouchEnded(Collider&) {}
};

struct Hit {
  Ref<Collider> other;
  std::vector<Vec2> points;
  float speed = 0;  // with which they met
};
// Gets the solid contacts of a body: on the collider's object, and on that of its body.
struct IHit {
  virtual ~IHit() = default;
  virtual void OnHit(const Hit& hit) = 0;
  virtual void OnHitEnded(Collider&) {}
};

// A shape that fingers, triggers and bodies meet. It moves with its object however that is moved.
class Collider : public Component {
  SCENE(Collider, Component, _trigger, _offset, _friction, _bounce)

 public:
  bool trigger() const { return _trigger; }  // reports overlaps in place of stopping bodies
  void SetTrigger(bool trigger);
  Vec2 offset() const { return _offset; }
  void SetOffset(Vec2 offset);
  bool Contains(Vec2 world) const;
  Box bounds() const;  // in the world
  bool Touches(const Collider& other) const;

 protected:
  // A convex part of its shape in the world: what lies between its corners, widened by a radius.
  struct Piece {
    std::array<Vec2, 8> corners;
    int count = 0;
    float radius = 0;
  };
  virtual void AddPieces(std::vector<Piece>& pieces) const = 0;

  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override;
  void ShapeChanged();

  bool _trigger = true;
  Vec2 _offset{0};
  float _friction = 0.4f;
  float _bounce = 0;

 private:
  friend class Space;
  struct Solid;
  std::vector<Piece> Pieces() const;  // none for an object that is scaled to nothing

  std::shared_ptr<Presence> _presence;  // shared by all colliders of its object
  std::vector<Piece> _pieces;           // where contacts and queries see it while it is switched on
  int _proxy = -1;
  std::shared_ptr<Solid> _solid;  // what bodies bump into
};

class BoxCollider : public Collider {
  SCENE(BoxCollider, Collider, _size)
 public:
  Vec2 size() const { return _size; }
  void SetSize(Vec2 size);

 private:
  void AddPieces(std::vector<Piece>& pieces) const override;
  Vec2 _size{1};  // 0: as large as the object's picture
};

class CircleCollider : public Collider {
  SCENE(CircleCollider, Collider, _radius)
 public:
  float radius() const { return _radius; }
  void SetRadius(float radius);

 private:
  void AddPieces(std::vector<Piece>& pieces) const override;
  float _radius = 0.5f;
};

class CapsuleCollider : public Collider {
  SCENE(CapsuleCollider, Collider, _size, _lying)
 private:
  void AddPieces(std::vector<Piece>& pieces) const override;
  Vec2 _size{1, 2};
  bool _lying = false;
};

class PolygonCollider : public Collider {
  SCENE(PolygonCollider, Collider, _points)
 public:
  const std::vector<Vec2>& points() const { return _points; }
  void SetPoints(std::vector<Vec2> points);

 private:
  void AddPieces(std::vector<Piece>& pieces) const override;
  std::vector<Vec2> _points;  // of any simple shape

  mutable std::vector<Vec2> _split;  // the points that the parts below belong to
  mutable std::vector<std::vector<Vec2>> _parts;
};

// Falls, flies and bounces with the solid colliders of its object and its children, and moves its
// object. At rest whenever it is switched on or its object is activated.
class Body : public Component {
  SCENE(Body, Component, _kinematic, _gravity, _mass, _damping, _turnDamping, _fixedTurn)

 public:
  Vec2 velocity() const;
  void SetVelocity(Vec2 velocity);
  float spin() const;  // degrees a second
  void SetSpin(float spin);
  void Push(Vec2 impulse);
  void PushSpin(float impulse);  // counter-clockwise
  bool kinematic() const { return _kinematic; }
  void SetKinematic(bool kinematic);
  float gravity() const { return _gravity; }  // a factor
  void SetGravity(float gravity);
  float mass() const { return _mass; }
  void SetMass(float mass);
  void MoveTo(Vec2 position);  // over the next physics step

 private:
  friend class Space;
  struct Flight;
  void OnEnabled() override;
  void OnDisabled() override;

  bool _kinematic = false;
  float _gravity = 1;
  float _mass = 1;
  float _damping = 0, _turnDamping = 0.05f;
  bool _fixedTurn = false;
  std::shared_ptr<Flight> _flight;  // while it is live
};

// Topmost first, in a stable order. `layers` is a LayerMask, or its bits.
namespace Physics {
constexpr uint32_t kAllLayers = ~0u;
std::vector<Ref<Collider>> At(Vec2 point, uint32_t layers = kAllLayers);
std::vector<Ref<Collider>> InBox(Vec2 center, Vec2 size, uint32_t layers = kAllLayers);
std::vector<Ref<Collider>> InCircle(Vec2 center, float radius, uint32_t layers = kAllLayers);
struct RayHit {
  Ref<Collider> collider;
  Vec2 point{0}, normal{0};
  float distance = 0;
};
// Nearest first; a line without length is a point, and one that starts inside a collider hits it.
std::vector<RayHit> AlongLine(Vec2 from, Vec2 to, uint32_t layers = kAllLayers);
// The same for an upright box whose middle goes along the line; a distance is the middle's.
std::vector<RayHit> BoxAlongLine(Vec2 size, Vec2 from, Vec2 to, uint32_t layers = kAllLayers);

void SetMeeting(int layerA, int layerB, bool meet);  // overrules the table of Layers
void SetGravity(Vec2 gravity);                       // (0, -9.81)
}  // namespace Physics

}  // namespace engine
