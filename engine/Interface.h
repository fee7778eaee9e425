#pragma once

#include "engine/Camera.h"
#include "engine/Pointer.h"
#include "engine/RectTransform.h"

namespace engine {

enum class CanvasMode { OverScreen, OnCamera };
enum class Align {
  UpperLeft,
  UpperCenter,
  UpperRight,
  MiddleLeft,
  MiddleCenter,
  MiddleRight,
  LowerLeft,
  LowerCenter,
  LowerRight,
};

// The top of an interface. Over the screen its units scale with the screen from the reference size;
// on a camera it fills the camera's view in the world.
class Canvas : public Component {
  SCENE(Canvas, Component, _mode, _camera, _sorting, _order, _reference, _match, _expand)

 public:
  CanvasMode mode() const { return _mode; }
  void SetMode(CanvasMode mode) { _mode = mode; }
  Ref<Camera> camera() const { return _camera; }
  void SetCamera(Ref<Camera> camera) { _camera = camera; }
  const std::string& sorting() const { return _sorting; }
  void SetSorting(std::string layer) { _sorting = std::move(layer); }
  int order() const { return _order; }
  void SetOrder(int order) { _order = order; }
  Vec2 reference() const { return _reference; }
  void SetReference(Vec2 size) { _reference = size; }
  void SetExpand(bool expand) { _expand = expand; }
  float scale() const;  // pixels for one unit

  Vec2 FromScreen(Vec2 screen) const;  // to the world points of its elements
  Vec2 ToScreen(Vec2 world) const;

 private:
  CanvasMode _mode = CanvasMode::OverScreen;
  Ref<Camera> _camera;
  std::string _sorting = "Default";
  int _order = 0;
  Vec2 _reference{1920, 1080};
  float _match = 0.5f;   // 0 scales with the width, 1 with the height
  bool _expand = false;  // never smaller than the reference in either direction
};

// What a canvas draws: the base of Image and Text.
class Graphic : public Component {
  SCENE(Graphic, Component, _colour, _blocksFingers)

 public:
  Colour colour() const { return _colour; }
  void SetColour(Colour colour) { _colour = colour; }
  bool blocksFingers() const { return _blocksFingers; }
  void SetBlocksFingers(bool blocks) { _blocksFingers = blocks; }

 protected:
  Colour _colour;
  bool _blocksFingers = false;
};

enum class FillFrom { None, Left, Right, Bottom, Top, Around };

class Image : public Graphic {
  SCENE(Image, Graphic, _picture, _fill, _fillFrom, _keepShape, _sliced, _pivot)

 public:
  const std::shared_ptr<Picture>& picture() const { return _picture; }
  void SetPicture(std::shared_ptr<Picture> picture) { _picture = std::move(picture); }
  float fill() const { return _fill; }  // the share that is shown, 0..1
  void SetFill(float share) { _fill = share; }
  void SetFillFrom(FillFrom side) { _fillFrom = side; }
  void TakePictureSize();

 private:
  std::shared_ptr<Picture> _picture;  // none: a plain rectangle
  float _fill = 1;
  FillFrom _fillFrom = FillFrom::None;
  bool _keepShape = false;  // the picture keeps its proportions inside the rectangle
  float _sliced = 0;        // picture units at each edge that keep their size when it is stretched
  std::optional<Vec2> _pivot;
};

// Written text in any of the game's languages. Rich text knows <b>, <i>, <color=#RRGGBB>,
// <size=N>, <link="…"> and <sprite name="…">.
class Text : public Graphic {
  SCENE(Text, Graphic, _text, _size, _bestFit, _align, _bold, _rich, _outline, _outlineColour,
        _wrap, _lineSpacing)

 public:
  const std::string& text() const { return _text; }
  void SetText(std::string text) { _text = std::move(text); }
  float size() const { return _size; }  // of the letters, in canvas units
  void SetSize(float size) { _size = size; }
  Align align() const { return _align; }
  void SetAlign(Align align) { _align = align; }
  Vec2 NeededSize() const;

  // Where each written character has come to stand, in the text's own space.
  struct Character {
    size_t at;  // its first byte in the text without tags
    int line;
    Box box;
  };
  std::vector<Character> Characters() const;
  std::string PlainText() const;  // without tags
  struct Link {
    std::string name;
    std::vector<Box> boxes;  // one a line
  };
  std::vector<Link> Links() const;

 private:
  std::string _text;
  float _size = 40;
  Vec2 _bestFit{0};  // smallest and largest size that it may choose; 0, 0 leaves the size alone
  Align _align = Align::MiddleCenter;
  bool _bold = false;
  bool _rich = true;
  float _outline = 0;
  Colour _outlineColour{0, 0, 0, 1};
  bool _wrap = true;
  float _lineSpacing = 1;
};

// A control that a finger can use as long as it is interactable.
class Selectable : public Component {
  SCENE(Selectable, Component, _interactable)

 public:
  bool interactable() const;  // also asks the opacity groups above
  void SetInteractable(bool interactable) { _interactable = interactable; }

