#pragma once

#include "Game/Scripts/Dravellis/Utils/Enums.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

namespace Dravellis::UI {

// A panel that slides in and out. It starts in one of its two places, and tells that too.
class TogglePanel : public Component {
  SCENE(TogglePanel, Component, shown, hidden, m_showOnAwake, m_holder, m_shownPosition,
        m_hiddenPosition, m_toggleTime, Show, Hide, ShowImmediate, HideImmediate)

 public:
  Event<> shown, hidden;  // it has arrived

  virtual void Show();
  virtual void Hide();
  virtual void ShowImmediate();
  virtual void HideImmediate();
  ToggleState toggleState() const { return m_toggleState; }

 protected:
  void OnCreated() override { m_showOnAwake ? ShowImmediate() : HideImmediate(); }
  void OnDestroyed() override { m_toggleTween.Kill(); }
  virtual void OnShowComplete();
  virtual void OnHideComplete();
  bool IsWanted() const;  // showing or shown

 private:
  bool HasHolder() const;  // tells it if not
  void Slide(ToggleState state, Vec2 to, float seconds, Action<> arrived);

  bool m_showOnAwake = false;
  Ref<RectTransform> m_holder;  // what moves; switched off while it is hidden
  Vec2 m_shownPosition{0}, m_hiddenPosition{0};
  Vec2 m_toggleTime{0.7f, 0.4f};  // seconds in, and out
  ToggleState m_toggleState = ToggleState::Hidden;
  Tween m_toggleTween;
};

using IToggleEntity = TogglePanel;

// A message with an OK button, in front of a blocker that covers the screen.
class PopupPanel : public TogglePanel {
  SCENE(PopupPanel, TogglePanel, accepted, m_blocker, m_panel, m_text, m_okButton,
        m_blockerHidingPanel, FireAcceptedEvent)

 public:
  Event<> accepted;  // as it begins to slide away after OK

  void Show() override;
  void Hide() override;
  void ShowImmediate() override;  // then a touch on the blocker always hides it
  void HideImmediate() override;

  bool isBlockerHidingPanel() const { return m_blockerHidingPanel; }
  void SetBlockerHidingPanel(bool hiding);
  void SetPanelSprite(std::shared_ptr<Picture> picture) { m_panel->SetPicture(std::move(picture)); }
  void SetText(const std::string& text) { m_text->SetText(text); }
  void ClearAccepdetEvent() { accepted.Clear(); }
  void FireAcceptedEvent() { accepted(); }

 protected:
  void OnCreated() override;

 private:
  void SetBlocker(bool isShown, bool hiding);

  Maybe<Button> m_blocker;
  Ref<Button> m_okButton;
  Ref<Image> m_panel;
  Ref<Text> m_text;
  bool m_blockerHidingPanel = true;
};

}  // namespace Dravellis::UI
