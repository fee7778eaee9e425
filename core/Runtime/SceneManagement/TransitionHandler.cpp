#include "core/Runtime/SceneManagement/TransitionHandler.h"

#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/SceneManagement/ServiceFade.h"
#include "core/Runtime/Services/AdsInterop.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/CoroutineHandler.h"
#include "core/Runtime/Services/JXTDebug.h"
#include "core/Runtime/Services/NextFrameCall.h"

namespace JXT::SceneManagement {
namespace {

float OrSetting(float duration) {
  return duration < 0 ? SceneLoaderBase::transition_duration() : duration;
}

}  // namespace

TransitionHandler::TransitionHandler(std::string target_scene, float fade_duration,
                                     FadeType fade_type)
    : target_scene(std::move(target_scene)),
      fade_type(fade_type),
      fade_in_duration(OrSetting(fade_duration)),
      fade_out_duration(fade_in_duration) {}

TransitionHandler& TransitionHandler::VisibleLoading(bool visible) {
  visible_loading_ui = visible;
  return *this;
}
TransitionHandler& TransitionHandler::FadeColor(Colour colour) {
  fade_color = colour;
  return *this;
}
TransitionHandler& TransitionHandler::HandleILoadable(bool handle) {
  handle_loadables = handle;
  return *this;
}
TransitionHandler& TransitionHandler::FadeInDuration(float seconds) {
  fade_in_duration = OrSetting(seconds);
  return *this;
}
TransitionHandler& TransitionHandler::FadeOutDuration(float seconds) {
  fade_out_duration = OrSetting(seconds);
  return *this;
}
TransitionHandler& TransitionHandler::AnimationDuration(float seconds) {
  animation_duration = seconds;
  return *this;
}
TransitionHandler& TransitionHandler::AllowScreenObscuredEvent(bool allow) {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Set Wait of allowance to complete transition");
  allow_screen_obscured_event = allow;
  return *this;
}
TransitionHandler& TransitionHandler::AllowSceneActivation(bool allow) {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Allow scene activation state changed to ",
                          allow ? "True" : "False");
  allow_done_transition = allow;
  return *this;
}

bool TransitionHandler::IsValid() {
  if (target_scene.empty() || target_scene == SceneLoaderBase::none_scene) {
    JXTDebugExtensions::Error(JXTDebug::SceneLoader, "Switch to Null scene is impossible!");
    return false;
  }
  if (loadState >= LoadState::Loading) {
    JXTDebugExtensions::Error(
        JXTDebug::SceneLoader,
        "The current transition is considered completed and cannot be reused.");
    return false;
  }
  loadState = LoadState::WaitOfPrepare;
  NextFrameCall::Add({this, &TransitionHandler::NextFrameInit});
  return true;
}

void TransitionHandler::NextFrameInit() {
  if (loadState != LoadState::WaitOfPrepare) {
    return JXTDebugExtensions::Log(
        JXTDebug::SceneLoader,
        "The call init the scene transition, was ignored since init already started.");
  }
  loadState = LoadState::Prepared;
  PrepareTransition();
}

void TransitionHandler::Darken(Action<> dark) {
  // A change that was stopped meanwhile does not go on.
  const Action<> callback(this, [this, dark] {
    if (loadState == LoadState::Prepared) dark();
  });
  if (fade_type == FadeType::Standard) {
    ServiceFade::FadeScreen(1, fade_in_duration, callback, fade_color);
  } else {
    ServiceFade::FadeScreenFillAmount(1, fade_in_duration, callback, visible_loading_ui);
  }
}

void TransitionHandler::Reveal() {
  if (fade_type == FadeType::Standard) {
    ServiceFade::FadeScreen(0, fade_out_duration, nullptr, fade_color);
  } else {
    ServiceFade::FadeScreenFillAmount(0, fade_out_duration);
  }
}

void TransitionHandler::ScreenObscured() {
  if (allow_screen_obscured_event) SceneLoaderBase::ScreenObscured();
}

OfferReply TransitionHandler::CheckAllOffers(const std::string& current_scene) {
  const OfferReply reply = SceneLoaderBase::CheckAllOffers(current_scene, target_scene);
  if (reply == OfferReply::ShowWithAds) {
    WaitForAdvert();
  } else {
    ContinueLoad();
  }
  return reply;
}

void TransitionHandler::WaitForAdvert() {
  AdsInterop::OnFullscreenAdVisibilityChanged +=
      {this, &TransitionHandler::ContinueLoadAfterAdsOfferDone};
  // It may have failed, or closed, before anybody listened.
  if (!AdsInterop::isFullscreenAdVisible()) ContinueLoadAfterAdsOfferDone(false);
}

