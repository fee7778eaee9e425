#include "Game/Scripts/HospitalHall/WalkingCharacters/CharacterMovement.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {
namespace {

// Also by a patient that a sign has sent in, but by none that the child holds there.
bool IsTaken(const Door& door) {
  const float x = door.transform().position().x;
  const auto standsThere = [x](const Ref<PatientInputManager>& patient) {
    return patient->place() == PatientPosition::InDoor && !patient->isDrag() &&
           std::abs(patient->transform().position().x - x) < 1;
  };
  return std::ranges::any_of(CharacterHolder::s_instance->All<PatientInputManager>(), standsThere);
}

}  // namespace

void CharacterMovement::OnStarted() { StartRoutine(Stroll()); }

void CharacterMovement::OnDisabled() {
  StopRoutines();
  _currTween.Kill();
  _walkSound.Stop();
}

Routine CharacterMovement::Stroll() {
  co_yield Seconds(Random::Range(_startDelayFrom, _startDelayTo));
  for (Ref<Transform> point;;) {
    point = Extensions::RandomOne(Extensions::Except(_movementPoints, point));
    Vec3 there = point->position();
    there.x = FreeFloorNear(
        there.x, CameraContoller::s_instance->floor());  // nobody is hidden behind a patient
    co_yield WalkTo(there, std::abs(there.x - transform().position().x) / durationMovementKoef);

    if (Random::Range(0, 3) == 0) {
      if (const Ref<Door> door = ChooseDoor()) co_yield Visit(door);
    } else if (Random::Range(0, 3) != 1) {
      SetAnimation(AnimationName::Idle);
      co_yield Seconds(Random::Range(_pauseBetweenMoveFrom, _pauseBetweenMoveTo));
    }
  }
}

void CharacterMovement::SetAnimation(AnimationName name) {
  _animator->SetBool(EnumName(std::exchange(_prevAnimation, name)), false);
  _animator->SetBool(EnumName(name), true);
  name == AnimationName::Idle ? _walkSound.Stop() : _walkSound.Start();
}

Tween CharacterMovement::WalkTo(Vec3 point, float seconds) {
  SetAnimation(Rotate(point.x > transform().position().x));
  return _currTween = MoveTo(transform(), point, seconds).Eased(Ease::Linear);
}

// --- Into a room and out again ---

Ref<Door> CharacterMovement::ChooseDoor() const {
  const auto ends = std::ranges::minmax(
      _movementPoints, {}, [](const Ref<Transform>& point) { return point->position().x; });
  const auto aside = [&ends](const Ref<Door>& door) {  // units off its stretch
    const float x = door->transform().position().x;
    return std::max({ends.min->position().x - x, x - ends.max->position().x, 0.0f});
  };
  auto doors = DoorsHospitalHallHolder::doorsOnTheFloor();
  if (doors.empty()) return nullptr;
  const float nearest = aside(*std::ranges::min_element(doors, {}, aside));
  std::erase_if(doors, [&](const Ref<Door>& door) { return aside(door) > nearest; });
  for (int draw = 0; draw < 6; ++draw) {
    const Ref<Door> door = Extensions::RandomOne(doors);
    if (door && door->isInteractive() && !door->isTransitionToNextScene()) return door;
  }
  return nullptr;
}

Tween CharacterMovement::WalkLeg(const Transform& point) {
  return WalkTo(point.position(), 0.5f * Distance(point.position(), transform().position()));
}

Routine CharacterMovement::Visit(Ref<Door> door) {
  const auto way = door->Get<DoorPoints>()->doorTransforms;
  const Ref<SortingGroup> order = Get<SortingGroup>();
  const Action<> open{this, [this, door] { OpenIfNear(*door); }};

  co_yield WalkLeg(*way[0]).OnStep(open);
  if (door->isTransitionToNextScene()) {  // a patient was quicker
    CloseBehind(*door);
    _isAtDoor = false;
    co_return;
  }
  order->SetOrder(PatientOrder::kInDoorway);
  StartRoutine(HideBehindWhoComesInto(door));
  Get<Collider>()->SetEnabled(false);  // a tap there is the door's
  ScaleTo(transform(), _minScale, 0.5f);
  co_yield WalkLeg(*way[1]).OnStep(open);
  CloseBehind(*door);
  co_yield WalkLeg(*way[2]);

  SetAnimation(AnimationName::Idle);
  co_yield Seconds(3);

  co_yield WalkLeg(*way[1]).OnStep(open);
  CloseBehind(*door);
  order->SetOrder(PatientOrder::kOnFloor);
  Get<Collider>()->SetEnabled(true);
  ScaleTo(transform(), 1, 0.5f);
  co_yield WalkLeg(*way[0]);
  _isAtDoor = false;
}

// No ears show behind a patient in the doorway, and nobody steps out through it.
Routine CharacterMovement::HideBehindWhoComesInto(Ref<Door> door) {
  const auto sprites = GetAllInChildren<SpriteRenderer>(Inactive::Include);
  const Ref<SortingGroup> order = Get<SortingGroup>();
  for (bool isHidden = false; isHidden || order->order() == PatientOrder::kInDoorway;) {
    const bool hides = IsTaken(*door);
    if (std::exchange(isHidden, hides) != hides) FadeSprites(sprites, hides ? 0 : 1, 0.2f);
    co_yield NextFrame();
  }
}

void CharacterMovement::OpenIfNear(Door& door) {
  if (Distance(Vec2(transform().position()), Vec2(door.transform().position())) > 3) return;
  _isAtDoor = true;
  if (door.isOpen()) return;
  door.OpenDoor(true);
  door.SetInteractiveFalse();
}

void CharacterMovement::CloseBehind(Door& door) {
  const bool somebodyLeaves = door.isTransitionToNextScene() || WayOut::underWay();
  if (!somebodyLeaves) door.OpenDoor(false);
  door.SetInteractiveTrue();
}

// --- Joy ---

bool CharacterMovement::OnTapped(Vec2) {
  for (const auto& each : FindAllInScenes<CharacterMovement>()) {
    if (&each->type() == &type() && each->isInteractive && !each->_isAtDoor && !each->_joy) {
      each->_joy = each->StartRoutine(each->Rejoice());
    }
  }
  return _joy.operator bool();
}

Routine CharacterMovement::Rejoice() {
  const Tween walk = _currTween;
  walk.Pause();
  _walkSound.Stop();
  _animator->SetBool("Joi", true);
  AudioController::PlaySound(joySound());
  if (_hearts) _hearts->Play();
  co_yield Seconds(1.1f);
  _animator->SetBool("Joi", false);
  walk.Resume();
  After(Seconds(silenceAfterJoy()), {this, &CharacterMovement::ResumeSteps});
}

void CharacterMovement::ResumeSteps() {
  if (live() && !_joy && _prevAnimation == AnimationName::Walk) _walkSound.Start();
}

AnimationName DoctorHallMovement::Rotate(bool toTheRight) {
  transform().SetAngles({0, toTheRight ? 0 : 180, 0});
  return AnimationName::Walk;
}

}  // namespace Tavimor::HospitalHall
