#pragma once

#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "Game/Scripts/HospitalHall/Patient/PatientState.h"
#include "Game/Scripts/NeedController.h"

namespace Tavimor::HospitalHall {

class Patient;

// One picture of a cloud, and what it stands for.
class CloudImage : public Component {
  SCENE(CloudImage, Component, _need, _identificatorRecipe)

 public:
  const std::vector<Need>& need() const { return _need; }  // the first is its main one
  Scenes identificator() const { return NeedsToScene::GetScene(_need.at(0)); }
  Recipe identificatorRecipe() const { return _identificatorRecipe; }

 private:
  std::vector<Need> _need;
  Recipe _identificatorRecipe = Recipe::None;
};

// The thought over a patient's head: the picture of the room that it needs, one at a time.
class Cloud : public Component {
  SCENE(Cloud, Component, _imageHolder, _playButton)

 public:
  void Activate(Character character);  // nothing for one that is well
  void Activate(Need need);
  void Activate(Scenes scene);
  void Activate(Recipe recipe);  // the medicine that it waits for, without the button
  void ActivateRandom();         // the same one ever after

  Need need() const;  // that it thinks of; None while it shows no room
  // As they lie between the beats; none while they are unseen.
  std::optional<Box> buttonArea() const;
  std::optional<Box> area() const;  // of all of it
  Ref<SpriteRenderer> picture() const { return _shown ? _shown->Get<SpriteRenderer>() : nullptr; }

 private:
  void OnDisabled() override;
  Ref<CloudImage> Find(const std::function<bool(const CloudImage&)>& fits) const;
  Ref<CloudImage> ImageOf(Need need) const;
  void Select(Ref<CloudImage> image);
  void Show(Ref<CloudImage> image);
  void Pulse();

  Ref<Transform> _imageHolder;  // all that is seen of it; at scale 0 until the first picture
  Ref<SceneObject> _playButton;
  Ref<CloudImage> _selectedImage, _shown;
  bool isPulsing = false;  // or has pulsed: once hidden, it lies still
  Tween pulseSequence;
};

// Hides the cloud on its object while the patient is in the row, the lift or a doorway.
class CloudActivator : public Component {
  SCENE(CloudActivator, Component)

 private:
  void OnCreated() override;
  void CheckState();

  Ref<PatientState> _patientState;
};

// The button on a cloud: it sends the patient straight to the room that the cloud shows. As it
// takes the press, an unsteady finger lifts no patient.
class PatientCloudButton : public HallButton, public IPointerClick {
  SCENE(PatientCloudButton, InteractiveObject, _finger)

 public:
  // The finger shows it whenever the child is asked to help, until it is pressed, or until the
  // patient is in the lift.
  void PlayTutorial() { _isInTutorial = true; }
  bool isInTutorial() const { return _isInTutorial; }
  void StopTutorial();
  void PointAt(bool shown);

 private:
  // It does not follow the hall's lock.
  void OnEnabled() override {}
  void OnPointerClick(PointerEvent&) override;

  Ref<Finger> _finger;
  bool _isInTutorial = false;
};

// The needs that the rooms of this floor serve.
class FloorNeedsListHolder : public Component {
  SCENE(FloorNeedsListHolder, Component, _sceneNeeds)

 public:
  const std::vector<Need>& SceneNeeds() const { return _sceneNeeds; }

 private:
  void OnCreated() override;

  std::vector<Need> _sceneNeeds;  // the floor's own if the scene names none
};

// A patient that is well and has long been out of the row begins to think of a room of this floor.
// It only pretends: it is given no need.
class PatientTempNeedSetter : public Component {
  SCENE(PatientTempNeedSetter, Component)

 private:
  void OnCreated() override;
  void OnFrame() override;

  Ref<Patient> _patient;
  float _timer = 0;  // seconds, over all its trips
};

}  // namespace Tavimor::HospitalHall
