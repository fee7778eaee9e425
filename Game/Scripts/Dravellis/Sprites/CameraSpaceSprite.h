#pragma once

#include "Game/Scripts/Dravellis/Camera/CameraObserver.h"

namespace Dravellis {

// Stretches its sprite between two anchors of the camera's view, as an interface would a panel.
// Offsets are insets from the anchors, in pixels of which `pixelCount` cross the view.
class CameraSpaceSprite : public Component {
  SCENE(CameraSpaceSprite, Component, m_camera, m_autoRefresh, m_lookAtCamera, m_minOffset,
        m_maxOffset, m_minAnchor, m_maxAnchor, m_isHeight, m_pixelCount, m_PPUScale, m_zOffset,
        m_sizeOffset, m_sizeOffsetPivot, m_renderer, Refresh)

 public:
  void Refresh();
  void TryRefresh();  // if it refreshes by itself, as it does after each of the setters

  Ref<SpriteRenderer> renderer() const { return m_renderer.Or(Get<SpriteRenderer>()); }
  Vec2 minOffset() const { return m_minOffset; }
  void SetMinOffset(Vec2 offset) { Set(m_minOffset, offset); }
  Vec2 maxOffset() const { return m_maxOffset; }
  void SetMaxOffset(Vec2 offset) { Set(m_maxOffset, offset); }
  Vec2 minAnchor() const { return m_minAnchor; }
  void SetMinAnchor(Vec2 anchor) { Set(m_minAnchor, anchor); }
  Vec2 maxAnchor() const { return m_maxAnchor; }
  void SetMaxAnchor(Vec2 anchor) { Set(m_maxAnchor, anchor); }
  float pixelCount() const { return m_pixelCount; }
  void SetPixelCount(float count) { Set(m_pixelCount, std::max(count, 1.0f)); }
  float pixelsPerUnitScale() const { return m_PPUScale; }
  void SetPixelsPerUnitScale(float scale) { Set(m_PPUScale, std::max(scale, 0.001f)); }
  // How far it is moved from between its anchors; its size stays.
  Vec2 anchoredPosition() const { return (m_minOffset - m_maxOffset) / 2.0f; }
  void SetAnchoredPosition(Vec2 position);

 private:
  void OnEnabled() override;
  void OnStarted() override { Refresh(); }
  void OnDisabled() override;
  void Stretch(SpriteRenderer& sprite, Vec2 size) const;
  Ref<Camera> camera() const { return m_camera.Or(Camera::Main()); }
  template <class T>
  void Set(T& field, T value) {
    if (std::exchange(field, value) != value) TryRefresh();
  }

  Maybe<Camera> m_camera;     // none: the main one
  bool m_autoRefresh = true;  // it follows the camera and its own values
  bool m_lookAtCamera = true;
  Vec2 m_minOffset{0}, m_maxOffset{0}, m_minAnchor{0}, m_maxAnchor{1};
  bool m_isHeight = true;  // the pixels are counted along the height, else along the width
  float m_pixelCount = 600;
  float m_PPUScale = 1;              // the edges or tiles of the picture are so many times finer
  float m_zOffset = 10;              // from the camera
  Vec2 m_sizeOffset{0};              // in world units: it is that much larger,
  Vec2 m_sizeOffsetPivot{0.5f};      // and this point of it stays in place
  Maybe<SpriteRenderer> m_renderer;  // its own if the scene names none
  Ref<CameraObserver> m_observer;
};

}  // namespace Dravellis
