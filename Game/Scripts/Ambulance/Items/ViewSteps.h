#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/Items/Item.h"
#include "engine/interface/Canvas.h"

// Steps without a touch that change what is seen. One of them may stand several times in a row of
// steps, and does the next thing of its list each time.
namespace Tavimor::Hike {

// Brings the camera to its next target, and after the last one back. A CameraModificator lies
// beside it. No room uses it yet.
class ZoomCameraItem : public Item {
  SCENE(ZoomCameraItem, Item, _durationZoom, _positionMove, _sizeZoom, _moveDuration,
        _defaultOrthographicSize)

 public:
  void EnableAction(bool flag) override;

 private:
  float _durationZoom = 1;
  std::vector<Vec3> _positionMove;
  std::vector<float> _sizeZoom;        // one for each target
  std::vector<float> _moveDuration;    // for the first targets, in place of the zoom's
  float _defaultOrthographicSize = 5;  // the camera size that the sizes are written for
  float _newOrthographicSize = 0;      // the one that it had before the first zoom
  size_t _index = 0;
  Tween Scale;
};

}  // namespace Tavimor::Hike

namespace Tavimor::Ambulance::Hike {

// Fades an image, or else a sprite, to its next opacity; the last one repeats.
class FadePanel : public Item {
  SCENE(FadePanel, Item, _panel, _spriteRenderer, _finalAlfa)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 private:
  Maybe<Image> _panel;
  Maybe<SpriteRenderer> _spriteRenderer;  // in its place
  std::vector<float> _finalAlfa;
  size_t _index = 0;
};

}  // namespace Tavimor::Ambulance::Hike
