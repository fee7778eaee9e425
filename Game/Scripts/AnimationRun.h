#pragma once

namespace Tavimor {

using AnimationCallback = Action<>;

// Drives the animator on or below its object, which has a bool for each of its animations. One is
// on at a time; whoever asked for it can be called when it has run as often as asked.
class AnimationRun : public Component {
  SCENE(AnimationRun, Component, InvokeCallback)

 public:
  // Set right after the animation; gone with the next one.
  AnimationCallback animationCallback;
  void InvokeCallback() { animationCallback(); }  // now, for animation events

 protected:
  // Ends the old wait with its callback. With `runs` below 0 nobody is called.
  void Run(const std::string& before, const std::string& animation, int runs);
  void OnEnabled() override;

 private:
  Routine WaitForEnd(float runs);
  float ClipLength() const;  // 0 while nothing plays

  Ref<Animator> _animator;
  RoutineHandle _wait;
};

}  // namespace Tavimor
