#pragma once

namespace Fennik {

// Sizes the camera on its object, once, so that a background fills the screen. No room uses it yet.
class CameraFitSprite : public Component {
  SCENE(CameraFitSprite, Component, m_Sprite, m_FitType, FitSprite)

 public:
  enum class FitType { Full, Horizontal, Vertical };  // both ways, its width, its height

  void FitSprite() {
    Camera& camera = *Get<Camera>();
    const Vec2 half = m_Sprite->bounds().size() / 2.0f;
    const float byWidth = half.x / camera.aspect(), byHeight = half.y;
    if (m_FitType == FitType::Full) return camera.SetSize(std::min(byWidth, byHeight));
    camera.SetSize(m_FitType == FitType::Horizontal ? byWidth : byHeight);
  }

 private:
  void OnCreated() override { FitSprite(); }

  Ref<SpriteRenderer> m_Sprite;
  FitType m_FitType = FitType::Full;
};

}  // namespace Fennik
