#pragma once

namespace Dravellis {

// The kinds of step in a visit to the dentist.
enum class DentistTaskType {
  BrokenTeeth,
  BlackTeeth,
  YellowTeeth,
  Caries,
  Bacteries,
  Saliva,
  Garbage,
  SmellInMouth,
  Brackets,
  AnalgesicInjection,
  InsertPlombs,
  UFLight,
  Paste,
  FoodParts,
  Gingivitis,
  SealingTool,
};

struct DentistTaskData {
  RECORD(DentistTaskData, type, integer)
  DentistTaskType type = DentistTaskType::BrokenTeeth;
  int integer = 0;  // teeth, bits, clouds, or microbes for each stage; other steps don't count
};

// One visit: its steps in order. The visits are the records of Dentist/Visits.
class DentistTask : public SharedRecord {
 public:
  RECORD(DentistTask, m_taskSprite, m_tasks, m_isSecondDayTask, m_startAudioClip, m_clipTextAsset)

  // The visit that is handed from scene to scene; may be none.
  static std::shared_ptr<DentistTask> Selected();
  static void Select(std::shared_ptr<DentistTask> visit);
  // This one is over, or was given up: the next patient has another trouble, and gets the
  // instruments in their first looks. Nothing happens once another visit has been chosen.
  static void Forget(const std::shared_ptr<DentistTask>& visit);

  int taskCount() const { return static_cast<int>(m_tasks.size()); }
  DentistTaskData GetTask(int index) const { return m_tasks.at(index); }
  std::optional<DentistTaskData> GetTask(DentistTaskType type) const;  // the first of that kind
  bool HasTask(DentistTaskType type) const { return GetTask(type).has_value(); }

  const std::shared_ptr<Picture>& taskSprite() const { return m_taskSprite; }
  bool isSecondDayTask() const { return m_isSecondDayTask; }
  const std::string& audioClip() const { return m_startAudioClip; }  // what the patient says first
  // The cues for the lips to that line, in the present language; empty if there are none.
  std::string clipTextAsset() const;

 private:
  std::shared_ptr<Picture> m_taskSprite;
  std::vector<DentistTaskData> m_tasks;
  bool m_isSecondDayTask = false;
  std::string m_startAudioClip;
  std::string m_clipTextAsset;  // a file of Resources/Lips/<language>, without its ending
};

// Chooses the visit for the scenes that follow. No room uses it yet.
class DentistTaskSetter : public Component {
  SCENE(DentistTaskSetter, Component, m_runOnAwake, m_task, Run)

 public:
  void Run() { DentistTask::Select(m_task); }

 private:
  void OnCreated() override {
    if (m_runOnAwake) Run();
  }

  bool m_runOnAwake = false;
  std::shared_ptr<DentistTask> m_task;
};

}  // namespace Dravellis
