#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"
#include "engine/physics/Physics.h"

namespace Tavimor::HeartProblem {

// Knows the part of the patient on stage that carries the electrodes.
class ElectrodeController : public Component {
  SCENE(ElectrodeController, Component, characterSelector, _boneName)

 public:
  static Ref<Transform> GetParentBone() { return m_electrodeController->_patientBone; }

 private:
  void OnCreated() override { m_electrodeController = this; }
  void OnStarted() override;

  static inline Ref<ElectrodeController> m_electrodeController;  // the present scene's
  Ref<CharacterSelector> characterSelector;
  std::string _boneName;  // the same in every patient
  Ref<Transform> _patientBone;
};

// Pulses while it is its turn, until it is used.
class ElectrodeBase : public Component, public IPointerClick {
  SCENE(ElectrodeBase, Component, _isScaling, _duration)

 public:
  static inline Event<> OnEnableNextElectrode;  // one is being placed

  virtual void EnableAction(bool flag);
  virtual void ClickAction(bool scaleBack);

 protected:
  void OnPointerClick(PointerEvent&) override;
  void ScalingLoop();
  void ScalingToStartValue() { ScaleTo(transform(), 1, _duration); }

  bool isEnabled = false;  // it is its turn

 private:
  bool _isScaling = true;
  float _duration = 1;  // of one leg of the pulse
  Tween _tweenScale;
};

// Tapped, let go anywhere or brought to its mark, it goes onto the patient and sticks there.
class Electrode : public ElectrodeBase,
                  public IPointerDown,
                  public IDrag,
                  public IPointerUp,
                  public ITouch,
                  public IHavePrompt {
  SCENE(Electrode, ElectrodeBase, _target, _sortingGroup, _inactionTimer)

 public:
  void EnableAction(bool flag) override;
  void ClickAction(bool) override;

 private:
  void OnEnabled() override;
  void OnStarted() override;
  void OnFrame() override;
  void OnPointerDown(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;
  void PutMarkOnPatient();
  void MoveTotarget();
  void PlaseDiodToPatient();

  Ref<Transform> _target;  // its mark, which moves with the patient; seen while it is held
  Maybe<SortingGroup> _sortingGroup;
  Ref<PimsyHelperInactionTimer> _inactionTimer;
  Ref<Transform> _patientBone;
  Ref<SpriteRenderer> _spriteRenderer;
  int _startSortingOrder = 0;
  std::optional<Vec2> _destination;  // the finger that drags it
};

}  // namespace Tavimor::HeartProblem
