#include "Game/Scripts/PimsyHelper/PimsyHelper.h"

#include "Game/Scripts/Effects/Fade.h"
#include "audio/AudioController.h"

namespace Tavimor {

namespace {
bool IsPeeking(const std::string& state) {
  return state == "look_out" || state == "look_out_right";
}
}  // namespace

void PimsyHelper::ShowPimsy() {
  _rootPimsy->SetActive(true);
  constexpr std::array kPitches{1.0f, 1.12f, 0.89f};  // so that it doesn't tire the ear
  AudioController::Play("PimsyWaving").Pitch(kPitches[_peeks++ % kPitches.size()]).Start();
  _animator->SetInt("Rotation", rotation);
  _animator->SetTrigger("LookOut");
}

void PimsyHelper::EnterAnimation(const std::string& state) {
  if (!IsPeeking(state)) return;
  OnPimsyStartMoving();
  _moveForvard.Kill();
  _moveBack = MoveXTo(transform(), transform().position().x - _offsetMoving, _duration)
                  .Eased(Ease::OutCubic);
}

void PimsyHelper::ExitAnimation(const std::string& state) {
  if (!IsPeeking(state)) return;
  _moveBack.Kill();
  _moveForvard.Kill();
  _animator->ResetTrigger("LookOut");
  _moveForvard = MoveXTo(transform(), _startPoint.x, _duration)
                     .Eased(Ease::Linear)
                     .OnDone({this, &PimsyHelper::ComeBack});
}

void PimsyHelper::ComeBack() {
  OnPimsyComeBack();
  FadeOut(*_rootPimsy);
}

void PimsyHelper::SetNewStartPosition(const Transform& place) {
  _startPoint = place.position();
  transform().SetPosition(_startPoint);
}

void PimsyHelper::EnableNextCloudIcon() { StartRoutine(ShowNextCloudItem()); }

Routine PimsyHelper::ShowNextCloudItem() {
  while (IsOut()) co_yield NextFrame();
  const int count = static_cast<int>(_cloutItems.size());
  const int next = _currentCloudItemIndex++;
  if (next > 0 && next <= count) _cloutItems[next - 1]->SetActive(false);
  if (next < count) _cloutItems[next]->SetActive(true);
}

void PimsyHelperInactionTimer::OnEnabled() {
  Hear(_pimsyHelper->OnPimsyComeBack, {this, &PimsyHelperInactionTimer::StartTimerAfterLoop});
  Hear(_pimsyHelper->OnPimsyStartMoving, {this, &PimsyHelperInactionTimer::StopTimerAfterLoop});
}

void PimsyHelperInactionTimer::OnFrame() {
  if (_isActive && _isLoop && _timer.CountPast(_inactionTime)) _pimsyHelper->ShowPimsy();
}

void PimsyHelperInactionTimer::StartTimerNEnableNextCloudItem() {
  _pimsyHelper->EnableNextCloudIcon();
  StartTimer();
}

void PimsyHelperInactionTimer::StartTimer() { _isActive = _isLoop = true; }

void PimsyHelperInactionTimer::StopTimer() {
  _isActive = false;
  _timer.Reset();
}

void PimsyHelperInactionTimer::StopTimerAfterLoop() {
  _isLoop = false;
  _timer.Reset();
}

Routine PimsyMover::MoveOn() {
  while (_pimsyHelper->IsOut()) co_yield NextFrame();
  if (_currIndex < _helperPositions.size()) {
    _pimsyHelper->SetNewStartPosition(*_helperPositions[_currIndex++]);
  }
}

}  // namespace Tavimor
