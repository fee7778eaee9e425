#pragma once

#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "audio/AudioController.h"
#include "engine/physics/Physics.h"

namespace Tavimor::ColoringBook {

enum class DrawingInstruments { None, Pen, Brush, Pencil };

// What is seen under the painting finger; it is heard while it is on the easel.
class Instrument : public Component {
  SCENE(Instrument, Component, _drawingInstrument, _drawSound)

 public:
  DrawingInstruments drawingInstrument() const { return _drawingInstrument; }

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void PlaySound();
  void StopSound() { _drawPlayingSound.Stop(); }

  DrawingInstruments _drawingInstrument = DrawingInstruments::None;
  std::string _drawSound;
  JXT::PlayingSound _drawPlayingSound;
};

// Marks the collider that goes with the painting finger.
class TouchArea : public Component {
  SCENE(TouchArea, Component)
};

// The paper on the easel: it tells when the finger comes and goes.
class MolbertArea : public Component, public ITouch {
  SCENE(MolbertArea, Component)

 public:
  static inline Event<> OnStartDraw, OnEndDraw;

 private:
  void OnTouchBegan(Collider& other) override {
    if (other.Get<TouchArea>()) OnStartDraw();
  }
  void OnTouchEnded(Collider& other) override {
    if (other.Get<TouchArea>()) OnEndDraw();
  }
};

// Takes the finger, keeps the chosen instrument under it, and lets it paint, but not through the
// interface.
class DrawingArea : public Component, public IPointerDown, public IPointerUp, public IGivesWay {
  SCENE(DrawingArea, Component, _drawingInstruments, _touchArea, _controllerMask, OnDown, OnUp)

 public:
  static inline Event<> OnFingerLifted;
  Event<> OnDown, OnUp;  // until the picture is finished

  void Finish();

 private:
  void OnEnabled() override;
  void OnFrame() override;
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;
  bool GivesWay() const override { return !_paints; }
  void Paint();
  void Select(DrawingInstruments kind);
  void PutBrushAway();

  std::vector<Ref<Instrument>> _drawingInstruments;
  Ref<Transform> _touchArea;
  Vec3 _startPosTouchArea{0};
  Ref<DrawAndErase::ControllerMask> _controllerMask;
  Ref<Instrument> _selectedBrush;
  bool _isMouseDown = false;
  bool _paints = false;  // the finger is on the paper
  bool isInteractive = true;
};

}  // namespace Tavimor::ColoringBook
