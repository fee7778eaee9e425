#include "core/Runtime/GUI/DialoguePanel.h"

#include "core/Runtime/SceneManagement/DoSmoothInstruction.h"

namespace JXT {

namespace {
// The background comes and goes as the panel grows and shrinks.
void SetSize(Transform& panel, SceneObject& background, Vec3 scale) {
  panel.SetLocalScale(scale);
  background.Get<CanvasGroup>()->SetOpacity(scale.x);
}
}  // namespace

void DialoguePanel::OnCreated() {
  PointerClickHandler::On(*blocker);
  if (!blocker->Get<CanvasGroup>()) blocker->Add<CanvasGroup>();
}

void DialoguePanel::OnEnabled() {
  Hear(blocker->Get<PointerClickHandler>()->click, {this, &DialoguePanel::BlockerClick});
}

void DialoguePanel::OnDisabled() {
  // It may have been on its way.
  if (pannel->localScale() != Vec3(pannelVisible ? 1 : 0)) Arrive();
  Unregister();
}

// What is pressed too early is no click either, however late the finger is lifted.
void DialoguePanel::BlockerClick(PointerEvent& click) {
  if (timeAllowBlocker < click.pressedAt) OnBlockerClick();
}

void DialoguePanel::TogglePannel() { ShowPannel(!pannelVisible); }

void DialoguePanel::ShowPannel(bool param, bool use_tween) & {
  if (std::exchange(pannelVisible, param) != param) Fingers::ExpectSecondPress();
  timeAllowBlocker = Time::RealNow() + anim_duration + Time::RealDelta();
  showRoutine.Stop();
  if (param) {
    ActivateView();
    if (!pannelVisible) return;  // a higher view has closed it again
  }
  if (use_tween && live()) {
    showRoutine = StartRoutine(TweenAnimation());
  } else {
    Arrive();
  }
}

Routine DialoguePanel::TweenAnimation() {
  co_yield DoSmoothInstruction(pannel->localScale(), Vec3(pannelVisible ? 1 : 0), anim_duration,
                               {this, [this](Vec3 scale) { SetSize(*pannel, *blocker, scale); }})
      .SetUnscaleTime(true);
  Arrive();
}

void DialoguePanel::Arrive() {
  showRoutine.Stop();
  SetSize(*pannel, *blocker, Vec3(pannelVisible ? 1 : 0));
  if (!pannelVisible) DeactivateView();
}

void DialoguePanel::ActivateView() {
  ActivatePanelObjects(true);
  Register();
}

void DialoguePanel::DeactivateView() {
  Unregister();
  ActivatePanelObjects(false);
}

void DialoguePanel::OnVisibilityChanged(bool visible) {
  if (!disable_on_overlap_view) {
    ActivatePanelObjects(visible);
  } else if (!visible) {
    ShowPannel(false);
  }
}

void DialoguePanel::ActivatePanelObjects(bool param) {
  pannel->object().SetActive(param);
  blocker->SetActive(param);
  OnVisibleChanged(param);
}

void DialoguePanel::Register() {
  if (contains_external_links) OrderedViewsManager::AddView(this, order_of_view);
}

void DialoguePanel::Unregister() {
  if (contains_external_links) OrderedViewsManager::RemoveView(this);
}

}  // namespace JXT
