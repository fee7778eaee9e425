#pragma once

#include "Game/Scripts/ColoringBook/DrawingArea.h"
#include "engine/interface/Canvas.h"

namespace Tavimor::ColoringBook {

// The button of one instrument; the chosen one has an outline.
class UIBrushButtons : public Component, public IClickWhenCarried {
  SCENE(UIBrushButtons, Component, _brushMaterial, drawingInstrument, _outline)

 public:
  static inline Event<DrawAndErase::Brush> OnClickButton;
  static inline Event<DrawingInstruments> OnGetDrawingInstruments;

 private:
  static inline Event<> OnOutlineOff;

  void OnEnabled() override;
  void Choose();
  void HideOutline() { _outline->SetColour({0, 0, 0, 0}); }

  DrawAndErase::Brush _brushMaterial;
  DrawingInstruments drawingInstrument = DrawingInstruments::None;
  Ref<Image> _outline;
};

// The panel with the buttons. It slides in by itself, and then the hint finger comes.
class UIPanel : public Component {
  SCENE(UIPanel, Component, _rightMiddlePoint, _finger, HidePanel)

 public:
  void HidePanel();

 private:
  void OnStarted() override;

  Ref<RectTransform> _rightMiddlePoint;  // where it is shown
  Ref<SceneObject> _finger;
  Vec2 _startPos{0};
  Tween _slide;
};

}  // namespace Tavimor::ColoringBook
