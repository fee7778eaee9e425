#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"

#include "Game/Scripts/Attention.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"

namespace Tavimor::HospitalHall {

void CameraContoller::OnCreated() {
  s_instance = this;
  _cameraMain = GetInParents<Camera>();
}

float CameraContoller::Inside(float x) const {
  const float half = view().size().x / 2;
  return std::max(leftBorder() + half, std::min(x, rightBorder() - half));
}

void CameraContoller::SetX(float to) {
  to = Inside(to);
  if (to != x()) PutAtX(_cameraMain->transform(), to);
}

void CameraContoller::OnFrame() {
  constexpr float kForgets = 0.1f;  // seconds
  _drawn = Lerp(_drawn, 0.0f, Time::Delta() / kForgets);
  if (Fingers::Phase() != FingerPhase::Ended) _targetPosition = x();  // a finger holds it
  if (isInteractive) SetX(Lerp(x(), _targetPosition, _speed * Time::Delta()));
}

void CameraContoller::OnBeginDrag(PointerEvent&) {
  if (!isInteractive || CharacterBottomPanel::isShow()) return;
  _isDrag = true;
}

void CameraContoller::OnDrag(PointerEvent& event) {
  if (!_isDrag || !isInteractive) return;
  TouchAnswers::Use();
  const float before = _cameraMain->ScreenToWorld(event.position - event.movement).x;
  const float from = x();
  SetX(from - (event.world().x - before));
  _drawn += x() - from;
}

void CameraContoller::OnEndDrag(PointerEvent&) {
  if (!std::exchange(_isDrag, false) || !isInteractive) return;
  _targetPosition = x() + 2 * _drawn;
  _speed = 20;
  _speedTween.Kill();
  _speedTween =
      Change(*this, [this] { return _speed; }, [this](float speed) { _speed = speed; }, 0.0f, 1);
}

void CameraContoller::SetCameraPosition(Vec3 point) {
  _speedTween.Complete();
  SetX(point.x);
}

Tween CameraContoller::Glide(float x) {
  _speedTween.Complete();
  SetInteractiveFalse();
  return MoveXTo(_cameraMain->transform(), Inside(x), 0.5f)
      .OnDone({this, &CameraContoller::SetInteractiveTrue});
}

void CameraContoller::MoveToLift() {
  const float there = _liftPoint->position().x;
  if (CharacterBottomPanel::isShow() || std::abs(there - x()) <= 2) return;
  OnStartMoveToLift();
  Glide(there).OnDone([] { OnCompleteMoveToLift(); });
}

void CameraContoller::BringBackTo(Vec3 point) {
  constexpr float kLeftAlone = 20;  // seconds
  const bool isSeen = std::abs(point.x - x()) < view().size().x / 2;
  if (Attention::Untouched() < kLeftAlone) {
    _isBroughtBack = false;
  } else if (isInteractive && !isSeen && !std::exchange(_isBroughtBack, true)) {
    MoveTo(point);
  }
}

float CameraContoller::MoveCamera(bool isRight) {
  constexpr float kSpeed = 10;  // units a second
  if (CharacterBottomPanel::isShow()) return 0;
  const float before = x();
  SetCameraPosition({before + (isRight ? kSpeed : -kSpeed) * Time::Delta(), 0, 0});
  return x() - before;
}

void OpeningView::OnStarted() {
  constexpr float kMargin = 0.1f;
  CameraContoller& camera = *CameraContoller::s_instance;
  const float width = camera.view().size().x;
  const Box board = _board->bounds();
  float left = board.min.x - kMargin;
  if (_mustShow && _mustShow->position().x > left + width) left = board.max.x;
  camera.SetCameraPosition({left + width / 2, 0, 0});
}

void CameraColliderFitter::OnFrame() {
  const Vec2 size = CameraContoller::s_instance->view().size();
  if (Distance(size, _boxCollider2D->size()) > 0.01f) _boxCollider2D->SetSize(size);
}

void ScrollsHall::OnBeginDrag(PointerEvent& event) {
  if (event.draggedBy == &object()) CameraContoller::s_instance->OnBeginDrag(event);
}

void BorderChecker::OnFrame() {
  constexpr float kNearEdge = 2, kAtEdge = 0.5f;
  const float waited = std::exchange(_waited, 0.0f);
  if (!isInteractive || !_objectInput || !_objectInput->isDrag()) return;
  if (CharacterBottomPanel::isShow()) return;
  CameraContoller& camera = *CameraContoller::s_instance;
  const float x = transform().position().x;
  const bool isRight = x > camera.view().center().x;
  const float edge = isRight ? camera.view().max.x : camera.view().min.x;
  const float end = isRight ? camera.rightBorder() : camera.leftBorder();
  if (std::abs(edge - x) > kNearEdge) return;
  const bool waits = std::abs(edge - x) > kAtEdge && waited < _objectInput->waitsHere();
  _waited = waited + (waits ? Time::Delta() : 0);
  if (waits) return;
  if (std::abs(end - edge) > 1) return PutAtX(transform(), x + camera.MoveCamera(isRight));
  if (!_dropsAtTheEnd) return;
  PutAtX(transform(), isRight ? end - 3 : end + 3);
  _objectInput->OnTouchSceneBorder();
}

void BorderReturner::OnFrame() {
  const float x = transform().position().x;
  const float inside =
      std::max(_leftBorder->position().x + 1, std::min(x, _rightBorder->position().x - 1));
  if (inside != x) PutAtX(transform(), inside);
}

}  // namespace Tavimor::HospitalHall
