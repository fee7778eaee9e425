/*
 * Holds the values of the sprite effects and passes them on, and swaps a sprite's drawing order.
 * Outline and blur setters go through SetIfShown, which stores a value and then calls Refresh. The
 * order toggle writes one of two stored orders to the renderer.
 */
#include "Game/Scripts/Dravellis/Sprites/SpriteLooks.h"

namespace Dravellis {

namespace {

constexpr float kStrongest = 16;

template <class Effect, class T>
void SetIfShown(Effect& effect, T& field, T value) {
  const auto sprite = effect.template Get<SpriteRenderer>();
  if (!sprite || !sprite->picture()) return;
  field = value;
  effect.Refresh();
}

}  // namespace

void SpriteOutline::SetColor(Colour color) { SetIfShown(*this, m_color, color); }

void SpriteOutline::SetOutlineSize(float size) {
  SetIfShown(*this, m_outlineSize, std::clamp(size, 0.0f, kStrongest));
}

void SpriteOutline::Refresh() {
  SetColour(m_color);
  SetWidth(m_outlineSize);
}

void SpriteBlur::SetBlurRadius(float radius) {
  SetIfShown(*this, m_blurRadius, std::clamp(radius, 0.0f, kStrongest));
}

void SpriteBlur::SetBlurIterations(int count) {
  SetIfShown(*this, m_blurIterations, std::clamp<int>(count, 0, kStrongest));
}

// Call it while the sprite has its own order; after Show(true) it would store the toggled order as
// the default.
void SpriteOrderToggle::Collect() {
  m_defaultData = SortingOrderParams::Of(*Get<SpriteRenderer>());
}

void SpriteOrderToggle::SetState(bool state) {
  if (state != m_state) Show(state);
}

void SpriteOrderToggle::Show(bool state) {
  m_state = state;
  (state ? m_toggleData : m_defaultData).Fill(*Get<SpriteRenderer>());
}

}  // namespace Dravellis
