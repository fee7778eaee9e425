#pragma once

namespace Dravellis {

enum class TaskState : uint8_t { Idle, Active, Completed };

// One piece of work in a scene. It is started once and finished once; calls out of turn are
// ignored.
class TaskController : public Component {
  SCENE(TaskController, Component, started, completed, StartTask, FinishTask)

 public:
  Event<> started, completed;

  void StartTask();
  void FinishTask();
  bool isActive() const { return m_state == TaskState::Active; }
  bool isCompleted() const { return m_state == TaskState::Completed; }

 protected:
  virtual void OnTaskStarted() { started(); }
  virtual void OnTaskFinished() { completed(); }
  void SetState(TaskState state) { m_state = state; }  // and nobody is told

 private:
  TaskState m_state = TaskState::Idle;
};

// Marks where the play of a scene begins and ends. A while after the end it leaves for the scene
// that an earlier one has put into the buffer as "NextScene", or else for its own next one.
class BaseSceneController : public Component {
  SCENE(BaseSceneController, Component, m_nextScene, m_transitionDelay, m_ignoreBufferedScene,
        gameplayStarted, gameplayFinished, StartScene, FinishScene)

 public:
  Event<> gameplayStarted, gameplayFinished;

  void StartScene();
  void FinishScene();

 protected:
  virtual void OnSceneStarted() {}
  virtual void OnSceneFinished();
  void LoadNextScene();

  std::string m_nextScene;
  float m_transitionDelay = 1;  // seconds of game time

 private:
  bool m_ignoreBufferedScene = true;  // scenes may say it; the buffer wins all the same
  DelayHandle m_DelayRoutine;
};

}  // namespace Dravellis
