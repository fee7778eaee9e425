#include "Game/Scripts/Fennik/DragNDrop2D.h"

#include "Game/Scripts/DraggDropSystem/WithinReach.h"

namespace Fennik {

void DragNDrop2D::OnCreated() {
  const auto mark = [this](const char* suffix) -> Transform& {
    Transform& made = SceneObject::Make(name() + suffix).transform();
    made.SetPosition(transform().position());
    return made;
  };
  if (!DefaultPosition) DefaultPosition = mark(" Default Position");
  if (!TargetPosition) TargetPosition = mark(" Target Position");
}

void DragNDrop2D::OnPointerDown(PointerEvent&) {
  if (!Interactable || m_DraggedItem) return;
  m_isDragged = true;
  OnBeginDrag(*this);
  OnBeginDragStatic(*this);
  if (m_isDragged) Start(Movements::ToTouch);
}

void DragNDrop2D::OnFrame() {
  if (m_DraggedItem == this) transform().SetPosition(Goal(Movements::ToTouch));
}

void DragNDrop2D::OnPointerUp(PointerEvent&) {
  if (!m_isDragged) return;
  EndDrag();
  if (BackToDefaultPosition) {
    Start(Movements::ToDefault);
  } else {
    DragDropSystem::WithinReach::Keep(transform());
  }
  OnPointerUpEvent(*this);
  OnPointerUpStatic(*this);
}

void DragNDrop2D::MoveToTarget() {
  EndDrag();
  Start(Movements::ToTarget);
}

void DragNDrop2D::EndDrag() {
  m_isDragged = false;
  StopMovementCoroutine();
  if (m_DraggedItem == this) m_DraggedItem = nullptr;
}

void DragNDrop2D::Start(Movements movement) {
  StopMovementCoroutine();
  m_MovementCoroutine = StartRoutine(Move(movement));
}

Routine DragNDrop2D::Move(Movements movement) {
  const auto& [curve, duration] = m_MovementAnimation;
  const Vec3 start = transform().position();
  for (float t = 0; t < 1;) {
    t = duration > 0 ? std::min(t + Time::Delta() / duration, 1.0f) : 1;
    const float share = curve ? Eased(*curve, t) : Smooth(t);
    transform().SetPosition(Lerp(start, Goal(movement), share));
    co_yield NextFrame();
  }
  if (movement == Movements::ToTouch) {
    m_DraggedItem = this;
  } else if (movement == Movements::ToTarget) {
    OnMovementToTargetComplete(*this);
  } else {
    OnEndDrag(*this);
    OnEndDragStatic(*this);
  }
}

Vec3 DragNDrop2D::Goal(Movements movement) const {
  if (movement == Movements::ToDefault) return DefaultPosition->position();
  if (movement == Movements::ToTarget) return TargetPosition->position();
  const Vec2 finger(m_Camera.Or(Camera::Main())->ScreenToWorld(Fingers::Position()));
  return WithZ(finger + Offset, transform().position().z);
}

}  // namespace Fennik
