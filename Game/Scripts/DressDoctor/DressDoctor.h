#pragma once

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/MoveCharacterToPoint.h"

// A short scene without a task: somebody walks up to a wardrobe, and that opens.
namespace Game::DressDoctor {

class DressDoctorWardrobe : public Component {
  SCENE(DressDoctorWardrobe, Component, _openDoors, _closeDoors, OpenDoors)

 public:
  void OpenDoors() {
    Tavimor::FadeIn(*_openDoors);
    Tavimor::FadeOut(*_closeDoors);
  }

 private:
  Ref<SceneObject> _openDoors, _closeDoors;
};

class DressDoctorCutScene : public Component {
  SCENE(DressDoctorCutScene, Component, _startPoint, PlayOpeningCutScene)

 public:
  void Construct(Ref<Tavimor::MoveCharacterToPoint> character, Ref<DressDoctorWardrobe> wardrobe) {
    _character = character;
    _wardrobe = wardrobe;
  }
  void PlayOpeningCutScene() { StartRoutine(Opening()); }

 private:
  Routine Opening() {
    co_yield _character->Move(_startPoint->position(), Tavimor::AnimatorParameters::Walk, 4);
    _wardrobe->OpenDoors();
  }

  Ref<Transform> _startPoint;  // before the wardrobe
  Ref<Tavimor::MoveCharacterToPoint> _character;
  Ref<DressDoctorWardrobe> _wardrobe;
};

// Brings the pieces together and starts the opening.
class DressDoctorCompositionRoot : public Component {
  SCENE(DressDoctorCompositionRoot, Component, _characterController, _cutScene, _wardrobe)

  void OnCreated() override { _cutScene->Construct(_characterController, _wardrobe); }
  void OnStarted() override { _cutScene->PlayOpeningCutScene(); }

  Ref<Tavimor::MoveCharacterToPoint> _characterController;
  Ref<DressDoctorCutScene> _cutScene;
  Ref<DressDoctorWardrobe> _wardrobe;
};

}  // namespace Game::DressDoctor
