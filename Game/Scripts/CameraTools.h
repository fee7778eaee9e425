#pragma once

#include "engine/interface/Canvas.h"

namespace Tavimor {

// Moves the main camera to a detail and back to where the scene had it.
class CameraModificator : public Component {
  SCENE(CameraModificator, Component)

 public:
  Tween Move(Vec3 target, float duration, Ease ease = kDefaultEase);
  Tween Zoom(float targetSize, float duration, Ease ease = kDefaultEase);
  Tween MoveToStart(float duration, Ease ease = kDefaultEase);
  Tween ZoomToStart(float duration, Ease ease = kDefaultEase);
  // Both at once and at an even pace; the answer is the zoom.
  Tween Glide(Vec3 target, float targetSize, float duration);
  Tween GlideToStart(float duration) { return Glide(startPos, _orthographicSize, duration); }

  const Ref<Camera>& cameraMain() const { return _cameraMain; }
  float ortographicSize() const { return _orthographicSize; }  // when it was switched on
  Vec3 startPos{0};                                            // likewise

 protected:
  void OnEnabled() override;

 private:
  Ref<Camera> _cameraMain;
  float _orthographicSize = 5;
};

// The way from view to view: what the main camera shows now stays, and a growing circle opens what
// comes in its place. Call it just before the camera jumps, or before the view is exchanged.
void OpenNextView();

// Keeps the main camera over the painted part of a wide scene.
class CameraBorderChecker : public Component {
  SCENE(CameraBorderChecker, Component, _leftBorder, _rightBorder, _leftBorderCamera,
        _rightBorderCamera, CalculateBorders)

 public:
  void CalculateBorders();
  // Puts a camera that has left the scene back to the edge, at the target's height.
  void CheckBorders(Vec3 target);
  Vec3 maxLeftPosition() const { return _maxLeftPosition; }
  Vec3 maxRightPosition() const { return _maxRightPosition; }

 protected:
  void OnStarted() override;

 private:
  Ref<Transform> _leftBorder, _rightBorder;                // the ends of the scene
  Maybe<Transform> _leftBorderCamera, _rightBorderCamera;  // put to the screen's edges
  Ref<Camera> _cameraMain;
  Vec3 _maxLeftPosition{0}, _maxRightPosition{0};
};

// A zoom's strength for another camera size than the one it was made for.
class ChangeStrengthZoomCamera {
 public:
  explicit ChangeStrengthZoomCamera(float defaultSize) : _defaultOrthographicSize(defaultSize) {}
  float ConverStrength(float newOrthographicSize, float sizeZoom) const {
    return newOrthographicSize * sizeZoom / _defaultOrthographicSize;
  }

 private:
  float _defaultOrthographicSize;
};

// Binds an interface to the main camera.
class SetterCameraInCanvas : public Component {
  SCENE(SetterCameraInCanvas, Component, _canvas, _sortingLayer, _sortingOrder)

 protected:
  void OnEnabled() override;

 private:
  Ref<Canvas> _canvas;
  std::string _sortingLayer = "UI";
  int _sortingOrder = 32000;
};

}  // namespace Tavimor
