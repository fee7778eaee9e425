#include "Game/Scripts/HospitalHall/Floor/HospitalHallController.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"

namespace Game::HospitalHall {

using namespace Tavimor::HospitalHall;

void HospitalHallCompositionRoot::OnEnabled() {
  const CharacterHolder& patients = *CharacterHolder::s_instance;
  if (const auto discharge = DischargeManager::s_instsnce)
    discharge->Construct(patients.All<Patient>());
  PartsTable::Construct(patients.All<CharacterPart>());
}

}  // namespace Game::HospitalHall

namespace Tavimor::HospitalHall {

namespace {

constexpr int kCoinsForTheFirstVisit = 50;

Character PatientInTheLift() {
  for (const auto& [patient, place] : HospitalHallLoader::characters) {
    if (place == HospitalHallLoader::HospitalPlace::Lift) return patient;
  }
  return Character::None;
}

}  // namespace

void HospitalHallController::OnCreated() {
  Fingers::SetSeveral(false);
  if (isTest) CureForTest();
  const Character kept = PatientInTheLift();
  NeedController::ClearAllNeed(kept);
  // A cured one that has lost the lift to another never reaches the desk, which would wait for it.
  // Its cure is paid here.
  const Character cured = NeedController::lastTreatCharacter();
  if (cured != Character::None && cured != kept) {
    Bank::AddCoins(DischargeManager::kCoins);
    NeedController::ClearTreatCharacter();
    NeedController::recipe = Recipe::None;
  }
  // Or their next results would tick rooms that they never saw.
  for (const auto& each : NeedController::needsContainers()) {
    if (each.characterCurr != kept) NeedSaver::CleanTreatmentData(each.characterCurr);
  }
}

void HospitalHallController::CureForTest() {
  NeedSaver::DevelopmentSave(
      _devCharacter, {Need::HeartProblem, Need::Injection, Need::Masseur, Need::PharmacyDrops});
  NeedController::CureAPatient(_devCharacter, Need::None);
  NeedController::recipe = devReicipe;
}

void HospitalHallController::OnStarted() {
  if (PatientInTheLift() == Character::None) LiftDoor::OpenState();
  if (!Store::Has(Constants::firstTimeInHall)) {
    CoinGift::MakeGift(kCoinsForTheFirstVisit);
    Store::SetInt(Constants::firstTimeInHall, 1);
  }
  Store::SetInt(Constants::finishedTutorial, 1);
}

}  // namespace Tavimor::HospitalHall
