#pragma once

#include "engine/interface/Layout.h"

// Pages side by side in a scroll view. They are the children of its content, which carries the
// component; the view's bar is at 0 on the first page and at 1 on the last.

// Lets the pages come to rest on the nearest one, which is the largest, with a knob for each.
// No room uses it yet.
class SwipeLayout : public Component {
  SCENE(SwipeLayout, Component, transitionSpeed, neighbourReductionPercentage, scrollWhenReleased,
        scrollStopSpeed, knobs, knob, KnobContainer, scrollbar)

 public:
  // Goes to that knob's page, whatever the finger does meanwhile.
  void OnKnobClicked(const Button& button);

 private:
  void OnStarted() override;
  void OnFrame() override;
  bool IsUserScrolling() const;
  bool IsSettling() const;
  void UpdatePages(float share);  // so much of the way to their sizes

  int transitionSpeed = 5;
  float neighbourReductionPercentage = 0.5f;      // the scale of the other pages
  bool scrollWhenReleased = true;                 // it may glide on,
  float scrollStopSpeed = 0.1f;                   // while the bar moves more than this in a second
  std::array<std::shared_ptr<Picture>, 2> knobs;  // for the present page, and for the others
  Ref<SceneObject> knob, KnobContainer;
  Ref<Slider> scrollbar;

  std::vector<Ref<Transform>> _pages;
  std::vector<Ref<Image>> _knobImages;
  int _page = 0;             // that it is drawn to
  float scrollbarValue = 0;  // when the child last moved it
  bool knobClicked = false;
};

// The dot of one page; its object has a button and an image. No room uses it yet.
class Knob : public Component {
  SCENE(Knob, Component)

 public:
  void SetLayout(SwipeLayout& layout) { _script = layout; }

 private:
  void OnStarted() override { Get<Button>()->OnClick += {this, &Knob::OnKnobClicked}; }
  void OnKnobClicked() { _script->OnKnobClicked(*Get<Button>()); }

  Ref<SwipeLayout> _script;
};

// The same without knobs and without gliding on. No room uses it yet.
class SwipeSnapping : public Component {
  SCENE(SwipeSnapping, Component, _scrollbar)

  void OnFrame() override;

  Ref<Slider> _scrollbar;
  float _scroll_pos = 0;  // when the finger was last down
};

// A scroll view inside another one, which gets the drags that go the other way.
// No room uses it yet.
class ShopScrollRect : public ScrollView {
  SCENE(ShopScrollRect, ScrollView, m_parentScrollRect)

  void OnCreated() override;
  void OnBeginDrag(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnEndDrag(PointerEvent& event) override;
  template <class Receiver>
  void Forward(void (Receiver::*call)(PointerEvent&), PointerEvent& event);

  Ref<ScrollView> m_parentScrollRect;
  bool m_routeToParent = false;
};
