#pragma once

#include "Game/Scripts/CameraTools.h"

namespace Tavimor::PharmacyDropsForHeart {

// The cat that brings the prescription, pins it up and leaves.
class DropstForHeartPimsyController : public Component {
  SCENE(DropstForHeartPimsyController, Component, _pimsyAnimator, _pimsyTargetPoint, _sheet,
        _sheetPoint, _disableSheet, _sortingOrderSheet)

 public:
  static inline Event<> SheetOnCupboard;

 private:
  void OnStarted() override { StartRoutine(BringSheet()); }
  Routine BringSheet();
  Routine WalkTo(Vec3 point, float seconds);

  Ref<Animator> _pimsyAnimator;
  Vec3 _pimsyTargetPoint{0};
  Ref<Transform> _sheet, _sheetPoint;
  bool _disableSheet = false;  // set, the prescription stays to be seen once it hangs
  int _sortingOrderSheet = 51;
};

// Comes close while the sheets are read.
class CameraControllerDropsForHeart : public Component {
  SCENE(CameraControllerDropsForHeart, Component, _cameraModificator, _sheetTransform,
        _defaultOrthographicSize, _spritesDisableOnZoom)

 private:
  void OnEnabled() override;
  void ZoomOncupbord();
  void StartZoom();  // back to the start
  void DisableSprites();

  Ref<CameraModificator> _cameraModificator;
  Ref<Transform> _sheetTransform;          // where it looks
  float _defaultOrthographicSize = 5.11f;  // a view of this size would zoom to 5
  std::vector<Ref<SpriteRenderer>> _spritesDisableOnZoom;
};

// The counter, which is out of the way meanwhile.
class PharmacyTable : public Component {
  SCENE(PharmacyTable, Component, _spriteRenderer)

 private:
  void OnEnabled() override;
  void MakeUnVisible();
  void MakeVisible();

  std::vector<Ref<SpriteRenderer>> _spriteRenderer;
};

}  // namespace Tavimor::PharmacyDropsForHeart
