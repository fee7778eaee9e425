#pragma once

#include "core/Runtime/SceneManagement/SceneOffer.h"

namespace JXT::SceneManagement {

enum class FadeType { Standard, FillAmount, Animation };

// One scene change on its way, from darkening the screen to revealing it. Each setting counts when
// its phase comes, so what the caller sets right after the request counts in all of them. The
// reference that the caller holds reads as none once the change is over.
class TransitionHandler : public Object {
 public:
  // A time below 0 is that of the project settings.
  TransitionHandler(std::string target_scene, float fade_duration, FadeType fade_type);

  TransitionHandler& VisibleLoading(bool visible);      // the loading picture; on
  TransitionHandler& FadeColor(Colour colour);          // instead of the fade's own
  TransitionHandler& HandleILoadable(bool handle);      // run the queued loads; on
  TransitionHandler& FadeInDuration(float seconds);     // until it is dark
  TransitionHandler& FadeOutDuration(float seconds);    // until it is visible again
  TransitionHandler& AnimationDuration(float seconds);  // it loads at least so long
  TransitionHandler& AllowScreenObscuredEvent(bool allow);
  // Held back, the next scene waits behind the dark screen until it is allowed.
  TransitionHandler& AllowSceneActivation(bool allow = true);

  bool IsSceneActivationAllowed() const { return allow_done_transition; }
  static void Stop();  // gives up the running change and reveals the screen at once

 protected:
  friend class SceneLoaderBase;
  friend void SceneOfferExtension::CompleteOffer();

  virtual void PrepareTransition() = 0;  // begins to darken the screen
  virtual void CompleteOffer() {}        // the scene of an offer is done
  virtual Routine LoadAction() = 0;      // from the dark screen to Complete
  void Complete();

  // The steps that the kinds of scene changes share.
  void Darken(Action<> dark);
  void Reveal();
  void ScreenObscured();
  OfferReply CheckAllOffers(const std::string& current_scene);
  void WaitForAdvert();
  void ContinueLoad();
  bool MayEnd() const;  // nobody holds it back, and it has loaded long enough

  std::string target_scene;
  FadeType fade_type;
  float fade_in_duration, fade_out_duration;  // seconds
  float animation_duration = 0;
  bool visible_loading_ui = true;
  bool handle_loadables = true;
  bool allow_screen_obscured_event = true;
  bool allow_done_transition = true;
  Colour fade_color{0, 0, 0, 0};

  enum class LoadState { Awake, WaitOfPrepare, Prepared, Loading, Stopped };
  LoadState loadState = LoadState::Awake;
  RoutineHandle loadAction;
  std::shared_ptr<SceneLoad> operation;  // none until the next scene begins to load

 private:
  bool IsValid();
  void NextFrameInit();
  void ContinueLoadAfterAdsOfferDone(bool visible);

  double loading_since = 0;  // in real time
};

// Loads the scene in place of the current one.
class TransitionHandlerMain : public TransitionHandler {
 public:
  using TransitionHandler::TransitionHandler;

 protected:
  void PrepareTransition() override;
  Routine LoadAction() override;
  Routine LoadAndActivate(float share, float from);

 private:
  void ChangeScene();
  std::shared_ptr<SceneLoad> LoadTargetScene();
};

// Leaves the current scene for an empty one before it loads the next.
class TransitionViaEmpty : public TransitionHandlerMain {
 public:
  using TransitionHandlerMain::TransitionHandlerMain;

 protected:
  void PrepareTransition() override;
  Routine LoadAction() override;

 private:
  void SceneFaded();
  Routine LoadEmptyScene();
};

// Changes no scene: darkens, shows an advert if one is given, runs queued loads and reveals.
class SimulationTransitionHandler : public TransitionHandler {
 public:
  SimulationTransitionHandler(std::string name, Action<> screen_changed, Action<> show_ads,
                              float fade_duration, FadeType fade_type);

 protected:
  void PrepareTransition() override;
  Routine LoadAction() override;
  virtual void ScreenGotObscured();
  Routine RunWaitingLoads();
  void CallScreenChanged();

 private:
  Action<> screen_changed;
  Action<> show_ads;
};

// Changes no scene either, but asks the offers as if one was left; an offer's scene opens on top.
class SimulationTransitionOffersHandler : public SimulationTransitionHandler {
 public:
  SimulationTransitionOffersHandler(std::string name, Action<> screen_changed, float fade_duration,
                                    FadeType fade_type);

 protected:
  void CompleteOffer() override;
  Routine LoadAction() override;
  void ScreenGotObscured() override;

 private:
  Routine LoadOfferScene(std::shared_ptr<SceneLoad> load);

  std::string transition_name;
  Ref<Scene> left_scene;  // below that of the offer
};

}  // namespace JXT::SceneManagement
