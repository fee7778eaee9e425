#pragma once

#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

class PatientInputManager;

// A thing that answers the first moment of a touch. Its collider lies on the layer that fingers
// pass through, so that the hall can be scrolled from there too.
struct ITapped {
  virtual ~ITapped() = default;
  virtual bool OnTapped(Vec2 point) = 0;  // whether it has a use for it now
  virtual bool TappedThroughPatients() const { return false; }
};

// Tells the topmost ITapped under a finger of each new touch. It is silent under the lock, over the
// interface, and while the hall is scrolled.
class RaycastOutput : public InteractiveObject {
  SCENE(RaycastOutput, InteractiveObject)

 public:
  static inline Event<Vec2> OnSomewereTouch;  // a point of the world

  // What a tap there is meant for, patients aside, if that is a T.
  template <class T>
  static Ref<T> OnClick(Vec2 point) {
    const Ref<SceneObject> hit = TappedAt(point);
    return hit ? hit->Get<T>() : nullptr;
  }
  static Ref<PatientInputManager> CheckPatientTouch(Vec2 point);  // the topmost one there
  // A patient stands there, and not in a doorway.
  static bool isPatientInFrontOfDoor(Vec2 point);

 private:
  void OnFrame() override;
  static Ref<SceneObject> TappedAt(Vec2 point);
  // Whether it has a use for it. A neighbouring finger that comes along doesn't tap it again.
  bool Tap(ITapped& target, Vec2 point);

  bool _previousWasTouching = false;
  const ITapped* _tapped = nullptr;  // last; only to be compared
  double _tappedAt = -1;             // in real time
  bool _hadUse = false;
};

// An end of the hall: it takes what is carried there out of the child's hand.
class SceneBorder : public Component, public ITouch {
  SCENE(SceneBorder, Component, OnTriggerEnter)

 public:
  Event<> OnTriggerEnter;

 private:
  void OnTouchBegan(Collider& other) override;
};

}  // namespace Tavimor::HospitalHall
