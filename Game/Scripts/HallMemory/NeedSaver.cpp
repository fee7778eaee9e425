#include "Game/Scripts/HallMemory/NeedSaver.h"

namespace Tavimor::HospitalHall {

CharacterCompletedCabinets* NeedSaver::Find(Character character) {
  const auto found = std::ranges::find(_characterQuestCompletedCabinets, character,
                                       &CharacterCompletedCabinets::character);
  return found == _characterQuestCompletedCabinets.end() ? nullptr : &*found;
}

void NeedSaver::ChangeNeed(const NeedController::NeedsContainer& obj) {
  if (obj.needCurr == Need::None) return;
  auto* record = Find(obj.characterCurr);
  if (!record) return DevelopmentSave(obj.characterCurr, {obj.needCurr});
  OnCompleteCabinet(*record);
  record->needs.push_back(obj.needCurr);
}

void NeedSaver::TreatPatient(Character character) {
  const auto* record = Find(character);
  OnCompleteTreat(record ? std::optional(*record) : std::nullopt);
}

void NeedSaver::CleanTreatmentData(Character character) {
  if (auto* record = Find(character)) record->needs.clear();
}

void NeedSaver::DevelopmentSave(Character character, std::vector<Need> complNeeds) {
  _characterQuestCompletedCabinets.push_back({character, std::move(complNeeds)});
}

}  // namespace Tavimor::HospitalHall