void TransitionHandler::ContinueLoadAfterAdsOfferDone(bool visible) {
  if (visible) return;
  AdsInterop::OnFullscreenAdVisibilityChanged -=
      {this, &TransitionHandler::ContinueLoadAfterAdsOfferDone};
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Continue transition after all offers done");
  ContinueLoad();
}

void TransitionHandler::ContinueLoad() {
  if (loadState != LoadState::Prepared) {
    return JXTDebugExtensions::Log(
        JXTDebug::SceneLoader,
        "The call to continue loading the scene, after processing the Scene Offers, was ignored "
        "since the load already started.");
  }
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Start coroutine of Load scene resources");
  loadState = LoadState::Loading;
  loading_since = Time::RealNow();
  loadAction = CoroutineHandler::Start(LoadAction(), false);
}

bool TransitionHandler::MayEnd() const {
  return allow_done_transition && Time::RealNow() - loading_since >= animation_duration;
}

void TransitionHandler::Complete() {
  if (visible_loading_ui) ServiceFade::HideLoadingUI();
  Reveal();
  SceneLoaderBase::CompleteTransition();
}

void TransitionHandler::Stop() {
  const auto handler = SceneLoaderBase::GetTransitionHandler();
  if (!handler) return;
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Stop transition action");
  handler->loadState = LoadState::Stopped;
  handler->loadAction.Stop();
  if (handler->operation) handler->operation->activationAllowed = false;
  handler->fade_out_duration = 0;
  handler->Complete();
}

// --- TransitionHandlerMain ---

void TransitionHandlerMain::PrepareTransition() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Prepare default transition ",
                          EnumName(fade_type));
  Darken({this, &TransitionHandlerMain::ChangeScene});
}

void TransitionHandlerMain::ChangeScene() {
  ScreenObscured();
  CheckAllOffers(SceneLoaderBase::GetCurrentSceneName());
}

Routine TransitionHandlerMain::LoadAction() {
  if (visible_loading_ui) ServiceFade::ShowLoadingUI();
  SceneLoaderBase::ChangeLoadProgress(0.01f);
  co_yield LoadAndActivate(1, 0.05f);
}

// The progress is told as a share of the load's own, from a beginning on.
Routine TransitionHandlerMain::LoadAndActivate(float share, float from) {
  if (handle_loadables) co_yield SceneLoaderBase::LoadResourcesAction();
  operation = LoadTargetScene();
  if (operation) {
    while (!operation->done()) {
      operation->activationAllowed = MayEnd();
      SceneLoaderBase::ChangeLoadProgress(std::min(operation->progress() * share + from, 1.0f));
      co_yield NextFrame();
    }
    SceneLoaderBase::ChangeLoadProgress(1);
    while (!allow_done_transition) co_yield NextFrame();
  }
  Complete();
}

// The first scene where there is none of that name; none only where that is missing too, and then
// the scene that is still open comes back.
std::shared_ptr<SceneLoad> TransitionHandlerMain::LoadTargetScene() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Load target scene: ", target_scene);
  auto load = Scene::Load(target_scene);
  if (!load && target_scene != SceneLoaderBase::first_scene()) {
    JXTDebugExtensions::Error(JXTDebug::SceneLoader, "There is no scene ", target_scene);
    target_scene = SceneLoaderBase::first_scene();
    load = Scene::Load(target_scene);
  }
  if (!load)
    JXTDebugExtensions::Error(JXTDebug::SceneLoader, "First scene ", target_scene,
                              " are not found.");
  return load;
}

// --- TransitionViaEmpty ---

void TransitionViaEmpty::PrepareTransition() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Prepare transition via empty");
  Darken({this, &TransitionViaEmpty::SceneFaded});
}

void TransitionViaEmpty::SceneFaded() {
  ScreenObscured();
  if (visible_loading_ui) ServiceFade::ShowLoadingUI();
  SceneLoaderBase::ChangeLoadProgress(0.01f);
  loadAction = CoroutineHandler::Start(LoadEmptyScene(), false);
}

Routine TransitionViaEmpty::LoadEmptyScene() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Load empty scene");
  Scene& current = Scene::Active();
  const std::string current_scene = current.name();
  Scene::SetActive(Scene::MakeEmpty(SceneLoaderBase::none_scene));
  const auto unload = Scene::Unload(current);
  while (!unload->done()) {
    SceneLoaderBase::ChangeLoadProgress(unload->progress() * 0.5f);
    co_yield NextFrame();
  }
  const OfferReply reply = CheckAllOffers(current_scene);
  // The advert plays over the empty scene.
  if (reply == OfferReply::ShowWithAds && loadState == LoadState::Prepared) {
    ServiceFade::SetAlpha(0);
  }
}

