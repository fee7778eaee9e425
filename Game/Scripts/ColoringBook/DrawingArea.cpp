#include "Game/Scripts/ColoringBook/DrawingArea.h"

#include "Game/Scripts/ColoringBook/BrushPanel.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/TouchAnswers.h"

namespace Tavimor::ColoringBook {

// --- Instrument ---

void Instrument::OnEnabled() {
  Hear(MolbertArea::OnStartDraw, {this, &Instrument::PlaySound});
  Hear(MolbertArea::OnEndDraw, {this, &Instrument::StopSound});
  Hear(DrawingArea::OnFingerLifted, {this, &Instrument::StopSound});
}

void Instrument::OnDisabled() { StopSound(); }

void Instrument::PlaySound() {
  StopSound();
  _drawPlayingSound = AudioController::PlaySound(_drawSound, JXT::StreamGroup::FX, 1, true);
}

// --- DrawingArea ---

void DrawingArea::OnEnabled() {
  _startPosTouchArea = _touchArea->position();
  _selectedBrush = _drawingInstruments.at(0);
  Hear(UIBrushButtons::OnGetDrawingInstruments, {this, &DrawingArea::Select});
  Hear(MolbertArea::OnStartDraw, {this, &DrawingArea::Paint});
  Hear(MolbertArea::OnEndDraw, {this, [this] { _paints = false; }});
}

void DrawingArea::Paint() {
  _paints = true;
  TouchAnswers::Use();
}

void DrawingArea::OnFrame() {
  if (!isInteractive) return;
  const bool overInterface = Fingers::OverInterface();
  if (overInterface) _controllerMask->DisableAction();
  if (!_isMouseDown || overInterface) return PutBrushAway();

  _controllerMask->ContinueAction();
  const Vec3 finger = Camera::Main()->ScreenToWorld(Fingers::Position());
  FadeIn(_selectedBrush->object(), 0.1f);
  _selectedBrush->transform().SetPosition(finger);
  _touchArea->SetPosition(finger);
}

void DrawingArea::OnPointerDown(PointerEvent&) {
  _isMouseDown = true;
  if (isInteractive) OnDown();
}

void DrawingArea::OnPointerUp(PointerEvent&) {
  OnFingerLifted();
  _isMouseDown = false;
  if (isInteractive) OnUp();
}

void DrawingArea::Select(DrawingInstruments kind) {
  for (const auto& each : _drawingInstruments) each->object().SetActive(false);
  const auto chosen = std::ranges::find(_drawingInstruments, kind,
                                        [](const auto& each) { return each->drawingInstrument(); });
  if (chosen != _drawingInstruments.end()) _selectedBrush = *chosen;
}

void DrawingArea::PutBrushAway() {
  FadeOut(_selectedBrush->object(), 0.1f);
  _touchArea->SetPosition(_startPosTouchArea);
}

void DrawingArea::Finish() {
  isInteractive = false;
  PutBrushAway();
}

}  // namespace Tavimor::ColoringBook
