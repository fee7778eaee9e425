#pragma once

#include "tests/Game/Dentist/DentistSteps.h"
#include "tests/support/RoomPlay.h"

namespace Dravellis::DentistCabinet {

using Tavimor::Character;
using Tavimor::Need;
using Step = DentistTaskType;

inline std::shared_ptr<DentistTask> Visit(const std::string& name) {
  return LoadRecord<DentistTask>("Dentist/Visits/" + name);
}

inline std::shared_ptr<DentistTask> VisitOf(const std::vector<DentistTaskData>& rows) {
  Json data = {{"tasks", Json::array()}};
  for (const auto& [type, count] : rows) {
    data["tasks"].push_back({{"type", EnumName(type)}, {"integer", count}});
  }
  const auto visit = std::make_shared<DentistTask>();
  ReadValue(SceneValue(data, nullptr, "visit", "test"), *visit);
  return visit;
}

// The cabinet, with a visit that the hall has chosen.
struct Cabinet : Tavimor::RoomPlay {
  explicit Cabinet(std::shared_ptr<DentistTask> visit, Character who = Character::Cat,
                   Need need = Need::Dentist)
      : RoomPlay(SceneWith(std::move(visit)), who, need) {}

  void WaitForStep(Step step) {
    WaitFor(EnumName(step), [step] { return StepOf(step).isActive(); });
  }
  // The hint's rings that are open.
  int Rings() const {
    return std::ranges::count_if(All("FocusMarker/Opening"), [](const auto& ring) {
      return ring->transform().localScale().x > 0.5f;
    });
  }

 private:
  static std::string SceneWith(std::shared_ptr<DentistTask> visit) {
    DentistTask::Select(std::move(visit));
    return "NewDentistCabinet";
  }
};

}  // namespace Dravellis::DentistCabinet
