#include "Game/Scripts/Dravellis/DentistCabinet/DentistTasksController.h"

#include "Game/Scripts/Dravellis/DentistCabinet/LevelScenes.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "core/Runtime/Services/AnalyticsManager.h"

namespace Dravellis::DentistCabinet {
namespace {

// The hospital's, or that of a level; may be none.
Ref<VisitSceneController> ScenesCabinet() {
  if (const auto cabinet = DentistCabinetController::Instance()) return cabinet;
  return Game::Scripts::Dravellion::DentistCabinet::DentistCabinetController::Instance();
}

}  // namespace

void DentistTasksController::OnCreated() {
  if (s_instance) {
    SetEnabled(false);
    return Destroy(*this);
  }
  s_instance = this;
  m_task = ChooseVisit();
  DentistTask::Select(m_task);
  if (!m_task) return LogError(Describe(), " has no visit to run");
  JXT::AnalyticsManager::Log(JXT::AnalyticsEvents::LogScreen, m_task->name());
}

std::shared_ptr<DentistTask> DentistTasksController::ChooseVisit() const {
  if (const auto selected = DentistTask::Selected()) return selected;
  return m_isTest ? m_defaultTask : Extensions::RandomOne(m_dentistTasks);
}

void DentistTasksController::OnEnabled() {
  if (const auto cabinet = ScenesCabinet()) {
    Hear(cabinet->gameplayStarted, {this, &DentistTasksController::OnGameplayStarted});
  }
}

void DentistTasksController::OnStarted() {
  for (int row = 0; m_task && row < m_task->taskCount(); ++row) {
    const auto step = std::ranges::find_if(m_taskControllers, [&](const auto& each) {
      return each && each->taskType() == m_task->GetTask(row).type;
    });
    if (step != m_taskControllers.end()) m_currentControllers.push_back(*step);
  }
  if (!ScenesCabinet()) OnGameplayStarted();
}

void DentistTasksController::OnDestroyed() {
  if (s_instance.get() == this) DentistTask::Forget(m_task);
}

void DentistTasksController::OnGameplayStarted() {
  Log("Scene started");
  if (const auto step = NextStep()) return step->StartTask();
  EndVisit();
}

void DentistTasksController::OnTaskCompleted() {
  if (m_currentControllers.empty()) return;
  m_currentControllers.front()->completed -= {this, &DentistTasksController::OnTaskCompleted};
  m_currentControllers.pop_front();

  const Ref<TaskController> step = NextStep();
  if (!step) return EndVisit();
  const auto start = [step] {
    // What it says comes in place of a reminder of the step that is over.
    AudioController::GetGroup(JXT::StreamGroup::VOICE)->StopSounds(0.1f);
    step->StartTask();
  };
  m_delayRoutine = After(Seconds(m_delayBetweenTasks), {this, start});
  PlayEffect(m_taskFinishedClip);
}

Ref<DentistTaskController> DentistTasksController::NextStep() {
  auto& steps = m_currentControllers;
  while (!steps.empty() && steps.front()->isCompleted()) steps.pop_front();
  if (steps.empty()) return nullptr;
  steps.front()->completed += {this, &DentistTasksController::OnTaskCompleted};
  return steps.front();
}

void DentistTasksController::EndVisit() {
  if (const auto cabinet = ScenesCabinet()) {
    cabinet->FinishScene();
  } else {
    LogWarning("[DentistTaskController] Scene finished, but controller not found.");
  }
  allTasksFinished();
}

}  // namespace Dravellis::DentistCabinet
