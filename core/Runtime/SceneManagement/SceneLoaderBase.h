#pragma once

#include "core/Runtime/SceneManagement/Loadable.h"
#include "core/Runtime/SceneManagement/TransitionHandler.h"
#include "core/Runtime/Services/JXTSettings.h"
#include "core/Runtime/Services/SafeEvent.h"

namespace JXT::SceneManagement {

// The one way from scene to scene, one change at a time: the screen darkens, the scene offers are
// asked, the queued loads run, the scene loads, the screen is revealed. The game goes through
// SceneLoader, which names scenes by their enumeration.
class SceneLoaderBase {
 public:
  static constexpr const char* zero_scene = "InitScene";  // in which the program starts
  static constexpr const char* none_scene = "None";
  static constexpr const char* transition_simulation = "Simulation-Scene";

  // --- Requests ---
  //
  // The change begins in the next frame; until then the caller may still set what the handler
  // offers: SwitchToScene("MainMenu")->FadeColor(white). While a change is under way a request is
  // refused, and the answer is the running one. A time below 0 is that of the project settings.

  static Ref<TransitionHandler> SwitchToScene(const std::string& target_scene,
                                              float fade_duration = -1);
  static Ref<TransitionHandler> SwitchToScene(const std::string& target_scene,
                                              TransitionMethod transition_type,
                                              float fade_duration = -1);
  // The old scene is gone before the new one begins to load.
  static Ref<TransitionHandler> SwitchViaEmpty(const std::string& target_scene);
  // Darkens and reveals the screen without another scene; queued loads run, and `show_ads` may put
  // an advert up. Despite its name, the first action is called at the end, not on the dark screen.
  static Ref<TransitionHandler> SimulateTransition(Action<> on_screen_obscured,
                                                   Action<> show_ads = nullptr,
                                                   float override_duration = -1);
  // The same, asking the scene offers as if the scene `name` were left.
  static Ref<TransitionHandler> SimulateTransition(const std::string& name,
                                                   Action<> on_screen_obscured,
                                                   float override_duration = -1);
  static Ref<TransitionHandler> ApplyTransition(std::shared_ptr<TransitionHandler> handler);

  // --- What is going on ---

  static inline SafeEvent<> OnScreenObscured;                        // the screen is dark
  static inline Event<float> OnLoadProgressChange;                   // 0 to 1
  static bool IsLoadingLevel() { return bool(transition_handler); }  // until the reveal begins
  static Ref<TransitionHandler> GetTransitionHandler() { return transition_handler.get(); }
  static std::string GetTargetSceneName();               // the current one while nothing changes
  static void SetTargetScene(const std::string& scene);  // for offers that redirect
  static std::string GetCurrentSceneName() { return Scene::Active().name(); }
  static const std::string& GetSuspendedSceneName() { return suspended_scene; }  // by an offer
  static const std::string& GetPreviousSceneName() { return previous_scene; }
  static bool IsSceneActive(std::string_view name);
  static const std::string& first_scene() { return JXTSettings::settings().first_scene_name; }
  static float transition_duration() { return JXTSettings::settings().transition_duration; }

  // --- Scene offers ---

  static void AddOffer(std::shared_ptr<ISceneOffer> offer);
  static void RemoveOffer(const ISceneOffer& offer);
  static const std::vector<std::shared_ptr<ISceneOffer>>& OffersList();  // ascending by priority
  template <class T>
  static std::shared_ptr<T> FindOffer() {
    return Find<T>(OffersList());
  }
  template <class T>
  static void RemoveOffers() {
    while (auto offer = FindOffer<T>()) RemoveOffer(*offer);
  }

  // --- Loads that the next scene change waits for ---

  static void AddLoadable(std::shared_ptr<ILoadable> loadable);
  static void RemoveLoadable(const std::string& identifier);  // disposes of it
  template <class T>
  static std::shared_ptr<T> FindLoadable() {
    return Find<T>(loaddable_list);
  }
  static bool IsResourcesAreWaiting();

  // --- For transition handlers ---

  static void ScreenObscured();
  static void ChangeLoadProgress(float progress) { OnLoadProgressChange(progress); }
  static void CompleteTransition();
  static OfferReply CheckAllOffers(std::string current_scene, std::string target_scene);
  static Routine LoadResourcesAction();  // runs the queued loads one after another

 private:
  template <class T, class List>
  static std::shared_ptr<T> Find(const List& list) {
    for (const auto& each : list) {
      if (auto found = std::dynamic_pointer_cast<T>(each)) return found;
    }
    return nullptr;
  }

  static FadeType GetFadeType();

  static void InitializeSceneOffers();
  static void SortOffers();
  static std::shared_ptr<ISceneOffer> AskOffers(const std::function<bool(ISceneOffer&)>& answers);
  static int GetOfferToShow(const std::string& current_scene, const std::string& target_scene = "");
  static void TrySetPreviousSceneName(const std::string& scene);
  static void Dispose(ILoadable& loadable);

  static void StaticAwake();
  static const Program::RunOnLoad kStart;

  static inline std::shared_ptr<TransitionHandler> transition_handler;
  static inline std::vector<std::shared_ptr<ILoadable>> loaddable_list;
  static inline std::optional<std::vector<std::shared_ptr<ISceneOffer>>> offers_list;
  static inline int priority = 0;  // of the offer that was chosen at the last request
  static inline std::string suspended_scene;
  static inline std::string previous_scene = none_scene;
};

}  // namespace JXT::SceneManagement

namespace JXT {
using SceneManagement::SceneLoaderBase;
using SceneManagement::TransitionHandler;
}  // namespace JXT
