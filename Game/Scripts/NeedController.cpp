#include "Game/Scripts/NeedController.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/ClosedCharacters.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/Scenes.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor {

using HospitalHall::HospitalHallLoader;
using HospitalHall::NeedSaver;
using JXT::Utils::GetRandomElement;

namespace {

const std::vector kStartNeeds{Need::Phonedo, Need::Traumatolog, Need::XRay};
const std::vector kFirstRunNeeds{Need::Phonedo, Need::XRay};
constexpr int kMostPatientsWithNeeds = 3;
constexpr const char* kVisit = "Visit";  // under which the bank owes its coins

// What happens to others meanwhile leaves it as it is.
bool IsInARoom(Character patient) {
  return HospitalHallLoader::PlaceOf(patient) == HospitalHallLoader::HospitalPlace::Door;
}

}  // namespace

const std::vector<NeedsToScene::Way> NeedsToScene::needNScene{
    {Need::HeartProblem, Scenes::HeartProblem},
    {Need::Injection, Scenes::Infection},
    {Need::Masseur, Scenes::Masseur},
    {Need::PharmacyDrops, Scenes::PharmacyDropsForHeart},
    {Need::PharmacyMixture, Scenes::PharmacyMixture},
    {Need::PharmacyOintment, Scenes::PharmacyOintment},
    {Need::PharmacyPills, Scenes::PharmacyPills},
    {Need::Phonedo, Scenes::GeneralInspectionPhonendoscope},
    {Need::Playroom, Scenes::PlayroomGeneral},
    {Need::Stomach, Scenes::StomachProblemCabinet},
    {Need::Thermometer, Scenes::GeneralInspectionTermometer},
    {Need::Traumatolog, Scenes::Traumotologist},
    {Need::XRay, Scenes::XRayCabinet},
    {Need::Dentist, Scenes::NewDentistCabinet},
    {Need::Ophthalmologist, Scenes::Ophthalmologist},
    {Need::AllergyTest, Scenes::AllergyTest},
    {Need::GeneralExamination, Scenes::HeightWeightMeasurement},
};

Scenes NeedsToScene::GetScene(Need need) {
  const auto way = std::ranges::find(needNScene, need, &Way::need);
  return way == needNScene.end() ? Scenes::None : way->scene;
}

const Program::RunOnLoad NeedController::kStart(Program::Moment::AfterFirstScene, 0,
                                                "NeedController", &FillStartNeedsQueue);

std::vector<NeedController::NeedsContainer> NeedController::_needsContainers{
    {Character::Mirtel},    {Character::Ronna},     {Character::Suvik},     {Character::Pimsy},
    {Character::Okrun},     {Character::Quillo},    {Character::Pelko},     {Character::Cat},
    {Character::Frog},      {Character::Koala},     {Character::Leopard},   {Character::Dog1},
    {Character::Panda},     {Character::Lion},      {Character::Dog2},      {Character::Mouse},
    {Character::Lumetta_1}, {Character::Lumetta_2}, {Character::Lumetta_3}, {Character::Lumetta_4},
    {Character::Lumetta_5}, {Character::Lumetta_6}, {Character::Lumetta_7},
};

const std::vector<Need> NeedController::_pharmacNeeds{Need::PharmacyDrops, Need::PharmacyMixture,
                                                      Need::PharmacyOintment, Need::PharmacyPills};

const std::vector<NeedController::FloorNeedsContainer> NeedController::floorNeedsContainers{
    {Scenes::HospitalHallFirstFloor,
     {Need::Traumatolog, Need::Injection, Need::HeartProblem, Need::Ophthalmologist,
      Need::GeneralExamination}},
    {Scenes::HospitalHallSecondFloor,
     {Need::Thermometer, Need::Phonedo, Need::PharmacyDrops, Need::PharmacyPills,
      Need::PharmacyMixture, Need::PharmacyOintment, Need::AllergyTest}},
    {Scenes::HospitalHallThirdFloor, {Need::XRay, Need::Stomach, Need::Masseur, Need::Dentist}},
};

NeedController::NeedsContainer* NeedController::Find(Character character) {
  const auto row = std::ranges::find(_needsContainers, character, &NeedsContainer::characterCurr);
  return row == _needsContainers.end() ? nullptr : &*row;
}

Need NeedController::GetNeed(Character character) {
  const NeedsContainer* row = Find(character);
  return row ? row->needCurr : Need::None;
}

