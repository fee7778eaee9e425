#pragma once

#include "engine/drawing/Effects.h"

namespace DrawAndErase {

// Whether the finger makes the picture appear, or rubs it away.
enum class SpriteTarget { Draw, Erase };

using Brush = std::shared_ptr<Picture>;  // only its opacity counts

// The painting of one picture: while it is active, the first finger leaves one stamp in each frame.
// A `ControllerMask` makes and starts it.
class CameraMask : public Component {
  SCENE(CameraMask, Component)

 public:
  // The finger moves over `sprite`; the paint lands in the same place of `picture`, which is often
  // the same one. `size` is the mask's, in texels.
  CameraMask& SetMainParameters(Ref<SpriteRenderer> sprite, Ref<SpriteRenderer> picture, Vec2 size);
  CameraMask& SetBrush(Brush brush, float scale);  // what is painted stays
  CameraMask& SetActive(bool active);              // a complete one stays off until `Begin`
  CameraMask& SetPercent(float share);
  CameraMask& SetSpriteTarget(SpriteTarget target);
  // With nothing painted, and not yet active. The finger's area is where the sprite is now.
  CameraMask& Begin();
  // The rest of the picture appears, or fades away.
  void SetShowHideAnimation(float duration);

  bool active() const { return _active; }
  bool onComplete() const { return _onComplete; }
  // The painted share, 0..1, of the whole rectangle: also where the picture is empty.
  float cleaningPersent() const { return _mask ? _mask->Share(PaintedMask::Over::Whole) : 0; }

  Event<CameraMask&> OnComplete;
  // While it is active, in every frame: the share, if a finger is down anywhere; and whether there
  // is one on the sprite or not.
  Event<float> OnInteractiveMask;
  Event<> OnInteractiveWithSprite, OnDontInteractiveWithSprite;

 private:
  void OnFrame() override;
  void OnLateFrame() override;  // so that a room can still take the frame's stamp back
  void CutHole(Vec2 place);

  Ref<SpriteRenderer> _sprite, _picture;
  Ref<PaintedMask> _mask;  // on the picture
  Vec2 _size{1};
  Brush _brush;
  float _scale = 1;
  SpriteTarget _spriteTarget = SpriteTarget::Draw;
  float _percentToShow = 1;
  Box _screenRect;                       // in the world
  std::optional<Vec2> _newHolePosition;  // of this frame's stamp, 0..1 in that rectangle
  bool _active = false;
  bool _onComplete = false;
  Tween _ending;
};

using CameraMaskAnotherSprite = CameraMask;

}  // namespace DrawAndErase
