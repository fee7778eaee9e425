#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"

namespace JXT {

// An object that takes part in the ordered views: switched on, it covers all others; it is hidden
// while something covers it. No room uses it yet.
class OrderedGameObject : public Component, public IOrderedView {
  SCENE(OrderedGameObject, Component, OnShown, OnHide)

 public:
  Event<> OnShown, OnHide;  // it has been covered or uncovered

  void OnVisibilityChanged(bool visible) override;

 private:
  void OnEnabled() override;
  void OnDisabled() override;
  void OnDestroyed() override { OrderedViewsManager::RemoveView(this); }

  bool naturalChange = true;  // off while the views' manager switches the object
};

// Something that covers the screen and keeps fingers from what lies below. No room uses it yet.
class CanvasBlocker : public Component, public IPointerClick {
  SCENE(CanvasBlocker, Component)

 public:
  static inline Event<bool> OnCanvasLocked;
  static inline Event<> OnClick;

 private:
  void OnEnabled() override { OnCanvasLocked(true); }
  void OnDisabled() override { OnCanvasLocked(false); }
  void OnPointerClick(PointerEvent&) override { OnClick(); }
};

}  // namespace JXT
