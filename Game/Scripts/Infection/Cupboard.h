#pragma once

#include "Game/Scripts/Infection/ItemOnTray.h"
#include "engine/physics/Physics.h"

// The search: things fall from the cupboard onto the table, and the wanted ones go into the box.
namespace Tavimor::Infection {

// The box that the cat holds; it bobs when something lands in it.
class Box : public Component {
  SCENE(Box, Component)

 protected:
  void OnEnabled() override;

 private:
  void PutItem() { Get<Animator>()->SetTrigger("Put"); }
};

// The shadow of a thing in the box. A thing that is brought to it is as good as let go.
class Silhuette : public Component {
  SCENE(Silhuette, Component, _instrumentsIdenteficator, vaccineType)

 public:
  void SetNextVaccinationInstrument(const InstrumentsIdenteficator& next) {
    requiredInstrument = _instrumentsIdenteficator->instrumentType == next.instrumentType;
  }

  VaccineType vaccineType = VaccineType::None;  // of a vial's
  bool requiredInstrument = false;              // its thing is wanted now

 private:
  Ref<InstrumentsIdenteficator> _instrumentsIdenteficator;
};

// Shows the shadow of what is wanted while something is dragged.
class SilhuetteHolder : public Component {
  SCENE(SilhuetteHolder, Component, silhuettes)

 public:
  void EnableSilhuette();
  void DisableSilhuette();

 protected:
  void OnEnabled() override;
  void OnStarted() override;

 private:
  void SetNextVaccinationInstrument(InstrumentsIdenteficator& current,
                                    InstrumentsIdenteficator& next);

  std::vector<Ref<Silhuette>> silhuettes;  // all below it if the scene names none
  Ref<Silhuette> silhouete;                // shown last
};

// A vial or an instrument. It can be taken while it lies on the table; let go, it is chosen.
class CupboardItem : public ItemOnTray, public ITouch {
  SCENE(CupboardItem, ItemOnTray, _boxTarget, _box, _tablePosition, _silhuetteHolder, OnFallDown,
        OnDisapear, OnUp, OnDown)

 public:
  HintEvent OnFallDown;  // with its place on the table if it is wanted, else with none
  Event<> OnDisapear;    // it is on its way into the box
  Event<> OnUp, OnDown;

 protected:
  virtual bool IsWanted() const = 0;
  virtual void Choose() = 0;

  void FallDown() { StartRoutine(FallDownDelay()); }
  void AskForHint();
  Routine ReturnToTable();
  Routine Wobble();  // it is a wrong one
  Routine FlyIntoBox(float height);
  void Lock();  // for good

  void OnPointerDown(PointerEvent& event) override;
  void OnBeginDrag(PointerEvent&) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent&) override;
  void OnEndDrag(PointerEvent&) override;
  void OnTouchBegan(Collider& other) override;

 private:
  Routine FallDownDelay();

  Maybe<Transform> _boxTarget;  // none for what does not belong into the box
  Ref<Transform> _box, _tablePosition;
  Ref<SilhuetteHolder> _silhuetteHolder;
  bool _isInteractive = false;
  bool _isLocked = false;
};

// A vial. A wrong one goes back and wiggles; when the right one is found, the others shrink away.
class Vaccines : public CupboardItem {
  SCENE(Vaccines, CupboardItem, vaccineType)

 public:
  static inline Event<Vaccines&> OnClickVaccine;  // is this the right one?
  static inline Event<> OnVaccineWasHiden;        // the right one has landed in the box

  void MoveBack() { StartRoutine(ReturnAndWiggle()); }

  VaccineType vaccineType = VaccineType::None;

 protected:
  void OnEnabled() override;
  bool IsWanted() const override;
  void Choose() override { OnClickVaccine(*this); }

 private:
  Routine ReturnAndWiggle();
  void HideVaccine(Vaccines& accepted);
  Routine MoveToBox();
};

// An instrument. When it isn't the one that is wanted now, the cat says so, and it wobbles at once.
class SelectebleInstrument : public CupboardItem {
  SCENE(SelectebleInstrument, CupboardItem)

 public:
  static inline Event<Instruments> OnClickInstrumetnt;  // the wanted one has been chosen
  static inline Event<> OnInstrumentWasHiden;           // and has landed in the box

  bool CheckIsCorrect() const;  // the treatment needs it

 protected:
  void OnEnabled() override;
  bool IsWanted() const override { return _requiredInstrument; }
  void Choose() override;

 private:
  Instruments Type() const { return Get<InstrumentsIdenteficator>()->instrumentType; }
  void SetInteractible(InstrumentsIdenteficator& current, InstrumentsIdenteficator& next);
  Routine MoveToBox();

  bool _requiredInstrument = false;
};

}  // namespace Tavimor::Infection
