#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/CutScene/Walkers.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/Items/Item.h"
#include "Game/Scripts/TraumotologistCabinet/Magnifer.h"

namespace Tavimor::CutScene {

// Switches the search with the magnifying glass on and off; the scene has it off.
class TraulotologistActivateStartLogic : public Component {
  SCENE(TraulotologistActivateStartLogic, Component, _cameraController, _targetingCharacter,
        _magnifer, Activate)

 public:
  void Activate(bool flag);

 private:
  Ref<Traumatologist::TraumotologistCameraController> _cameraController;
  Ref<Traumatologist::TargetingCharacter> _targetingCharacter;
  Ref<Traumatologist::Magnifer> _magnifer;
};

// At the traumatologist's: the cat waves, and the child finds the splinter.
class ControllerCutSceneTraumatologist : public Component {
  SCENE(ControllerCutSceneTraumatologist, Component, _traulotologistActivateStartLogic, _pimsy,
        _pimsyData, _cameraModificator, _patients)

 private:
  void OnEnabled() override;
  void OnStarted() override;
  Routine PimsyMoveToStart();
  void ActivateSceneLogic() { _traulotologistActivateStartLogic->Activate(true); }
  void PimsyFinalSpeak();
  Routine SwitchScene();

  Ref<TraulotologistActivateStartLogic> _traulotologistActivateStartLogic;
  Ref<PimsyCutSceneController> _pimsy;
  Ref<PimsyData> _pimsyData;
  Ref<CameraModificator> _cameraModificator;
  Ref<SceneObject> _patients;  // all who may come sit below it
};

// In the emergency room: when the patch is on, the cat comes and cheers, and the game begins.
class CutSceneControllerEmergencyRoomSplinter : public Component {
  SCENE(CutSceneControllerEmergencyRoomSplinter, Component, _pimsy, _pimsyData, _tools, _antiseptic,
        _splinter, _patch)

 private:
  void OnEnabled() override;
  void LogWhatIsPut();
  void PimsySpeak() { StartRoutine(PimsyRejoice()); }
  Routine PimsyRejoice();

  Ref<PimsyCutSceneController> _pimsy;
  Ref<PimsyData> _pimsyData;
  // What the child puts in its place, for the analytics.
  std::vector<Ref<DragDropSystem::DragIndex>> _tools;
  Ref<DragDropSystem::DragIndex> _antiseptic, _patch;
  Ref<Item> _splinter;
  int _toolsPut = 0;
};

}  // namespace Tavimor::CutScene
