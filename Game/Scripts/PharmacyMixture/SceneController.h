#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/PharmacyMixture/Shelf.h"
#include "Game/Scripts/UI/FinalPanels.h"

namespace Tavimor::PharmaryMixture {

// Draws the shelf that hides the mixture on this visit, and greets the child.
class InitController : public Component {
  SCENE(InitController, Component, _shelves)

 private:
  void OnCreated() override;
  void OnStarted() override;

  std::vector<Ref<Shelf>> _shelves;
};

// On every patient: the paw that takes the mixture.
class CharacterHandPoint : public Component {
  SCENE(CharacterHandPoint, Component, _pointHand)

 public:
  Transform& PointHand() const { return *_pointHand; }

 private:
  Ref<Transform> _pointHand;
};

// The end of the room: the patient gets the mixture and is glad.
class SceneController : public Component {
  SCENE(SceneController, Component, _cameraModificator, _characterSelector, _pharmacyTable,
        _lastView, SwitchScene)

 public:
  void SwitchScene();  // after two seconds

 private:
  void OnEnabled() override;
  void EndScene(MixtureToFind& mixture);
  Routine Rejoice();

  Ref<CameraModificator> _cameraModificator;
  Ref<CharacterSelector> _characterSelector;
  Ref<SpriteRenderer> _pharmacyTable;  // unseen until then
  Ref<LastView> _lastView;
};

}  // namespace Tavimor::PharmaryMixture
