#include "Game/Scripts/Ambulance/Timer/TimerRespawnScene.h"

#include <cstdio>

namespace Tavimor::AmbulanceGeneral {

// --- TimerRespawnScene ---

void TimerRespawnScene::StartTimer(double elapsed) {
  const auto seconds = static_cast<float>(TotalSeconds() - std::trunc(elapsed));
  _timer = std::make_unique<SyncedTimer>(_type, seconds);
  _timer->OnTimerValueChangedEvent += {this, &TimerRespawnScene::Show};
  _timer->OnTimerFinishedEvent += {this, [this] { TimerFinished(); }};
  _timer->Start(seconds);
  TimerInited();
  Show(seconds);  // the clock needn't wait for the first tick
}

void TimerRespawnScene::PauseTimer() {
  if (_timer) _timer->isPaused() ? _timer->Unpause() : _timer->Pause();
}

void TimerRespawnScene::StopTimer() {
  if (_timer) _timer->Stop();
}

void TimerRespawnScene::OnDisabled() {
  if (!_timer || Scene::BeingLeft()) return;  // then it goes with its owner
  _timer->OnTimerValueChangedEvent.Clear();
  _timer->OnTimerFinishedEvent.Clear();
  _timer->Stop();
}

void TimerRespawnScene::Show(float remaining) {
  const int seconds = std::max(0, static_cast<int>(remaining));
  char text[40];
  std::snprintf(text, sizeof text, "%d:%02d:%02d", seconds / 3600, seconds / 60 % 60, seconds % 60);
  if (_text) _text->SetText(text);
  UpdateUiTimer(text, remaining);
}

// --- TimerUI ---

void TimerUI::OnEnabled() {
  Hear(_timer->TimerInited, {this, &TimerUI::SetParameters});
  Hear(_timer->UpdateUiTimer, {this, &TimerUI::UpdateUi});
}

void TimerUI::UpdateUi(std::string text, float remaining) {
  if (_totalTime == 0) return;
  _text->SetText(std::move(text));
  _back->SetFill(Share(remaining));
  _clock->SetAngles({0, 0, CulculateRotationClock(remaining)});
}

}  // namespace Tavimor::AmbulanceGeneral
