#pragma once

#include "Game/Scripts/CameraTools.h"

namespace Tavimor::Infection {

// Shows the table from near after the search and for the treatment, and else the whole room.
class InfectionCameraController : public Component {
  SCENE(InfectionCameraController, Component, cameraModificator, tablePosition,
        _cameraBorderChecker, _findObjectsPosition, MoveToCenterFindObjectsMinigame)

 public:
  static inline Event<> OnMoveToPimsy;  // the search begins
  static inline Event<> OnMoveToFindObjectsMinigameStart, OnMoveToFindObjectsMinigame;

  static void MoveToZeroPoint() { s_instance->MoveToZeroPointPrivate(); }
  void MoveToCenterFindObjectsMinigame();  // for a room whose cupboard is out of view
  float startZoom() const { return _startZoom; }

 protected:
  void OnCreated() override { s_instance = this; }
  void OnEnabled() override;
  void OnStarted() override;

 private:
  Routine MoveToFindObjMinigame();
  void MoveToZeroPointPrivate();
  void MoveToKillBacteriasMinigame();
  void MoveToZeroPointWithoutDelay() { ShowTable(0); }
  void ShowTable(float delay);
  Routine MoveToTable(float delay);
  void MoveBack();
  void JumpToMiddle();
  void Show(Vec3 place, float size);
  void KillAllTweens();

  static inline Ref<InfectionCameraController> s_instance;

  Ref<CameraModificator> cameraModificator;
  Ref<Transform> tablePosition;
  Maybe<Transform> _findObjectsPosition;  // none where nothing is searched for
  Maybe<CameraBorderChecker> _cameraBorderChecker;
  float _startZoom = 6;
  std::vector<Tween> tweens;
  RoutineHandle _wayToTable;
  bool _microscopeUsed = false;  // then it is too late to show it on the table
};

}  // namespace Tavimor::Infection
