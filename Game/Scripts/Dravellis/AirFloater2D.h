#pragma once

namespace Dravellis {

// Drifts and sways gently about its place, as if in air or water; no two in step.
class AirFloater2D : public Component {
  SCENE(AirFloater2D, Component, m_rotationOffset, m_rotationTime, m_rotationCurve,
        m_xPositionOffset, m_yPositionOffset, m_floatingTime, m_xFloatCurve, m_yFloatCurve)

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;

 private:
  // Back and forth between the ends of a range, without end; none if it takes no time.
  Tween Swing(Vec2 range, float seconds, Ease curve, std::function<void(float)> show);
  void Randomize();

  Vec2 m_rotationOffset{-2, 2};                                 // degrees, from and to
  Vec2 m_xPositionOffset{-10, 10}, m_yPositionOffset{-15, 15};  // likewise, in the parent's units
  float m_rotationTime = 10;   // seconds from end to end; 0: it doesn't
  Vec2 m_floatingTime{8, 15};  // likewise, along x and along y
  Ease m_rotationCurve = Ease::InOutSine;
  Ease m_xFloatCurve = Ease::InOutSine, m_yFloatCurve = Ease::InOutSine;
  Vec3 m_defaultPosition{0};
  float m_defaultRotation = 0;
  std::array<Tween, 3> m_tweens;
};

}  // namespace Dravellis
