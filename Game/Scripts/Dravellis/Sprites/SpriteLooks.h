#pragma once

#include "Game/Scripts/Dravellis/Parameters.h"
#include "engine/drawing/Effects.h"
#include "engine/interface/Controls.h"

// Small changes to how the sprite on the same object is drawn.

namespace Dravellis {

// A rim around it, while this is switched on.
class SpriteOutline : public Outline {
  SCENE(SpriteOutline, SpriteEffect, m_color, m_outlineSize, Refresh)

 public:
  Colour color() const { return m_color; }
  void SetColor(Colour color);  // a sprite without a picture takes no new values
  float outlineSize() const { return m_outlineSize; }
  void SetOutlineSize(float size);  // picture units, 0 to 16
  void Refresh();

 private:
  void OnCreated() override { Refresh(); }

  Colour m_color;
  float m_outlineSize = 1;
};

// It is soft, while this is switched on. No room uses it yet.
class SpriteBlur : public Blur {
  SCENE(SpriteBlur, SpriteEffect, m_blurRadius, m_blurIterations, Refresh)

 public:
  float blurRadius() const { return m_blurRadius; }
  void SetBlurRadius(float radius);  // picture units, 0 to 16
  int blurIterations() const { return m_blurIterations; }
  void SetBlurIterations(int count);  // 0 to 16; 0 is sharp, all others are equally soft
  void Refresh() { SetRadius(m_blurIterations > 0 ? m_blurRadius : 0); }

 private:
  void OnCreated() override { Refresh(); }

  float m_blurRadius = 5;
  int m_blurIterations = 4;
};

// Moves it between its own place in the drawing order and another one.
class SpriteOrderToggle : public Component {
  SCENE(SpriteOrderToggle, Component, m_toggleData, Toggle, Active, Inactive, Collect)

 public:
  bool state() const { return m_state; }  // it is in the other place
  void SetState(bool state);
  void Toggle() { Show(!m_state); }
  void Active() { Show(true); }
  void Inactive() { Show(false); }
  void Collect();  // its present place becomes its own

 private:
  void OnCreated() override { Collect(); }
  void Show(bool state);

  SortingOrderParams m_toggleData, m_defaultData;
  bool m_state = false;
};

// A note for whoever lays a scene out: the size that a child's picture was fitted to. It does
// nothing in the game. No room uses it yet.
class PivotNegation : public Component {
  SCENE(PivotNegation, Component, m_renderer, m_spriteSize)

  Ref<SpriteRenderer> m_renderer;
  float m_spriteSize = 1.5f;
};

}  // namespace Dravellis
