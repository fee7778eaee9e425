#pragma once

#include "Game/Scripts/GameEnums.h"

// The room from which all playrooms and chores are reached.
namespace Tavimor::Playroom {

// How many doors the child has opened since it came into the playroom. Nothing asks for it yet.
class PlayroomClickCalculator {
 public:
  static void Cick() { ++_clicks; }
  static bool CheckClick() { return _clicks >= _topClicks; }
  static void ExitScene() { _clicks = 0; }

 private:
  static inline int _clicks = 0;
  static constexpr int _topClicks = 4;
};

// A door to one of the rooms; it opens at the first touch.
class PlayroomButton : public Component, public IPointerDown {
  SCENE(PlayroomButton, Component, _nextScene)

 public:
  static bool HitUI() { return Fingers::OverInterface(); }

 private:
  void OnPointerDown(PointerEvent&) override;

  Scenes _nextScene{};
  bool _isClick = false;
};

// A toy that pulses, and leads to its room when it is tapped.
class PlayRoomItem : public Component, public IPointerClick {
  SCENE(PlayRoomItem, Component, _nextScene, _maxScale)

  void OnEnabled() override { _start = StartRoutine(BeginToPulse()); }
  void OnPointerClick(PointerEvent&) override;
  Routine BeginToPulse();

  Scenes _nextScene{};
  float _maxScale = 1.1f;
  RoutineHandle _start;
  Tween _scaleTween;
};

// Circles around a button, by a degree in each frame.
class ParticleStarsButton : public Component {
  SCENE(ParticleStarsButton, Component, _button)

  void OnFrame() override;

  Ref<Transform> _button;
};

// Lies beside the button that leaves the playroom.
class PlayroomExitButton : public Component, public IPointerClick {
  SCENE(PlayroomExitButton, Component)

  void OnPointerClick(PointerEvent&) override { PlayroomClickCalculator::ExitScene(); }
};

// After a while, stars show where the way out is.
class PlayroomExitButtonParticleController : public Component {
  SCENE(PlayroomExitButtonParticleController, Component, _particleStarsButton, EnableParcticle)

 public:
  void EnableParcticle() { _particleStarsButton->SetActive(true); }

 private:
  void OnStarted() override {
    After(Seconds(4), {this, &PlayroomExitButtonParticleController::EnableParcticle});
  }

  Ref<SceneObject> _particleStarsButton;
};

}  // namespace Tavimor::Playroom

namespace Tavimor::MainMenu {

// In the main menu the playroom's doors are counted anew.
class ClearData : public Component {
  SCENE(ClearData, Component)

  void OnStarted() override { Playroom::PlayroomClickCalculator::ExitScene(); }
};

}  // namespace Tavimor::MainMenu
