#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "engine/interface/Canvas.h"

// The photo that ends the dress-up room, and the buttons that come after it.
namespace Tavimor::PlayroomCollectDoctors {

// The camera's button, which is offered after a while.
class MakePhoto : public Component {
  SCENE(MakePhoto, Component, _durationshow, _image, _pointHideButton, MadePhoto)

 public:
  static inline Event<> OnMadePhoto;

  void MadePhoto();  // once

 private:
  void OnStarted() override { _offer = StartRoutine(Offer()); }
  void OnDisabled() override { _offer.Stop(); }
  Routine Offer();

  int _durationshow = 5;  // seconds until then
  Ref<Image> _image;
  Ref<Transform> _pointHideButton;
  RoutineHandle _offer;
};

// When the photo is taken it flashes and falls around the frozen patient. In the end the patient
// leaps out of it, back to its place, and the gift comes.
class PhotoFrame : public Component {
  SCENE(PhotoFrame, Component, _pointOnCharacter, _cameraFlash, _characterSelector, _stars,
        _pointOnPanle, Hide)

 public:
  void Hide() { ScaleTo(transform(), 0.0f, 0.5f); }

 private:
  void OnEnabled() override;
  void ShowPhoto();
  Routine MoveOnCharacter();
  Routine End();
  void LeavePhoto();

  Ref<Transform> _pointOnCharacter;  // at whose height it lands
  Ref<SpriteRenderer> _cameraFlash;
  Ref<CharacterSelector> _characterSelector;
  Ref<SceneObject> _stars;
  Ref<Transform> _pointOnPanle;  // where the patient stands in the photo
  Vec3 _home{0};                 // where it stood before
  RoutineHandle _end;
};

// The tabs go with the photo.
class ButtonGroup : public Component {
  SCENE(ButtonGroup, Component, _closePoint)

  void OnEnabled() override { Hear(MakePhoto::OnMadePhoto, {this, &ButtonGroup::Close}); }
  void Close();

  Ref<Transform> _closePoint;
};

// A button that slides in after the photo, and out again when one is pressed or that has gone.
class PhotoButton : public Component {
  SCENE(PhotoButton, Component, _pointOnScreen)

 public:
  static inline Event<> PhotoAccepted;

 protected:
  bool _isUsable = true;

 private:
  void OnEnabled() override;
  void MoveIn() { StartRoutine(MoveOnStartPoint()); }
  Routine MoveOnStartPoint();
  void MoveOut();

  Ref<Transform> _pointOnScreen;
  Vec3 _pointOutScreen{0};
};

// The child likes the photo: well done, and back to the playroom.
class AcceptButton : public PhotoButton {
  SCENE(AcceptButton, PhotoButton, Click)

 public:
  void Click();
};

// The child wants to begin anew.
class ResetClothes : public PhotoButton {
  SCENE(ResetClothes, PhotoButton, RestartScene)

 public:
  void RestartScene();
};

}  // namespace Tavimor::PlayroomCollectDoctors
