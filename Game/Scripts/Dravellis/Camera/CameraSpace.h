#pragma once

#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Camera/CameraObserver.h"

// Places that hold on screens of any shape. An anchor is a point of the camera's view, from 0, 0 at
// its lower left to 1, 1; an offset is in world units, from there.

namespace Dravellis {

// Puts its object to an anchor. Its z is the camera's, plus that of the offset.
class CameraSpacePosition : public Component {
  SCENE(CameraSpacePosition, Component, m_camera, m_awakeType, m_stayOnPosition, m_lookAtCamera,
        anchor, offset, Reposition)

 public:
  // These throw without a camera. A local position is one below the camera's object.
  static Vec3 GetLocalPosition(const Ref<Camera>& camera, Vec2 anchor, float depth, Vec3 offset);
  static Vec3 GetPosition(const Ref<Camera>& camera, Vec2 anchor, float depth, Vec3 offset);
  static Vec3 GetRotation(const Ref<Camera>& camera);  // the angles of what faces it

  Vec2 anchor{0.5f};
  Vec3 offset{0};

  void Reposition();
  Vec3 GetPosition(Vec2 at, float depth, bool useOffset) const;
  virtual Vec3 GetOffset() const { return offset; }

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  Ref<Camera> camera() const { return m_camera.Or(Camera::Main()); }

  Maybe<Camera> m_camera;                                   // none: the main one
  Doable::AwakeType m_awakeType = Doable::AwakeType::Once;  // when it places the object by itself
  bool m_stayOnPosition = false;  // also whenever the camera's view has changed
  bool m_lookAtCamera = false;
  Ref<CameraObserver> m_observer;
};

// Keeps its object inside a box.
class TransformBorders : public Component {
  SCENE(TransformBorders, Component, m_space, m_axis, m_minAnchor2D, m_maxAnchor2D, m_minAnchor,
        m_maxAnchor)

 public:
  enum class BorderSpace { Self, World, Camera };

  Vec2 MinAnchor2D() const { return m_minAnchor2D; }
  void SetMinAnchor2D(Vec2 anchor) { m_minAnchor2D = anchor; }

 private:
  void OnFrame() override;
  Vec3 Clamped(Vec3 point, Vec3 min, Vec3 max) const;

  BorderSpace m_space = BorderSpace::Camera;
  MultipleAxis m_axis = MultipleAxis::XY;
  Vec2 m_minAnchor2D{0}, m_maxAnchor2D{0};  // anchors in the main camera's view
  Vec3 m_minAnchor{0}, m_maxAnchor{0};      // their offsets; in the other spaces, the box itself
};

// Lets the camera on its object show the same width on every screen. No room uses it yet.
class CameraAdapter : public Component {
  SCENE(CameraAdapter, Component, _standartCameraSize, _us_16_x_9_standart, SetCameraSize)

 public:
  float Size() const { return _standartCameraSize; }
  void SetCameraSize(float size);

 private:
  void OnCreated() override { SetCameraSize(_standartCameraSize); }

  float _standartCameraSize = 11.75f;  // half that width
  bool _us_16_x_9_standart = false;    // a screen wider than 16:9 shows more at its sides
};

}  // namespace Dravellis
