#pragma once

#include "Game/Scripts/DB/LevelRecords.h"
#include "Game/Scripts/Dravellis/DentistCabinet/DentistCabinetController.h"
#include "Game/Scripts/Dravellis/Patient/PatientLipsingController.h"

// How the dentist's levels are begun and ended. At their end the controllers load no scene: what
// follows is bound to `gameplayFinished`.
namespace Dravellis::UI {

// Beside the button that opens a level: hands that level its record, and a visit if it needs one.
class LevelChoice : public Component {
  SCENE(LevelChoice, Component, m_level, m_visits, Choose)

  void Choose();

  std::shared_ptr<DB::LevelObject> m_level;
  std::vector<std::shared_ptr<DentistTask>> m_visits;  // any of them
};

// Completes the chosen level with three stars.
class SimpleSceneController : public BaseSceneController {
  SCENE(SimpleSceneController, BaseSceneController)

  void OnSceneFinished() override;
};

}  // namespace Dravellis::UI

namespace Game::Scripts::Dravellion::DentistCabinet {

// The cabinet as a level: the patient tells its trouble first, and nobody is cured.
class DentistCabinetController : public Dravellis::VisitSceneController {
  SCENE(DentistCabinetController, Dravellis::VisitSceneController, m_fixAnimNode,
        m_lipsingController)

 public:
  static Ref<DentistCabinetController> Instance() { return s_instance; }

 private:
  void OnCreated() override { BeTheOnly(s_instance); }
  void OnZoomedIn() override;
  void OnSceneFinished() override;
  Routine TellTrouble();

  static inline Ref<DentistCabinetController> s_instance;
  Ref<Doable::DoableNode> m_fixAnimNode;  // run when the patient has spoken
  Ref<PatientLipsingController> m_lipsingController;
};

}  // namespace Game::Scripts::Dravellion::DentistCabinet
