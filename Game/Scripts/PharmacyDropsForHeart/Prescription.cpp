#include "Game/Scripts/PharmacyDropsForHeart/Prescription.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/PharmacyDropsForHeart/ControllerSelected.h"
#include "Game/Scripts/WithSteps.h"

namespace Tavimor::PharmacyDropsForHeart {

// --- DropstForHeartPimsyController ---

Routine DropstForHeartPimsyController::BringSheet() {
  const Vec3 startPoint = transform().position();
  co_yield WalkTo(_pimsyTargetPoint, 3);
  _pimsyAnimator->SetTrigger("Idle");

  _sheet->SetParent(nullptr);
  _sheet->Get<SortingGroup>()->SetOrder(_sortingOrderSheet);
  TurnTo(*_sheet, Vec3(0), 1);
  ScaleTo(*_sheet, 1, 1);
  co_yield MoveTo(*_sheet, _sheetPoint->position(), 1);
  _sheet->object().SetActive(_disableSheet);
  SheetOnCupboard();

  transform().SetAngles({0, 180, 0});
  co_yield WalkTo(startPoint, 2);
  object().SetActive(false);
}

Routine DropstForHeartPimsyController::WalkTo(Vec3 point, float seconds) {
  _pimsyAnimator->SetTrigger("Walk");
  co_yield WithSteps(MoveTo(transform(), point, seconds).Eased(Ease::Linear));
}

// --- CameraControllerDropsForHeart ---

void CameraControllerDropsForHeart::OnEnabled() {
  Hear(DropstForHeartPimsyController::SheetOnCupboard,
       {this, &CameraControllerDropsForHeart::ZoomOncupbord});
  Hear(ControllerSelected::AllMixtureSelecteed, {this, &CameraControllerDropsForHeart::StartZoom});
}

void CameraControllerDropsForHeart::ZoomOncupbord() {
  constexpr float kZoom = 2;  // seconds
  const float size = ChangeStrengthZoomCamera(_defaultOrthographicSize)
                         .ConverStrength(_cameraModificator->ortographicSize(), 5);
  FadeSprites(_spritesDisableOnZoom, 0, kZoom);
  _cameraModificator->Zoom(size, kZoom, Ease::Linear)
      .OnDone({this, &CameraControllerDropsForHeart::DisableSprites});
  _cameraModificator->Move(WithZ(_sheetTransform->position(), -10), 1.5f, Ease::Linear);
}

void CameraControllerDropsForHeart::StartZoom() {
  _cameraModificator->GlideToStart(1).OnDone(
      {this, &CameraControllerDropsForHeart::DisableSprites});
}

void CameraControllerDropsForHeart::DisableSprites() {
  for (const auto& sprite : _spritesDisableOnZoom) sprite->SetEnabled(false);
}

// --- PharmacyTable ---

void PharmacyTable::OnEnabled() {
  Hear(DropstForHeartPimsyController::SheetOnCupboard, {this, &PharmacyTable::MakeUnVisible});
  Hear(ControllerSelected::AllMixtureSelecteed, {this, &PharmacyTable::MakeVisible});
}

void PharmacyTable::MakeUnVisible() { FadeSprites(_spriteRenderer, 0, 1); }

void PharmacyTable::MakeVisible() { FadeSprites(_spriteRenderer, 1, 1); }

}  // namespace Tavimor::PharmacyDropsForHeart
