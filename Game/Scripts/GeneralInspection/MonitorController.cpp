#include "Game/Scripts/GeneralInspection/MonitorController.h"

#include "Game/Scripts/GeneralInspection/CameraController.h"
#include "Game/Scripts/GeneralInspection/PhonedoZone.h"
#include "Game/Scripts/SayInstead.h"
#include "audio/AudioController.h"

namespace Tavimor::GeneralInspection {

void MonitorController::OnEnabled() {
  _startX = _monitor->transform().localPosition().x;
  Hear(CameraController::OnCompleteCameraZoom, {this, &MonitorController::SlideIn});
  Hear(PhonedoZoneController::OnCompletePhonedoProcess, {this, &MonitorController::SlideOut});
}

void MonitorController::SlideIn() {
  After(Seconds(0.5f), {this, [] { SayInstead("qm_hosp-85"); }});
  _breathing = AudioController::PlaySound("breath", JXT::StreamGroup::FX, 0.1f).Loops(-1);
  _monitor->SetActive(true);
  LocalMoveXTo(_monitor->transform(), 0, 0.5f).OnDone({this, [] { OnMonitorEnabled(); }});
}

void MonitorController::SlideOut() {
  _breathing.Stop();
  const auto gone = [this] { _monitor->SetActive(false); };
  LocalMoveXTo(_monitor->transform(), _startX, 0.2f).OnDone({this, gone});
}

}  // namespace Tavimor::GeneralInspection
