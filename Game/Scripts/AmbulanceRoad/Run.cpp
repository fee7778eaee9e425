#include "Game/Scripts/AmbulanceRoad/Run.h"

#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/TaskLine.h"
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
  Hear(SceneTimer::levelFinished, {this, &RoadRun::Arrive});
  Hear(SceneTimer::timeDecreased, {this, &RoadRun::CountDown});
  Hear(CarController::destroyed, {this, &RoadRun::BreakDown});
}

void RoadRun::CountDown(int secondsLeft) {
  constexpr int kAcrossTheView = 4;
  if (secondsLeft == kAcrossTheView) OnNearlyThere();
}

Routine RoadRun::StopAtTheHospital() {
  ShowLeavingCar();
  End();
  OnInSight();
  co_yield Seconds(1.5f);
  _leavingCar->Get<Body>()->SetKinematic(true);
  _leavingCar->Get<SortingGroup>()->SetSorting(SortingOfLane(0));
  _leavingCar->Get<ShadowProjector2D>()->SetEnabled(false);  // it moves along
  MoveYTo(*_leavingCar, _kerb->position().y, 1);
  co_yield Seconds(0.5f);
  const auto slow = [this](float share) { OnSlowed(_speed = share); };
  co_yield Change(*this, [this] { return _speed; }, slow, 0, 2).Eased(Ease::Linear);
  OnArrived();
  ShowStar(1);
}

void RoadRun::BreakDown() {
  ShowLeavingCar();
  OnBrokenDown();
  End();
  ShowStar(2);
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
  Tavimor::TaskLine::Forget();
  Tavimor::SceneSwitcher::NextScene = JXT::Scenes::GeneralAmbulance;
}

void RoadRun::ShowStar(float delay) {
  After(Seconds(delay), {this, [] { Tavimor::FinalPanelCameraRenderer::OnShowFinalPanel(); }});
}

}  // namespace Game::AmbulanceRoad
