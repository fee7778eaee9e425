#pragma once

namespace Fennik {

// Flies to the finger when it is pressed, sticks to it, and flies back when it is let go. While one
// sticks to the finger, no other can be taken. No room uses it yet.
class DragNDrop2D : public Component, public IPointerDown, public IPointerUp {
  SCENE(DragNDrop2D, Component, m_Camera, Interactable, BackToDefaultPosition, Offset,
        DefaultPosition, TargetPosition, m_MovementAnimation, OnBeginDrag, OnEndDrag,
        OnMovementToTargetComplete, OnPointerUpEvent, MoveToTarget, StopMovementCoroutine)

 public:
  struct MovementAnimation {
    RECORD(MovementAnimation, Curve, Duration)

    std::optional<Ease> Curve;  // none: a smooth step
    float Duration = 0.5f;      // seconds
  };

  using DragEvent = Event<DragNDrop2D&>;
  DragEvent OnBeginDrag, OnPointerUpEvent;
  DragEvent OnEndDrag;  // it is back
  DragEvent OnMovementToTargetComplete;
  static inline DragEvent OnBeginDragStatic, OnPointerUpStatic, OnEndDragStatic;  // of any item

  bool Interactable = true;
  bool BackToDefaultPosition = true;  // else it stays where it is let go, within reach
  Vec2 Offset{0};                     // from the finger
  Maybe<Transform> DefaultPosition, TargetPosition;  // where it begins, if the scene names none

  void MoveToTarget();  // also out of the hand
  void StopMovementCoroutine() { m_MovementCoroutine.Stop(); }
  bool IsDragged() const { return m_isDragged; }

 private:
  enum class Movements { ToTouch, ToDefault, ToTarget };

  void OnCreated() override;
  void OnFrame() override;
  void OnDisabled() override { EndDrag(); }
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;
  void EndDrag();
  void Start(Movements movement);
  Routine Move(Movements movement);
  Vec3 Goal(Movements movement) const;

  static inline Ref<DragNDrop2D> m_DraggedItem;  // the one that sticks to the finger

  Maybe<Camera> m_Camera;  // none: the main one
  MovementAnimation m_MovementAnimation;
  RoutineHandle m_MovementCoroutine;
  bool m_isDragged = false;
};

}  // namespace Fennik
