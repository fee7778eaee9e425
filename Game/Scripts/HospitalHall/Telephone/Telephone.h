#pragma once

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/HospitalHall/Interaction/RaycastOutput.h"
#include "audio/PlayingSound.h"

namespace Tavimor::HospitalHall {

// The telephone on the desk. Now and then it rings for six seconds, whatever hand points; a tap
// answers it, and it stops when the child does something else. It waits only until a cured patient
// has rejoiced, and a while after each line.
class Telephone : public InteractiveObject, public ITapped {
  SCENE(Telephone, InteractiveObject, _animator)

 public:
  static inline Event<> OnClick;  // answered

 private:
  void OnStarted() override;
  void OnFrame() override;
  bool OnTapped(Vec2) override;
  void ActivatePhone();
  Routine PlayPhoneRing();
  void DisableCall();
  void HangUp();

  Ref<Animator> _animator;
  float _timer = 0;  // seconds since the last call, or since this one began
  float _callPeriod = 8;
  bool _isActivate = false;  // it rings, or the call goes on
  RoutineHandle _playPhoneRing;
  PlayingSound _phoneRing;
};

// The receptionist: it walks to the telephone when the child has answered, and takes the call.
class Pimsy : public Component {
  SCENE(Pimsy, Component, _telephonePoint, _headseat, EnableHeadset, DisableHeadset)

 public:
  static inline Event<> OnPutPhone;

  // For its animation to call.
  void EnableHeadset() { FadeIn(*_headseat); }
  void DisableHeadset() { FadeOut(*_headseat); }

 private:
  void OnStarted() override;
  Routine TakeCall();

  Ref<Transform> _telephonePoint;
  Ref<SceneObject> _headseat;
  Vec3 _startPoint{0};
};

}  // namespace Tavimor::HospitalHall
