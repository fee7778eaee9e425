/*
 * Fits a sprite to fractions of the camera's view. Refresh works out the area, has Stretch size
 * the sprite, then sets position and angles. While enabled with m_autoRefresh it hears
 * viewChanged, so camera changes and setters end in the same Refresh.
 */
#include "Game/Scripts/Dravellis/Sprites/CameraSpaceSprite.h"

#include "Game/Scripts/Dravellis/Camera/CameraSpace.h"

namespace Dravellis {

void CameraSpaceSprite::OnEnabled() {
  if (!m_autoRefresh || !(m_observer = CameraObserver::Get(camera()))) return;
  m_observer->UpdateSettings({.watchRotation = true});
  Hear(m_observer->viewChanged, {this, &CameraSpaceSprite::Refresh});
  Refresh();
}

void CameraSpaceSprite::OnDisabled() {
  if (m_observer) CameraObserver::Release(camera());
}

void CameraSpaceSprite::SetAnchoredPosition(Vec2 position) {
  const Vec2 way = position - anchoredPosition();
  if (Length(way) < 1e-5f) return;
  // Opposite changes keep the sum of the insets, and so the size: insets 10 and 30, moved from -10
  // to 0, become 20 and 20.
  m_minOffset += way;
  m_maxOffset -= way;
  TryRefresh();
}

void CameraSpaceSprite::TryRefresh() {
  if (m_autoRefresh) Refresh();
}

void CameraSpaceSprite::Refresh() {
  const auto eye = camera();
  if (!eye) return;
  const float pixel = 1 / (m_pixelCount * (m_isHeight ? 1 : eye->aspect()));
  const Box area{m_minAnchor + m_minOffset * pixel, m_maxAnchor - m_maxOffset * pixel};
  Stretch(*renderer(), area.size() * eye->view().size() + m_sizeOffset);

  // With pivot 0, growth of 2 shifts the centre by 1, so the low edge stays.
  const Vec3 shift = WithZ(m_sizeOffset * (0.5f - m_sizeOffsetPivot));
  transform().SetPosition(CameraSpacePosition::GetPosition(eye, area.center(), m_zOffset, shift));
  if (m_lookAtCamera) transform().SetAngles(CameraSpacePosition::GetRotation(eye));
}

void CameraSpaceSprite::Stretch(SpriteRenderer& sprite, Vec2 size) const {
  if (sprite.tiling() != Tiling::None) {
    sprite.transform().SetLocalScale(1 / m_PPUScale);
    sprite.SetSize(size * m_PPUScale);
  } else if (sprite.picture()) {
    const Vec2 own = sprite.picture()->size() / kPictureUnits;
    sprite.transform().SetLocalScale(WithZ(size / own));
  }
}

}  // namespace Dravellis
