#pragma once

#include "Game/Scripts/DrawAndErase/CameraMask.h"

namespace DrawAndErase {

// Lets the child paint pictures in, or rub them away, and tells when enough of each is done.
//
//   "ControllerMask": { "sprites": ["Picture"], "percentToRdy": 0.7, "OnComplete": "Room.Praise" }
//
// In the world the brush is `m_BrushSize` × its picture's size / `renderTexture` units across: 1.5
// if nothing is said.
class ControllerMask : public Component {
  SCENE(ControllerMask, Component, OnComplete, spriteTarget, percentToRdy, m_BrushSize,
        eraseMaterial, renderTexture, sprites, EnableAction, ContinueAction, DisableAction,
        SetEraseMaterial)

 public:
  // When the last mask is complete, once for each `EnableAction`; the last picture then takes
  // another second to finish itself.
  Event<> OnComplete;

  void SetSprite(SceneObject& picture) { sprites.push_back(picture); }  // one more
  const std::vector<Ref<SceneObject>>& GetSprites() const { return sprites; }
  void EnableAction();  // begins all pictures anew
  void ContinueAction() { SetMasksActive(true); }
  void DisableAction() { SetMasksActive(false); }
  void SetEraseMaterial(Brush brush);  // and goes on painting with it
  bool isEnabled() const { return _isEnabled; }
  // One for each picture, from `EnableAction` on.
  const std::vector<Ref<CameraMask>>& cameraMasks() const { return _cameraMasks; }

 protected:
  virtual SceneObject& TakesFinger(size_t picture) const { return *sprites[picture]; }

 private:
  void SetMasksActive(bool active);
  void MaskIsComplete(CameraMask& mask);

  SpriteTarget spriteTarget = SpriteTarget::Draw;
  float percentToRdy = 0.8f;  // of a picture's whole rectangle
  float m_BrushSize = 6;
  Brush eraseMaterial = Picture::Load("Brushes/DefaultCircleBrush");
  Vec2 renderTexture{512};  // the texels of each mask
  std::vector<Ref<SceneObject>> sprites;
  std::vector<Ref<CameraMask>> _cameraMasks;
  bool _isEnabled = false;
};

// The finger moves over one sprite, and another one is painted: a body, and its X-ray picture.
class ControllerMaskAnotherSprite : public ControllerMask {
  SCENE(ControllerMaskAnotherSprite, ControllerMask, spritesToInteract, EnableInteractive,
        DisableInteractive)

 public:
  void SetSpriteToInteract(SceneObject& sprite) { spritesToInteract.push_back(sprite); }
  void EnableInteractive() { ContinueAction(); }
  void DisableInteractive() { DisableAction(); }

 private:
  SceneObject& TakesFinger(size_t picture) const override { return *spritesToInteract.at(picture); }

  std::vector<Ref<SceneObject>> spritesToInteract;  // one for each of the `sprites`
};

}  // namespace DrawAndErase
