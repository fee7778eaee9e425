#include "Game/Scripts/Dravellis/Data/DentistTask.h"

#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Services/BufferManager.h"

namespace Dravellis {

std::shared_ptr<DentistTask> DentistTask::Selected() {
  return JXT::BufferManager::GetVar<std::shared_ptr<DentistTask>>(Constants::taskKey);
}

void DentistTask::Select(std::shared_ptr<DentistTask> visit) {
  JXT::BufferManager::SetVar(Constants::taskKey, visit);
}

void DentistTask::Forget(const std::shared_ptr<DentistTask>& visit) {
  if (const auto selected = Selected(); selected && selected != visit) return;
  JXT::BufferManager::RemoveVar(Constants::taskKey);
  ItemDatabase::ForgetChosen();
}

std::optional<DentistTaskData> DentistTask::GetTask(DentistTaskType type) const {
  const auto row = std::ranges::find(m_tasks, type, &DentistTaskData::type);
  return row == m_tasks.end() ? std::nullopt : std::optional(*row);
}

std::string DentistTask::clipTextAsset() const {
  const auto cuesIn = [this](const std::string& language) {
    return Resources::ReadText(Join("Lips/", language, "/", m_clipTextAsset, ".json"));
  };
  const auto own = cuesIn(Languages::GetLanguageName());
  return own ? *own : cuesIn("English").value_or("");
}

}  // namespace Dravellis
