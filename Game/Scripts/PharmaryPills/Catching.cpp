#include "Game/Scripts/PharmaryPills/Catching.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmacyPills {

// --- PharmacyPillsBox ---

void PharmacyPillsBox::SetParameters(int count, std::shared_ptr<Picture> wanted) {
  _countNeedPills = count;
  _tabletOnBox->SetPicture(std::move(wanted));
}

void PharmacyPillsBox::OnTouchBegan(Collider& other) {
  const Ref<Tablet> tablet = other.Get<Tablet>();
  if (!tablet || _countNeedPills <= 0) return;
  AudioController::PlaySound(tablet->IsCorrect() ? "Drop" : "PutPatientOnFloor");
  tablet->object().SetActive(false);
  if (!tablet->IsCorrect()) return;

  TablenDropedInBox();
  if (--_countNeedPills <= 0) {
    PillsCollected();
    StartRoutine(ShowWhatIsCaught());
  }
  _particle->Play();
}

Routine PharmacyPillsBox::ShowWhatIsCaught() {
  for (const auto& collider : GetAllInChildren<Collider>()) collider->SetEnabled(false);
  if (auto drag = Get<DragDropSystem::BaseDraggable>()) drag->SetEnabled(false);
  co_yield MoveTo(transform(), _pointOnScreen->position(), 2);
  FadeSprites(_frontsBox, 0.15f, 1);
  _pillsInBox->SetActive(true);
}

// --- TabletProgressBar ---

void TabletProgressBar::OnEnabled() {
  Hear(PharmacyPillsBox::TablenDropedInBox, {this, &TabletProgressBar::SetValue});
}

void TabletProgressBar::SetParameters(std::shared_ptr<Picture> tablet,
                                      std::shared_ptr<Picture> fill, int count) {
  _tabletImage->SetPicture(std::move(tablet));
  _fillAreaImage->SetPicture(std::move(fill));
  _stepProgress = 0.25f / static_cast<float>(count);
}

void TabletProgressBar::SetValue() {
  _fillAreaImage->SetHiddenTop(_fillAreaImage->hiddenTop() - _stepProgress);
}

// --- CameraPharmacyPillsController ---

void CameraPharmacyPillsController::OnStarted() {
  const auto arrived = [] { CameraOnPosition(); };
  _cameraModificator->Move({0, -1, -10}, 3, Ease::Linear).OnDone({this, arrived});
}

// --- PharmacyPillsController ---

void PharmacyPillsController::OnEnabled() {
  Hear(CameraPharmacyPillsController::CameraOnPosition, {this, &PharmacyPillsController::ShowBox});
}

void PharmacyPillsController::ShowBox() {
  Transform& box = _box->transform();
  const Vec3 start = _startPointBox->position();
  _moving = Sequence(this)
                .Then(MoveYTo(box, start.y, 1).Eased(Ease::OutBack))
                .Call({this, &PharmacyPillsController::ShowFinger})
                .Pause(1)
                .Then(MoveXTo(box, start.x - 3, 0.8f).Eased(Ease::OutBack))
                .Then(MoveXTo(box, start.x + 3, 1).Eased(Ease::OutBack))
                .Then(MoveXTo(box, start.x, 0.8f))
                .OnDone({this, &PharmacyPillsController::HandBoxOver});
  AudioController::PlayVoice("qm_hosp-69");
}

void PharmacyPillsController::OnFrame() {
  const bool hasRisen = _boxCollider->enabled();
  const bool isTouched = Fingers::Phase() != FingerPhase::Ended && Fingers::AtPlay();
  if (!_moving || !hasRisen || !isTouched) return;
  _moving.Kill();
  TouchAnswers::Use();
  HandBoxOver();
}

void PharmacyPillsController::ShowFinger() {
  _boxCollider->SetEnabled(true);
  _box->Get<DragDropSystem::BaseDraggable>()->SetEnabled(true);
  _fingerBox->Play("TapDown", false);
  _fingerBox->Reveal("Carry");
}

void PharmacyPillsController::HandBoxOver() {
  _fingerBox->Hide();
  _fingerBox->transform().SetParent(nullptr);
  _pimsyHelper->OnPimsyComeBack += {this, &PharmacyPillsController::ShowCloud};
  _pimsyHelper->ShowPimsy();
}

void PharmacyPillsController::ShowCloud() {
  _pimsyHelper->OnPimsyComeBack -= {this, &PharmacyPillsController::ShowCloud};
  _cloud->SetActive(true);
  ScaleTo(_cloud->transform(), 1, 0.5f).OnDone({this, [this] { _spawnerPills->StartSpawn(); }});
}

// --- CloudMove ---

void CloudMove::Shake() {
  _shake.Kill();
  _shake = ShakePosition(transform(), 5, 2.0f, 1, true, 180).OnDone({this, &CloudMove::Shake});
}

}  // namespace Tavimor::PharmacyPills
