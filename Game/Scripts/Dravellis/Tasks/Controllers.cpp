#include "Game/Scripts/Dravellis/Tasks/Controllers.h"

#include "Game/Scripts/Extensions/Constants.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/BufferManager.h"

namespace Dravellis {

void TaskController::StartTask() {
  if (m_state != TaskState::Idle) return;
  m_state = TaskState::Active;
  OnTaskStarted();
}

void TaskController::FinishTask() {
  if (m_state != TaskState::Active) return;
  m_state = TaskState::Completed;
  OnTaskFinished();
}

void BaseSceneController::StartScene() {
  OnSceneStarted();
  gameplayStarted();
}

void BaseSceneController::FinishScene() {
  OnSceneFinished();
  gameplayFinished();
}

void BaseSceneController::OnSceneFinished() {
  if (m_DelayRoutine.running()) return;
  m_DelayRoutine = After(Seconds(m_transitionDelay), {this, &BaseSceneController::LoadNextScene});
}

void BaseSceneController::LoadNextScene() {
  const std::string target = JXT::BufferManager::GetVar(Constants::nextSceneKey, m_nextScene);
  JXT::BufferManager::RemoveVar(Constants::nextSceneKey);
  JXT::SceneLoaderBase::SwitchToScene(target);
}

}  // namespace Dravellis
