#pragma once

#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Interaction/Sounds.h"
#include "engine/drawing/Effects.h"

namespace Tavimor::HospitalHall {

// The way of a walker into the door beside it: in front of it, on its sill, inside.
class DoorPoints : public Component {
  SCENE(DoorPoints, Component, doorTransforms)

 public:
  std::array<Ref<Transform>, 3> doorTransforms;
};

// What a walker does, joy aside. Each is a bool of its animator.
enum class AnimationName { Idle, Walk, WalkFlip };

// Somebody who is no patient and strolls through the hall: from point to point, with a pause here
// and there. So a floor can keep it away from where patients wait. Now and then it goes into a room
// on its way, or else into the nearest one. A tap makes all of its kind rejoice.
class CharacterMovement : public InteractiveObject, public ITapped {
  SCENE(CharacterMovement, InteractiveObject, _animator, _movementPoints, _hearts, _startDelayFrom,
        _startDelayTo, _pauseBetweenMoveFrom, _pauseBetweenMoveTo, durationMovementKoef, _minScale)

 protected:
  virtual AnimationName Rotate(bool toTheRight) = 0;  // the answer is that walk
  virtual const char* joySound() const = 0;
  virtual float silenceAfterJoy() const { return 0; }  // seconds until its steps are heard again

 private:
  void OnStarted() override;
  void OnDisabled() override;
  bool OnTapped(Vec2) override;
  bool TappedThroughPatients() const override { return true; }
  Routine Stroll();
  Tween WalkTo(Vec3 point, float seconds);
  Tween WalkLeg(const Transform& point);
  Ref<Door> ChooseDoor() const;
  Routine Visit(Ref<Door> door);
  Routine HideBehindWhoComesInto(Ref<Door> door);
  void OpenIfNear(Door& door);
  void CloseBehind(Door& door);
  void SetAnimation(AnimationName name);
  Routine Rejoice();
  void ResumeSteps();

  Ref<Animator> _animator;
  std::vector<Ref<Transform>> _movementPoints;  // two at least
  Ref<Particles> _hearts;
  float _startDelayFrom = 0, _startDelayTo = 1;  // seconds
  float _pauseBetweenMoveFrom = 1, _pauseBetweenMoveTo = 2;
  float durationMovementKoef = 2;  // units a second, sideways
  float _minScale = 0.9f;          // in a doorway

  AnimationName _prevAnimation = AnimationName::Idle;
  Tween _currTween;
  RoutineHandle _joy;
  bool _isAtDoor = false;
  Footsteps _walkSound;
};

// It is mirrored to walk to the left.
class DoctorHallMovement : public CharacterMovement {
  SCENE(DoctorHallMovement, CharacterMovement)

 private:
  AnimationName Rotate(bool toTheRight) override;
  const char* joySound() const override { return "HelloDoctorHearts"; }
};

// It has a walk for each direction.
class PimsyHallMovement : public CharacterMovement {
  SCENE(PimsyHallMovement, CharacterMovement)

 private:
  AnimationName Rotate(bool toTheRight) override {
    return toTheRight ? AnimationName::WalkFlip : AnimationName::Walk;
  }
  const char* joySound() const override { return "BrisomelHearts"; }
  float silenceAfterJoy() const override { return 0.5f; }
};

}  // namespace Tavimor::HospitalHall
