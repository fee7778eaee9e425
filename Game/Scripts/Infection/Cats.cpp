#include "Game/Scripts/Infection/Cats.h"

#include "Game/Scripts/Effects/Hop.h"
#include "Game/Scripts/Infection/Bacteria.h"
#include "Game/Scripts/Infection/InfectionCameraController.h"
#include "Game/Scripts/Infection/InfectionController.h"

namespace Tavimor::Infection {

namespace {
PlayingSound Steps() { return AudioController::PlaySound("PimsySteps"); }
}  // namespace

Tween RoomCat::Walk(const char* trigger, const Tween& way, PlayingSound steps) {
  _way.Kill();
  _animator->SetTrigger(trigger);
  _way = way.Eased(Ease::Linear);
  return steps ? _way.OnEnd({this, [steps] { steps.Stop(); }}) : _way;
}

// --- PimsyFindIntrument ---

void PimsyFindIntrument::OnEnabled() {
  Hear(InfectionController::OnFindAllInstuments, {this, &PimsyFindIntrument::MoveBack});
}

Routine PimsyFindIntrument::MoveToTarget() {
  _startPos = transform().position();
  co_yield Walk("Walk", MoveTo(transform(), _target->position(), 1.5f));
  _animator->SetTrigger("HoldBox");
}

Routine PimsyFindIntrument::MoveBackDelay() {
  co_yield Seconds(1);
  co_yield Walk("WalkBack", MoveTo(transform(), _startPos, 1.5f));
  OnMoveBack();
}

// --- PimsyInfection ---

void PimsyInfection::OnEnabled() {
  Hear(PimsyFindIntrument::OnMoveBack, {this, &PimsyInfection::EnterScene});
  Hear(TraysWithBacteriasController::OnKillAllBacterias, {this, &PimsyInfection::PlaceBoxToTable});
}

void PimsyInfection::EnterScene() {
  _animator->SetFloat("Rotation", _rotation);
  Walk("Walk", MoveTo(*_rootPimsy, _sceneCenter->position(), 2), Steps().Loop(true))
      .OnDone({this, [this] { _animator->SetTrigger("Idle"); }});
}

Routine PimsyInfection::MoveBox() {
  _animator->SetFloat("Rotation", _rotation);
  co_yield Walk("Walk", MoveTo(*_rootPimsy, _tablePos->position(), 2));
  _animator->SetTrigger("PlaceToTable");
  co_yield Seconds(0.3f);
  _box->SetParent(nullptr);
  co_yield Hop(*_box, _boxOnTable->position(), 3);
  AudioController::PlaySound("Drop");
  OnReachesTable();
  _box->object().SetActive(false);
  co_yield ExitScene();
}

Routine PimsyInfection::ExitScene() {
  co_yield Walk("WalkEmpty", MoveTo(*_rootPimsy, _backgroundPoint->position(), 2),
                Steps().Loop(true));
  _animator->SetTrigger("Idle");
  object().SetActive(false);
}

// --- PimsyController ---

void PimsyController::MoveToCenter() {
  const auto arrived = [this] {
    _animator->SetTrigger("Idle");
    OnStandInCenter();
  };
  Walk("Walk", MoveXTo(*_pimsy, -2, 2), Steps()).OnDone({this, arrived});
}

void PimsyController::MoveBack() {
  const auto gone = [this] {
    _pimsy->SetAngles(Vec3(0));
    OnCompleteMoveBack();
    _pimsyRootAnimation->SetActive(false);
  };
  Walk("WalkFlip", MoveXTo(*_pimsy, _startPoint.x, 2), Steps()).OnDone({this, gone});
}

// --- PimsyPaper ---

void PimsyPaper::OnEnabled() {
  Hear(InfectionCameraController::OnMoveToPimsy, {this, &PimsyPaper::ActivatePaper});
}

void PimsyPaper::ActivatePaper() {
  _isInteractive = true;
  OnClickPaper();
}

void PimsyPaper::OnPointerClick(PointerEvent&) {
  if (std::exchange(_isInteractive, false)) StartRoutine(FlyToWall());
}

Routine PimsyPaper::FlyToWall() {
  AudioController::PlaySound("Click");
  AudioController::PlaySound("PuttingASheet");
  transform().SetParent(*_root);
  Get<SpriteRenderer>()->SetOrder(15);
  MoveTo(transform(), _paperOnTheWall->position(), 1).Eased(Ease::Linear);
  co_yield TurnTo(transform(), Vec3(0), 1);
  _paperOnTheWall->object().SetActive(true);
  object().SetActive(false);
}

// --- PimsyCloudHolder ---

void PimsyCloudHolder::OnEnabled() {
  Hear(InfectionController::OnShowNextInstrument, {this, &PimsyCloudHolder::RefreshCloud});
  Hear(PimsyController::OnCompleteMoveBack, {this, &PimsyCloudHolder::ShowVaccine});
}

void PimsyCloudHolder::RefreshCloud(InstrumentsIdenteficator&, InstrumentsIdenteficator& next) {
  _wanted = next;
  StartRoutine(RefreshWithDelay());
}

Routine PimsyCloudHolder::RefreshWithDelay() {
  while (_pimsy->active()) co_yield NextFrame();
  EnableItem(_wanted);
}

void PimsyCloudHolder::EnableItem(Ref<InstrumentsIdenteficator> item) {
  for (const auto& icon : _cloudItems) icon->object().SetActive(false);
  if (!item) return _vaccinesHolder->EnableVaccine();
  for (const auto& icon : _cloudItems) {
    if (icon->instrumentType == item->instrumentType) return icon->object().SetActive(true);
  }
}

}  // namespace Tavimor::Infection
