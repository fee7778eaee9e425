#pragma once

#include "Game/Scripts/AmbulanceRoad/Lanes.h"

namespace Game::AmbulanceRoad::CarControl::ShadowControl {

// Lays the ambulance's shadow on what lies below it, the smaller and fainter the higher it flies.
class ShadowProjector2D : public Component {
  SCENE(ShadowProjector2D, Component, _renderer, offset, shadowColor, maxProjection, TargetLayer)

 public:
  LayerMask TargetLayer;

 private:
  struct Surface {
    float y;
    float tilt;  // degrees
  };

  void OnStarted() override;
  void OnLateFrame() override;
  void LookDown();

  Ref<SpriteRenderer> _renderer;
  Vec3 offset{0};
  Colour shadowColor{0, 0, 0, 1};
  float maxProjection = 10;  // the height at which it is gone
  Vec3 _startScale{1};
  float _inicialAlphaColor = 1;
  std::optional<Surface> _surface;  // the last one found
};

// Lets the scene set the shadow right; it lies beside the ambulance's other parts.
// No room uses it yet.
class ShadowController : public Component {
  SCENE(ShadowController, Component, shadowObject, Show, AlignPosition, AlignRotation)

 public:
  void Show(bool show) { shadowObject->object().SetActive(show); }
  void AlignPosition();  // not below the lane
  void AlignRotation() { shadowObject->SetLocalAngles(Vec3(0)); }

 private:
  Ref<Transform> shadowObject;
};

}  // namespace Game::AmbulanceRoad::CarControl::ShadowControl
