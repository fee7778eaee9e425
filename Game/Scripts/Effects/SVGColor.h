#pragma once

#include "engine/interface/Canvas.h"

namespace Tavimor {

// Tints the sprite beside it.
class SVGColor : public Component {
  SCENE(SVGColor, Component, color, SetColor)

 public:
  void SetColor(Colour value);                   // nothing before it was switched on once
  Tween DoColor(Colour target, float duration);  // none without a sprite

  Colour color;

 protected:
  void OnEnabled() override;

 private:
  Ref<SpriteRenderer> spriteRenderer;
};

// Colours the interface image beside it. No room uses it yet.
class UISVGColor : public Component {
  SCENE(UISVGColor, Component, color, SetColor)

 public:
  void SetColor(Colour value);

  Colour color;

 protected:
  void OnEnabled() override;

 private:
  Ref<Image> svgImage;
};

}  // namespace Tavimor
