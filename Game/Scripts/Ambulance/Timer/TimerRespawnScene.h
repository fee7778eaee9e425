#pragma once

#include "Game/Scripts/Ambulance/GeneralAmbulance/Product.h"
#include "Game/Scripts/Ambulance/Timer/SyncedTimer.h"
#include "engine/interface/Canvas.h"
#include "engine/interface/Text.h"

namespace Tavimor::AmbulanceGeneral {

// How long a place stays open. Switched off, it drops its countdown without telling of an end.
class TimerRespawnScene : public Component {
  SCENE(TimerRespawnScene, Component, _type, _text, _NeedWaitHours, _NeedWaitMinutes,
        _NeedWaitSeconds, PauseTimer, StopTimer)

 public:
  Event<> TimerInited, TimerFinished;
  Event<std::string, float> UpdateUiTimer;  // what remains: as "3:59:59", and in seconds

  void StartTimer(double elapsed);  // seconds since the place was opened
  void PauseTimer();                // or lets a paused one go on
  void StopTimer();

  int TotalSeconds() const {
    return _NeedWaitSeconds + 60 * _NeedWaitMinutes + 3600 * _NeedWaitHours;
  }
  const SyncedTimer* Timer() const { return _timer.get(); }  // none before the first start

 protected:
  void OnDisabled() override;

 private:
  void Show(float remaining);

  TimerType _type = TimerType::UpdateTick;
  Maybe<Text> _text;
  int _NeedWaitHours = kHoursOpen - 1, _NeedWaitMinutes = 59, _NeedWaitSeconds = 59;
  std::unique_ptr<SyncedTimer> _timer;
};

// Shows a countdown as a text, and as a round clock that empties.
class TimerUI : public Component {
  SCENE(TimerUI, Component, _timer, _text, _back, _clock)

 public:
  // The hand's degrees: 45 when the clock is full, a whole turn less when it is empty.
  float CulculateRotationClock(float remaining) const { return Share(remaining) * 360 - 360 + 45; }

 protected:
  void OnEnabled() override;

 private:
  void SetParameters() { _totalTime = _timer->TotalSeconds(); }
  void UpdateUi(std::string text, float remaining);
  float Share(float remaining) const { return remaining / static_cast<float>(_totalTime); }

  Ref<TimerRespawnScene> _timer;
  Ref<Text> _text;
  Ref<Image> _back;
  Ref<Transform> _clock;  // the hand
  int _totalTime = 0;     // until the countdown has started
};

}  // namespace Tavimor::AmbulanceGeneral
