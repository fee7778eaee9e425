#pragma once

#include "core/Runtime/Localisation/LangButton.h"
#include "engine/interface/Layout.h"

namespace JXT::Localization {

// The list of languages, which slides out at a touch and in at the next.
class SlidingPanel : public Component {
  SCENE(SlidingPanel, Component, default_hidden, Slider, Rotator, scroller, slide_direction,
        sliderDeuration, ShowMenu)

 public:
  void ShowMenu();
  bool shown() const { return sliderShown; }

 protected:
  virtual void Init();

 private:
  void OnCreated() override;
  void OnStarted() override { Init(); }
  Vec3 GetSlidingTarget(bool show) const;
  void ScrollToActive();

  bool default_hidden = true;
  bool sliderShown = false;
  Maybe<RectTransform> Slider;   // what slides: its own rectangle, if none is named
  Maybe<RectTransform> Rotator;  // an arrow, upside down while the list is shown
  Maybe<ScrollView> scroller;    // the one below it, if none is named
  Vec2 slide_direction{0, -1};   // in widths and heights of what slides
  float sliderDeuration = 0.5f;
  std::vector<Ref<LangToggle>> children;
};

}  // namespace JXT::Localization