Need NeedController::GetCurrentPatientNeed() {
  for (const auto& row : _needsContainers) {
    if (row.needCurr != Need::None) return row.needCurr;
  }
  return Need::None;
}

int NeedController::GetCountOfIllPatients() {
  return static_cast<int>(std::ranges::count_if(
      _needsContainers, [](const auto& row) { return row.needCurr != Need::None; }));
}

void NeedController::FillStartNeedsQueue() {
  const auto shuffled = JXT::Utils::Shuffle(kStartNeeds);
  _startNeedsQueue.assign(shuffled.begin(), shuffled.end());
}

Need NeedController::GetNextStartNeed() {
  if (_startNeedsQueue.empty()) return Need::None;
  if (!Store::Has(Constants::DantistRunnedKey)) return Need::GeneralExamination;

  if (Store::GetInt("IsFirstRun") == 1) {
    const Need next = _startNeedsQueue.front();
    _startNeedsQueue.pop_front();
    _startNeedsQueue.push_back(next);
    return next;
  }

  // The traumatologist and this need come last from now on.
  const Need next = GetRandomElement(kFirstRunNeeds);
  std::erase_if(_startNeedsQueue,
                [&](Need each) { return each == Need::Traumatolog || each == next; });
  JXT::Utils::ShuffleThis(_startNeedsQueue);
  _startNeedsQueue.push_back(Need::Traumatolog);
  _startNeedsQueue.push_back(next);
  return next;
}

Need NeedController::GenerateNeed(Character character) {
  NeedsContainer* row = Find(character);
  if (!row) return Need::None;
  if (row->needCurr == Need::None) row->needCurr = GetNextStartNeed();
  NeedSaver::ChangeNeed(*row);
  return row->needCurr;
}

Need NeedController::GenerateRandomNeed(Character character) {
  NeedsContainer* row = Find(character);
  if (!row) return Need::None;
  row->needCurr = GetRandomElement(NeedsToScene::needNScene).need;
  NeedSaver::ChangeNeed(*row);
  return row->needCurr;
}

void NeedController::SetSpecialNeed(Character character, Need need) {
  NeedsContainer* row = Find(character);
  if (row && row->needCurr == Need::None) row->needCurr = need;
}

Need NeedController::GenerateForRandomExeptOne(Character removedCharacter) {
  std::vector<Character> well;
  for (const auto& [character, need] : _needsContainers) {
    if (need == Need::None && character != removedCharacter && !IsInARoom(character) &&
        !IsCured(character) && ClosedCharacters::IsCharacterOpen(character)) {
      well.push_back(character);
    }
  }
  return well.empty() ? Need::None : GenerateNeed(GetRandomElement(well));
}

void NeedController::ClearAllNeed(Character keep) {
  for (auto& row : _needsContainers) {
    if (row.characterCurr != keep) row.needCurr = Need::None;
  }
}

void NeedController::MakeWell(Character character) {
  if (NeedsContainer* row = Find(character)) row->needCurr = Need::None;
  NeedSaver::CleanTreatmentData(character);
}

void NeedController::SetNeed(Character character, Need satisfiedNeed, Need nextNeed) {
  NeedsContainer* row = Find(character);
  if (!row) return;
  if (row->needCurr != satisfiedNeed) return OnNeedWasntSet(nextNeed);
  row->needCurr = nextNeed;
  NeedSaver::ChangeNeed(*row);
  if (nextNeed != Need::None) OnNeedWasSet(nextNeed);
}

void NeedController::Cured(Character character, Need need) {
  PutOffCure();
  SetNeed(character, need, Need::None);
  _lastTreatCharacter = character;
  _cures.push_back({character});
  Bank::Owe(EnumName(character), Coins::kForACure);
  GenerateForRandom();
  HospitalHallLoader::SaveCharacterIn(character, HospitalHallLoader::HospitalPlace::Lift);
}

bool NeedController::CureAPatient(Character character, Need satisfiedNeed) {
  const bool needed = Find(character) && GetNeed(character) == satisfiedNeed;
  if (needed) {
    Cured(character, satisfiedNeed);
  } else {
    HasVisited(HospitalHallLoader::GetLastCharacter());
  }
  CheckCountOfSettedNeeds();
  return needed;
}

void NeedController::SavePharmacyPatient(Character character) {
  const Need need = GetNeed(character);
  if (need == Need::None) {
    HasVisited(character);
  } else if (std::ranges::count(_pharmacNeeds, need)) {
    _lastPharmacyPatient = character;
    _lastPharmacyNeed = need;
  }
}

