#include "Game/Scripts/AmbulanceRoad/Run.h"

#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/UI/FinalPanels.h"

namespace Game::Scripts::NewPlayground {

void UIService::HideUI() {
  FadeTo(*Get<CanvasGroup>(), 0, 0.3f).OnDone({this, [this] { _gui->SetEnabled(false); }});
}

}  // namespace Game::Scripts::NewPlayground

namespace Game::AmbulanceRoad {

using CarControl::CarController;
using CarControl::CarMovementController;
using CarControl::CarSpeedController;
using CarControl::ShadowControl::ShadowProjector2D;

void SceneTimer::OnCreated() {
  if (!instance) instance = this;
}

Routine SceneTimer::Countdown() {
  for (timer = levelTime; timer > 0;) {
    co_yield Seconds(1);
    timeDecreased(--timer);
  }
  levelFinished();
}

void CompositionRootAmbulanceRoad::OnStarted() {
  obstaclesHolderMovementController->SetCanMove(true);
  timer->StartLevel();
  obstaclesGenerator->StartGeneration();
  CarMovementController* car = &_heroCar->MovementController();
  _uiService->DownMoveButton->OnClick += {car, &CarMovementController::IncreaseLineNumber};
  _uiService->UpMoveButton->OnClick += {car, &CarMovementController::DecreaseLineNumber};
  _uiService->JumpButton->OnClick += {car, &CarMovementController::Jump};
}

// --- RoadRun ---

void RoadRun::OnEnabled() {
  Hear(CarSpeedController::changeSpeed, {this, &RoadRun::ChangeSpeed});
  Hear(CarSpeedController::speedNormal, {this, &RoadRun::SpeedNormal});
  Hear(SceneTimer::levelFinished, {this, &RoadRun::DriveOff});
  Hear(CarController::destroyed, {this, &RoadRun::BreakDown});
}

void RoadRun::DriveOff() {
  constexpr float kBeyondView = 25;
  ShowLeavingCar();
  const float x = _car->position().x;
  MoveXTo(*_leavingCar, x + kBeyondView, 2)
      .Eased(Ease::InQuad)
      .OnDone({this, [this, x] {
                 MoveXTo(*_leavingCar, x, 3).Eased(Ease::OutQuad);  // the view catches up with it
               }});
  End();
}

void RoadRun::BreakDown() {
  ShowLeavingCar();
  OnBrokenDown();
  End();
}

void RoadRun::ShowLeavingCar() {
  _leavingCar->SetPosition(_car->position());
  _leavingCar->object().SetLayer(_car->object().layer());
  _leavingCar->Get<SortingGroup>()->SetSorting(_car->Get<SortingGroup>()->sorting());
  _leavingCar->Get<ShadowProjector2D>()->TargetLayer = _car->Get<ShadowProjector2D>()->TargetLayer;
  _leavingCar->object().SetActive(true);
  const bool isBetweenLanes = _car->Get<Body>()->kinematic();  // from a jump it comes down itself
  if (isBetweenLanes) {
    _leavingCar->Get<Body>()->SetKinematic(true);
    MoveYTo(*_leavingCar, _car->Get<CarMovementController>()->GetTargetLine().position().y, 0.2f);
  }
}

void RoadRun::End() {
  SetEnabled(false);
  SpeedNormal();
  OnEnded();
  Tavimor::SceneSwitcher::NextScene = JXT::Scenes::GeneralAmbulance;
  After(Seconds(2), {this, [] { Tavimor::FinalPanelCameraRenderer::OnShowFinalPanel(); }});
}

}  // namespace Game::AmbulanceRoad
