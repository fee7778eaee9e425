#pragma once

#include "Game/Scripts/GameEnums.h"

namespace Tavimor {

// An event that leaves the scene. Without a switcher there is no way out, and the log says so.
template <class... Args>
struct LeaveEvent : Event<Args...> {
  void operator()(Args... args) const {
    if (this->empty()) LogError("The scene ", Scene::Active().name(), " has no SceneSwitcher");
    Event<Args...>::operator()(args...);
  }
};

// How a scene is left, one in each scene. A room sets the next scene as soon as it knows it, and
// raises one of the events when it is done; what is raised after the first changes nothing.
class SceneSwitcher : public Component {
  SCENE(SceneSwitcher, Component, _nextScene, LoadNextScene, LoadNextSceneWithDelay,
        TryToLoadPreviosScene)

 public:
  static inline Scenes NextScene{};  // None: the one that the scene's data names
  static inline LeaveEvent<> FinishScene;
  static inline LeaveEvent<float> FinishSceneWithDelay;  // seconds
  static inline LeaveEvent<> FinishNGoToPrevios;         // back to the scene before this one
  static inline Event<> SceneSwitched;                   // the way to the next scene begins
  static void FinishOrGoBack();  // for the next scene if the room has set one, or else back

  Scenes nextScene() const { return _nextScene; }  // that the scene's data names
  void LoadNextScene();
  void LoadNextSceneWithDelay(float second);
  void TryToLoadPreviosScene();

 protected:
  void OnEnabled() override;
  void OnDisabled() override { NextScene = {}; }

 private:
  Routine LoadAfter(float seconds);

  Scenes _nextScene{};
  bool _isLeaving = false;
};

}  // namespace Tavimor
