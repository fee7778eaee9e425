#include "engine/base/Time.h"
#include "engine/physics/Space.h"

namespace engine {
namespace {

// The object's direction in the plane, in radians, mirrored or not.
float Angle(const Transform& transform) {
  const Vec2 up = transform.up();
  return std::atan2(-up.x, up.y);
}

}  // namespace

void Space::Add(Body& body) {
  b2BodyDef def;
  def.type = body._kinematic ? b2_kinematicBody : b2_dynamicBody;
  def.position = ToB2(Vec2(body.transform().position()));
  def.angle = Angle(body.transform());
  def.gravityScale = body._gravity;
  if (body._damping < 0 || body._turnDamping < 0) LogError(body.Describe(), ": damping below 0");
  def.linearDamping = std::max(0.0f, body._damping);
  def.angularDamping = std::max(0.0f, body._turnDamping);
  def.fixedRotation = body._fixedTurn;
  def.userData.pointer = reinterpret_cast<uintptr_t>(&body);
  body._flight = std::make_shared<Body::Flight>();
  body._flight->body = _world.CreateBody(&def);
  body._flight->version = body.transform().version();
  Weigh(body);
  if (_bodies.empty()) {
    // Nobody has looked after what is solid until now.
    for (Collider* collider : Near(kEverywhere)) Moved(*collider->_presence);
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

constexpr float kSamePlace = 1e-5f;  // units

// The scene has moved the object: the body goes there.
void Space::Follow(Body& body) {
  Body::Flight& flight = *body._flight;
  const Transform& transform = body.transform();
  if (flight.version == transform.version()) return;
  flight.version = transform.version();
  const Vec2 position(transform.position());
  if (position == flight.place && Angle(transform) == flight.angle) return;  // it has another size
  const float turn = std::remainder(Angle(transform) - flight.body->GetAngle(), 2 * kPi);
  if (Distance(position, FromB2(flight.body->GetPosition())) < kSamePlace &&
      std::abs(turn) < 1e-4f) {
    return;
  }
  flight.body->SetTransform(ToB2(position), flight.body->GetAngle() + turn);
  flight.body->SetAwake(true);
}

// The body has moved: its object goes along, or some seconds ahead.
void Space::Carry(Body& body, float ahead) {
  Body::Flight& flight = *body._flight;
  Transform& transform = body.transform();
  // Below a parent without size the world can't tell a local place, and below a tiny one only
  // roughly: it is not written back there, nor while the body stands still.
  const Vec2 room = transform.parent() ? Vec2(transform.parent()->worldScale()) : Vec2(1);
  const Vec2 position =
      FromB2(flight.body->GetPosition() + ahead * flight.body->GetLinearVelocity());
  if (room.x != 0 && room.y != 0 && Distance(position, Vec2(transform.position())) >= kSamePlace) {
    transform.SetPosition(position);
  }
  const float angle = flight.body->GetAngle() + ahead * flight.body->GetAngularVelocity();
  const float turn = std::remainder(angle - Angle(transform), 2 * kPi) * 180 / kPi;
  if (std::abs(turn) > 1e-3f) {
    const bool mirrored = Cross(transform.right(), transform.up()) < 0;
    transform.SetAngles(transform.angles() + Vec3(0, 0, mirrored ? -turn : turn));
  }
  flight.version = transform.version();
  flight.place = transform.position();
  flight.angle = Angle(transform);
}

void Space::Lead(float seconds) {
  for (Body* body : _bodies) Follow(*body);  // all first: one may be carried by another
  for (Body* body : _bodies) {
    if (body->_flight->body->IsAwake()) Carry(*body, seconds);
  }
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

void Body::PushSpin(float impulse) {
  if (_flight) _flight->body->ApplyAngularImpulse(impulse, true);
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
