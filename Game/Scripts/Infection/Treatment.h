#pragma once

#include "Game/Scripts/Infection/ItemOnTray.h"
#include "Game/Scripts/Infection/Marks.h"
#include "Game/Scripts/PimsyHelper/IUseStateMashine.h"
#include "engine/physics/Physics.h"

// The treatment: cotton, syringe and patch, one after another.
namespace Tavimor::Infection {

// Tells the room what its clips call.
class AnimationEventController : public Component {
  SCENE(AnimationEventController, Component, CompleteAnimation, CompleteCottonAnimation)

 public:
  static inline Event<> OnCompleteSuringeAnimation, OnCompleteCottonAnimation;

  void CompleteAnimation() { OnCompleteSuringeAnimation(); }
  void CompleteCottonAnimation() { OnCompleteCottonAnimation(); }
};

// Hops out of the box onto the table. When its turn comes it pulses, and the hand shows it until
// the child has touched it.
class CollectInstrument : public ItemOnTray, public ITouch {
  SCENE(CollectInstrument, ItemOnTray, _tablePosition, _root, _silhuette, _trash, _finger)

 public:
  Event<> OnPlaceTable;  // it has landed

  bool usable() const { return _isIneractible; }

 protected:
  void OnEnabled() override;
  void OnStarted() override { _startScale = transform().localScale(); }

  void Offer(const char* voice);
  void Touched();
  void EnableScale();
  void FollowTouch(const PointerEvent& finger);
  void ReturnToTable();
  void MoveToTarget(Action<> arrived);
  Tween Move(Vec3 place, float seconds);  // ends the move before it
  void StopMoving();
  void Discard();

  Ref<Transform> _tablePosition;
  Ref<SceneObject> _silhuette;  // where it goes next
  Ref<Finger> _finger;
  Vec3 _startScale{1};
  Tween _scaleTween;
  bool _isIneractible = false;
  bool _isMovingBack = false;
  bool _isTouch = false;

 private:
  void GetFomBox() { StartRoutine(GetFromBoxWithDelay()); }
  Routine GetFromBoxWithDelay();
  Routine ShowFinger(FingerAnimation gesture, int loops, Vec3 place);
  Routine ChangeOrder(int order, float delay);

  Ref<Transform> _root;  // its parent on the table
  Ref<Transform> _trash;
  Tween _move;
  RoutineHandle _hint;
};

// Brought to the arm, or let go anywhere, it does its work there, once.
class ArmInstrument : public CollectInstrument {
  SCENE(ArmInstrument, CollectInstrument)

 protected:
  virtual void CompleteAction(Transform& silhouette) = 0;

  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;

 private:
  void Arrive();

  bool _isUsed = false;
};

class Cotton : public ArmInstrument {
  SCENE(Cotton, ArmInstrument)

 public:
  static inline Event<> OnCompleteSmear;  // the arm is wiped

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void CompleteAction(Transform& silhouette) override;

 private:
  Routine CompleteSmear();
};

class Patch : public ArmInstrument {
  SCENE(Patch, ArmInstrument)

 public:
  static inline Event<> OnGluePatch;

 protected:
  void OnEnabled() override;
  void CompleteAction(Transform& silhouette) override;

 private:
  void ActivatePatch() { Offer("qm_hosp-28"); }
};

// Tapped or let go anywhere, it goes to the vial, comes back full, and goes to the arm. The state
// of its animator in which it fills must be marked.
class Syringe : public CollectInstrument, public IUseStateMashine, public IClickWhenCarried {
  SCENE(Syringe, CollectInstrument, _handsHolder, _vaccine, _vaccineLeft, _vaccinePoint,
        _silhueteNearHand, CompleteAnimation)

 public:
  static inline Event<> OnGetVaccine;   // it is back on the table, full
  static inline Event<> OnVaccination;  // the injection is done

  void CompleteAnimation();

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnDisabled() override { _delayedMoveDowen.Cancel(); }

  void OnPointerDown(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnPointerClick(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;

  void EnterAnimation(const std::string&) override {}
  void ExitAnimation(const std::string&) override;

 private:
  enum class Stage {
    Waiting,  // for the cotton to be done
    Empty,
    Filling,  // from its way to the vial until it is back
    Full,
    Injecting,
    Used
  };

  void MoveToLocalPosition();
  void EnableSuringeSilhouete();
  void ArmIsWiped();
  void SetInteractive();
  void ScaleToStart();
  void ReachSilhouette();
  void MoveToVaccine();
  void FillSuringe();
  Routine MoveToTableAfterGetVaccine();
  void MakeIngection();
  void EndInjection();

  Ref<HandsHolder> _handsHolder;
  Ref<Transform> _vaccine;                // the vial
  std::shared_ptr<Picture> _vaccineLeft;  // in the vial
  Ref<Transform> _vaccinePoint;           // where it fills
  Ref<SceneObject> _silhueteNearHand;     // its silhouette once it is full
  Ref<Transform> _patientHand;
  Vec3 _startPoint{0};  // in the box
  Stage _stage = Stage::Waiting;
  DelayHandle _delayedMoveDowen;
};

// A part of the syringe that is tinted as its barrel is.
class SyringePart : public Component {
  SCENE(SyringePart, Component, srSyringe)

 protected:
  void OnFrame() override { Get<SpriteRenderer>()->SetTint(srSyringe->tint()); }

 private:
  Ref<SpriteRenderer> srSyringe;
};

struct VaccinesColor {
  RECORD(VaccinesColor, vaccineType, color)
  VaccineType vaccineType = VaccineType::None;
  Colour color;
};

// Gives the liquid in the syringe the colour of this visit's vaccine.
class VaccineInSyringe : public Component {
  SCENE(VaccineInSyringe, Component, spriteRendererVaccineInSyringe, vaccinesColors)

 protected:
  void OnStarted() override;

 private:
  Ref<SpriteRenderer> spriteRendererVaccineInSyringe;
  std::vector<VaccinesColor> vaccinesColors;
};

}  // namespace Tavimor::Infection
