#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/ColoringBook/BrushPanel.h"
#include "Game/Scripts/ColoringBook/DrawingArea.h"

namespace Tavimor::ColoringBook {

// One of the book's pictures. Once the child has painted it, it moves: it then shows itself in
// layers, of which some are wings, tails and wheels.
class FinishedPicture : public Component {
  SCENE(FinishedPicture, Component, _alive)

 public:
  void ComeAlive();

 private:
  Ref<SceneObject> _alive;  // the layers
};

// Puts one of the pictures on the easel, and thanks the child with coins when it is painted.
class ColoringBookController : public Component {
  SCENE(ColoringBookController, Component, _images, _coinsPanel, _controllerMask, _uIPanel,
        _drawingArea, OnHideFinger)

 public:
  Event<> OnHideFinger;

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  Routine Invite();
  void SetEraseMaterial(DrawAndErase::Brush brush) { _controllerMask->SetEraseMaterial(brush); }
  void ShowGift();
  void SwitchScene();

  std::vector<Ref<SceneObject>> _images;  // all inactive
  Ref<SceneObject> _coinsPanel;
  Ref<DrawAndErase::ControllerMask> _controllerMask;
  Ref<SceneObject> _picture;  // on the easel
  Ref<UIPanel> _uIPanel;
  Ref<DrawingArea> _drawingArea;
  DelayHandle _delaySceneSwitch;
};

}  // namespace Tavimor::ColoringBook

namespace Tavimor::PlayroomColoringBook {

// Comes close to the easel.
class CameraController : public Component {
  SCENE(CameraController, Component, _cameraModificator)

  void OnStarted() override {
    constexpr float kShare = 0.691358f;
    _cameraModificator->Zoom(_cameraModificator->cameraMain()->size() * kShare, 1, Ease::Linear);
  }

  Ref<CameraModificator> _cameraModificator;
};

}  // namespace Tavimor::PlayroomColoringBook
