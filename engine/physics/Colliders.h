#pragma once

#include <array>

#include "engine/scene/Transform.h"

namespace engine {

class Collider;

// Gets the contacts of its own object with others, of which one has a trigger. An object touches
// another one once, however many of their colliders overlap; the collider that is told is one of
// the other's. The calls may switch off and destroy whatever they like.
struct ITouch {
  virtual ~ITouch() = default;
  virtual void OnTouchBegan(Collider&) {}
  virtual void OnTouching(Collider&) {}  // every physics step after that
  virtual void OnTouchEnded(Collider&) {}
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

}  // namespace engine
