#pragma once

namespace JXT {

// Moves a value at constant speed and tells every step: a routine to be started or waited for.
//
//   StartRoutine(DoSmoothInstruction(0, 1, 0.2f, {this, &Panel::SetSize}).SetUnscaleTime(true));
class DoSmoothInstruction {
 public:
  DoSmoothInstruction(float current, float target, float duration, Action<float> changeFloat);
  DoSmoothInstruction(Vec3 current, Vec3 target, float duration, Action<Vec3> changeVector);

  DoSmoothInstruction& OnComplete(Action<> complete);  // adds one more
  DoSmoothInstruction& SetUnscaleTime(bool unscaled);  // real time in place of game time
  // The number of runs, or -1 without end; back and forth, or each from the start.
  DoSmoothInstruction& SetLoop(int loopCount = -1, bool likeYoyo = false);
  DoSmoothInstruction& From();  // from the target to the present value

  operator Routine() const { return Run(*this); }
  Wait AsWait() const { return Run(*this); }

 private:
  static Routine Run(DoSmoothInstruction it);

  Vec3 startValue, current, target;
  float multiplier = 0;  // units a second
  bool unscaledTime = false;
  int loopCount = 0;
  bool likeYoyo = false;
  Event<> complete;
  Action<float> changeFloat;
  Action<Vec3> changeVector;
};

}  // namespace JXT
