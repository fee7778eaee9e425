#pragma once

#include "Game/Scripts/HospitalHall/Patient/PatientInputManager.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HospitalHall {

// What the waste bin can swallow.
struct ITrash {
  virtual ~ITrash() = default;
  virtual bool IsDrag() const = 0;
  virtual void Delete(Vec3 endPos) = 0;
};

// A sweet or a drink. Let go over a patient with a free hand it is eaten; anywhere else it falls to
// the floor. Switched off, it is back in its pool.
class FoodItem : public DragingObject,
                 public ITrash,
                 public IPointerDown,
                 public IPointerUp,
                 public IBeginDrag,
                 public IDrag,
                 public ITouch {
  SCENE(FoodItem, DragingObject, _isDrink, _stayAnimation, _sitAnimation, _isChangeSprite,
        _scaleInHand, _water)

 public:
  bool IsDrink() const { return _isDrink; }
  // It lands at that height; with none, on the hall's floor line.
  void SetStartPos(Ref<Transform> startPos) { _startPoint = startPos; }
  using DragingObject::MoveToFloor;
  void MoveToFloor();
  bool IsDrag() const override { return _isDrag; }
  float waitsHere() const override { return _patientInputManager ? kUntilLetGo : 0; }
  void Delete(Vec3 endPos) override;

  Event<Ref<FoodItem>> OnClick;  // touched

 private:
  void OnCreated() override;
  void OnEnabled() override;
  void OnFrame() override;
  void OnPointerDown(PointerEvent&) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouching(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  void HandOver(PatientInputManager& patient, Transform& hand);
  void SetOrder(int order) { Get<SortingGroup>()->SetOrder(order); }

  bool _isDrink = false;
  // How a patient eats it that stands, and one that sits.
  AnimatorParameters _stayAnimation = AnimatorParameters::StandEating;
  AnimatorParameters _sitAnimation = AnimatorParameters::SittingEating;
  bool _isChangeSprite = true;  // the patient's own food takes its picture
  float _scaleInHand = 1;       // of the hand that holds it then
  Maybe<Transform> _water;      // what can be seen to sink in a glass
  float _startScale = 1;
  Tween _growing;  // as the finger takes it along
  Ref<Transform> _startPoint;
  bool _isUsedUp = false;                         // in a hand, or in the bin
  Ref<PatientInputManager> _patientInputManager;  // that it is over
};

// The waste bin.
class Urn : public Component, public ITouch {
  SCENE(Urn, Component, _urnHole)

 private:
  void OnTouching(Collider& other) override;

  Ref<Transform> _urnHole;
};

}  // namespace Tavimor::HospitalHall