Scenes NeedController::GetPharmacyScene(Character character) {
  const Need need = GetNeed(character);
  if (!std::ranges::count(_pharmacNeeds, need)) {
    return NeedsToScene::GetScene(GetRandomElement(_pharmacNeeds));
  }
  SavePharmacyPatient(character);
  return NeedsToScene::GetScene(need);
}

bool NeedController::CureAPatientAfterPharmacy() {
  if (_lastPharmacyNeed == Need::None || _lastPharmacyPatient == Character::None) return false;
  const bool needed = GetNeed(_lastPharmacyPatient) == _lastPharmacyNeed;
  if (needed) Cured(_lastPharmacyPatient, _lastPharmacyNeed);
  CheckCountOfSettedNeeds();
  return needed;
}

bool NeedController::IsCured(Character character) {
  return std::ranges::count(_cures, character, &Cure::patient) > 0;
}

size_t NeedController::CuresBefore(Character cured) {
  const auto inTurn = _cures | std::views::reverse;
  const auto its = std::ranges::find(inTurn, cured, &Cure::patient);
  return static_cast<size_t>(std::ranges::distance(inTurn.begin(), its));
}

void NeedController::PutOffCure() {
  if (_lastTreatCharacter == Character::None) return;
  const Cure cure{_lastTreatCharacter, std::exchange(recipe, Recipe::None)};
  ClearTreatCharacter();
  _cures.push_back(cure);
}

void NeedController::TakeUpCure() {
  if (_lastTreatCharacter != Character::None || _cures.empty()) return;
  _lastTreatCharacter = _cures.back().patient;
  recipe = _cures.back().medicine;
}

// From one hall to the next it is one visit, through however many rooms.
void NeedController::HasVisited(Character character) {
  if (character != Character::None && character != _lastTreatCharacterWithoutNeed) {
    Bank::TakeOut(kVisit);
    Bank::Owe(kVisit, Coins::kForAVisit);
  }
  _lastTreatCharacterWithoutNeed = character;
}

int NeedController::ClearLastPatientWithoutNeed() {
  _lastTreatCharacterWithoutNeed = Character::None;
  return Bank::TakeOut(kVisit);
}

void NeedController::PayForCure() { Bank::Pay(EnumName(_lastTreatCharacter)); }

void NeedController::ForgetCure() {
  PayForCure();
  recipe = Recipe::None;
  const Character cured = _lastTreatCharacter;
  if (cured == Character::None) return;
  NeedSaver::CleanTreatmentData(cured);
  if (!IsInARoom(cured)) {
    HospitalHallLoader::SetPlace(cured, HospitalHallLoader::HospitalPlace::Panel);
  }
  ClearTreatCharacter();
}

void NeedController::ClearTreatCharacter() {
  if (_lastTreatCharacter != Character::None) {
    lastTreatCharacterNotCleaningFromMemory = _lastTreatCharacter;
    _curedOutdoors.clear();
    _cures.pop_back();
  }
  _lastTreatCharacter = Character::None;
}

void NeedController::CuredOutdoors(Character character) {
  constexpr size_t kRemembered = 12;  // enough others are left for each place
  _curedOutdoors.push_back(character);
  if (_curedOutdoors.size() > kRemembered) _curedOutdoors.erase(_curedOutdoors.begin());
}

bool NeedController::HasJustCured(Character character) {
  return character == lastTreatCharacterNotCleaningFromMemory ||
         std::ranges::count(_curedOutdoors, character) > 0;
}

int& NeedController::PatientsWithNeeds() {
  static int wanted = Random::Range(1, kMostPatientsWithNeeds + 1);
  return wanted;
}

void NeedController::CheckCountOfSettedNeeds() {
  const int count = GetCountOfIllPatients();
  int& wanted = PatientsWithNeeds();
  if (count < wanted) {
    wanted = Random::Range(count + 1, kMostPatientsWithNeeds + 1);
    for (int i = count; i < wanted; ++i) GenerateForRandom();
  }
  int tooMany = count - wanted - 1;  // one more than wanted may stay ill
  for (auto& row : _needsContainers) {
    if (tooMany > 0 && row.needCurr != Need::None && !IsInARoom(row.characterCurr)) {
      row.needCurr = Need::None;
      --tooMany;
    }
  }
}

}  // namespace Tavimor
