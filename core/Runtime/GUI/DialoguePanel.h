#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"
#include "core/Runtime/GUI/PointerClickHandler.h"

namespace JXT {

// A panel of the scene that grows out of nothing over a background which closes it when touched. It
// moves in real time, and begins closed.
class DialoguePanel : public Component, public IOrderedView {
  SCENE(DialoguePanel, Component, pannel, blocker, anim_duration, contains_external_links,
        disable_on_overlap_view, order_of_view, OnVisibleChanged, TogglePannel, OpenSettingsPannel,
        ActivateView, DeactivateView, ShowPannel)

 public:
  Event<bool> OnVisibleChanged;

  void ShowPannel(bool param) { ShowPannel(param, true); }
  virtual void ShowPannel(bool param,
                          bool use_tween) &;  // the & leaves the other one to scene data
  void TogglePannel();
  void OpenSettingsPannel() { TogglePannel(); }
  bool isVisible() const { return pannelVisible; }

  void ActivateView();
  void DeactivateView();
  void OnVisibilityChanged(bool visible) override;

 protected:
  void OnCreated() override;
  void OnStarted() override { ShowPannel(false, false); }
  void OnEnabled() override;
  void OnDisabled() override;
  virtual void OnBlockerClick() { ShowPannel(false); }

 private:
  void BlockerClick(PointerEvent& click);
  Routine TweenAnimation();
  void ActivatePanelObjects(bool param);
  void Register();
  void Unregister();
  void Arrive();

  Ref<RectTransform> pannel;  // its body
  Ref<SceneObject> blocker;   // the background
  float anim_duration = 0.2f;
  bool contains_external_links = false;  // takes part in the ordered views
  bool disable_on_overlap_view = true;   // closes when it is covered; else it comes back
  int order_of_view = 0;

  bool pannelVisible = false;
  double timeAllowBlocker = 0;  // in real time
  RoutineHandle showRoutine;
};

class SettingsPanel : public DialoguePanel {
  SCENE(SettingsPanel, DialoguePanel)

 public:
  Event<bool>& OnSettingsShown = OnVisibleChanged;
};

}  // namespace JXT
