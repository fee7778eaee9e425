#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "Game/Scripts/Dravellis/Patient/PatientLipsingController.h"
#include "Game/Scripts/Dravellis/Tasks/Controllers.h"

namespace Dravellis {

// A scene with a visit: it opens with a short zoom into the room, and the patient says what hurts.
class VisitSceneController : public BaseSceneController {
  SCENE(VisitSceneController, BaseSceneController, m_camera, m_orthoMultiplier, m_orthoParams,
        m_nodes, m_fixAnimNode, m_lipsingController)

 protected:
  void OnStarted() override;
  virtual Routine Begin() = 0;      // when it has zoomed in
  void OnSceneFinished() override;  // the patient smiles from now on
  Routine TellTrouble();

  // Becomes the instance of its class; a second one goes, with its object.
  template <class T>
  void BeTheOnly(Ref<T>& instance) {
    if (!instance) instance = static_cast<T*>(this);
    if (instance.get() == this) return;
    SetEnabled(false);
    Destroy(object());
  }

  std::shared_ptr<DentistTask> m_dentistTask;  // known from then on; may be none

 private:
  Ref<Camera> m_camera;
  float m_orthoMultiplier = 1.1f;  // so much more is seen at first
  TweenParams m_orthoParams;
  std::vector<Ref<Doable::DoableNode>> m_nodes;  // run when the zoom begins
  Ref<Doable::DoableNode> m_fixAnimNode;         // run when the patient has spoken
  Ref<PatientLipsingController> m_lipsingController;
};

// The dentist's cabinet: lets the visit begin, and cures the patient after it.
class DentistCabinetController : public VisitSceneController {
  SCENE(DentistCabinetController, VisitSceneController, m_characterSelector)

 public:
  static Ref<DentistCabinetController> Instance() { return s_instance; }

 private:
  void OnCreated() override { BeTheOnly(s_instance); }
  Routine Begin() override;
  void OnSceneFinished() override;
  void Rejoice();
  void Rejoiced();

  static inline Ref<DentistCabinetController> s_instance;

  Ref<Tavimor::CharacterSelector> m_characterSelector;
};

}  // namespace Dravellis
