#include "Game/Scripts/Dravellis/UI/TogglePanel.h"

namespace Dravellis::UI {

// --- TogglePanel ---

bool TogglePanel::HasHolder() const {
  if (!m_holder) LogError(Describe(), ": m_holder is missing");
  return bool(m_holder);
}

bool TogglePanel::IsWanted() const {
  return m_toggleState == ToggleState::Showing || m_toggleState == ToggleState::Shown;
}

void TogglePanel::Show() {
  if (!HasHolder() || IsWanted()) return;
  m_holder->object().SetActive(true);
  Slide(ToggleState::Showing, m_shownPosition, m_toggleTime.x,
        {this, &TogglePanel::OnShowComplete});
}

void TogglePanel::Hide() {
  if (!HasHolder() || !IsWanted()) return;
  Slide(ToggleState::Hiding, m_hiddenPosition, m_toggleTime.y,
        {this, &TogglePanel::OnHideComplete});
}

void TogglePanel::Slide(ToggleState state, Vec2 to, float seconds, Action<> arrived) {
  m_toggleTween.Kill();
  m_toggleTween = AnchoredMoveTo(*m_holder, to, seconds).OnDone(std::move(arrived));
  m_toggleState = state;
}

void TogglePanel::ShowImmediate() {
  if (!HasHolder()) return;
  m_toggleTween.Kill();
  m_holder->object().SetActive(true);
  m_holder->SetAnchoredPosition(m_shownPosition);
  OnShowComplete();
}

void TogglePanel::HideImmediate() {
  if (!HasHolder()) return;
  m_toggleTween.Kill();
  m_holder->SetAnchoredPosition(m_hiddenPosition);
  OnHideComplete();
}

void TogglePanel::OnShowComplete() {
  m_toggleState = ToggleState::Shown;
  shown();
}

void TogglePanel::OnHideComplete() {
  m_holder->object().SetActive(false);
  m_toggleState = ToggleState::Hidden;
  hidden();
}

// --- PopupPanel ---

void PopupPanel::OnCreated() {
  TogglePanel::OnCreated();
  m_okButton->OnClick += {this, &PopupPanel::Hide};
  m_okButton->OnClick += {this, &PopupPanel::FireAcceptedEvent};
}

void PopupPanel::Show() {
  TogglePanel::Show();
  SetBlocker(true, m_blockerHidingPanel);
}

void PopupPanel::Hide() {
  TogglePanel::Hide();
  SetBlocker(false, false);
}

void PopupPanel::ShowImmediate() {
  TogglePanel::ShowImmediate();
  SetBlocker(true, true);
}

void PopupPanel::HideImmediate() {
  TogglePanel::HideImmediate();
  SetBlocker(false, false);
}

void PopupPanel::SetBlockerHidingPanel(bool hiding) {
  if (std::exchange(m_blockerHidingPanel, hiding) == hiding) return;
  SetBlocker(IsWanted(), hiding);
}

void PopupPanel::SetBlocker(bool isShown, bool hiding) {
  if (!m_blocker) return;
  m_blocker->object().SetActive(isShown);
  m_blocker->OnClick -= {this, &PopupPanel::Hide};
  if (hiding) m_blocker->OnClick += {this, &PopupPanel::Hide};
}

}  // namespace Dravellis::UI
