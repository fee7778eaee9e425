#pragma once

#include <functional>
#include <memory>
#include <vector>

#include "engine/base/Math.h"
#include "engine/scene/Ease.h"
#include "engine/scene/Routine.h"

namespace engine {

class RectTransform;
class Transform;

enum class Loop { Restart, BackAndForth, Incremental };
constexpr int kEndless = -1;
enum class Clock { Game, Real };

// A movement of one value, or a sequence of such. The handle stays valid when the movement is over;
// all calls on an empty one are harmless and answer an empty one. Settings follow the call that
// made it:
//
//   ScaleTo(transform(), 1.2f, 0.1f).Loops(2, Loop::BackAndForth).OnDone({this, &Bell::Rung});
class Tween {
 public:
  Tween() = default;
  explicit Tween(std::shared_ptr<class TweenJob> job) : _job(std::move(job)) {}

  Tween Delay(float seconds) const;  // before the first loop
  Tween Eased(Ease ease, float overshoot = 1.70158f) const;
  Tween Eased(Ease ease, float amplitude, float period) const;
  Tween Eased(std::function<float(float)> curve) const;
  Tween Loops(int legs, Loop kind = Loop::Restart) const;  // a loop is one leg; kEndless
  Tween On(Clock clock) const;                             // game time unless told otherwise
  Tween Late() const;                                      // steps after OnLateFrame
  Tween Relative() const;  // the target is an offset, added share by share

  // Each adds one more callback.
  Tween OnStart(Action<> call) const;
  Tween OnStep(Action<> call) const;
  Tween OnLoop(Action<> call) const;  // after every leg
  Tween OnDone(Action<> call) const;  // completed
  Tween OnEnd(Action<> call) const;   // completed or killed

  void Kill() const;      // stops where it is and completes nothing
  void Complete() const;  // jumps to the end; an endless one to the end of its leg
  void Pause() const;
  void Resume() const;
  void Reverse() const;
  void GoTo(float seconds) const;

  bool running() const;  // not over yet, paused or not
  bool paused() const;
  bool isSequence() const;
  float duration() const;  // of one leg
  float elapsed() const;   // since its delay, within all legs
  explicit operator bool() const { return running(); }
  Wait AsWait() const;

  const std::shared_ptr<class TweenJob>& job() const { return _job; }

