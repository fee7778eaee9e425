#pragma once

#include "Game/Scripts/Effects/PianoPulse.h"
#include "Game/Scripts/Finger/Finger.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"

namespace Tavimor::HospitalHall {

// Takes the lift to another floor. Only the patient in the cabin stays ill.
class LiftButton : public InteractiveObject {
  SCENE(LiftButton, InteractiveObject, _nextScene, OnButtonDown, SetNextFloor)

 public:
  static inline Event<> OnMoveToAnotherFloor;
  static inline Event<Scenes> OnSwitchFloor;

  void OnButtonDown();              // without a floor it only closes the door
  void SetNextFloor(Scenes scene);  // and goes there

 private:
  Scenes _nextScene{};
};

// The button of one floor. That of the floor where the lift is stays dark. Who is in the cabin as
// it is pressed goes along, though it may have stepped out before the finger is lifted.
class LiftFloorButton : public HallButton, public IPointerClick {
  SCENE(LiftFloorButton, InteractiveObject, _nextSceneFloor, _nextSceneCabinet, _spriteRenderer,
        _pressedSprite, _normalSprite, _floorPanel, OnClickLiftButton, SetPanelVisible,
        SetPressedState)

 public:
  static inline Event<Ref<LiftFloorButton>> OnClickStatic;
  Event<Ref<LiftFloorButton>> OnClick;

  Scenes nextSceneFloor() const { return _nextSceneFloor; }
  bool LeadsTo(Scenes cabinet) const { return std::ranges::count(_nextSceneCabinet, cabinet) > 0; }
  bool isSameFloor() const { return EnumName(_nextSceneFloor) == object().scene().name(); }
  Vec3 lampPosition() const { return _spriteRenderer->transform().position(); }

  void OnClickLiftButton();
  void SetEnableButtonSprite();
  void SetDisableButoonSprite() { _spriteRenderer->SetPicture(_normalSprite); }
  void SetPressedState(bool pressed) { _isPressed = pressed; }
  void ChangeSprite();  // lit only if it is pressed
  void SetPanelVisible(bool visible);

 private:
  void OnStarted() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerClick(PointerEvent&) override { OnClickLiftButton(); }

  Ref<PatientInputManager> _passenger;  // at the last press
  Scenes _nextSceneFloor{};
  std::vector<Scenes> _nextSceneCabinet;                   // the rooms there
  Ref<SpriteRenderer> _spriteRenderer;                     // its lamp
  std::shared_ptr<Picture> _pressedSprite, _normalSprite;  // lit and dark
  Maybe<SceneObject> _floorPanel;                          // shows that a patient needs its floor
  bool _isPressed = false;
};

// The board with the floor buttons, which lie below it. One stands out, the floor that a patient
// needs: whom the child has put into the cabin, else who is carried, else who waits there to go
// home, else whom the hand shows, else the nearest to the lift in view.
class LiftButtonController : public Component {
  SCENE(LiftButtonController, Component, _liftButton, _pianoPulse)

 public:
  static inline Event<> OnNoPatient;  // the lift leaves empty

  // That leads to the room which the patient in the cabin needs, if that is on another floor.
  Ref<LiftFloorButton> GetTargetButton() const;
  void DisablePanels(Ref<LiftFloorButton> pressed);

 private:
  void OnCreated() override;
  void OnFrame() override;
  Ref<LiftFloorButton> NeededButton() const;         // none if nobody needs another floor
  Ref<LiftFloorButton> ButtonTo(Scenes goal) const;  // the same; a room or a floor

  Ref<LiftButton> _liftButton;
  Ref<PianoPulse> _pianoPulse;
  std::vector<Ref<LiftFloorButton>> _liftFloorButtons;
};

// Points at the right button while a patient waits in the cabin. Who needs none comes out again if
// the child leaves it alone.
class LiftButtonFingerHelper : public Component {
  SCENE(LiftButtonFingerHelper, Component, _finger)

 private:
  void OnCreated() override;
  void EnableFinger();
  void DisableFinger();
  Routine Hint();

  Ref<Finger> _finger;
  RoutineHandle _fingerCoroutine;
};

}  // namespace Tavimor::HospitalHall
