#pragma once

namespace JXT {

// Builds canvases and plain controls in code, for windows that no player sees. A window is a class
// derived from it, whose controls hang below `baseTran`.
class CanvasConstructor : public Object {
 public:
  // Over the whole service canvas, or another rectangle.
  explicit CanvasConstructor(const std::string& nameObj);
  CanvasConstructor(const std::string& nameObj, RectTransform& canvasRect);

  // Where a rectangle hangs in its parent: its anchors, and its place and size from there.
  struct Anchor {
    Vec2 min{0}, max{1};
  };
  struct Rect {
    Vec2 position{0}, size{0}, pivot{0.5f};
  };

  static Canvas& CreateCanvas(const std::string& nameObj, CanvasMode renderMode,
                              int sortingOrder = 0);
  static RectTransform& CreateSimpleCanvas();

  static RectTransform& AddObject(const std::string& name, RectTransform& parent);
  static RectTransform& AddObject(const std::string& name, RectTransform& parent, Anchor anchor,
                                  Rect rect);
  static RectTransform& AddHorizontal(RectTransform& parent);
  static RectTransform& AddHorizontal(RectTransform& parent, float height, float positionY);
  static RectTransform& AddVertical(RectTransform& parent);
  static Text& AddText(RectTransform& parent, Anchor anchor, Rect rect);
  // Over the whole width, `positionY` below the parent's upper edge.
  static Text& AddText(const std::string& label, RectTransform& parent, float height,
                       float positionY);
  static Button& AddButton(RectTransform& parent, const std::string& label, Action<> onClick);
  // A flag shows its value: left and green is on, right and red is off.
  static Toggle& AddToggle(RectTransform& parent, const std::string& label, bool isOn,
                           Action<bool> onChange);
  // A window onto a content of that height; the answer is the content.
  static RectTransform& AddRectView(RectTransform& parent, float contentHeight);
  static InputField& AddInputField(RectTransform& parent);

 protected:
  Ref<SceneObject> baseObject;
  Ref<RectTransform> baseTran;
};

}  // namespace JXT
