#pragma once

#include "engine/drawing/Picture.h"
#include "engine/scene/SceneObject.h"

namespace engine {

// What is seen of an object, in the world or on a canvas: the base of sprites, images and texts.
class Visual : public Component {
  SCENE(Visual, Component, _colour)

 public:
  Colour colour() const { return _colour; }
  void SetColour(Colour colour) { _colour = colour; }
  virtual const std::shared_ptr<Picture>& picture() const { return kNone; }  // a text has none
  virtual void SetPicture(std::shared_ptr<Picture>) {}

 protected:
  Colour _colour;

 private:
  static inline const std::shared_ptr<Picture> kNone;
};

}  // namespace engine
