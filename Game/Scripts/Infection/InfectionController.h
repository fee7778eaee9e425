#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/IdleTime.h"
#include "Game/Scripts/Infection/ItemOnTray.h"
#include "Game/Scripts/PimsyHelper/PimsyHelper.h"

namespace Tavimor::Infection {

class Vaccines;

// The room of the vaccination. The child puts the vaccine of this visit and three instruments into
// a box (Cupboard.h), clears the tray under the microscope (Bacteria.h), and treats the patient
// with what comes out of the box (Treatment.h). The order of the steps, each with the event that
// begins it, which the class before the colons raises:
//
//   WHAT HAPPENS                               BEGINS WITH
//   the vials fall onto the table              InfectionCameraController::OnMoveToPimsy
//   from now on Pimsy peeks in                 PimsyController::OnCompleteMoveBack
//   a vial is chosen: is it the right one?     Vaccines::OnClickVaccine
//   it is, and flies into the box              InfectionController::OnHideVaccine
//   the next thing is shown as wanted          InfectionController::OnShowNextInstrument
//   the vial has landed; the instruments fall  Vaccines::OnVaccineWasHiden
//   the wanted one flies into the box          SelectebleInstrument::OnClickInstrumetnt
//   it has landed                              SelectebleInstrument::OnInstrumentWasHiden
//   all are found; the box is carried off      InfectionController::OnFindAllInstuments
//   the full box is brought behind the table   PimsyFindIntrument::OnMoveBack
//   the microscope is tapped: germs            Microscope::OnEnableMicroscope
//   one is chased, twelve times                Bacteria::OnKillBacteria
//   their tray is hidden                       TrayWithBacterias::OnKillTrayBecterias
//   the box is put onto the table              TraysWithBacteriasController::OnKillAllBacterias
//   it has landed, and opens                   PimsyInfection::OnReachesTable
//   cotton, syringe and patch hop out          InfectionController::OnBoxEnabled
//   they lie there: the cotton's turn          CollectInstrument::OnPlaceTable
//   the arm is wiped, the cotton thrown away   AnimationEventController::OnCompleteCottonAnimation
//   the syringe's turn                         Cotton::OnCompleteSmear
//   the injection is given: the patch's turn   Syringe::OnVaccination
//   the patient is cured and rejoices          Patch::OnGluePatch
class InfectionController : public Component {
  SCENE(InfectionController, Component, _itemsOnTray, _killBacteriasMinigameRoot,
        _characterSelector, _boxOnMainScene, _pimsyHelper, _instumentSequence)

 public:
  static inline Event<Instruments> OnEnableCheckmarck;
  static inline Event<Vaccines&> OnHideVaccine;  // this vial is the right one
  // What has been found, and what is wanted now.
  static inline Event<InstrumentsIdenteficator&, InstrumentsIdenteficator&> OnShowNextInstrument;
  static inline Event<> OnFindAllInstuments;
  static inline Event<> OnEnableMicroscope;  // the bacteria are shown
  static inline Event<> OnBoxEnabled;        // the box on the table has opened

  VaccineType requiredVaccine() const { return _requiredVaccine; }
  static VaccineType GetRightVaccine() { return s_instance->_requiredVaccine; }
  static void AddInstrument();  // one more thing is on its way into the box

 protected:
  void OnCreated() override { s_instance = this; }
  void OnEnabled() override;
  void OnStarted() override { StartRoutine(Open()); }
  void OnFrame() override;

 private:
  Routine Open();
  void ClickVaccine(Vaccines& vial);
  void EnableNextInstrument(Instruments found);
  void ActivateTimer() { _startTimer = true; }
  void EnableKillBacteriasMinigame();
  void HideKillBacteriasMinigame() { _killBacteriasMinigameRoot->SetActive(false); }
  void EnableBox();
  Routine DisableBox();
  void FinishScene();

  static inline Ref<InfectionController> s_instance;

  std::vector<Ref<ItemOnTray>> _itemsOnTray;  // of the treatment; inactive until all is found
  Ref<SceneObject> _killBacteriasMinigameRoot;
  Ref<CharacterSelector> _characterSelector;
  Ref<SceneObject> _boxOnMainScene;
  Ref<PimsyHelper> _pimsyHelper;
  std::vector<Ref<InstrumentsIdenteficator>> _instumentSequence;  // three, as they are wanted

  VaccineType _requiredVaccine = VaccineType::None;
  int countFindingInstuments = 0;  // the vial too
  bool _startTimer = false;        // the cat peeks in when the search doesn't get on
  IdleTime _inactiveTimer;
};

}  // namespace Tavimor::Infection
