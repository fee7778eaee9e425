#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"
#include "services/RateMeModule.h"

// The pieces of the rating dialog, the template RateMeModuleRes/RateMeCanvas.
namespace RateMePlugin {

// The dialog itself: its image darkens what lies behind it, and its voice asks the question.
class PanelScript : public Component, public JXT::IOrderedView {
  SCENE(PanelScript, Component, order)

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnVisibilityChanged(bool visible) override { transform().SetLocalScale(visible ? 1 : 0); }

  int order = 0;  // among the ordered views
};

// The question, in the text beside it.
class TextScript : public Component {
  SCENE(TextScript, Component, localizationKey)

 private:
  void OnEnabled() override {
    Get<Text>()->SetText(RateMeModule::GetLocalisedText(localizationKey));
  }

  std::string localizationKey = RateMeModule::audioFileJXTName;
};

// One star of the row. A touch lights it and all to its left.
class StarScript : public Component, public IPointerDown {
  SCENE(StarScript, Component, positive)

 public:
  static inline Event<bool, float>
      OnStarClicked;  // whether it is a good one, and its x in the world

 protected:
  virtual void SetActive(bool lit);

  Ref<Image> starImage;

 private:
  void OnCreated() override { starImage = Get<Image>(); }
  void OnEnabled() override;
  void OnPointerDown(PointerEvent&) override;
  void CheckIfActive(bool, float x) { SetActive(x >= transform().position().x); }

  bool positive = false;
};

// Hands in the stars. It is pale, and does nothing, until one has been touched.
class RateButtonScript : public Component, public IPointerClick {
  SCENE(RateButtonScript, Component, ignoreStars, animator)

 private:
  void OnCreated() override { btn = Get<Button>(); }
  void OnEnabled() override;
  void OnPointerClick(PointerEvent&) override;
  void Wake() { SetReady(true); }
  void SetReady(bool ready);

  bool ignoreStars = false;  // any press counts as a good rating
  Maybe<Animator> animator;
  Ref<Button> btn;
};

class CloseButton : public Component, public IPointerClick {
  SCENE(CloseButton, Component)

 private:
  void OnPointerClick(PointerEvent&) override { RateMeModule::OnDialogClosed(); }
};

}  // namespace RateMePlugin