Routine TransitionViaEmpty::LoadAction() {
  ServiceFade::SetAlpha(1);
  co_yield LoadAndActivate(0.5f, 0.6f);
}

// --- SimulationTransitionHandler ---

SimulationTransitionHandler::SimulationTransitionHandler(std::string name, Action<> screen_changed,
                                                         Action<> show_ads, float fade_duration,
                                                         FadeType fade_type)
    : TransitionHandler(std::move(name), fade_duration, fade_type),
      screen_changed(std::move(screen_changed)),
      show_ads(std::move(show_ads)) {
  visible_loading_ui = false;
  fade_color = {0, 0, 0, 1};
}

void SimulationTransitionHandler::PrepareTransition() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader,
                          "Prepare simulation transition without change scene");
  Darken({this, &SimulationTransitionHandler::ScreenGotObscured});
}

void SimulationTransitionHandler::ScreenGotObscured() {
  ScreenObscured();
  if (!show_ads || AdsInterop::isFullscreenAdVisible()) return ContinueLoad();
  Guarded(this, "show_ads", [&] { show_ads(); });
  WaitForAdvert();
}

Routine SimulationTransitionHandler::LoadAction() {
  co_yield RunWaitingLoads();
  Complete();
  CallScreenChanged();
}

Routine SimulationTransitionHandler::RunWaitingLoads() {
  if (handle_loadables && SceneLoaderBase::IsResourcesAreWaiting()) {
    if (visible_loading_ui) ServiceFade::ShowLoadingUI();
    co_yield SceneLoaderBase::LoadResourcesAction();
  }
  while (!MayEnd()) co_yield NextFrame();
}

void SimulationTransitionHandler::CallScreenChanged() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Simulation call Screen Changed event");
  try {
    screen_changed();
  } catch (...) {
    JXTDebugExtensions::Exception(JXTDebug::SceneLoader, "On Screen Changed");
  }
}

// --- SimulationTransitionOffersHandler ---

SimulationTransitionOffersHandler::SimulationTransitionOffersHandler(std::string name,
                                                                     Action<> screen_changed,
                                                                     float fade_duration,
                                                                     FadeType fade_type)
    : SimulationTransitionHandler(name, std::move(screen_changed), nullptr, fade_duration,
                                  fade_type),
      transition_name(std::move(name)) {}

void SimulationTransitionOffersHandler::ScreenGotObscured() {
  ScreenObscured();
  const OfferReply reply =
      SceneLoaderBase::CheckAllOffers(transition_name, SceneLoaderBase::transition_simulation);
  if (reply == OfferReply::ShowWithAds) return WaitForAdvert();
  if (reply == OfferReply::ShownNoAds) {
    if (visible_loading_ui) ServiceFade::ShowLoadingUI();
    JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Load Offer scene: ", target_scene);
    if (auto load = Scene::Load(target_scene, SceneMode::OnTop)) {
      loadAction = CoroutineHandler::Start(LoadOfferScene(std::move(load)), false);
      return;
    }
  }
  ContinueLoad();
}

Routine SimulationTransitionOffersHandler::LoadOfferScene(std::shared_ptr<SceneLoad> load) {
  if (animation_duration > 0) co_yield RealSeconds(animation_duration);
  co_yield Wait(load);
  left_scene = Scene::Active();
  if (Scene* scene = Scene::FindOpen(load->name())) Scene::SetActive(*scene);
  ServiceFade::HideLoadingUI();
  Reveal();
}

void SimulationTransitionOffersHandler::CompleteOffer() {
  JXTDebugExtensions::Log(JXTDebug::SceneLoader, "Complete offer");
  Darken({this, &SimulationTransitionOffersHandler::ContinueLoad});
}

Routine SimulationTransitionOffersHandler::LoadAction() {
  Scene* offer = target_scene == transition_name ? nullptr : Scene::FindOpen(target_scene);
  if (left_scene) Scene::SetActive(*left_scene);
  if (offer) co_yield Wait(Scene::Unload(*offer));
  target_scene = transition_name;

  co_yield RunWaitingLoads();
  AnalyticsManager::Log(AnalyticsEvents::LogScreen, transition_name);
  Complete();
  CallScreenChanged();
}

}  // namespace JXT::SceneManagement
