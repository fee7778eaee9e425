#include "engine/scene/Transform.h"

#include <glm/gtc/matrix_transform.hpp>
#include <glm/mat3x3.hpp>

namespace engine {
namespace {

using Mat3 = glm::mat3;

// Turned about z first, then x, then y: so a mirrored object's own turn stays readable.
Mat3 TurnMatrix(Vec3 degrees) {
  const Vec3 a = degrees * (kPi / 180);
  const float cz = std::cos(a.z), sz = std::sin(a.z);
  const Mat3 z(cz, sz, 0, -sz, cz, 0, 0, 0, 1);
  if (degrees.x == 0 && degrees.y == 0) return z;
  const float cx = std::cos(a.x), sx = std::sin(a.x), cy = std::cos(a.y), sy = std::sin(a.y);
  const Mat3 x(1, 0, 0, 0, cx, sx, 0, -sx, cx);
  const Mat3 y(cy, 0, -sy, 0, 1, 0, sy, 0, cy);
  return y * x * z;
}

Vec3 Angles(const Mat3& m) {
  const float sx = std::clamp(-m[2][1], -1.0f, 1.0f);
  Vec3 angles;
  angles.x = std::asin(sx);
  if (std::abs(sx) < 0.9999f) {
    angles.y = std::atan2(m[2][0], m[2][2]);
    angles.z = std::atan2(m[0][1], m[1][1]);
  } else {
    angles.y = std::atan2(-m[0][2], m[0][0]);
    angles.z = 0;
  }
  angles *= 180 / kPi;
  // Rounding noise would make 0 read as 359.99999.
  for (int i = 0; i < 3; ++i) angles[i] = Wrapped(std::round(angles[i] * 1000) / 1000);
  return angles;
}

Mat3 WorldTurn(const Transform& transform) {
  const Mat3 own = TurnMatrix(transform.localAngles());
  const auto parent = transform.parent();
  return parent ? WorldTurn(*parent) * own : own;
}

float Divided(float length, float whole) { return std::abs(whole) > 1e-9f ? length / whole : 0; }

}  // namespace

void Transform::Place(Vec3 position) {
  if (position == _position) return;
  _position = position;
  Changed();
}

void Transform::SetLocalAngles(Vec3 angles) {
  for (int i = 0; i < 3; ++i) angles[i] = Wrapped(angles[i]);
  if (angles == _angles) return;
  _angles = angles;
  Changed();
}

void Transform::SetLocalScale(Vec3 scale) {
  if (scale == _scale) return;
  _scale = scale;
  Changed();
}

Vec3 Transform::position() const { return Vec3(matrix()[3]); }
Vec3 Transform::angles() const { return parent() ? Angles(WorldTurn(*this)) : _angles; }

Vec3 Transform::worldScale() const {
  const auto above = parent();
  return above ? above->worldScale() * _scale : _scale;
}

void Transform::SetPosition(Vec3 position) {
  const auto above = parent();
  if (!above) return SetLocalPosition(position);
  Vec3 local = above->ToLocal(position);
  // A flattened parent has no depth of its own: the plane counts, z is kept as written.
  if (above->worldScale().z == 0) local.z = Placed().z;
  SetLocalPosition(local);
}

void Transform::SetAngles(Vec3 angles) {
  const auto above = parent();
  SetLocalAngles(above ? Angles(glm::transpose(WorldTurn(*above)) * TurnMatrix(angles)) : angles);
}

Vec2 Transform::right() const { return Vec2(WorldTurn(*this)[0]); }
Vec2 Transform::up() const { return Vec2(WorldTurn(*this)[1]); }

Vec3 Transform::ToWorld(Vec3 local) const { return Vec3(matrix() * glm::vec4(local, 1)); }

Vec3 Transform::ToLocal(Vec3 world) const {
  // Solved axis by axis, so that a scale of 0 leaves the other axes alone.
  const Mat4& m = matrix();
  const Vec3 from = world - Vec3(m[3]);
  const Vec2 x(m[0]), y(m[1]);
  const float area = x.x * y.y - x.y * y.x;
  Vec3 local{0};
  if (std::abs(area) > 1e-12f) {
    local.x = (from.x * y.y - from.y * y.x) / area;
    local.y = (x.x * from.y - x.y * from.x) / area;
  }
  local.z = Divided(from.z - m[0][2] * local.x - m[1][2] * local.y, m[2][2]);
  return local;
}

const Mat4& Transform::matrix() const {
  if (_stale) {
    const Mat3 turn = TurnMatrix(_angles);
    const Mat4 own(glm::vec4(turn[0] * _scale.x, 0), glm::vec4(turn[1] * _scale.y, 0),
                   glm::vec4(turn[2] * _scale.z, 0), glm::vec4(Placed(), 1));
    const SceneObject* above = object().parent();
    _matrix = above ? above->transform().matrix() * own : own;
    _stale = false;
  }
  return _matrix;
}

Ref<Transform> Transform::parent() const {
  const SceneObject* above = object().parent();
  return above ? Ref<Transform>(above->transform()) : nullptr;
}

void Transform::CopyPlace(const Transform& from) {
  _position = from._position;
  _angles = from._angles;
  _scale = from._scale;
  Changed();
}

void Transform::Changed() {
  _stale = true;
  ++_version;
  TellColliders();
  for (const auto& child : object()._children) child->_transform->Changed();
}

void Transform::SetParent(SceneObject* parent, bool keepWorldPose) {
  if (parent == object().parent()) return;
  if (object().beingRemoved() || (parent && parent->beingRemoved())) return;
  for (SceneObject* at = parent; at; at = at->parent()) {
    if (at == &object()) {
      LogError(object().Path(), " can't become a child of its own child ", parent->Path());
      return;
    }
  }
  const Vec3 place = position(), turn = angles(), scale = worldScale();
  object().MoveTo(parent, parent ? parent->scene() : object().scene());
  if (keepWorldPose) {
    const Vec3 above = parent ? parent->transform().worldScale() : Vec3(1);
    SetAngles(turn);
    SetLocalScale({above.x != 0 ? scale.x / above.x : _scale.x,
                   above.y != 0 ? scale.y / above.y : _scale.y,
                   above.z != 0 ? scale.z / above.z : _scale.z});
    SetPosition(place);
  }
  Changed();
}

}  // namespace engine
