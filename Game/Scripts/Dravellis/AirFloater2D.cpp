#include "Game/Scripts/Dravellis/AirFloater2D.h"

#include "core/Runtime/Services/NextFrameCall.h"

namespace Dravellis {

void AirFloater2D::OnStarted() {
  m_defaultPosition = transform().localPosition();
  m_defaultRotation = transform().localAngles().z;
  m_tweens = {
      Swing(m_xPositionOffset, m_floatingTime.x, m_xFloatCurve,
            [this](float offset) {
              const Vec3 place = transform().localPosition();
              transform().SetLocalPosition({m_defaultPosition.x + offset, place.y, place.z});
            }),
      Swing(m_yPositionOffset, m_floatingTime.y, m_yFloatCurve,
            [this](float offset) {
              const Vec3 place = transform().localPosition();
              transform().SetLocalPosition({place.x, m_defaultPosition.y + offset, place.z});
            }),
      Swing(m_rotationOffset, m_rotationTime, m_rotationCurve, [this](float degrees) {
        const Vec3 angles = transform().localAngles();
        transform().SetLocalAngles({angles.x, angles.y, m_defaultRotation + degrees});
      })};
  JXT::NextFrameCall::Add({this, &AirFloater2D::Randomize});
}

Tween AirFloater2D::Swing(Vec2 range, float seconds, Ease curve, std::function<void(float)> show) {
  if (seconds <= 0) return {};
  return Change(
             *this, [from = range.x] { return from; }, std::move(show), range.y, seconds)
      .Eased(curve)
      .Loops(kEndless, Loop::BackAndForth);
}

void AirFloater2D::Randomize() {
  for (const Tween& tween : m_tweens) tween.GoTo(Random::Value() * tween.duration());
}

void AirFloater2D::OnEnabled() {
  for (const Tween& tween : m_tweens) tween.Resume();
}

void AirFloater2D::OnDisabled() {
  for (const Tween& tween : m_tweens) tween.Pause();
}

}  // namespace Dravellis
