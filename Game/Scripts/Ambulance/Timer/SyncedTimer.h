#pragma once

#include "engine/Engine.h"

namespace Tavimor::AmbulanceGeneral {

enum class TimerType { UpdateTick, UpdateTickUnscaled, OneSecTick, OneSecTickUnscaled };

// Ticks for all countdowns of the program: in each frame and once a second, in game time and in
// real time. A frame tells of one second at most; the rest is carried over.
class TimeInvoker : public Component {
  SCENE(TimeInvoker, Component)

 public:
  static TimeInvoker& instance();  // made at the first call

  Event<float> OnUpdateTimeTickedEvent, OnUpdateTimeUnscaledTickedEvent;
  Event<> OnOneSyncedSecondTickedEvent, OnOneSyncedSecondUnscaledTickedEvent;

 protected:
  void OnFrame() override;

 private:
  static inline Ref<TimeInvoker> _instance;
  float _oneSecTimer = 0, _oneSecUnscaledTimer = 0;
};

// Counts seconds down to 0, by one kind of tick.
class SyncedTimer : public Object {
 public:
  explicit SyncedTimer(TimerType type, float seconds = 0)
      : _type(type), _remainingSeconds(seconds) {}

  Event<float> OnTimerValueChangedEvent;  // the seconds that remain
  Event<> OnTimerFinishedEvent;

  void SetTime(float seconds);
  void Start();  // with no time it reports an error and its end, and ends again at its first tick
  void Start(float seconds);
  void Pause();
  void Unpause();
  void Stop();

  TimerType type() const { return _type; }
  bool isActive() const { return _isActive; }  // running or paused
  bool isPaused() const { return _isPaused; }
  float remainingSeconds() const { return _remainingSeconds; }

 private:
  void Listen(bool listen);
  void Tick(float seconds);
  void TickSecond() { Tick(1); }

  TimerType _type;
  float _remainingSeconds;
  bool _isActive = false, _isPaused = false;
};

}  // namespace Tavimor::AmbulanceGeneral
