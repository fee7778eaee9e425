#include "Game/Scripts/Effects/SVGColor.h"

namespace Tavimor {

void SVGColor::OnEnabled() {
  spriteRenderer = Get<SpriteRenderer>();
  SetColor(color);
}

void SVGColor::SetColor(Colour value) {
  if (!spriteRenderer) return;
  color = value;
  spriteRenderer->SetTint(value);
}

Tween SVGColor::DoColor(Colour target, float duration) {
  return spriteRenderer ? TintTo(*spriteRenderer, target, duration) : Tween();
}

void UISVGColor::OnEnabled() {
  svgImage = Get<Image>();
  SetColor(color);
}

void UISVGColor::SetColor(Colour value) {
  if (svgImage) svgImage->SetColour(value);
}

}  // namespace Tavimor
