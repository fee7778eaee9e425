#include "Game/Scripts/InteractiveObjects/Aquarium.h"

#include "Game/Scripts/SayInstead.h"

namespace Tavimor::InteractiveObjects {

void Fish::OnStarted() {
  _secondsToTheLeft = Random::Range(5.0f, 9.0f);
  _secondsToTheRight = Random::Range(5.0f, 9.0f);
  Interrupt(Swim(false, _secondsToTheLeft));
}

void Fish::Scare() { Interrupt(Dash()); }

void Fish::Eating(Ref<Transform> eatingPosition) { Interrupt(Eat(eatingPosition->position())); }

void Fish::Interrupt(Routine with) {
  _doing.Stop();
  KillTweens(transform());
  _doing = StartRoutine(std::move(with));
}

Routine Fish::Cross(bool toTheRight, float seconds) {
  co_yield LocalTurnTo(transform(), Vec3(0, toTheRight ? 180 : 0, 0), 0.2f);
  co_yield MoveXTo(transform(), (toTheRight ? _rightBorder : _leftBorder)->position().x, seconds);
}

Routine Fish::Swim(bool toTheRight, float seconds) {
  while (true) {
    _toTheRight = toTheRight;
    _arrival = Time::Now() + seconds;
    co_yield Cross(toTheRight, seconds);
    toTheRight = !toTheRight;
    seconds = toTheRight ? _secondsToTheRight : _secondsToTheLeft;
  }
}

Routine Fish::Dash() {
  const float middle = (_leftBorder->position().x + _rightBorder->position().x) / 2;
  if (transform().position().x <= middle) co_yield Cross(true, Random::Range(0.8f, 1.8f));
  co_yield Cross(false, Random::Range(0.8f, 1.8f));
  co_yield Cross(true, Random::Range(0.8f, 1.8f));
  co_yield Swim(false, _secondsToTheLeft);
}

void Fish::Rotate(Vec3 target) {
  const Vec3 way = target - transform().position();
  transform().SetLocalAngles(
      {0, way.x > 0 ? 180 : 0, -std::atan2(way.y, std::abs(way.x)) * 180 / kPi});
}

Routine Fish::Eat(Vec3 food) {
  const Vec3 start = transform().position();
  const float stillToSwim = std::max(1.0f, static_cast<float>(_arrival - Time::Now()));
  food.x += Random::Range(-1.0f, 1.0f);
  Rotate(food);
  co_yield MoveTo(transform(), Vec2(food), 3);
  co_yield ShakePosition(transform(), 2, 0.1f, 2, true, 60);
  co_yield Seconds(2);
  Rotate(start);
  co_yield MoveTo(transform(), start, 2);
  co_yield Swim(_toTheRight, stillToSwim);
}

// --- The box ---

void FoodFish::OnStarted() {
  _startPosition = transform().position();
  _drag->OnEndTouched += {this, [this] { FoodClick(); }};
}

// Never while a finger may hold it, or it would be left hanging in the air.
void FoodFish::OnFrame() {
  if (_rests || !Fingers::AtPlay()) _drag->SetEnabled(isInteractive && !_rests);
}

void FoodFish::PourOutFood() { StartRoutine(Pour()); }

Routine FoodFish::Pour() {
  SayInstead("qm_hosp-9");
  co_yield MoveTo(transform(), _targetPoint->position(), 1);
  co_yield TurnTo(transform(), 105, 0.5f);
  _particleFood->Play();
  co_yield Seconds(2);
  co_yield TurnTo(transform(), 0, 0.5f);
  co_yield MoveTo(transform(), _startPosition, 1);
}

// --- The tank ---

bool Aquarium::Disturb() {
  if (_peace.running()) return false;
  _foodFish->Rest(true);
  _peace = After(RealSeconds(10), {this, [this] { _foodFish->Rest(false); }});
  return true;
}

void Aquarium::ScareFish() {
  TouchAnswers::Use();  // also while they have their peace
  if (!Disturb()) return;
  AudioController::PlaySound("Swim");
  for (const auto& fish : _fishes) fish->Scare();
}

void Aquarium::FeedFish() {
  if (!Disturb()) return;
  _foodFish->PourOutFood();
  for (const auto& fish : _fishes) fish->Eating(_eatTransform);
}

}  // namespace Tavimor::InteractiveObjects
