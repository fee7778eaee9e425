#include "Game/Scripts/HospitalHall/Food/FoodItem.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"

namespace Tavimor::HospitalHall {

namespace {

constexpr float kResize = 0.12f;  // seconds, as it is taken, as it lies again and into a hand
constexpr float kEaten = 0.65f;   // scale, as of the patient's own picture of it
constexpr float kUntilSips = 0.5f, kSips = 1.5f;  // of the patient's drinking

bool CanBeFed(const PatientInputManager& patient) {
  return patient.touchable() && patient.place() != PatientPosition::OnBottomPanel &&
         HandAccordance::GetHand(patient);
}

}  // namespace

void FoodItem::OnCreated() {
  _startScale = transform().localScale().x;
  // What is handed out at the hall's end first glides away from there.
  OnTouchSceneBorder += {this, [this] {
                           if (!_growing) MoveToFloor();
                         }};
}

void FoodItem::OnEnabled() {
  DragingObject::OnEnabled();
  isInteractive = !GlobalSceneInteractionController::isGlobalLockInteractive();
  _isUsedUp = false;
  _patientInputManager = nullptr;
  transform().SetParent(nullptr);
  transform().SetAngles(Vec3(0));
  transform().SetLocalScale(_startScale);
  Get<SpriteRenderer>()->SetEnabled(true);
  if (_water) _water->SetLocalScale(1);
  SetOrder(2);
}

void FoodItem::OnPointerDown(PointerEvent&) {
  if (!isInteractive || _isUsedUp) return;
  _isPointerDown = true;
  SetOrder(10);
  AudioController::PlaySound("Click");
  OnClick(this);
}

void FoodItem::OnBeginDrag(PointerEvent&) {
  _isDrag = _isPointerDown;
  if (!_isDrag) return;
  KillTweens(transform());
  _growing = ScaleTo(transform(), _startScale * 1.5f, kResize);
}

void FoodItem::OnDrag(PointerEvent& event) {
  if (_isDrag) DragDropSystem::FollowFinger(transform(), event, 1);
}

void FoodItem::OnFrame() {
  if (_isPointerDown && !isInteractive) MoveToFloor();  // the hall was locked
}

void FoodItem::OnPointerUp(PointerEvent&) {
  if (!_isPointerDown) return;
  if (!_patientInputManager || !CanBeFed(*_patientInputManager)) return MoveToFloor();
  _isDrag = _isPointerDown = false;
  HandOver(*_patientInputManager, *HandAccordance::GetHand(*_patientInputManager));
}

void FoodItem::MoveToFloor() {
  _isDrag = _isPointerDown = false;
  SetOrder(3);
  const Transform& floor = _startPoint ? *_startPoint : CameraContoller::s_instance->startPoint();
  MoveToFloor(floor.position().y, nullptr, {this, [this] {
                                              ScaleTo(transform(), _startScale, kResize);
                                              StayWithinReach();
                                            }});
}

void FoodItem::OnTouching(Collider& other) {
  if (!_isPointerDown) return;
  const auto patient = other.Get<PatientInputManager>();
  if (!patient || !CanBeFed(*patient)) return;
  // Of two that sit side by side, the nearer one.
  const auto distance = [this](const PatientInputManager& who) {
    return Distance(Vec2(transform().position()), Vec2(who.transform().position()));
  };
  if (!_patientInputManager || distance(*patient) < distance(*_patientInputManager)) {
    _patientInputManager = patient;
  }
}

void FoodItem::OnTouchEnded(Collider& other) {
  if (other.Get<PatientInputManager>() == _patientInputManager) _patientInputManager = nullptr;
}

void FoodItem::HandOver(PatientInputManager& patient, Transform& hand) {
  using enum AnimatorParameters;
  _isUsedUp = true;
  KillTweens(transform());
  HandAccordance::SetHandStatus(patient, this);
  if (_isChangeSprite) {
    PatientFoodChanger::ChangeFood(patient, nullptr);  // it is on its way there
    hand.SetLocalScale(_scaleInHand);
  }
  transform().SetParent(hand);
  LocalMoveTo(transform(), Vec3(0), kResize);

  const AnimatorParameters animation =
      patient.animator().parameter() == Sitting ? _sitAnimation : _stayAnimation;
  patient.GiveFood(animation, object());
  if (animation == SittingDrinkEmptyHand || animation == StandDrinkEmptyHand) {
    LocalTurnTo(transform(), -20, kResize);
    ScaleTo(transform(), 3, kResize);
    SetOrder(3);
    if (_water) ScaleYTo(*_water, 0, kSips).Delay(kUntilSips).Eased(Ease::Linear);
  } else {
    // Then the patient's own picture shows it.
    const auto gone = [this, &patient] {
      const auto sprite = Get<SpriteRenderer>();
      sprite->SetEnabled(false);
      if (_isChangeSprite) PatientFoodChanger::ChangeFood(patient, sprite->picture());
    };
    ScaleTo(transform(), kEaten, kResize).OnDone({this, gone});
  }
}

void FoodItem::Delete(Vec3 endPos) {
  if (_isPointerDown || std::exchange(_isUsedUp, true)) return;
  KillTweens(transform());
  transform().SetPosition(endPos);
  AudioController::PlaySound("PutToTrash");
  ScaleTo(transform(), 0, 1).OnDone(SwitchOff(*this));
}

void Urn::OnTouching(Collider& other) {
  const auto trash = other.Get<ITrash>();
  if (trash && !trash->IsDrag()) trash->Delete(_urnHole->position());
}

}  // namespace Tavimor::HospitalHall
