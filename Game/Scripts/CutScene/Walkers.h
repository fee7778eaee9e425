#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"

namespace Tavimor::CutScene {

// The cat that leads through the tutorial; the template Tutorial/Guide.
class PimsyCutSceneController : public Component {
  SCENE(PimsyCutSceneController, Component, _sortingGroup, _pimsyAnimatorController)

 public:
  engine::SortingGroup& SortingGroup() const { return *_sortingGroup; }
  CharacterAnimatorController& PimsyAnimatorController() const { return *_pimsyAnimatorController; }

  Tween Move(Vec2 targetPoint, float duration);    // it walks on until it is told something else
  Routine Walk(Vec2 targetPoint, float duration);  // the same, with the sound of its steps
  // Plays it once and is idle again before it calls back. The voice is the caller's.
  void Speak(AnimatorParameters animatorParameter, Action<> callBack = nullptr);

 private:
  Ref<engine::SortingGroup> _sortingGroup;
  Ref<CharacterAnimatorController> _pimsyAnimatorController;
};

// Where the cat goes in a scene.
class PimsyData : public Component {
  SCENE(PimsyData, Component, _startPoint, _pointInHospital)

 public:
  Transform& StartPoint() const { return *_startPoint; }  // where it speaks
  Transform& PointInHospital() const { return *_pointInHospital; }

 private:
  Ref<Transform> _startPoint;
  Maybe<Transform> _pointInHospital;  // none but in the street
};

// A doctor who walks and speaks as the cat does, but stands still on arriving.
class Doctor : public Component {
  SCENE(Doctor, Component, _doctorAnimatorController)

 public:
  CharacterAnimatorController& DoctorAnimatorController() const {
    return *_doctorAnimatorController;
  }
  bool currentStateEnded() const { return _currentStateEnded; }  // it has arrived in this frame

  Tween Move(Vec2 targetPoint, float duration);
  void Speak(AnimatorParameters animatorParameter, Action<> callBack = nullptr);

 private:
  Routine Arrive();

  Ref<CharacterAnimatorController> _doctorAnimatorController;
  bool _currentStateEnded = false;
};

// Where the doctor goes in a scene. No room uses it yet.
class DoctorData : public Component {
  SCENE(DoctorData, Component, _startPoint, _finalPoint)

 public:
  Transform& StartPoint() const { return *_startPoint; }
  Transform& FinalPoint() const { return *_finalPoint; }

 private:
  Ref<Transform> _startPoint, _finalPoint;
};

}  // namespace Tavimor::CutScene
