#include "engine/scene/RectTransform.h"

namespace engine {
namespace {

const RectTransform* Above(const RectTransform& rect) {
  const SceneObject* parent = rect.object().parent();
  return parent ? dynamic_cast<const RectTransform*>(&parent->transform()) : nullptr;
}

}  // namespace

void RectTransform::SetAnchors(Vec2 min, Vec2 max) {
  _anchorMin = min;
  _anchorMax = max;
  Changed();
}

void RectTransform::SetPivot(Vec2 pivot) {
  _pivot = pivot;
  Changed();
}

void RectTransform::SetAnchoredPosition(Vec2 position) {
  Transform::Place(WithZ(position, _position.z));
}

void RectTransform::SetSizeDelta(Vec2 size) {
  if (size == _size) return;
  _size = size;
  Changed();
}

void RectTransform::SetSize(Vec2 size) { SetSizeDelta(size - (this->size() - _size)); }

Vec2 RectTransform::size() const {
  const RectTransform* above = Above(*this);
  return _size + (above ? (_anchorMax - _anchorMin) * above->size() : Vec2(0));
}

Box RectTransform::rect() const {
  const Vec2 whole = size();
  return {-_pivot * whole, (Vec2(1) - _pivot) * whole};
}

std::array<Vec2, 4> RectTransform::WorldCorners() const {
  const Box box = rect();
  auto corner = [&](float x, float y) { return Vec2(ToWorld({x, y, 0})); };
  return {corner(box.min.x, box.min.y), corner(box.min.x, box.max.y), corner(box.max.x, box.max.y),
          corner(box.max.x, box.min.y)};
}

bool RectTransform::Contains(Vec2 worldPoint) const {
  const Vec3 scale = worldScale();
  return scale.x != 0 && scale.y != 0 &&
         rect().Contains(Vec2(ToLocal(WithZ(worldPoint, position().z))));
}

void RectTransform::MovePivot(Vec2 pivot) {
  const Vec2 way = (pivot - _pivot) * size() * Vec2(localScale());
  const Vec3 there = Placed() + WithZ(Turned(way, localAngles().z));
  _pivot = pivot;
  Changed();
  Place(there);
}

void RectTransform::CopyPlace(const Transform& from) {
  if (auto* rect = dynamic_cast<const RectTransform*>(&from)) {
    _anchorMin = rect->_anchorMin;
    _anchorMax = rect->_anchorMax;
    _pivot = rect->_pivot;
    _size = rect->_size;
  }
  Transform::CopyPlace(from);
}

Vec2 RectTransform::AnchorPoint() const {
  const RectTransform* above = Above(*this);
  if (!above) return Vec2(0);
  const Box box = above->rect();
  return box.min + (_anchorMin + (_anchorMax - _anchorMin) * _pivot) * box.size();
}

Vec3 RectTransform::Placed() const { return _position + WithZ(AnchorPoint()); }
void RectTransform::Place(Vec3 position) { Transform::Place(position - WithZ(AnchorPoint())); }

}  // namespace engine
