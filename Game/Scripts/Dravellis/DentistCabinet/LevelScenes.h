#pragma once

#include "Game/Scripts/DB/LevelRecords.h"
#include "Game/Scripts/Dravellis/DentistCabinet/DentistCabinetController.h"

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

// Lets the patient on stage rejoice with the child, where there is one.
class PatientsJoy : public Component {
  SCENE(PatientsJoy, Component, _sits, Show)

  void Show();

  bool _sits = false;
};

}  // namespace Dravellis::UI

namespace Game::Scripts::Dravellion::DentistCabinet {

// The cabinet as a level: nobody is cured.
class DentistCabinetController : public Dravellis::VisitSceneController {
  SCENE(DentistCabinetController, Dravellis::VisitSceneController)

 public:
  static Ref<DentistCabinetController> Instance() { return s_instance; }

 private:
  void OnCreated() override { BeTheOnly(s_instance); }
  Routine Begin() override;
  void OnSceneFinished() override;

  static inline Ref<DentistCabinetController> s_instance;
};

}  // namespace Game::Scripts::Dravellion::DentistCabinet
