#pragma once

#include "core/Runtime/Services/ServiceContainer.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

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
  // Rows, columns and the column of a view lay out what is added to them, in its order.
  static RectTransform& AddHorizontal(RectTransform& parent, float height = 70);
  static RectTransform& AddVertical(RectTransform& parent);
  static Text& AddText(RectTransform& parent, const std::string& label, float height = 60);
  static Button& AddButton(RectTransform& parent, const std::string& label, Action<> onClick);
  // A flag shows its value: left and green is on, right and red is off.
  static Toggle& AddToggle(RectTransform& parent, const std::string& label, bool isOn,
                           Action<bool> onChange);
  // A window onto a column that may be longer; the answer is the column.
  static RectTransform& AddRectView(RectTransform& parent);
  static InputField& AddInputField(RectTransform& parent, float height = 70);
  static InputField& AddDigitField(RectTransform& parent);
  static Slider& AddSlider(RectTransform& parent);

 protected:
  RectTransform& baseTran() const { return *Get<RectTransform>(); }
};

// Shares the width of a row equally among what stands in it.
class EqualWidths : public Component {
  SCENE(EqualWidths, Component, _spacing)

 private:
  void OnFrame() override;

  float _spacing = 0;  // between two of them; half of it at either end
};

// Shows the bar of the scroll view beside it only while there is something to scroll.
class ScrollBarHider : public Component {
  SCENE(ScrollBarHider, Component, _bar)

 private:
  void OnFrame() override;

  Ref<SceneObject> _bar;
};

}  // namespace JXT
