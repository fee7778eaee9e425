#pragma once

#include "core/Runtime/Services/ServiceContainer.h"

namespace JXT {

// The base of windows that no player sees: they are built in code, of the plain controls that the
// template TesterControls holds.
//
//   class PriceWindow : public CanvasConstructor { void OnCreated() override { AddButton(…); } };
//   CanvasConstructor::Open<PriceWindow>("Prices");
class CanvasConstructor : public Component {
  SCENE(CanvasConstructor, Component)

 public:
  // A window over the whole service canvas, or over another rectangle.
  template <class Window>
  static Window& Open(const std::string& nameObj,
                      RectTransform& canvasRect = ServiceContainer::canvas()) {
    return AddObject(nameObj, canvasRect, Vec2(0), Vec2(1)).object().template Add<Window>();
  }
  void DestroyWindow() { Destroy(object()); }

  static RectTransform& CreateCanvas(const std::string& nameObj, CanvasMode renderMode,
                                     int sortingOrder = 0);
  static RectTransform& CreateSimpleCanvas();

  // Spans the parent from one anchor to the other, larger by `size`.
  static RectTransform& AddObject(const std::string& name, RectTransform& parent, Vec2 anchorMin,
                                  Vec2 anchorMax, Vec2 size = Vec2(0));
  static RectTransform& AddHorizontal(RectTransform& parent);
  static RectTransform& AddVertical(RectTransform& parent);
  static Text& AddText(RectTransform& parent, const std::string& label);
  static Button& AddButton(RectTransform& parent, const std::string& label, Action<> onClick);
  // A flag shows its value: left and green is on, right and red is off.
  static Toggle& AddToggle(RectTransform& parent, const std::string& label, bool isOn,
                           Action<bool> onChange);
  // A window onto a column that may be longer; the answer is the column.
  static RectTransform& AddRectView(RectTransform& parent);
  static InputField& AddInputField(RectTransform& parent);  // for digits
  static Slider& AddSlider(RectTransform& parent);

 protected:
  RectTransform& baseTran() const { return *Get<RectTransform>(); }
};

}  // namespace JXT
