#include "core/Runtime/GUI/WarningPanel.h"

#include "core/Runtime/GUI/BuiltInText.h"
#include "core/Runtime/GUI/ButtonClickHandler.h"
#include "core/Runtime/GUI/PointerClickHandler.h"
#include "core/Runtime/Services/InAppReview.h"
#include "core/Runtime/Services/ServiceContainer.h"

namespace JXT {
namespace {

using Languages::Language;

constexpr float kClosingTime = 0.5f;  // in which it shrinks away

const std::map<Language, const char*> kPleaseWait{
    {Language::Arabic, "ارجوك انتظر"},
    {Language::Chinese, "请耐心等待"},
    {Language::French, "S'il vous plaît, attendez"},
    {Language::German, "Warten Sie mal"},
    {Language::Italian, "Attendere prego"},
    {Language::Polish, "Proszę czekać"},
    {Language::Portuguese, "Por favor aguarde"},
    {Language::Russian, "Пожалуйста, подождите"},
    {Language::Spanish, "Por favor espera"},
};

// Shows a part of the box; false if this box hasn't got it.
template <class T>
bool Reveal(const Ref<T>& part) {
  if (part) part->object().SetActive(true);
  return bool(part);
}

}  // namespace

Ref<WarningPanel> WarningPanel::Current() {
  std::erase_if(panels, [](const Ref<WarningPanel>& each) { return !each || each->disposed; });
  return panels.empty() ? nullptr : panels.back();
}

WarningPanel& WarningPanel::Make(bool layer_above_fade, bool isOrderedView) {
  const auto original = Template("WarningPanel");
  if (!original) {
    WarningPanel& none = ServiceContainer::container().Add<WarningPanel>();
    none.empty = true;
    return none;
  }
  SceneObject& object = ServiceContainer::InstantiateUI(*original, !layer_above_fade);
  WarningPanel& panel = *object.Get<WarningPanel>();
  if (!layer_above_fade && isOrderedView) OrderedViewsManager::AddView(&panel);
  if (panel.animator) panel.animator->SetTrigger("Show");
  return panel;
}

WarningPanel& WarningPanel::ShowWarningTryLater(bool layer_above_fade, bool isOrderedView) {
  if (auto current = Current()) return *current;
  return Show(BuiltInText("Ой, что-то сломалось. Пожалуйста, повторите попытку позже.",
                          "Oh, something broken. Please try again later."),
              layer_above_fade, isOrderedView)
      .OnAccept();
}

WarningPanel& WarningPanel::ShowPleaseWait(bool layer_above_fade, bool externalLink) {
  const auto text = kPleaseWait.find(LocalizationManager::GetLanguage());
  return Show(text == kPleaseWait.end() ? "Please wait" : text->second, layer_above_fade,
              externalLink)
      .SetEndlessProgress()
      .OnFadeClick();
}

WarningPanel& WarningPanel::ShowNoConnection(bool layer_above_fade, bool isOrderedView) {
  return Show(layer_above_fade, isOrderedView).SetImage(Picture::Load("Nointernet"), true);
}

WarningPanel& WarningPanel::ShowUpdateApplication() {
  WarningPanel& panel = Show(true);
  return panel.SetMessage(BuiltInText("Пожалуйста, обновите игру!", "Please update!"))
      .SetTitle(BuiltInText("Вышло важное обновление!", "Update is available!"))
      .OnAccept({&panel, &WarningPanel::OnAcceptUpdate}, false);
}

WarningPanel& WarningPanel::ShowForParents(const std::string& message) {
  return Show(message, false).SetTitle(BuiltInText("Для родителей", "For parents")).OnAccept();
}

void WarningPanel::OnAcceptUpdate() {
  if (Device::Platform() == Platform::Android) {
    Services::InAppReview::OpenBrowser();
  } else {
    HideMessage();
  }
}

void WarningPanel::Hide() {
  if (auto current = Current()) current->HideMessage();
}

WarningPanel& WarningPanel::SetTitle(const std::string& message) {
  if (Reveal(tigle_text)) tigle_text->SetText(message);
  return *this;
}

WarningPanel& WarningPanel::SetMessage(const std::string& message) {
  if (Reveal(warning_text)) warning_text->SetText(message);
  return *this;
}

WarningPanel& WarningPanel::SetToggle(const std::string& toggle_message, Action<bool> on_toggle,
                                      bool def_value) {
  if (!toggle) return *this;
  toggle->object().SetActive(!toggle_message.empty());
  if (toggle_message.empty()) return *this;
  if (toggle_text) toggle_text->SetText(toggle_message);
  toggle->OnChanged.Clear();
  toggle->SetSilently(def_value);
  toggle->OnChanged += std::move(on_toggle);
  return *this;
}

std::optional<bool> WarningPanel::TryGetToggleValue() const {
  return toggle ? std::optional(toggle->on()) : std::nullopt;
}

WarningPanel& WarningPanel::SetImage(std::shared_ptr<Picture> sprite, bool isBlinking) {
  if (!Reveal(image)) return *this;
  image->SetPicture(std::move(sprite));
  const Action<PointerEvent&> click(this, &WarningPanel::OnImageClick);
  PointerClickHandler& handler = PointerClickHandler::On(image->object());
  handler.click -= click;
  handler.OnClick(click);
  KillTweens(*image);
  if (isBlinking) {
    FadeTo(*image, 0.25f, 1)
        .Eased(Ease::Linear)
        .Loops(kEndless, Loop::BackAndForth)
        .On(Clock::Real);
  }
  return *this;
}

void WarningPanel::OnImageClick() {
  if (!disposed && accept_button) accept_button->OnClick();
}

WarningPanel& WarningPanel::OnAccept(Action<> on_accept, bool close_on_accept) {
  AddAction(accept_button, std::move(on_accept), close_on_accept);
  return *this;
}

WarningPanel& WarningPanel::OnCancel(Action<> on_cancel, bool cloase_on_cancel) {
  AddAction(cancel_button, std::move(on_cancel), cloase_on_cancel);
  return *this;
}

WarningPanel& WarningPanel::OnFadeClick(Action<> on_fade_click, bool close_on_click) {
  if (empty) return *this;
  click_on_fade -= Closing();
  click_on_fade += std::move(on_fade_click);
  if (close_on_click) click_on_fade += Closing();
  return *this;
}

Action<> WarningPanel::Closing() {
  return {this, static_cast<void (WarningPanel::*)()>(&WarningPanel::HideMessage)};
}

// The box closes after all that the button does.
void WarningPanel::AddAction(const Ref<Button>& button, Action<> action, bool close) {
  if (!Reveal(button)) return;
  button->OnClick += std::move(action);
  if (!close) return;
  button->OnClick -= Closing();
  button->OnClick += Closing();
}

void WarningPanel::OnPointerClick(PointerEvent&) {
  if (!disposed) click_on_fade();
}

WarningPanel& WarningPanel::SetEndlessProgress(bool with_rotation) {
  if (endless_process_enabled || !Reveal(process_indicator)) return *this;
  endless_process_enabled = true;
  if (with_rotation) rotation = process_indicator->object().Add<EndlessRotation>();
  indicatorAction = StartRoutine(EndlessIndicatorAction());
  return *this;
}

WarningPanel& WarningPanel::SetProgress(float percent) {
  StopEndlessProgress();
  if (Reveal(process_indicator)) process_indicator->SetFill(std::clamp(percent, 0.0f, 1.0f));
  return *this;
}

WarningPanel& WarningPanel::HideProgressIndicator() {
  StopEndlessProgress();
  if (process_indicator) process_indicator->object().SetActive(false);
  return *this;
}

void WarningPanel::StopEndlessProgress() {
  if (!std::exchange(endless_process_enabled, false)) return;
  indicatorAction.Stop();
  if (rotation) Destroy(*rotation);
  process_indicator->transform().SetLocalScale(1);
  process_indicator->transform().SetLocalAngles(Vec3(0));
}

// The ring fills, and empties from the other end.
Routine WarningPanel::EndlessIndicatorAction() {
  while (true) {
    const double phase = std::fmod(Time::RealNow(), 2.0);
    process_indicator->SetFill(static_cast<float>(1 - std::abs(phase - 1)));
    process_indicator->transform().SetLocalScale(Vec3(phase < 1 ? 1 : -1, 1, 1));
    co_yield NextFrame();
  }
}

WarningPanel& WarningPanel::HideMessage(float delay) {
  if (!empty) close_delay = delay;
  return *this;
}

void WarningPanel::OnFrame() {
  if (!close_delay) return;
  if (*close_delay < 0) {
    close_delay.reset();
    HideMessage();
  } else {
    *close_delay -= Time::RealDelta();
  }
}

void WarningPanel::HideMessage() {
  if (std::exchange(disposed, true)) return;
  if (empty) return Destroy(*this);
  Fingers::ExpectSecondPress();
  // A second tap on a button would do its work twice.
  for (auto& each : GetAllInChildren<Selectable>(Inactive::Include)) each->SetInteractable(false);
  if (animator) animator->SetTrigger("Hide");
  After(RealSeconds(kClosingTime), {this, [this] { Destroy(object()); }});
}

void WarningPanel::OnVisibilityChanged(bool visible) {
  const bool wasActive = object().active();
  object().SetActive(visible);
  if (!visible || disposed) return;
  std::erase(panels, Ref<WarningPanel>(this));
  panels.push_back(this);
  if (wasActive) return;
  if (animator) animator->SetTrigger("Show");
  if (endless_process_enabled) indicatorAction = StartRoutine(EndlessIndicatorAction());
}

}  // namespace JXT
