#pragma once

#include "core/Runtime/GUI/OrderedViewsManager.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Controls.h"

namespace JXT {

class EndlessRotation;

// A box over the whole screen with whatever it is given: a title, a message, a picture, a switch, a
// progress, buttons.
//
//   WarningPanel::Show(question, false).OnAccept(&Program::Quit, false).OnCancel();
//
// Each call to Show makes a new box. Below the fade, boxes take part in the ordered views: the
// newest is seen, and closing it uncovers the one before. Boxes survive scene changes, and are made
// from the template WarningPanel; without that all calls do nothing.
class WarningPanel : public Component, public IOrderedView, public IPointerClick {
  SCENE(WarningPanel, Component, animator, tigle_text, warning_text, toggle, toggle_text, image,
        process_indicator, accept_button, cancel_button)

 public:
  static bool IsShown() { return bool(Current()); }
  static Ref<WarningPanel> Current();  // the newest that is not closing

  static WarningPanel& Show(std::same_as<bool> auto layer_above_fade, bool isOrderedView = true) {
    return Make(layer_above_fade, isOrderedView);
  }
  static WarningPanel& Show(const std::string& message, bool layer_above_fade,
                            bool isOrderedView = true) {
    return Make(layer_above_fade, isOrderedView).SetMessage(message);
  }
  // The current box, whatever it says, or one that asks to try again later.
  static WarningPanel& ShowWarningTryLater(bool layer_above_fade = true, bool isOrderedView = true);
  static WarningPanel& ShowPleaseWait(bool layer_above_fade = true, bool externalLink = true);
  static WarningPanel& ShowNoConnection(bool layer_above_fade = true, bool isOrderedView = true);
  static WarningPanel& ShowUpdateApplication();
  static WarningPanel& ShowForParents(const std::string& message);
  static void Hide();  // closes the current one

  WarningPanel& SetTitle(const std::string& message);
  WarningPanel& SetMessage(const std::string& message);
  // Without a message there is no switch. The callback hears what the player changes.
  WarningPanel& SetToggle(const std::string& toggle_message, Action<bool> on_toggle = nullptr,
                          bool def_value = true);
  std::optional<bool> TryGetToggleValue() const;
  // A touch of the picture accepts.
  WarningPanel& SetImage(std::shared_ptr<Picture> sprite, bool isBlinking = false);
  // These show their button, and add an action to it.
  WarningPanel& OnAccept(Action<> on_accept = nullptr, bool close_on_accept = true);
  WarningPanel& OnCancel(Action<> on_cancel = nullptr, bool cloase_on_cancel = true);
  // A touch beside the box.
  WarningPanel& OnFadeClick(Action<> on_fade_click = nullptr, bool close_on_click = true);

  WarningPanel& SetEndlessProgress(bool with_rotation = true);
  WarningPanel& SetProgress(float percent);  // 0 to 1
  WarningPanel& HideProgressIndicator();

  WarningPanel& HideMessage(float delay);  // closes it after that much real time
  void HideMessage();                      // closes it
  bool closing() const { return disposed; }

  void OnVisibilityChanged(bool visible) override;

 private:
  static WarningPanel& Make(bool layer_above_fade, bool isOrderedView);
  void OnCreated() override { panels.push_back(this); }
  void OnFrame() override;
  void OnDestroyed() override { OrderedViewsManager::RemoveView(this); }
  void OnPointerClick(PointerEvent&) override;
  void OnImageClick();
  void OnAcceptUpdate();
  Action<> Closing();
  void AddAction(const Ref<Button>& button, Action<> action, bool close);
  void StopEndlessProgress();
  Routine EndlessIndicatorAction();

  Ref<Animator> animator;
  Ref<Text> tigle_text, warning_text, toggle_text;
  Ref<Toggle> toggle;
  Ref<Image> image, process_indicator;
  Ref<Button> accept_button, cancel_button;

  Event<> click_on_fade;
  RoutineHandle indicatorAction;
  Ref<EndlessRotation> rotation;  // of the indicator
  bool endless_process_enabled = false;
  std::optional<float> close_delay;  // seconds until it closes itself
  bool empty = false;                // there is no template
  bool disposed = false;             // it is closing

  static inline std::vector<Ref<WarningPanel>> panels;  // the current one last
};

}  // namespace JXT
