#include "Game/Scripts/ColoringBook/BrushPanel.h"

#include "engine/interface/Controls.h"

namespace Tavimor::ColoringBook {

void UIBrushButtons::OnEnabled() {
  Hear(Get<Button>()->OnClick, {this, &UIBrushButtons::Choose});
  Hear(OnOutlineOff, {this, &UIBrushButtons::HideOutline});
}

void UIBrushButtons::Choose() {
  OnOutlineOff();
  _outline->SetColour({1, 1, 1, 1});
  OnClickButton(_brushMaterial);
  OnGetDrawingInstruments(drawingInstrument);
}

void UIPanel::OnStarted() {
  RectTransform& panel = *Get<RectTransform>();
  _startPos = panel.anchoredPosition();
  _slide = AnchoredMoveXTo(panel, _rightMiddlePoint->anchoredPosition().x, 1)
               .Eased(Ease::InOutCubic)
               .OnDone({this, [this] { _finger->SetActive(true); }});
}

void UIPanel::HidePanel() {
  _slide.Kill();
  _slide = AnchoredMoveTo(*Get<RectTransform>(), _startPos, 1);
}

}  // namespace Tavimor::ColoringBook
