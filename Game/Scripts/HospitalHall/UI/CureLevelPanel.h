#pragma once

#include "Game/Scripts/Doable/TweenNodes.h"
#include "Game/Scripts/GameEnums.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

// Offers one treatment, some seconds after a floor has begun, to a child that has used a cloud's
// button before. Either of its buttons takes a patient straight there.
class CureLevelPanel : public Component {
  SCENE(CureLevelPanel, Component, _playLevelButton, _playLevelButton1, _needImage, _needImages,
        _movePanelDelay, moveNode)

 public:
  struct NeedImage {
    RECORD(NeedImage, need, sprite)

    Tavimor::Need need = Tavimor::Need::None;
    std::shared_ptr<Picture> sprite;
  };

  const std::vector<NeedImage>& needImages() const { return _needImages; }  // one of them it offers
  void PlayLevelCure();
  void StopMovePanel() { movePanel.Cancel(); }

 private:
  void OnStarted() override;

  Ref<Button> _playLevelButton, _playLevelButton1;
  Ref<Image> _needImage;
  std::vector<NeedImage> _needImages;
  float _movePanelDelay = 10;
  Ref<Doable::RectMoveNode> moveNode;  // slides it in
  Tavimor::Need _choosedNeed = Tavimor::Need::None;
  DelayHandle movePanel;
};
