#include "Game/Scripts/Ambulance/Timer/SyncedTimer.h"

namespace Tavimor::AmbulanceGeneral {

// --- TimeInvoker ---

TimeInvoker& TimeInvoker::instance() {
  if (!_instance) {
    SceneObject& object = SceneObject::Make("[TIME INVOKER]");
    object.KeepForever();
    _instance = object.Add<TimeInvoker>();
  }
  return *_instance;
}

void TimeInvoker::OnFrame() {
  const auto tick = [](float delta, Event<float>& frame, float& sum, Event<>& second) {
    frame(delta);
    sum += delta;
    if (sum < 1) return;
    sum -= 1;
    second();
  };
  tick(Time::Delta(), OnUpdateTimeTickedEvent, _oneSecTimer, OnOneSyncedSecondTickedEvent);
  tick(Time::RealDelta(), OnUpdateTimeUnscaledTickedEvent, _oneSecUnscaledTimer,
       OnOneSyncedSecondUnscaledTickedEvent);
}

// --- SyncedTimer ---

void SyncedTimer::SetTime(float seconds) {
  _remainingSeconds = seconds;
  OnTimerValueChangedEvent(seconds);
}

void SyncedTimer::Start() {
  if (_isActive) return;
  if (_remainingSeconds == 0) {
    LogError("TIMER: You are trying start timer with remaining seconds equal 0.");
    OnTimerFinishedEvent();
  }
  _isActive = true;
  _isPaused = false;
  Listen(true);
  OnTimerValueChangedEvent(_remainingSeconds);
}

void SyncedTimer::Start(float seconds) {
  if (_isActive) return;
  SetTime(seconds);
  Start();
}

void SyncedTimer::Pause() {
  if (!_isActive || _isPaused) return;
  _isPaused = true;
  Listen(false);
  OnTimerValueChangedEvent(_remainingSeconds);
}

void SyncedTimer::Unpause() {
  if (!_isActive || !_isPaused) return;
  _isPaused = false;
  Listen(true);
  OnTimerValueChangedEvent(_remainingSeconds);
}

void SyncedTimer::Stop() {
  if (!_isActive) return;
  Listen(false);
  _isActive = _isPaused = false;
  SetTime(0);
  OnTimerFinishedEvent();
}

void SyncedTimer::Listen(bool listen) {
  const auto to = [&](auto& event, auto handler) {
    listen ? event += {this, handler} : event -= {this, handler};
  };
  TimeInvoker& ticker = TimeInvoker::instance();
  switch (_type) {
    case TimerType::UpdateTick:
      return to(ticker.OnUpdateTimeTickedEvent, &SyncedTimer::Tick);
    case TimerType::UpdateTickUnscaled:
      return to(ticker.OnUpdateTimeUnscaledTickedEvent, &SyncedTimer::Tick);
    case TimerType::OneSecTick:
      return to(ticker.OnOneSyncedSecondTickedEvent, &SyncedTimer::TickSecond);
    case TimerType::OneSecTickUnscaled:
      return to(ticker.OnOneSyncedSecondUnscaledTickedEvent, &SyncedTimer::TickSecond);
  }
  throw std::out_of_range(Join("no timer has the type ", static_cast<int>(_type)));
}

void SyncedTimer::Tick(float seconds) {
  const float remaining = _remainingSeconds - seconds;
  remaining <= 0 ? Stop() : SetTime(remaining);
}

}  // namespace Tavimor::AmbulanceGeneral
