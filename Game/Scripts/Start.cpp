#include "Game/Scripts/Start.h"

#include "Game/Scripts/CharacterSelector.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/NeedController.h"
#include "engine/Launch.h"

using namespace Tavimor;

namespace {

template <class E>
bool Known(const char* what, const std::string& name) {
  if (name.empty() || EnumFromName<E>(name)) return true;
  LogError("There is no ", what, " ", name);
  return false;
}

}  // namespace

bool Start::Begin() const {
  if (!Known<Character>("patient", patient) || !Known<Need>("need", need)) return false;
  constexpr auto kChosen = CharacterSelector::_charactername;
  if (!patient.empty()) Store::SetText(kChosen, patient);
  if (!need.empty()) {
    const auto chosen = EnumFromName<Character>(Store::GetText(kChosen));
    if (!chosen) Store::SetText(kChosen, EnumName(Character::Mirtel));
    const Character who = chosen.value_or(Character::Mirtel);
    const Need illness = *EnumFromName<Need>(need);
    NeedController::SetSpecialNeed(who, illness);
    HospitalHall::NeedSaver::ChangeNeed({who, illness});  // as the hall does
  }

  return Launch(scene);
}
