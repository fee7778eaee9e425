#include "Game/Scripts/AmbulanceRoad/Shadow.h"

#include "Game/Scripts/AmbulanceRoad/Car.h"

namespace Game::AmbulanceRoad::CarControl::ShadowControl {

void ShadowProjector2D::OnStarted() {
  _inicialAlphaColor = _renderer->colour().a;
  _startScale = _renderer->transform().localScale();
}

void ShadowProjector2D::LookDown() {
  constexpr float kAboveTheRamp = 1;  // whose surface is higher ahead than below the wheels
  const Vec2 wheels = Vec2(transform().position()) + Vec2(0, offset.y);
  std::optional<int> highest;
  for (const auto& hit : Physics::BoxAlongLine({1, 0.1f}, wheels + Vec2(0, kAboveTheRamp),
                                               wheels - Vec2(0, maxProjection), TargetLayer)) {
    const auto surface = hit.collider->Get<IRaycastable>();
    if (!surface || hit.collider->trigger() || surface->RaycastIndex() < highest) continue;
    highest = surface->RaycastIndex();
    float slope = std::abs(std::atan2(hit.normal.x, hit.normal.y) * 180 / kPi);
    if (const auto body = hit.collider->GetInParents<Body>()) slope += body->transform().angles().z;
    _surface = {hit.point.y, hit.normal.x >= 0 ? -slope : slope};
  }
}

void ShadowProjector2D::OnLateFrame() {
  LookDown();
  float nearness = 0;
  if (_surface) {
    const Vec3 car = transform().position();
    nearness = std::clamp(1 - (car.y - _surface->y) / maxProjection, 0.0f, 1.0f);
    Transform& shadow = _renderer->transform();
    shadow.object().SetActive(true);
    shadow.SetPosition(Vec3(car.x, _surface->y, car.z) + offset);
    shadow.SetAngles({0, 0, _surface->tilt});
    shadow.SetLocalScale(nearness * _startScale);
  }
  _renderer->SetColour(shadowColor.WithAlpha(_inicialAlphaColor * nearness));
}

void ShadowController::AlignPosition() {
  const float lane = Get<CarMovementController>()->GetTargetLine().position().y;
  if (shadowObject->position().y >= lane) return;
  shadowObject->SetPosition(Vec3(transform().position().x, lane, 0));
}

}  // namespace Game::AmbulanceRoad::CarControl::ShadowControl
