#include "Game/Scripts/CameraTools.h"

namespace Tavimor {

namespace {
constexpr float kCameraZ = -10;
}

void CameraModificator::OnEnabled() {
  _cameraMain = Camera::Main();
  startPos = _cameraMain->transform().position();
  _orthographicSize = _cameraMain->size();
}

Tween CameraModificator::Move(Vec3 target, float duration, Ease ease) {
  return _cameraMain ? MoveTo(_cameraMain->transform(), target, duration).Eased(ease) : Tween();
}

Tween CameraModificator::Zoom(float targetSize, float duration, Ease ease) {
  return _cameraMain ? ZoomTo(*_cameraMain, targetSize, duration).Eased(ease) : Tween();
}

Tween CameraModificator::MoveToStart(float duration, Ease ease) {
  return Move(startPos, duration, ease);
}

Tween CameraModificator::ZoomToStart(float duration, Ease ease) {
  return Zoom(_orthographicSize, duration, ease);
}

Tween CameraModificator::Glide(Vec3 target, float targetSize, float duration) {
  Move(target, duration, Ease::Linear);
  return Zoom(targetSize, duration, Ease::Linear);
}

void CameraBorderChecker::OnStarted() {
  _cameraMain = Camera::Main();
  CalculateBorders();
}

void CameraBorderChecker::CalculateBorders() {
  const Box view = _cameraMain->view();
  const float halfWidth = view.size().x / 2;
  // On the left there is room for what stands at the edge, as long as the screen is no wider.
  const float left = std::max(2 * _cameraMain->size(), halfWidth);
  _maxLeftPosition = {_leftBorder->position().x + left, 0, kCameraZ};
  _maxRightPosition = {_rightBorder->position().x - halfWidth, 0, kCameraZ};
  if (_leftBorderCamera) _leftBorderCamera->SetPosition(Vec3(view.min.x, 0, 0));
  if (_rightBorderCamera) _rightBorderCamera->SetPosition(Vec3(view.max.x, 0, 0));
}

void CameraBorderChecker::CheckBorders(Vec3 target) {
  CalculateBorders();
  Transform& camera = _cameraMain->transform();
  if (camera.position().x > _maxRightPosition.x) {
    camera.SetPosition(Vec3(_maxRightPosition.x, target.y, kCameraZ));
  } else if (camera.position().x < _maxLeftPosition.x) {
    camera.SetPosition(Vec3(_maxLeftPosition.x, target.y, kCameraZ));
  }
}

void SetterCameraInCanvas::OnEnabled() {
  _canvas->SetMode(CanvasMode::OnCamera);
  _canvas->SetCamera(Camera::Main());
  _canvas->SetSorting(_sortingLayer);
  _canvas->SetOrder(_sortingOrder);
}

}  // namespace Tavimor
