#pragma once

#include "Game/Scripts/Dravellis/Parameters.h"
#include "engine/physics/Physics.h"

namespace Dravellis {

// An instrument that the finger carries. It follows softly once the finger has moved a little; let
// go, it goes back to its rest pose, glides on to where it was heading, or stays. Switched off, it
// is let go where it is. Its scene has a MultiTouchDisabler: it follows one finger.
class DraggableItem2D : public Component, public IPointerDown, public IPointerUp {
  SCENE(DraggableItem2D, Component, smoothing, returnBackWhenReleased, allowMovementAfterRelease,
        m_whenPickedParams, clicked, picked, dragged, released, ForceRelease, ForceReleaseWithMove,
        CollectDefaults)

 public:
  Event<> clicked;   // pressed
  Event<> picked;    // the drag begins
  Event<> dragged;   // in each frame of it
  Event<> released;  // the press is over, with a drag or without

  float smoothing = 0.5f;  // 0 sticks to the finger; its own moves take half as many seconds
  bool returnBackWhenReleased = false;
  bool allowMovementAfterRelease = true;

  // Starts a drag under the first finger, or under that one. The item is not told when the finger
  // is lifted: who picks it up releases it.
  void Pickup() { PickupAt(-1); }
  void Pickup(int touchId);
  void ForceRelease();                    // it stops where it is
  void ForceReleaseWithMove();            // it goes back
  void CollectDefaults(bool withParent);  // its present pose becomes the rest pose

  bool isPicked() const { return m_dragged; }
  bool isDragging() const { return m_dragDelta != Vec2(0); }  // it has moved in the last frame
  Vec2 dragDelta() const { return m_dragDelta; }
  Vec2 goal() const { return m_expectedWorldPosition; }  // to which it follows the finger
  float returnBackTime() const { return returnBackWhenReleased ? MoveTime() : 0; }
  const Ref<Collider>& collider() const { return m_collider; }
  // Its turn and scale in the hand; the position is its offset from the finger.
  TransformParams& pickedParams() { return m_whenPickedParams; }
  TransformParams& originalParams() { return m_originalParams; }  // the rest pose, local

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnDisabled() override;

  virtual Vec3 GetExpectedPosition(Vec3 mouseWorldPosition) const;
  virtual void OnDraggedUpdate();
  virtual void OnMoveToDefaultCompleted() {}  // after the way back, and after gliding on
  void KillTweens();                          // without that call
  // Something else has moved it in the hand.
  void FollowFromHere() { m_lastWorldPosition = transform().position(); }

  Vec3 lastWorldPosition() const { return m_lastWorldPosition; }
  Vec3 pickedOffset() const { return m_pickedOffset; }
  Vec3 restPosition() const { return m_originalParams.position.value_or(Vec3(0)); }

  Ref<SceneObject> originalParent;

 private:
  void OnPointerDown(PointerEvent& event) final;
  void OnPointerUp(PointerEvent& event) final;
  void OnFocused(bool focused);
  void OnTouchedUpdate();

  void PickupAt(int touchId);
  void BeginTouch(int touchId);
  void BeginDrag();
  void Aim();  // at the finger
  void ReleaseTouch();
  void KeepWithinReach();
  void MoveToDefault();
  void Move(const Tween& move);
  void TakePose(const TransformParams& pose);  // its turn and scale
  Vec2 FingerPosition() const;
  float MoveTime() const { return 0.5f * smoothing; }

  TransformParams m_whenPickedParams, m_originalParams;
  Ref<Collider> m_collider;
  int m_touchId = -1;  // below 0: the first finger, whichever that is
  bool m_touched = false, m_dragged = false;
  Vec2 m_startScreenPosition{0};
  std::optional<Vec2> m_lastScreenPosition;  // that the expected position is for
  Vec3 m_expectedWorldPosition{0}, m_lastWorldPosition{0}, m_pickedOffset{0};
  Vec2 m_dragDelta{0};
  Tween m_moveTween, m_rotateTween, m_scaleTween;
  int m_stops = 0;  // calls of KillTweens: a move from before one of them ends silently
};

using IDraggableItem = DraggableItem2D;

// One that slides along a segment: from `negativeOffset` below the origin of its space to
// `positiveOffset` above it, turned counter-clockwise by the angle.
class DraggableBy2DLineItem : public DraggableItem2D {
  SCENE(DraggableBy2DLineItem, DraggableItem2D, positiveOffset, negativeOffset, m_angle, space)

 public:
  float positiveOffset = 0, negativeOffset = 1;
  Maybe<Transform> space;  // its own: about its rest position; none: the world

  float angleInDegrees() const { return m_angle; }
  void SetAngleInDegrees(float degrees) { m_angle = std::fmod(degrees + 360, 360.0f); }

 protected:
  Vec3 GetExpectedPosition(Vec3 mouseWorldPosition) const override;
  Vec3 GetPositivePoint() const { return SamplePoint(positiveOffset); }
  Vec3 GetNegativePoint() const { return SamplePoint(-negativeOffset); }
  Vec3 SamplePoint(float position) const;

 private:
  float m_angle = 0;
};

}  // namespace Dravellis
