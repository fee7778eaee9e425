#pragma once

#include "engine/drawing/Effects.h"

namespace engine {

// Shows of a sprite only its shape, in the sprite's colour.
class Shape : public SpriteEffect {
  SCENE(Shape, SpriteEffect)

 private:
  std::shared_ptr<Picture> Changed(std::shared_ptr<Picture> picture, float& margin) override;
};

}  // namespace engine
