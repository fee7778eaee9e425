#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/DraggDropSystem/DragIndex.h"

// The child puts the medicines from a box on the ambulance's shelves.
namespace Tavimor::FillAmbulanceMedications {

// Offers its medicines one at a time, and leaves when it is empty.
class BoxMedication : public Component, public IHavePrompt {
  SCENE(BoxMedication, Component, _drugsInBox, _positionOutScreen, _pointShowItem)

 public:
  static inline Event<> BoxIsEmpty;

 private:
  void OnStarted() override;
  void OnDisabled() override { _tween.Kill(); }
  void ShowNextItem();
  void StopScaling();
  void DrugDelivered();

  std::vector<Ref<DragDropSystem::DragIndex>> _drugsInBox;  // out of reach until their turn
  Ref<Transform> _positionOutScreen, _pointShowItem;
  size_t _index = 0;  // of the one that is offered
  Vec3 _restScale{1};
  Tween _tween;
};

// No room uses it yet.
class BoxPrompt : public DragDropSystem::DragIndex {
  SCENE(BoxPrompt, DragIndex)
};

// Pimsy carries the box to the ambulance.
class PimsyControllerFillMixtutre : public Component {
  SCENE(PimsyControllerFillMixtutre, Component, _finalPoint, PimsyMoved)

 public:
  Event<> PimsyMoved;

 private:
  void OnStarted() override { StartRoutine(Walk()); }
  Routine Walk();

  Ref<Transform> _finalPoint;
};

// When the cat is there, the child sees the ambulance from inside.
class FillAmbulanceCarCameraController : public Component {
  SCENE(FillAmbulanceCarCameraController, Component, _pimsyController)

  void OnEnabled() override {
    if (!_pimsyController) return;
    Hear(_pimsyController->PimsyMoved, {this, &FillAmbulanceCarCameraController::LookInside});
  }
  void LookInside() {
    OpenNextView();
    transform().SetPosition(Vec3(0, 0, -10));
  }

  Ref<PimsyControllerFillMixtutre> _pimsyController;
};

// The empty box brings the gift.
class SceneController : public Component {
  SCENE(SceneController, Component)

  void OnEnabled() override;
};

// Tints the outline of a place on the shelf.
class SetColorDropSlot : public Component {
  SCENE(SetColorDropSlot, Component, _spriteRenderer, _color)

  void OnStarted() override;

  Maybe<SpriteRenderer> _spriteRenderer;  // its own if the scene names none
  Colour _color;
};

}  // namespace Tavimor::FillAmbulanceMedications
