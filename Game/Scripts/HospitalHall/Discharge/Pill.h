#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"

namespace Tavimor::HospitalHall {

// How a medicine lies in a patient's paw.
struct ReceptionPillsSO {
  RECORD(ReceptionPillsSO, _characterType, _position, _rotation, _sortingOrder)

  Character _characterType = Character::None;  // None: any patient
  Vec3 _position{0}, _rotation{0};
  int _sortingOrder = 2;
};

// The medicine that the receptionist lays on the desk. It pulses, and the hand shows it and the
// voice speaks of it, until the child takes it.
class Pill : public InteractiveObject,
             public IPointerClick,
             public IBeginDrag,
             public IDrag,
             public IHavePrompt {
  SCENE(Pill, InteractiveObject, _offset, _duration, _strength, _delay, _startDelay,
        _startCustomScale, _positionSettings)

 public:
  void StartPulsing();  // until it is taken
  bool isPulsing() const { return _sequence.running(); }
  void Stop();
  ReceptionPillsSO SettingsFor(Character patient) const;

  float _offset = 0.3f;  // above the desk

 private:
  void OnDisabled() override;
  void OnPointerClick(PointerEvent&) override { Take(); }
  void OnBeginDrag(PointerEvent&) override { Take(); }
  void OnDrag(PointerEvent&) override {}
  void HandCame() override;
  void Take();

  float _duration = 0.3f, _strength = 0.1f;  // of one swell
  float _delay = 1, _startDelay = 0;         // both pass before the first
  std::vector<ReceptionPillsSO> _positionSettings;
  Vec3 _startCustomScale{-1};  // the scale of rest, if its z is 0 or more
  Vec3 _startScale{1};
  Tween _sequence;
  bool _isOffered = false;  // the child was told what to do with it
};

// A recipe that a patient takes into its paw and carries to the lift. No room uses it yet.
class PharmacyPaperHospitalHall : public Component {
  SCENE(PharmacyPaperHospitalHall, Component, _paper)

 private:
  void OnCreated() override;
  Routine Give(Ref<Patient> patient);

  Ref<SpriteRenderer> _paper;
};

}  // namespace Tavimor::HospitalHall
