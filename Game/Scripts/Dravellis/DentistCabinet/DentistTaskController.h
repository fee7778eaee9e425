#pragma once

#include "Game/Scripts/Dravellis/Camera/Focus.h"
#include "Game/Scripts/Dravellis/Cues.h"
#include "Game/Scripts/Dravellis/Data/DentistTask.h"
#include "Game/Scripts/Dravellis/Patient/PatientTooth.h"
#include "Game/Scripts/Dravellis/Tasks/Controllers.h"

namespace Dravellis::DentistCabinet {

// A thing to carry to a place, or to tap if there is no place. Without a thing, nothing.
struct ChildsMove {
  Ref<Transform> thing{}, place{};
};

// One kind of step in a visit. It prepares the mouth at its first frame, and is completed from then
// on if the visit has nothing for it; one that finds nothing to treat when its turn comes finishes
// at once.
class DentistTaskController : public TaskController {
  SCENE(DentistTaskController, TaskController, m_startClip, m_finishClip)

 public:
  virtual DentistTaskType taskType() const = 0;
  // What the hand is to show while the step runs; nothing while the child is busy.
  virtual ChildsMove NextMove() const { return {}; }

  static std::string GetSoundName(const std::string& path);  // what follows the last "/"
  const std::string& _startClip() const { return m_startClip; }
  const std::string& _finishClip() const { return m_finishClip; }

 protected:
  bool IsInVisit() const;
  // The number in its row: 0 without a row, `otherwise` without a visit.
  int CountInVisit(int otherwise) const;
  void Skip() { SetState(TaskState::Completed); }

  PlayingSound m_sound;

 private:
  std::string m_startClip, m_finishClip;
};

// A step that marks some healthy teeth, and ends when they are all healthy again.
class TeethTaskController : public DentistTaskController {
  SCENE(TeethTaskController, DentistTaskController, m_defaultCount, m_loader, m_showHolderNode,
        m_hideHolderNode, m_cameraAnimator, m_toothParticles, m_completeParticles)

 protected:
  int StartOrder() const override { return -10; }  // other steps look at what these have marked
  void OnStarted() override;
  virtual ToothState m_toothState() const = 0;
  virtual void OnToothStateChanged(ToothState from, ToothState to);
  virtual void OnToothRemovedFromList(PatientTooth& tooth) = 0;  // it is healthy

  void AddTooth(int id);
  void RemoveToothAt(int index);
  int IndexOf(const PatientTooth& tooth) const;  // in the list; -1 if it is not there
  PatientTooth& ToothWith(int id) const { return (*m_loader)[id]; }

  void ShowHolder();
  void HideHolder();
  void FocusOnTooth(int id, Vec3 offset);

  int m_defaultCount = 0;                       // teeth, in a scene without a visit
  Maybe<TeethLoader> m_loader;                  // none for a task that asks for no tooth
  Maybe<CameraFocusAnimator> m_cameraAnimator;  // none where the view stays
  Qova::UnorderedList<int> m_activeTeeth;       // the ids of those that are still to be treated

 private:
  Maybe<Doable::DoableNode> m_showHolderNode, m_hideHolderNode;
  Maybe<Particles> m_toothParticles;
  std::vector<Ref<Particles>> m_completeParticles;
};

// Brings the camera close to a point, with a view of that size.
void FocusOn(CameraFocusAnimator& camera, Vec3 point, float size);

}  // namespace Dravellis::DentistCabinet
