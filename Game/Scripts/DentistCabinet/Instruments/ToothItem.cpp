#include "Game/Scripts/DentistCabinet/Instruments/ToothItem.h"

#include "Game/Scripts/Dravellis/Extensions.h"

namespace Dravellis::DentistCabinet {

namespace {
constexpr int kPressedOrder = 200;  // above its own
}

void ToothItem::OnCreated() {
  ReceivableItem::OnCreated();
  m_defaultOutlineSize = m_outline->outlineSize();
  m_outline->SetEnabled(false);
  draggable().clicked +=
      {this, [this] { m_renderer->SetOrder(m_renderer->order() + kPressedOrder); }};
  draggable().picked += {this, &ToothItem::OnPicked};
  draggable().released += {this, &ToothItem::OnReleased};
}

void ToothItem::SetSprite(std::shared_ptr<Picture> sprite, bool flipX) {
  float fit = 1;
  if (m_spriteSize > 0) {
    fit = m_spriteSize / SpriteExtensions::GetMaxBoundsSize(*sprite);
    draggable().pickedParams().scale = Vec3(m_spriteSize, m_spriteSize, 1);
  }
  m_renderer->transform().SetLocalPosition(WithZ(fit * SpriteExtensions::GetPivotOffset(*sprite)));
  m_renderer->SetPicture(std::move(sprite));
  m_renderer->SetFlipX(flipX);
  m_outline->SetEnabled(false);
  m_outline->Refresh();
  transform().SetLocalScale({fit, fit, 1});
  draggable().CollectDefaults(true);
}

void ToothItem::OnPicked() {
  m_outline->SetEnabled(true);
  ChangeOutline(m_defaultOutlineSize);
}

void ToothItem::OnReleased() {
  m_renderer->SetOrder(m_renderer->order() - kPressedOrder);
  ChangeOutline(0).OnDone({this, [this] { m_outline->SetEnabled(false); }});
}

Tween ToothItem::ChangeOutline(float size) {
  const float way = std::abs(size - m_outline->outlineSize());
  m_outlineTween.Kill();
  return m_outlineTween = Change(
             *this, [this] { return m_outline->outlineSize(); },
             [this](float now) { m_outline->SetOutlineSize(now); }, size,
             way > 0 ? m_outlineAnimationTime * way / m_defaultOutlineSize : 0);
}

}  // namespace Dravellis::DentistCabinet
