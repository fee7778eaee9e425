#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Pulsing.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/FingerTip/PromptWay.h"

// The search for the injury. Each of these begins when it is switched on, and none knows where the
// patient goes afterwards.
namespace Tavimor::Traumatologist {

// The lens of the magnifying glass, which slides in and is dragged to the injury. The whole glass
// moves by its holder, two parents up.
class Magnifer : public Component, public ITouch, public Prompt::IHavePlace {
  SCENE(Magnifer, Component, _startPoint, _durationMove, _simpleDrag, _collider, _pulsing, OnFound)

 public:
  static inline Event<> ProblemFound;
  Event<> OnFound;  // it lies over the injury
  void StopPulsing() { _pulsing->Stop(); }
  Ref<Transform> Place() const override;  // the injury that the patient shows

 private:
  void OnEnabled() override;
  void OnTouchBegan(Collider& other) override;
  void Arrived();
  Transform& Holder() { return object().parent()->parent()->transform(); }

  Ref<Transform> _startPoint;  // where it slides to; the way must not cross an injury
  float _durationMove = 0.5f;
  Ref<DragDropSystem::SimpleDrag> _simpleDrag;
  Ref<BoxCollider> _collider;
  Ref<Pulsing> _pulsing;  // switched off until it has arrived
};

// Asks for the finger on the patient, until the injury is found.
class TargetingCharacter : public Component, public IHavePrompt {
  SCENE(TargetingCharacter, Component, _parametersPrompt)

 public:
  void DisablePrompt() { StopShowPrompt(); }

 private:
  void OnEnabled() override;
  Routine AskForFinger();

  Ref<ParametersPrompt> _parametersPrompt;
};

// Closes in on the patient, and goes back when the injury is found.
class TraumotologistCameraController : public Component {
  SCENE(TraumotologistCameraController, Component, _cameraModificator, _pointToCharacter,
        _sizeOnScaracterZoom)

  void OnEnabled() override;
  Routine StartZoom();
  void ZoomOnProblemFound();
  void ZoomBack();

  Ref<CameraModificator> _cameraModificator;
  Ref<Transform> _pointToCharacter;
  float _sizeOnScaracterZoom = 3;
};

}  // namespace Tavimor::Traumatologist