 protected:
  bool _interactable = true;
};

class Button : public Selectable, public IPointerClick, public IPointerDown, public IPointerUp {
  SCENE(Button, Selectable, OnClick)

 public:
  // Removing an action takes out all equal ones.
  struct ClickEvent : Event<> {
    using Event<>::operator+=;
    ClickEvent& operator-=(const Action<>& action);
  };
  ClickEvent OnClick;

 private:
  void OnPointerClick(PointerEvent&) override;
  void OnPointerDown(PointerEvent&) override;  // it gives way a little under the finger
  void OnPointerUp(PointerEvent&) override;
};

class Toggle : public Selectable, public IPointerClick {
  SCENE(Toggle, Selectable, _on, _mark, _group, OnChanged)

 public:
  bool on() const { return _on; }
  void Set(bool on);          // raises the event at once if that changes it
  void SetSilently(bool on);  // without the event
  Event<bool> OnChanged;

 private:
  void OnPointerClick(PointerEvent&) override;
  void OnEnabled() override;
  bool _on = false;
  Ref<SceneObject> _mark;         // shown while it is on
  Ref<class ToggleGroup> _group;  // of which one is on at a time
};

class ToggleGroup : public Component {
  SCENE(ToggleGroup, Component, _allowNone)

 public:
  bool allowNone() const { return _allowNone; }
  void SetAllowNone(bool allow) { _allowNone = allow; }

 private:
  bool _allowNone = false;
};

class Slider : public Selectable, public IPointerDown, public IDrag {
  SCENE(Slider, Selectable, _value, _min, _max, _whole, _filled, _handle, _vertical, OnChanged)

 public:
  float value() const { return _value; }
  void Set(float value);
  void SetSilently(float value);
  void SetRange(float min, float max);
  Event<float> OnChanged;

 private:
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEnabled() override;
  void Follow(const PointerEvent& event);
  void Show();
  float _value = 0, _min = 0, _max = 1;
  bool _whole = false, _vertical = false;
  Ref<RectTransform> _filled, _handle;
};

class InputField : public Selectable, public IPointerClick {
  SCENE(InputField, Selectable, _text, _digitsOnly, _longest, OnChanged, OnFinished)

 public:
  const std::string& text() const { return _value; }
  void SetText(std::string text);
  Event<std::string> OnChanged, OnFinished;

 private:
  void OnPointerClick(PointerEvent&) override;
  Ref<Text> _text;
  std::string _value;
  bool _digitsOnly = false;
  int _longest = 0;  // 0: any length
};

class ScrollView : public Component, public IBeginDrag, public IDrag, public IEndDrag {
  SCENE(ScrollView, Component, _content, _horizontal, _vertical, _bar, OnScrolled)

 public:
  Vec2 position() const;  // 0..1 from the lower left
  void SetPosition(Vec2 position);
  Ref<RectTransform> content() const { return _content; }
  void SetContent(Ref<RectTransform> content) { _content = content; }
  Event<Vec2> OnScrolled;

 private:
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override;
  void OnLateFrame() override;
  Ref<RectTransform> _content;
  Ref<Slider> _bar;
  bool _horizontal = false, _vertical = true;
  bool _held = false;
  Vec2 _speed{0};
};

// Puts its children in a row, a column or a grid.
class LayoutGroup : public Component {
  SCENE(LayoutGroup, Component, _direction, _spacing, _margins, _align, _columns, _cell, _fit,
        _stretch)

 public:
  enum class Direction { Row, Column, Grid };
  void Arrange();  // also done before each frame is drawn

 private:
  void OnLateFrame() override;
  Direction _direction = Direction::Row;
  float _spacing = 0;
  std::array<float, 4> _margins{};  // left, top, right, bottom
  Align _align = Align::MiddleCenter;
  int _columns = 1;
  Vec2 _cell{100};
  bool _fit = false;      // its own size follows its children
  bool _stretch = false;  // the children take the whole width or height
};

// Shows what lies below it only inside its rectangle.
class RectMask : public Component {
  SCENE(RectMask, Component)
};

// One opacity for everything below it; it can also keep fingers away.
class CanvasGroup : public Component {
  SCENE(CanvasGroup, Component, _opacity, _interactable, _blocksFingers)

 public:
  float opacity() const { return _opacity; }
  void SetOpacity(float opacity) { _opacity = opacity; }
  Colour colour() const { return {1, 1, 1, _opacity}; }  // so that FadeTo works on it
  void SetColour(Colour colour) { _opacity = colour.a; }
  bool interactable() const { return _interactable; }
  void SetInteractable(bool interactable) { _interactable = interactable; }
  bool blocksFingers() const { return _blocksFingers; }
  void SetBlocksFingers(bool blocks) { _blocksFingers = blocks; }

 private:
  float _opacity = 1;
  bool _interactable = true;
  bool _blocksFingers = true;  // off: fingers pass through everything below it
};

}  // namespace engine
