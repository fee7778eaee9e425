#pragma once

#include "engine/scene/SceneObject.h"

namespace engine {

// The colliders of one object; they hear at once when it has moved.
struct Presence;
void HasMoved(Presence& presence);

// Where an object is. Places are in world units, a smaller z is nearer; angles are degrees about
// the x, y and z axis and read back in 0 to 360. Half a turn about y mirrors a picture.
class Transform : public Component {
  SCENE(Transform, Component)

 public:
  Vec3 localPosition() const { return Placed(); }
  Vec3 localAngles() const { return _angles; }
  Vec3 localScale() const { return _scale; }
  void SetLocalPosition(Vec3 position) { Place(position); }
  void SetLocalAngles(Vec3 angles);
  void SetLocalScale(Vec3 scale);
  void SetLocalScale(float scale) { SetLocalScale(Vec3(scale)); }

  Vec3 position() const;
  Vec3 angles() const;
  Vec3 worldScale() const;  // exact as long as no turned object is scaled unevenly
  void SetPosition(Vec3 position);
  void SetPosition(Vec2 position) { SetPosition(WithZ(position, this->position().z)); }
  void SetAngles(Vec3 angles);

  void Move(Vec3 offset) { SetPosition(position() + offset); }
  void Turn(float degrees) { SetLocalAngles(_angles + Vec3(0, 0, degrees)); }
  Vec2 right() const;  // its own x and y direction in the world, of length 1
  Vec2 up() const;

  Vec3 ToWorld(Vec3 local) const;
  Vec3 ToLocal(Vec3 world) const;  // the plane only, where the z scale is 0
  const Mat4& matrix() const;      // from its own space to the world

  Ref<Transform> parent() const;
  // Keeps the pose in the world, or the local one.
  void SetParent(SceneObject* parent, bool keepWorldPose = true);
  void SetParent(const Transform& parent, bool keepWorldPose = true) {
    SetParent(&parent.object(), keepWorldPose);
  }

  // Grows whenever it, or something above it, has moved.
  uint32_t version() const { return _version; }
  // For whatever else decides what its colliders cover and meet: a new picture, another layer.
  void TellColliders() {
    if (_presence) HasMoved(*_presence);
  }

  // Takes over the local pose, and for a rectangle its anchors and size.
  virtual void CopyPlace(const Transform& from);

 protected:
  friend class SceneObject;
  friend class World;
  friend class Space;
  virtual Vec3 Placed() const { return _position; }  // in the parent's space
  virtual void Place(Vec3 position);
  void Changed();

  Vec3 _position{0};

 private:
  Vec3 _angles{0};
  Vec3 _scale{1};
  mutable Mat4 _matrix{1};
  mutable bool _stale = true;
  uint32_t _version = 1;
  Presence* _presence = nullptr;  // while it has a collider that is switched on
};

}  // namespace engine
