#pragma once

#include "engine/drawing/Effects.h"

namespace engine {

// Shows of a sprite only what lies over another one's picture: what is painted on a thing ends at
// the thing's edge, however it slides on it.
class PaintedOn : public SpriteEffect {
  SCENE(PaintedOn, SpriteEffect, _thing)

 private:
  std::shared_ptr<Picture> Changed(std::shared_ptr<Picture> picture, float& margin) override;

  Ref<SpriteRenderer> _thing;
};

}  // namespace engine
