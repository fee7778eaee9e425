#pragma once

#include "engine/interface/Controls.h"

namespace JXT {

// Does something when it is touched, as long as the control on its object can be used.
class PointerClickBase : public Component, public IPointerClick {
  SCENE(PointerClickBase, Component)

 protected:
  void OnCreated() override { selectable = Get<Selectable>(); }
  virtual void Click(PointerEvent& event) = 0;

 private:
  void OnPointerClick(PointerEvent& event) final {
    if (!selectable || selectable->interactable()) Click(event);
  }

  Ref<Selectable> selectable;
};

// Tells whoever wants to know that its object was touched. Code adds it to an object:
//
//   PointerClickHandler::On(image->object()).OnClick({this, &WarningPanel::OnImageClick});
class PointerClickHandler : public PointerClickBase {
  SCENE(PointerClickHandler, PointerClickBase, click)

 public:
  static PointerClickHandler& On(SceneObject& object) {
    auto there = object.Get<PointerClickHandler>();
    return there ? *there : object.Add<PointerClickHandler>();
  }

  PointerClickHandler& OnClick(Action<PointerEvent&> callback) {
    click += std::move(callback);
    return *this;
  }

  Event<PointerEvent&> click;

 private:
  void Click(PointerEvent& event) override { click(event); }
};

}  // namespace JXT
