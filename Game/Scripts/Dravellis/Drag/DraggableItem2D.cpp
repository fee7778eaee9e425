#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"

#include "Game/Scripts/DraggDropSystem/WithinReach.h"
#include "Game/Scripts/Dravellis/Utils/GeometryUtils.h"
#include "Game/Scripts/Dravellis/Utils/UpdateCaller.h"

namespace Dravellis {

void DraggableItem2D::OnCreated() {
  m_collider = Get<Collider>();
  CollectDefaults(true);
}

void DraggableItem2D::CollectDefaults(bool withParent) {
  m_originalParams = TransformParams::Of(transform());
  if (withParent) originalParent = object().parent();
}

void DraggableItem2D::OnEnabled() { Hear(Program::Focused(), {this, &DraggableItem2D::OnFocused}); }

void DraggableItem2D::OnDisabled() {
  if (!Scene::BeingLeft()) ReleaseTouch();
}

// The finger may have been lifted while the game was not looking.
void DraggableItem2D::OnFocused(bool focused) {
  if (focused) returnBackWhenReleased ? ForceReleaseWithMove() : ForceRelease();
}

// --- In the hand ---

void DraggableItem2D::OnPointerDown(PointerEvent& event) {
  if (isDragging()) return;
  BeginTouch(event.finger);
  clicked();
}

void DraggableItem2D::Pickup(int touchId) {
  if (TouchesCache::GetTouchByFingerId(touchId)) PickupAt(touchId);
}

void DraggableItem2D::PickupAt(int touchId) {
  if (m_touched) return;
  BeginTouch(touchId);
  BeginDrag();
  clicked();
  picked();
}

void DraggableItem2D::BeginTouch(int touchId) {
  m_touched = true;
  m_touchId = touchId;
  m_startScreenPosition = FingerPosition();
  UpdateCaller::update += {this, &DraggableItem2D::OnTouchedUpdate};
}

Vec2 DraggableItem2D::FingerPosition() const {
  const auto touch = TouchesCache::GetTouchByFingerId(m_touchId);
  return touch ? touch->position : Fingers::Position();
}

void DraggableItem2D::OnTouchedUpdate() {
  if (m_dragged) return OnDraggedUpdate();
  const float way = Distance(FingerPosition(), m_startScreenPosition);
  if (!m_touched || way < static_cast<float>(Fingers::DragDistance())) return;
  KillTweens();
  BeginDrag();
  picked();
}

void DraggableItem2D::BeginDrag() {
  m_dragged = true;
  m_pickedOffset = m_whenPickedParams.position.value_or(Vec3(0));
  TakePose(m_whenPickedParams);
  m_expectedWorldPosition = m_lastWorldPosition = transform().position();
  m_lastScreenPosition.reset();
}

void DraggableItem2D::OnDraggedUpdate() {
  const Vec2 finger = FingerPosition();
  if (std::exchange(m_lastScreenPosition, finger) != finger) Aim();
  const Vec3 next = Lerp(m_lastWorldPosition, m_expectedWorldPosition, 1 - 0.95f * smoothing);
  m_dragDelta = next - std::exchange(m_lastWorldPosition, next);
  transform().SetPosition(next);
  KeepWithinReach();
  dragged();
}

void DraggableItem2D::Aim() {
  m_expectedWorldPosition = GetExpectedPosition(Camera::Main()->ScreenToWorld(FingerPosition()));
}

Vec3 DraggableItem2D::GetExpectedPosition(Vec3 mouseWorldPosition) const {
  const Vec3 offset(transform().matrix() * glm::vec4(m_pickedOffset, 0));
  return WithZ(mouseWorldPosition, restPosition().z) + offset;
}

// --- Let go ---

void DraggableItem2D::OnPointerUp(PointerEvent& event) {
  if (event.finger != m_touchId) return;
  if (m_dragged && returnBackWhenReleased) {
    MoveToDefault();
  } else if (m_dragged && allowMovementAfterRelease) {
    Move(MoveTo(transform(), m_expectedWorldPosition, MoveTime()));
    m_moveTween.OnEnd({this, &DraggableItem2D::KeepWithinReach});
  }
  ReleaseTouch();
}

void DraggableItem2D::ForceRelease() {
  KillTweens();
  ReleaseTouch();
}

void DraggableItem2D::ForceReleaseWithMove() {
  if (m_dragged) Aim();  // the finger may have moved on in this very frame
  MoveToDefault();
  ReleaseTouch();
}

void DraggableItem2D::ReleaseTouch() {
  if (!m_touched) return;
  UpdateCaller::update -= {this, &DraggableItem2D::OnTouchedUpdate};
  m_touchId = -1;
  m_dragDelta = Vec2(0);
  m_pickedOffset = Vec3(0);
  m_touched = m_dragged = false;
  released();
}

// --- Its own moves ---

void DraggableItem2D::KeepWithinReach() { DragDropSystem::WithinReach::KeepWhole(transform()); }

void DraggableItem2D::MoveToDefault() {
  KillTweens();
  if (object().parent() != originalParent.get()) transform().SetParent(originalParent.get());
  Move(LocalMoveTo(transform(), restPosition(), MoveTime()));
  TakePose(m_originalParams);
}

void DraggableItem2D::Move(const Tween& move) {
  const auto arrived = [this, stops = m_stops] {
    if (stops == m_stops) OnMoveToDefaultCompleted();
  };
  m_moveTween = move.Eased(Ease::OutSine).OnEnd({this, arrived});
}

void DraggableItem2D::TakePose(const TransformParams& pose) {
  if (pose.rotation) {
    m_rotateTween = LocalTurnTo(transform(), *pose.rotation, MoveTime()).Eased(Ease::OutSine);
  }
  if (pose.scale) m_scaleTween = ScaleTo(transform(), *pose.scale, MoveTime()).Eased(Ease::OutSine);
}

void DraggableItem2D::KillTweens() {
  ++m_stops;
  for (const Tween& tween : {m_moveTween, m_rotateTween, m_scaleTween}) tween.Kill();
}

// --- DraggableBy2DLineItem ---

Vec3 DraggableBy2DLineItem::GetExpectedPosition(Vec3 mouseWorldPosition) const {
  return GeometryUtils::ClosestPointOnLine(DraggableItem2D::GetExpectedPosition(mouseWorldPosition),
                                           GetPositivePoint(), GetNegativePoint());
}

Vec3 DraggableBy2DLineItem::SamplePoint(float position) const {
  const Vec3 along = WithZ(Turned({0, position}, m_angle));
  if (!space) return along;
  if (space == &transform()) return restPosition() + along;
  return WithZ(space->ToWorld(along), restPosition().z);
}

}  // namespace Dravellis
