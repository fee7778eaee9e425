#pragma once

#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Floor/FloorStart.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {

// A round sign at the edge of the screen that points at a patient beyond it, or at the door which
// that one needs; the template Hall/EdgeCell. It keeps clear of the other sign, thoughts, the
// doors' pictures and what the scene names. Only where all is full it lies over a door or a thing
// that leads to a small game, else over somebody's feet.
class PatientIcon : public Component {
  SCENE(PatientIcon, Component, _pointer, _picture, _leftPlaces, _rightPlaces, _keepsClearOf,
        _givesWayTo, _offer)

 public:
  // It is seen while that x lies outside the view.
  void PointAt(float x, const std::shared_ptr<Picture>& picture);
  void Hide() { _wanted = false; }

 private:
  void OnStarted() override;
  void OnLateFrame() override;
  void Show(bool shown);
  bool IsAway() const { return !_shown && !_scale; }
  Vec2 FreePlace();  // from the middle of the view
  enum class Over { Nothing, Doors, Feet };
  bool IsFree(Vec2 place, Over over) const;

  Ref<SpriteRenderer> _pointer, _picture;
  // How far from that edge, and how high; it takes the first that is free, and stays while it is.
  std::vector<Vec2> _leftPlaces, _rightPlaces;
  std::vector<Ref<SpriteRenderer>> _keepsClearOf, _doorsAndToys;
  Maybe<PatientIcon> _givesWayTo;
  Ref<Transform> _offer;  // which lies over it
  std::vector<Ref<Patient>> _patients;
  size_t _present = 0;       // of these places
  Vec2 _goal{0}, _place{0};  // from the middle of the view
  bool _wanted = false, _shown = false, _right = false;
  Tween _scale;
};

// Hides the signs, the counters and the pause button while the row of patients is shown, as the
// hall then lies under them. The purse comes when there are coins to be put into it.
class DepartmentIconHelperHolder : public Component {
  SCENE(DepartmentIconHelperHolder, Component, _icons, _purse, EnableIcons, DisableIcons)

 public:
  void EnableIcons() { ApplyStatus(true); }
  void DisableIcons() { ApplyStatus(false); }

 private:
  void OnStarted() override;
  void ApplyStatus(bool visible);
  static void Show(SceneObject& icon, bool visible);

  std::vector<Ref<SceneObject>> _icons;
  Ref<SceneObject> _purse;
};

// Points the cell beside it at the patient to look after: the first whose cloud shows a room, for
// as long as that is seen.
class PatientIconHelper : public Component {
  SCENE(PatientIconHelper, Component)

 public:
  const Ref<Patient>& patient() const { return _patient; }  // may be none

 private:
  void OnStarted() override;
  void OnFrame() override;

  std::vector<Ref<Patient>> _patients;
  Ref<Patient> _patient;
  std::shared_ptr<Picture> _portrait;
};

// A tap on the patient's cell brings the camera to it.
class UIPatientIIcon : public HallButton, public IPointerClick {
  SCENE(UIPatientIIcon, InteractiveObject)

 private:
  void OnPointerClick(PointerEvent&) override;
};

// The sign of a door that lies far off. A tap brings the camera there, and the first patient that
// is free goes in.
class UIDepartmentIcon : public HallButton, public IPointerClick {
  SCENE(UIDepartmentIcon, InteractiveObject, _doorInputManager, _need)

 private:
  void OnPointerClick(PointerEvent&) override;

  Ref<DoorInputManager> _doorInputManager;
  Need _need = Need::None;  // that the room serves
};

// The sign of a door. A tap on it sends a waiting patient straight to that room.
class DoorIcon : public HallButton, public IPointerClick {
  SCENE(DoorIcon, InteractiveObject, PlayUnlockedPatient)

 public:
  void PlayUnlockedPatient();

  Need need = Need::None;  // that the room serves

 private:
  void OnPointerClick(PointerEvent&) override { PlayUnlockedPatient(); }
};

// Points the cell beside it at the door that the patient to look after needs.
class DoorIconHelper : public Component {
  SCENE(DoorIconHelper, Component, _patientIconHelper)

 private:
  void OnFrame() override;

  Ref<PatientIconHelper> _patientIconHelper;
};

// Writes the number of ill patients into the text on its object.
class CountOfIllPatientTrext : public Component {
  SCENE(CountOfIllPatientTrext, Component)

 private:
  int StartOrder() const override { return kCountAndLineUp; }
  void OnStarted() override;
  void Show();
};

}  // namespace Tavimor::HospitalHall
