#include "Game/Scripts/HospitalHall/Floor/HospitalHallController.h"

#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/HospitalHall/Discharge/DischargeManager.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Patient/CharacterPart.h"
#include "Game/Scripts/HospitalHall/Patient/Patient.h"
#include "core/Runtime/Services/NextFrameCall.h"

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

using Place = HospitalHallLoader::HospitalPlace;

bool SomebodyComesByLift() {
  return std::ranges::any_of(HospitalHallLoader::characters, [](const auto& each) {
    return each.hospitalPlace == Place::Lift && !Patient::WaitsInLift(each.character);
  });
}

}  // namespace

void HospitalHallController::OnCreated() {
  if (isTest) CureForTest();
  // A medicine that nobody was cured with is nobody's.
  if (HospitalHallLoader::PlaceOf(NeedController::lastTreatCharacter()) != Place::Lift) {
    NeedController::ForgetCure();
  }
  for (const auto& each : NeedController::needsContainers()) {
    const Place place = HospitalHallLoader::PlaceOf(each.characterCurr);
    if (place != Place::Lift && place != Place::Door) NeedController::MakeWell(each.characterCurr);
  }
}

void HospitalHallController::CureForTest() {
  NeedSaver::DevelopmentSave(
      _devCharacter, {Need::HeartProblem, Need::Injection, Need::Masseur, Need::PharmacyDrops});
  NeedController::CureAPatient(_devCharacter, Need::None);
  NeedController::recipe = devReicipe;
}

void HospitalHallController::OnStarted() {
  if (!SomebodyComesByLift()) LiftDoor::OpenState();
  if (!Store::Has(Constants::firstTimeInHall)) {
    CoinGift::MakeGift(Coins::kForTheFirstVisit);
    Store::SetInt(Constants::firstTimeInHall, 1);
  }
  Store::SetInt(Constants::finishedTutorial, 1);
  Store::SetInt(Constants::tutorial, 0);
  JXT::NextFrameCall::SavePrefs();
}

// What a visit has earned is not kept for the next one, though its patient has not come out yet.
void HospitalHallController::OnDisabled() {
  if (const int owed = NeedController::ClearLastPatientWithoutNeed()) Bank::AddCoins(owed);
}

}  // namespace Tavimor::HospitalHall
