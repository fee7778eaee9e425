#pragma once

#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"
#include "Game/Scripts/Dravellis/Patient/PatientTooth.h"
#include "Game/Scripts/Dravellis/Sprites/SpriteLooks.h"

namespace Dravellis::DentistCabinet {

// A new tooth, or the end of a broken one, that the child drags into its place. It has a rim while
// it is carried.
class ToothItem : public ReceivableItem {
  SCENE(ToothItem, ReceivableItem, m_renderer, m_outline, m_outlineAnimationTime, m_spriteSize)

 public:
  Ref<PatientTooth> bindedTooth;

  void SetSprite(std::shared_ptr<Picture> sprite, bool flipX);  // and it rests where it is
  DraggableItem2D& draggable() const { return *Get<DraggableItem2D>(); }
  SpriteRenderer& renderer() const { return *m_renderer; }

 private:
  void OnCreated() override;
  void OnPicked();
  void OnReleased();
  Tween ChangeOutline(float size);

  Ref<SpriteRenderer> m_renderer;  // a child
  Ref<SpriteOutline> m_outline;
  float m_outlineAnimationTime = 0.5f;  // seconds from no rim to the whole one
  float m_spriteSize = 0;               // world units that it is fitted into; 0: its own size
  float m_defaultOutlineSize = 0;
  Tween m_outlineTween;
};

}  // namespace Dravellis::DentistCabinet
