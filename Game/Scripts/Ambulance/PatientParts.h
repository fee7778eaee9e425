#pragma once

#include "Game/Scripts/CharacterAnimatorController.h"

// What each patient of a treatment carries.
namespace Tavimor::Ambulance {

// What the patient wears once it has been treated: a plaster, mostly.
class PatchPointCharacter : public Component {
  SCENE(PatchPointCharacter, Component, _patchTemplate, _offsetPosition, _scale, _pointOnHand, _own,
        SetPatch)

 public:
  void SetPatch();

 protected:
  void OnEnabled() override;

 private:
  Ref<SceneObject> _patchTemplate;
  Vec3 _offsetPosition{0};  // in the world
  Vec3 _scale{1};
  Ref<Transform> _pointOnHand;
  Maybe<SceneObject> _own;  // what it takes off for it
  Ref<SceneObject> _patch;
};

// Everybody in the scene wears what belongs there, as woollen hats in the snow.
class WornHere : public Component {
  SCENE(WornHere, Component, _worn)

 protected:
  void OnCreated() override;

 private:
  std::map<std::string, std::shared_ptr<Picture>> _worn;  // by the sprite that shows it
};

// Walks the patient along a path or to a point; it goes on stepping when it is there.
class CharacterMove : public Component {
  SCENE(CharacterMove, Component, _patchTransformDefault, _pointToMoveDefault, _duration,
        MoveGivenPathInInspector, MoveGivenPointInInspector, ResetMoveTween)

 public:
  // Whoever wants to know of the arrival asks the tween.
  Tween MoveToPatch(std::vector<Vec3> points, float duration);
  Tween MoveToPoint(Vec2 point, float duration);
  // As the scene says.
  Tween MoveGivenPathInInspector() { return MoveToPatch(_patchVectorDefault, _duration); }
  Tween MoveGivenPointInInspector() {
    return MoveToPoint(Vec2(_pointToMoveDefault->position()), _duration);
  }
  void ResetMoveTween() { _moveTween.Kill(); }
  void Laugh() const;  // from now on, as the way it walks leaves its mouth alone

 protected:
  void OnCreated() override;

 private:
  Tween Walk(Tween move);

  std::vector<Ref<Transform>> _patchTransformDefault;
  std::vector<Vec3> _patchVectorDefault;  // where they were at first
  Maybe<Transform> _pointToMoveDefault;   // none if it walks a path
  float _duration = 10;
  Tween _moveTween;
};

// Larger while the camera is far away, as large as in the overview, where the child has chosen its
// patient; its own size is for the steps.
class LargeFromAfar : public Component {
  SCENE(LargeFromAfar, Component)

 protected:
  void OnStarted() override { _ownScale = transform().localScale(); }
  void OnLateFrame() override;

 private:
  Vec3 _ownScale{1};
};

// Where the patient holds a thermometer.
class CharacterTermometerPoints : public Component {
  SCENE(CharacterTermometerPoints, Component, _parentForTermometer)

 public:
  Transform& ParentForTermometer() const { return *_parentForTermometer; }

 private:
  Ref<Transform> _parentForTermometer;
};

}  // namespace Tavimor::Ambulance
