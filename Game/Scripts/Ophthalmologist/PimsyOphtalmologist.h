#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"

namespace Game::Ophthalmologist {

// The helper cat, who walks in, points at the chart and walks off again.
class PimsyOphtalmologist : public Component {
  SCENE(PimsyOphtalmologist, Component, _pimsyAnimatorController, _startPosition, _endPosition,
        _showAnims, _hideAnims, _idleAnims)

 public:
  Tween Move(Vec2 target, float duration);
  void PlayShowLettersAnimation(int target);  // 0 to 2
  void EndAnimation();

 private:
  void OnStarted() override { WalkTo(*_startPosition, 2); }
  void WalkTo(const Transform& point, float duration);
  Routine Point();
  void StopPointing(Action<> then);
  void WalkOff();
  void Rest();

  Ref<Tavimor::CharacterAnimatorController> _pimsyAnimatorController;
  Ref<Transform> _startPosition, _endPosition;  // beside the chart; out of view
  std::vector<Tavimor::AnimatorParameters> _showAnims, _hideAnims, _idleAnims;  // by target
  std::optional<size_t> _currentIndex;                                          // the last target
  Tween _walk;
  RoutineHandle _pointing;
};

}  // namespace Game::Ophthalmologist
