#include "Game/Scripts/Infection/InfectionCameraController.h"

#include "Game/Scripts/Infection/Bacteria.h"
#include "Game/Scripts/Infection/Cats.h"
#include "Game/Scripts/Infection/Treatment.h"

namespace Tavimor::Infection {

namespace {
const Vec3 kMiddleOfRoom{0, 0, -10};
constexpr float kTableZoom = 0.69436574f;  // of the size at the start
}  // namespace

void InfectionCameraController::OnEnabled() {
  using Self = InfectionCameraController;
  Hear(PimsyFindIntrument::OnMoveBack, {this, &Self::MoveToZeroPointPrivate});
  Hear(Microscope::OnEnableMicroscope, {this, &Self::MoveToKillBacteriasMinigame});
  Hear(TraysWithBacteriasController::OnKillAllBacterias, {this, &Self::JumpToMiddle});
  Hear(PimsyInfection::OnReachesTable, {this, &Self::MoveToZeroPointWithoutDelay});
  Hear(Patch::OnGluePatch, {this, &Self::MoveBack});
}

void InfectionCameraController::OnStarted() {
  _startZoom = Camera::Main()->size();
  StartRoutine(MoveToFindObjMinigame());
}

Routine InfectionCameraController::MoveToFindObjMinigame() {
  co_yield Seconds(1.5f);
  AudioController::PlaySound("FallingFlasks");
  OnMoveToPimsy();
  OnMoveToFindObjectsMinigameStart();
}

void InfectionCameraController::MoveToCenterFindObjectsMinigame() {
  const auto arrived = [] {
    AudioController::PlaySound("FallingFlasks");
    OnMoveToFindObjectsMinigame();
  };
  tweens.push_back(
      cameraModificator->Move(_findObjectsPosition->position(), 1, Ease::Linear).OnDone(arrived));
}

void InfectionCameraController::MoveToZeroPointPrivate() {
  if (!_microscopeUsed) ShowTable(1);
}

void InfectionCameraController::MoveToKillBacteriasMinigame() {
  _microscopeUsed = true;
  KillAllTweens();
  MoveBack();
}

void InfectionCameraController::ShowTable(float delay) {
  KillAllTweens();
  _wayToTable = StartRoutine(MoveToTable(delay));
}

Routine InfectionCameraController::MoveToTable(float delay) {
  if (delay > 0) co_yield Seconds(delay);
  JumpToMiddle();
  co_yield Seconds(0.1f);
  if (_cameraBorderChecker) _cameraBorderChecker->CalculateBorders();
  Show(tablePosition->position(), _startZoom * kTableZoom);
}

void InfectionCameraController::MoveBack() { Show(kMiddleOfRoom, _startZoom); }

void InfectionCameraController::JumpToMiddle() {
  Camera::Main()->transform().SetPosition(kMiddleOfRoom);
}

void InfectionCameraController::Show(Vec3 place, float size) {
  tweens.push_back(cameraModificator->Move(place, 1, Ease::Linear));
  tweens.push_back(cameraModificator->Zoom(size, 1, Ease::Linear));
}

void InfectionCameraController::KillAllTweens() {
  _wayToTable.Stop();
  for (const Tween& tween : std::exchange(tweens, {})) tween.Kill();
}

}  // namespace Tavimor::Infection
