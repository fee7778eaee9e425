#pragma once

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/Doable/DoableNode.h"
#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "Game/Scripts/Dravellis/Parameters.h"
#include "Game/Scripts/Dravellis/Tasks/Controllers.h"

namespace Dravellis {

// A scene with a visit: it opens with a short zoom into the room.
class VisitSceneController : public BaseSceneController {
  SCENE(VisitSceneController, BaseSceneController, m_camera, m_orthoMultiplier, m_orthoParams,
        m_nodes)

 protected:
  void OnStarted() override;
  virtual void OnZoomedIn() = 0;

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
};

// The dentist's cabinet: lets the visit begin, and cures the patient after it.
class DentistCabinetController : public VisitSceneController {
  SCENE(DentistCabinetController, VisitSceneController, m_characterSelector)

 public:
  static Ref<DentistCabinetController> Instance() { return s_instance; }

 private:
  void OnCreated() override { BeTheOnly(s_instance); }
  void OnZoomedIn() override;
  void OnSceneFinished() override;
  void Rejoice();
  void Rejoiced();

  static inline Ref<DentistCabinetController> s_instance;

  Ref<Tavimor::CharacterSelector> m_characterSelector;
};

}  // namespace Dravellis
