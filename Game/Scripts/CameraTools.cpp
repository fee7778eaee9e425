#include "Game/Scripts/CameraTools.h"

#include <numbers>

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

// --- OpenNextView ---

namespace {

// Lies below the interface, so the pause button stays where it is.
class ViewOpening : public Component, public Overlay {
  SCENE(ViewOpening, Component)

 public:
  void Cover(std::shared_ptr<Picture> before) { _before = std::move(before); }

 private:
  static constexpr float kSeconds = 0.6f;
  static constexpr float kRim = 0.02f;  // of the screen's height

  void OnEnabled() override { AddOverlay(*this); }
  void OnDisabled() override { RemoveOverlay(*this); }
  void OnFrame() override {
    _time += Time::Delta();
    if (_time >= kSeconds) Destroy(object());
  }
  int OverlayOrder() const override { return std::numeric_limits<int>::min(); }

  void DrawOverlay(Painter& painter) override {
    const Vec2 size = Screen::Size(), middle = size / 2.0f;
    const float share = std::min(_time / kSeconds, 1.0f);
    const float radius = Smooth(share) * glm::length(middle);
    DrawAround(painter, size, middle, radius);
    if (radius > 0) DrawRim(painter, middle, radius, kRim * size.y);
  }

  // The old view, in strips that end at the circle.
  void DrawAround(Painter& painter, Vec2 size, Vec2 middle, float radius) const {
    const auto draw = [&](float left, float bottom, float right, float top) {
      const Box part{Vec2(left, bottom) / size, Vec2(right, top) / size};
      const Corners corners = CornersOf(Mat4(1), {{left, bottom}, {right, top}});
      if (left < right) painter.Draw(*_before, corners, part, {});
    };
    const float low = std::max(std::floor(middle.y - radius), 0.0f);
    const float high = std::min(std::ceil(middle.y + radius), size.y);
    if (low > 0) draw(0, 0, size.x, low);
    if (high < size.y) draw(0, high, size.x, size.y);
    const float step = std::ceil(size.y / 120);
    for (float bottom = low; bottom < high; bottom += step) {
      const float top = std::min(bottom + step, high), away = (bottom + top) / 2 - middle.y;
      const float half = std::sqrt(std::max(radius * radius - away * away, 0.0f));
      draw(0, bottom, std::round(std::max(middle.x - half, 0.0f)), top);
      draw(std::round(std::min(middle.x + half, size.x)), bottom, size.x, top);
    }
  }

  // Over the ends of the strips.
  static void DrawRim(Painter& painter, Vec2 middle, float radius, float width) {
    constexpr int kPieces = 72;
    const auto at = [&](int piece, float away) {
      const float angle = 2 * std::numbers::pi_v<float> * static_cast<float>(piece) / kPieces;
      return middle + Vec2(std::cos(angle), std::sin(angle)) * away;
    };
    const float inner = std::max(radius - width / 2, 0.0f), outer = radius + width / 2;
    for (int i = 0; i < kPieces; ++i) {
      painter.Fill({at(i, inner), at(i, outer), at(i + 1, outer), at(i + 1, inner)}, {});
    }
  }

  std::shared_ptr<Picture> _before;
  float _time = 0;
};

}  // namespace

void OpenNextView() {
  const auto camera = Camera::Main();
  if (!camera) return;
  const auto before = camera->DrawInto(Screen::Size().x, Screen::Size().y);
  camera->DrawToScreen();
  SceneObject::Make("NextView").Add<ViewOpening>().Cover(before);
}

// --- CameraBorderChecker ---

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
