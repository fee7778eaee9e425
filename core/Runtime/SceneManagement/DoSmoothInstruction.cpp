#include "core/Runtime/SceneManagement/DoSmoothInstruction.h"

#include "core/Runtime/Utils/Utils.h"

namespace JXT {

DoSmoothInstruction::DoSmoothInstruction(float current, float target, float duration,
                                         Action<float> changeFloat)
    : DoSmoothInstruction(Vec3(current, 0, 0), Vec3(target, 0, 0), duration, nullptr) {
  this->changeFloat = std::move(changeFloat);
}

DoSmoothInstruction::DoSmoothInstruction(Vec3 current, Vec3 target, float duration,
                                         Action<Vec3> changeVector)
    : startValue(current),
      current(duration > 0 ? current : target),
      target(target),
      multiplier(duration > 0 ? Distance(current, target) / duration : 0),
      changeVector(std::move(changeVector)) {}

DoSmoothInstruction& DoSmoothInstruction::OnComplete(Action<> more) {
  complete += std::move(more);
  return *this;
}
DoSmoothInstruction& DoSmoothInstruction::SetUnscaleTime(bool unscaled) {
  unscaledTime = unscaled;
  return *this;
}
DoSmoothInstruction& DoSmoothInstruction::SetLoop(int count, bool yoyo) {
  loopCount = count > 0 ? count - 1 : count;
  likeYoyo = yoyo;
  return *this;
}
DoSmoothInstruction& DoSmoothInstruction::From() {
  std::swap(current, target);
  startValue = current;
  return *this;
}

Routine DoSmoothInstruction::Run(DoSmoothInstruction it) {
  while (true) {
    const float passed = it.unscaledTime ? Time::RealDelta() : Time::Delta();
    it.current = MoveTowards(it.current, it.target, passed * it.multiplier);
    it.changeFloat(it.current.x);
    it.changeVector(it.current);
    if (it.current == it.target) {
      if (it.loopCount == 0) break;
      if (it.loopCount > 0) --it.loopCount;
      if (it.likeYoyo) {
        std::swap(it.target, it.startValue);
      } else {
        it.current = it.startValue;
      }
    }
    co_yield NextFrame();
  }
  it.complete();
}

}  // namespace JXT
