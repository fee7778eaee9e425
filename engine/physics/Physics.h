#pragma once

#include "engine/physics/Colliders.h"
#include "engine/scene/Layers.h"

namespace engine {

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
