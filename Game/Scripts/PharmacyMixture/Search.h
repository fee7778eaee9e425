#pragma once

#include "Game/Scripts/CameraTools.h"
#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/FingerTip/PromptWay.h"
#include "Game/Scripts/PharmacyMixture/Shelf.h"

namespace Tavimor::PharmaryMixture {

// The patient thinks of the mixture; then the camera goes to the cupboard.
class CloudOnCharacter : public Component {
  SCENE(CloudOnCharacter, Component, _cameraModificator, _itemInCloud, _scaleItemOncloud,
        ZoomToCupboard)

 public:
  static inline Event<> ClickOnCloud;  // the search begins

  void ZoomToCupboard();

 private:
  void OnStarted() override;

  Ref<CameraModificator> _cameraModificator;
  Ref<Transform> _itemInCloud;
  bool _scaleItemOncloud = false;  // it pulses
  Tween _scaling;
  DelayHandle _thinking;
};

// The wanted mixture in a corner, from when the patient leaves the view until it has been found.
class Reminder : public Component {
  SCENE(Reminder, Component)

 private:
  void OnEnabled() override;
};

// The cupboard's doors, gone during the search.
class FadeDoor : public Component {
  SCENE(FadeDoor, Component, _spriteRenderer)

 private:
  void OnEnabled() override;
  void MakeUnVisible();
  void MakeVisible(MixtureToFind&);

  std::vector<Ref<SpriteRenderer>> _spriteRenderer;
};

// Dims the room while the magnifier is there.
class FadePanelControllerMixture : public Component {
  SCENE(FadePanelControllerMixture, Component, _spriteRendererPanel)

 private:
  void OnEnabled() override;
  void ShowPanel() { FadeTo(*_spriteRendererPanel, 0.7f, 1); }
  void HidePanel();

  Ref<SpriteRenderer> _spriteRendererPanel;
};

// The magnifier's lens, which finds the right shelf. What moves and is dragged is its parent.
class Magnifer : public Component, public ITouch, public IHavePrompt, public Prompt::IHavePlace {
  SCENE(Magnifer, Component, _positionMoveOutScreen, _positionMoveOnScreen, _simpleDrag,
        _resetPositionOnEndDrag, _cameraModificator)

 public:
  static inline Event<> MagniferOnTargetMixture;  // it has settled on the shelf
  static inline Event<> MixtureFound;             // it has left the screen

  Ref<Transform> Place() const override;  // the right shelf

 private:
  void OnEnabled() override;
  void OnTouchBegan(Collider& other) override;
  void MoveOnStartPoint();
  Routine Find(Vec3 shelf);

  Ref<Transform> _positionMoveOutScreen, _positionMoveOnScreen;
  Ref<DragDropSystem::SimpleDrag> _simpleDrag;  // switched on only while the child searches
  Ref<DragDropSystem::ResetPositionOnEndDrag> _resetPositionOnEndDrag;
  Ref<CameraModificator> _cameraModificator;
};

}  // namespace Tavimor::PharmaryMixture
