#pragma once

#include "core/Runtime/Services/AgentObject.h"
#include "engine/interface/Canvas.h"

namespace JXT {

// Hears when the screen begins to go dark and when all of it is visible again. Implemented by
// components and other engine objects.
struct IFadeCallbackReceiver {
  virtual ~IFadeCallbackReceiver() = default;
  virtual void OnScreenBeganToGetDark() = 0;
  virtual void OnScreenBecameFullyVisible() = 0;
};

// Darkens and reveals the whole screen, in real time, and shows the loading picture on the dark
// screen. A new fade finishes the running one at once, its callback included.
//
// It comes from the template FadeScreen: a full-screen object with an Image and a CanvasGroup. All
// of its children together are the loading picture; the first one is an Image that can also cover
// the screen by its fill share.
class ServiceFade : public AgentObject<ServiceFade> {
  SCENE(ServiceFade, Component)

 public:
  // Dark is 1, visible 0. An invisible colour stands for the template's own.
  static RoutineHandle FadeScreen(float target_alpha, float duration, Action<> callback = nullptr,
                                  Colour background_color = {0, 0, 0, 0});
  // Fills the screen from one side, and holds that for half of the duration.
  static RoutineHandle FadeScreenFillAmount(float target, float duration,
                                            Action<> callback = nullptr,
                                            bool visible_loading_ui = false);
  static void SetAlpha(float target_alpha);
  static RoutineHandle SceneTransition(bool open, Action<> callback, float fade_time) {
    return FadeScreen(open ? 0 : 1, fade_time, std::move(callback));
  }

  static void ShowLoadingUI() { SetLoadingUI(true); }
  static void HideLoadingUI() { SetLoadingUI(false); }

  static void AddReceiver(Ref<IFadeCallbackReceiver> receiver);  // once, however often it is added
  static void RemoveReceiver(const Ref<IFadeCallbackReceiver>& receiver);
  template <class T>
  static Ref<T> FindReceiver() {
    for (const auto& each : fade_receivers) {
      if (auto* found = dynamic_cast<T*>(each.get())) return found;
    }
    return nullptr;
  }
  template <class T>
  static void RemoveReceiver() {
    std::erase_if(fade_receivers, [](auto& each) { return dynamic_cast<T*>(each.get()); });
  }

 private:
  // The running fade.
  struct FadeJob {
    RoutineHandle job;
    Action<> callback;
  };

  void OnAgentCreated() override;
  static Ref<ServiceFade> Fade();
  void Begin(float target);
  void End(float target);
  Routine MoveOpacity(float target_alpha, float speed);
  Routine MoveFill(float target, float duration, bool visible_loading_ui);
  static void FinishJob();
  static RoutineHandle OnlyTell(float target, const Action<>& callback);
  static void SetLoadingUI(bool visible);
  static void CallReceivers(void (IFadeCallbackReceiver::*call)());

  Ref<CanvasGroup> fade_group;
  Ref<Image> background;
  Ref<Image> imageFillAmount;
  std::vector<Ref<SceneObject>> children;  // the loading picture
  Colour default_color;

  static inline std::vector<Ref<IFadeCallbackReceiver>> fade_receivers;
  static inline std::optional<FadeJob> fadeJob;
};

}  // namespace JXT
