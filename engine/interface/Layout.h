#pragma once

#include "engine/interface/Controls.h"

namespace engine {

// A window onto a larger content that a finger moves; let go, it glides on, and past an edge it
// springs back. The window is the object's own rectangle.
class ScrollView : public Component,
                   public CanvasPart,
                   public IBeginDrag,
                   public IDrag,
                   public IEndDrag,
                   public IGivesWay {
  SCENE(ScrollView, Component, _content, _horizontal, _vertical, _bar, OnScrolled)

 public:
  static constexpr bool kNeedsRect = true;
  Vec2 position() const;           // 0..1 from the lower left
  Vec2 unclampedPosition() const;  // below 0 or above 1 while it is pulled past an edge
  void SetPosition(Vec2 position);
  // The directions in which a finger can move it.
  bool horizontal() const { return _horizontal; }
  bool vertical() const { return _vertical; }
  void SetVertical(bool vertical) { _vertical = vertical; }
  void Stop() { _speed = Vec2(0); }
  Ref<RectTransform> content() const { return _content; }
  void SetContent(Ref<RectTransform> content) { _content = content; }
  Event<Vec2> OnScrolled;

 protected:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent&) override { _held = false; }
  void OnLateFrame() override;
  bool HasArea() const override { return true; }

 private:
  RectTransform& rect() const;
  Box ContentBox() const;               // in the window's space
  Vec2 Past(const Box& content) const;  // the way back to the edges
  void MoveContent(Vec2 way);
  Vec2 FingerAt(const PointerEvent& event) const;
  void FollowBar(float share);
  void Report();

  Ref<RectTransform> _content;
  Maybe<Slider> _bar;
  bool _horizontal = false, _vertical = true;
  bool _held = false;
  Vec2 _speed{0};  // units a second
  Vec2 _grip{0};   // from the finger to the content's corner
  Vec2 _last{0};   // where that corner was a frame ago
  Vec2 _reported{-1};
};

// Puts its active children in a row, a column or a grid, whenever their number or a size has
// changed. In between they can be moved freely. Their scale doesn't count.
class LayoutGroup : public Component {
  SCENE(LayoutGroup, Component, _direction, _spacing, _margins, _align, _columns, _cell, _fit,
        _stretch)

 public:
  static constexpr bool kNeedsRect = true;
  enum class Direction { Row, Column, Grid };
  void Arrange();  // at once

 protected:
  int StartOrder() const override { return -900; }  // its children are in place for all others
  void OnStarted() override { Arrange(); }
  void OnLateFrame() override {
    if (HasChanged()) Arrange();
  }

 private:
  RectTransform& rect() const;
  bool HasChanged() const;
  std::vector<RectTransform*> Children() const;
  void Fit(Vec2 needed);

  Direction _direction = Direction::Row;
  float _spacing = 0;
  std::array<float, 4> _margins{};  // left, top, right, bottom
  Align _align = Align::MiddleCenter;
  int _columns = 1;       // of a grid; 0: as many as there is room for
  Vec2 _cell{100};        // of a grid
  bool _fit = false;      // its own size follows its children, where its anchors don't stretch it
  bool _stretch = false;  // the children take the whole width or height

  // As it was last arranged: its own size, and its children with theirs.
  Vec2 _size{-1};
  std::vector<std::pair<const RectTransform*, Vec2>> _arranged;
};

}  // namespace engine