 private:
  std::shared_ptr<class TweenJob> _job;
};

Tween MoveTo(Transform& what, Vec3 position, float seconds);
Tween MoveTo(Transform& what, Vec2 position, float seconds);  // keeps z
Tween MoveXTo(Transform& what, float x, float seconds);
Tween MoveYTo(Transform& what, float y, float seconds);
Tween LocalMoveTo(Transform& what, Vec3 position, float seconds);
Tween LocalMoveTo(Transform& what, Vec2 position, float seconds);
Tween LocalMoveXTo(Transform& what, float x, float seconds);
Tween LocalMoveYTo(Transform& what, float y, float seconds);
Tween TurnTo(Transform& what, float degrees, float seconds);  // about z, the shortest way
Tween TurnTo(Transform& what, Vec3 angles, float seconds);
Tween LocalTurnTo(Transform& what, float degrees, float seconds);
Tween LocalTurnTo(Transform& what, Vec3 angles, float seconds);
Tween TurnBy(Transform& what, float degrees, float seconds);  // any number of turns
Tween ScaleTo(Transform& what, float scale, float seconds);
Tween ScaleTo(Transform& what, Vec3 scale, float seconds);
Tween ScaleYTo(Transform& what, float scale, float seconds);
Tween AnchoredMoveTo(RectTransform& what, Vec2 position, float seconds);
Tween AnchoredMoveXTo(RectTransform& what, float x, float seconds);
Tween AnchoredMoveYTo(RectTransform& what, float y, float seconds);

// Anything that has a colour: SpriteRenderer, Image, Text, an opacity group.
template <class T>
Tween FadeTo(T& what, float opacity, float seconds);
template <class T>
Tween ColourTo(T& what, Colour colour, float seconds);
// The colour that multiplies with a sprite's own.
template <class T>
Tween TintTo(T& what, Colour colour, float seconds);
template <class T>
Tween FillTo(T& image, float share, float seconds);
template <class T>
Tween ZoomTo(T& camera, float size, float seconds);

// Any value; it ends silently when the owner is gone.
Tween Change(const Object& owner, std::function<float()> get, std::function<void(float)> set,
             float target, float seconds);
Tween Change(const Object& owner, std::function<Vec3()> get, std::function<void(Vec3)> set,
             Vec3 target, float seconds);
Tween Change(const Object& owner, std::function<Colour()> get, std::function<void(Colour)> set,
             Colour target, float seconds);

Tween JumpTo(Transform& what, Vec3 position, float height, int jumps, float seconds);
Tween FollowPath(Transform& what, std::vector<Vec3> points, float seconds, bool curved = true);
// `vibrato` swings a second; `fading` lets it calm down towards the end. Each swing goes back
// the way that the last one came, give or take `randomness` degrees.
Tween ShakePosition(Transform& what, float seconds, float strength = 1, int vibrato = 10,
                    bool fading = true, float randomness = 90);
// Begins with a swing to `strength`, and goes no further than that along either axis.
Tween ShakePosition(Transform& what, float seconds, Vec2 strength, int vibrato = 10,
                    bool fading = true, float randomness = 90);
Tween ShakeScale(Transform& what, float seconds, float strength = 1, int vibrato = 10,
                 bool fading = true, float randomness = 90);
Tween PunchPosition(Transform& what, Vec3 way, float seconds, int vibrato = 10,
                    float elasticity = 1);
Tween PunchScale(Transform& what, Vec3 way, float seconds, int vibrato = 10, float elasticity = 1);

// Tweens, pauses and calls one after another or together. It begins at the next tween step after it
// was made, so the whole sequence is written first:
//
//   Sequence(this).Then(MoveTo(…)).With(FadeTo(…)).Pause(0.5f).Call({this, &Bell::Ring}).Loops(2);
//
// A tween that is added no longer runs by itself: clock and lateness are the sequence's, and an
// endless one runs a single leg. Settings, pauses and kills go for the whole sequence; it is linear
// unless it is eased itself. Without an owner it ends by itself alone.
class Sequence : public Tween {
 public:
  explicit Sequence(const Object* owner = nullptr);

  Sequence Then(const Tween& next) const;
  Sequence With(const Tween& next) const;  // begins together with the last one that Then added
  Sequence At(float seconds, const Tween& next) const;
  Sequence Pause(float seconds) const;
  Sequence Call(Action<> call) const;
  using Tween::Pause;

 private:
  class SequenceJob& Job() const;
};

// All tweens of one object: of the scene object, its transform and every component on it, whichever
// of them is given. Given a transform, only those that move, turn or scale it.
void KillTweens(const Object& target);
void CompleteTweens(const Object& target);
bool IsTweening(const Object& target);
void KillAllTweens();

template <class T>
Tween FadeTo(T& what, float opacity, float seconds) {
  return Change(
      what, std::function<float()>([&what] { return what.colour().a; }),
      [&what](float a) { what.SetColour(what.colour().WithAlpha(a)); }, opacity, seconds);
}
template <class T>
Tween ColourTo(T& what, Colour colour, float seconds) {
  return Change(
      what, std::function<Colour()>([&what] { return what.colour(); }),
      [&what](Colour c) { what.SetColour(c); }, colour, seconds);
}
template <class T>
Tween TintTo(T& what, Colour colour, float seconds) {
  return Change(
      what, std::function<Colour()>([&what] { return what.tint(); }),
      [&what](Colour c) { what.SetTint(c); }, colour, seconds);
}
template <class T>
Tween FillTo(T& image, float share, float seconds) {
  return Change(
      image, std::function<float()>([&image] { return image.fill(); }),
      [&image](float fill) { image.SetFill(fill); }, share, seconds);
}
template <class T>
Tween ZoomTo(T& camera, float size, float seconds) {
  return Change(
      camera, std::function<float()>([&camera] { return camera.size(); }),
      [&camera](float s) { camera.SetSize(s); }, size, seconds);
}

}  // namespace engine
