#include "core/Runtime/SceneManagement/ServiceFade.h"

#include "core/Runtime/Services/CatchedException.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Utils/Utils.h"

namespace JXT {
namespace {

constexpr float kDark = 0.9f;       // from here on the screen counts as dark
constexpr float kVisible = 0.01f;   // up to here as visible
constexpr float kFillStep = 0.02f;  // at most, in one frame

}  // namespace

void ServiceFade::OnAgentCreated() {
  fade_group = Get<CanvasGroup>();
  background = Get<Image>();
  default_color = background->colour();
  for (SceneObject* child : object().children()) {
    child->SetActive(false);
    children.push_back(child);
  }
  if (!children.empty()) imageFillAmount = children.front()->Get<Image>();
  object().SetActive(false);
}

// None, with a warning, where the game has no such template.
Ref<ServiceFade> ServiceFade::Fade() {
  CheckUIAgent("FadeScreen", true);
  return Instance();
}

RoutineHandle ServiceFade::FadeScreen(float target_alpha, float duration, Action<> callback,
                                      Colour background_color) {
  const auto fade = Fade();
  if (!fade) return OnlyTell(target_alpha, callback);
  FinishJob();
  target_alpha = std::clamp(target_alpha, 0.0f, 1.0f);
  fade->fade_group->SetEnabled(true);
  fade->background->SetEnabled(true);
  fade->background->SetColour(background_color == Colour{0, 0, 0, 0} ? fade->default_color
                                                                     : background_color);
  if (fade->imageFillAmount) {
    fade->imageFillAmount->SetFill(1);
    fade->imageFillAmount->object().SetActive(false);
  }
  fade->Begin(target_alpha);

  fadeJob = FadeJob{{}, std::move(callback)};
  const float opacity = fade->fade_group->opacity();
  if (duration > 0 && opacity != target_alpha) {
    const float speed = Utils::CalcMultiplier(opacity, target_alpha, duration);
    return fadeJob->job = CoroutineHandler::Start(fade->MoveOpacity(target_alpha, speed), false);
  }
  fade->fade_group->SetOpacity(target_alpha);
  fade->End(target_alpha);
  return {};
}

Routine ServiceFade::MoveOpacity(float target_alpha, float speed) {
  while (fade_group->opacity() != target_alpha) {
    fade_group->SetOpacity(
        MoveTowards(fade_group->opacity(), target_alpha, Time::RealDelta() * speed));
    co_yield NextFrame();
  }
  End(target_alpha);
}

RoutineHandle ServiceFade::FadeScreenFillAmount(float target, float duration, Action<> callback,
                                                bool visible_loading_ui) {
  const auto fade = Fade();
  if (!fade) return OnlyTell(target, callback);
  if (!fade->imageFillAmount) return FadeScreen(target, duration, std::move(callback));
  FinishJob();
  target = std::clamp(target, 0.0f, 1.0f);
  fade->object().SetActive(true);
  fade->fade_group->SetEnabled(false);
  fade->background->SetEnabled(false);
  Image& image = *fade->imageFillAmount;
  image.object().SetActive(true);
  if (target > kDark) image.SetFill(1 - target);
  fade->Begin(target);

  fadeJob = FadeJob{{}, std::move(callback)};
  if (duration > 0 && (image.fill() != target || target > 0)) {
    return fadeJob->job = CoroutineHandler::Start(
               fade->MoveFill(target, duration / 2, visible_loading_ui), false);
  }
  image.SetFill(target);
  fade->End(target);
  return {};
}

// Fills or drains the screen in the given time, and holds a filled one for as long again.
Routine ServiceFade::MoveFill(float target, float duration, bool visible_loading_ui) {
  Image& image = *imageFillAmount;
  const float speed = Utils::CalcMultiplier(image.fill(), target, duration);
  while (image.fill() != target) {
    image.SetFill(
        MoveTowards(image.fill(), target, std::min(Time::RealDelta() * speed, kFillStep)));
    co_yield NextFrame();
  }
  if (visible_loading_ui && target > 0.5f) ShowLoadingUI();
  if (target > 0) co_yield RealSeconds(duration);
  End(target);
}

void ServiceFade::Begin(float target) {
  if (target <= kDark) return;
  CallReceivers(&IFadeCallbackReceiver::OnScreenBeganToGetDark);
  object().SetActive(true);
}

void ServiceFade::End(float target) {
  const Action<> callback = std::exchange(fadeJob, std::nullopt)->callback;
  if (target < kVisible) {
    object().SetActive(false);
    fade_group->SetOpacity(0);  // a fade by the fill share has left it as it was
    CallReceivers(&IFadeCallbackReceiver::OnScreenBecameFullyVisible);
  }
  callback();
}

// The callback may start another fade, which is finished in its turn.
void ServiceFade::FinishJob() {
  while (fadeJob) {
    JXTDebugExtensions::Warning(
        JXTDebug::SceneLoader,
        "ServieFade ► The current dimming operation is interrupted to start a new one.");
    FadeJob job = *std::exchange(fadeJob, std::nullopt);
    job.job.Stop();
    try {
      job.callback();
    } catch (...) {
      CatchedException::Log("Service Fade Callback");
    }
  }
}

void ServiceFade::SetAlpha(float target_alpha) {
  if (const auto fade = Fade()) {
    FinishJob();
    fade->fade_group->SetOpacity(target_alpha);
  }
}

void ServiceFade::SetLoadingUI(bool visible) {
  if (!Instance()) return;
  for (const auto& child : Instance()->children) {
    if (child) child->SetActive(visible);
  }
}

RoutineHandle ServiceFade::OnlyTell(float target, const Action<>& callback) {
  if (target > 0.99f) {
    CallReceivers(&IFadeCallbackReceiver::OnScreenBeganToGetDark);
  } else if (target < 0.1f) {
    CallReceivers(&IFadeCallbackReceiver::OnScreenBecameFullyVisible);
  }
  callback();
  return {};
}

// --- Receivers ---

void ServiceFade::AddReceiver(Ref<IFadeCallbackReceiver> receiver) {
  RemoveReceiver(nullptr);  // those that have gone
  if (std::find(fade_receivers.begin(), fade_receivers.end(), receiver) == fade_receivers.end()) {
    fade_receivers.push_back(std::move(receiver));
  }
}

void ServiceFade::RemoveReceiver(const Ref<IFadeCallbackReceiver>& receiver) {
  std::erase(fade_receivers, receiver);
}

void ServiceFade::CallReceivers(void (IFadeCallbackReceiver::*call)()) {
  for (const auto& receiver : std::vector(fade_receivers)) {
    try {
      if (receiver) (receiver.get()->*call)();
    } catch (...) {
      CatchedException::Log("ServiceFade");
    }
  }
}

}  // namespace JXT
