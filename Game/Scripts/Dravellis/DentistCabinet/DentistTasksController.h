#pragma once

#include <deque>

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"

namespace Dravellis::DentistCabinet {

// Runs the visit: its steps one after another, with a pause between them. It begins when the
// cabinet says so, or at its own first frame in a scene that is no cabinet. A visit is for one
// patient: it is forgotten when the scene is left, finished or not.
class DentistTasksController : public Component {
  SCENE(DentistTasksController, Component, allTasksFinished, m_defaultTask, m_dentistTasks,
        m_isTest, m_delayBetweenTasks, m_taskControllers, m_taskFinishedClip, OnGameplayStarted)

 public:
  static Ref<DentistTasksController> Instance() { return s_instance; }

  Event<> allTasksFinished;

  const std::shared_ptr<DentistTask>& dentistTask() const { return m_task; }
  void OnGameplayStarted();
  void OnTaskCompleted();

 private:
  int StartOrder() const override { return 10; }  // after the steps have prepared
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;
  void OnDestroyed() override;

  std::shared_ptr<DentistTask> ChooseVisit() const;
  Ref<DentistTaskController> NextStep();  // none at the end of the visit
  void EndVisit();

  static inline Ref<DentistTasksController> s_instance;

  // Where the hall has chosen no visit: this one while `m_isTest`, else any of those.
  std::shared_ptr<DentistTask> m_defaultTask;
  std::vector<std::shared_ptr<DentistTask>> m_dentistTasks;
  bool m_isTest = true;
  float m_delayBetweenTasks = 1;                              // seconds of game time
  std::vector<Ref<DentistTaskController>> m_taskControllers;  // of each kind the first one counts
  std::string m_taskFinishedClip;

  std::shared_ptr<DentistTask> m_task;
  std::deque<Ref<DentistTaskController>> m_currentControllers;  // the running one first
  DelayHandle m_delayRoutine;
};

}  // namespace Dravellis::DentistCabinet
