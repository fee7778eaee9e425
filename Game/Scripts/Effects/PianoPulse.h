#pragma once

namespace Tavimor {

// Lets the things of a row grow and shrink one after another, as if somebody played on them.
class PianoPulse : public Component {
  SCENE(PianoPulse, Component, items, fillFromChildren, peakScale, upTime, downTime, delayBetween,
        loop, pingPong, StartPulsing, StopPulsing)

 public:
  void StartPulsing();
  void StopPulsing(bool resetScales);  // or they stay as they are

 protected:
  void OnEnabled() override;
  void OnDisabled() override { StopPulsing(true); }

 private:
  Routine Play();

  std::vector<Ref<Transform>> items;
  bool fillFromChildren = true;                                  // where the scene names none
  float peakScale = 1.15f;                                       // a factor
  float upTime = 0.12f, downTime = 0.12f, delayBetween = 0.06f;  // seconds
  bool loop = true;
  bool pingPong = true;  // every second time backwards
  RoutineHandle _runner;
  Tween _pulse;
  std::vector<Vec3> _base;  // the items' scales of rest
};

}  // namespace Tavimor
