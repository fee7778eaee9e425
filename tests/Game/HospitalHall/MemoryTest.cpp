#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HospitalHall/Discharge/UIResultTreatmentPunel.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/Routing.h"
#include "tests/Game/HospitalHall/HallPlay.h"

// On the way between two rooms nothing changes that the child did not change.
namespace Tavimor::HospitalHall {
namespace {

using Saved = HospitalHallLoader::HospitalPlace;

TEST(Memory, WhoIsLeftEarlyComesOutOfItsDoorAsItWentIn) {
  const struct {
    const char* name;
    Need need;
    const char *room, *floor, *door;
  } ways[] = {
      {"Mirtel", Need::XRay, "XRayCabinet", kThirdFloor, "XRayDoor"},
      {"Mirtel", Need::PharmacyDrops, "PharmacyDropsForHeart", kSecondFloor, "PharmacyDoor"},
      {"Mirtel", Need::Playroom, "PlayroomGeneral", kGroundFloor, "PlayroomDoor"}};
  HallPlay play("Empty");
  for (const auto& [name, need, room, floor, door] : ways) {
    SCOPED_TRACE(room);
    play.Return(kGroundFloor);
    play.Wait(1);
    play.MakeIll(name, need);
    play.Tap(std::string(name) + "/Thought/Cloud/Bubble/PlayButton");
    play.WaitForScene(room);
    play.Wait(1);
    TouchTheHouse(play);
    play.WaitForScene(floor);
    play.Wait(0.5f);
    EXPECT_EQ(play.WhereIs(name), PatientPosition::InDoor);
    EXPECT_NEAR(play.PlaceOf(name).x, play.PlaceOf(door).x, 0.01f);
    play.Wait(2);
    EXPECT_EQ(play.WhereIs(name), PatientPosition::OnFloor);
    EXPECT_EQ(play.Who(name).cloud->need(), need);
    EXPECT_EQ(NeedController::GetNeed(Character::Mirtel), need);
    EXPECT_TRUE(play.Who(name).patientInputManager().touchable());
  }
  EXPECT_EQ(Bank::GetCoins(), 0);
}

// Whoever has no door on the floor stands where the next one would wait.
TEST(Memory, WhoComesBackInAnotherWayIsTheFirstToWaitIfItIsIll) {
  for (const auto& [floor, spot] :
       {std::pair(kGroundFloor, "AtTheDesk"), {kSecondFloor, "FirstSpot"}}) {
    for (const Need need : {Need::XRay, Need::None}) {
      NeedController::ClearAllNeed(Character::None);
      NeedController::SetSpecialNeed(Character::Frog, need);
      HospitalHallLoader::SaveCharacterIn(Character::Frog, Saved::Door);
      Store::SetInt("FirstTimeInHall", 1);
      Play play(floor);
      play.Wait(0.5f);
      EXPECT_EQ(WhoIsAt(play, spot)->character() == Character::Frog, need != Need::None);
      EXPECT_EQ(NeedController::GetNeed(Character::Frog), need);
    }
  }
}

TEST(Memory, OthersFallIllOrWellButNotWhoIsInARoom) {
  for (int time = 0; time < 50; ++time) {
    for (const Need need : {Need::XRay, Need::None}) {
      NeedController::ClearAllNeed(Character::None);
      for (const Character other : {Character::Frog, Character::Lion, Character::Panda}) {
        if (need != Need::None) NeedController::SetSpecialNeed(other, Need::Stomach);
      }
      NeedController::SetSpecialNeed(Character::Mirtel, need);
      HospitalHallLoader::SaveCharacterIn(Character::Mirtel, Saved::Door);
      NeedController::CureAPatient(Character::Mirtel, Need::Injection);
      EXPECT_EQ(NeedController::GetNeed(Character::Mirtel), need);
    }
  }
}

TEST(Memory, NobodyGetsTheMedicineOfAnother) {
  HospitalHallLoader::SaveCharacterIn(Character::Frog, Saved::Door);
  RoomPlay play("Endings", Character::Frog, Need::Phonedo);
  // Earlier, and both wait in the lift: one with its medicine, and one that needs none.
  NeedController::CureAPatient(Character::Cat, Need::None);
  NeedController::recipe = Recipe::Drops;
  NeedController::CureAPatient(Character::Panda, Need::None);
  EXPECT_EQ(NeedController::recipe, Recipe::None);
  DirectionPharmacy::TransitionToPharma(Recipe::Mixture);
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::None);
  EXPECT_EQ(NeedController::recipe, Recipe::Mixture);
  World::Get().OpenScene(kSecondFloor);
  EXPECT_EQ(NeedController::recipe, Recipe::None);
  World::Get().OpenScene(kGroundFloor);
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::Panda);
  EXPECT_EQ(NeedController::recipe, Recipe::None);
}

TEST(Memory, AWellPatientThatGetsAMedicineBringsCoinsToo) {
  HallPlay play(kSecondFloor);
  play.LookAt("PharmacyDoor");
  play.ShowRow();
  play.Drag("Suvik", "PharmacyDoor/DropArea");
  play.WaitFor("the pharmacy", [] { return Scene::Active().name() != kSecondFloor; });
  play.Wait(0.5f);
  PharmacySceneSwither::PharmacySceneEnded();
  play.LeaveByFinalPanel(kSecondFloor);
  play.Wait(9);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAVisit);
}

TEST(Memory, WhatAVisitHasEarnedIsNotLostOrKeptForTheNextOne) {
  HallPlay play(kFirstFloor);
  HospitalHallLoader::SaveCharacterIn(Character::Suvik, Saved::Door);
  World::Get().OpenScene("Ophthalmologist");
  CureOnStage(Need::Ophthalmologist);
  play.Return(kFirstFloor);
  play.Wait(0.6f);
  play.Tap("SecondFloorButton");
  play.WaitForScene(kSecondFloor);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAVisit);
  EXPECT_EQ(NeedController::lastTreatCharacterWithoutNeed(), Character::None);
}

TEST(Memory, WhatIsOwedIsPaidOnceWhenTheProgramGoesToTheBackground) {
  NeedController::CureAPatient(Character::Frog, Need::None);
  RoomPlay play(kGroundFloor);
  play.Wait(0.5f);
  Program::SetPaused(true);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit + Coins::kForACure);
  Program::SetPaused(false);
  play.WaitFor("ResultPanel");
  play.WaitUntilGone("ResultPanel");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit + Coins::kForACure);
}

TEST(Memory, WhatIsOwedForCuresAndAVisitIsPaidOnceWhenTheProgramIsLeft) {
  constexpr int kOwed = 2 * Coins::kForACure + Coins::kForAVisit;
  Store::SetInt("FirstTimeInHall", 1);
  RoomPlay play("Ophthalmologist", Character::Suvik);
  NeedController::CureAPatient(Character::Frog, Need::None);
  NeedController::CureAPatient(Character::Koala, Need::None);
  HospitalHallLoader::SaveCharacterIn(Character::Suvik, Saved::Door);
  CureOnStage(Need::Ophthalmologist);
  Program::SetPaused(true);
  EXPECT_EQ(Bank::GetCoins(), kOwed);
  Program::SetPaused(false);
  CureOnStage(Need::Ophthalmologist);  // in the next room of the same visit
  play.Wait(0.5f);
  World::Get().OpenScene(kFirstFloor);
  play.Wait(9);
  EXPECT_EQ(Bank::GetCoins(), kOwed);
  NeedController::CureAPatient(Character::Cat, Need::None);
  Program::Finish();
  EXPECT_EQ(Bank::GetCoins(), kOwed + Coins::kForACure);
}

TEST(Memory, AWellPatientThatThinksOfARoomLooksIll) {
  HallPlay play(kFirstFloor);
  play.TakeFromRow();
  const PatientFace& face = *play.Thing("Suvik").GetInChildren<PatientFace>();
  EXPECT_FALSE(face.LooksIll());
  play.Wait(16);
  EXPECT_NE(play.Who("Suvik").cloud->need(), Need::None);
  EXPECT_TRUE(face.LooksIll());
}

TEST(Memory, WhoStaysBehindLooksAsIllAsBeforeWhileTheHallIsLeft) {
  HallPlay play(kFirstFloor);
  const PatientFace& face = *play.Thing("Cat").GetInChildren<PatientFace>();
  EXPECT_TRUE(face.LooksIll());
  play.Tap("SecondFloorButton");
  play.Wait(0.3f);
  EXPECT_TRUE(face.LooksIll());
}

TEST(Memory, TheResultTellsOnlyOfThisTreatment) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  Store::SetInt("FirstTimeInHall", 1);
  Play play(kGroundFloor);
  play.Wait(11.5f);  // the first to fall ill is the first whom the offer finds
  play.Tap("OfferPlay");
  play.WaitFor("its room", [] { return Scene::Active().name() != kGroundFloor; });
  const Character who = CharacterSelector::GetCharacterStatic();
  NeedController::CureAPatient(who, NeedController::GetNeed(who));
  World::Get().OpenScene(kGroundFloor);
  play.WaitFor("ResultPanel");
  play.Wait(3);
  EXPECT_EQ(FindAllInScenes<TreatmentImage>().size(), 1u);
}

TEST(Lift, TakesItsPassengerOnIfTheFloorWasTheWrongOne) {
  HallPlay play(kGroundFloor);
  play.MakeIll("Mirtel", Need::XRay);
  play.Put("Mirtel", "Cabin");
  play.Tap("FirstFloorButton");
  for (const auto& [floor, wait] : {std::pair(kFirstFloor, 0.7f), {kSecondFloor, 1.3f}}) {
    play.WaitForScene(floor);
    play.Wait(wait);
    play.Hold(floor == std::string(kFirstFloor) ? "SecondFloorButton" : "ThirdFloorButton", 0.4f);
    play.Wait(0.5f);
    EXPECT_LT(Distance(play.PlaceOf("Mirtel"), play.PlaceOf("Lift/Cabin")), 2);
    EXPECT_EQ(play.WhereIs("Mirtel"), PatientPosition::InLift);
  }
  play.WaitForScene(kThirdFloor);
  play.Wait(2);
  EXPECT_EQ(play.WhereIs("Mirtel"), PatientPosition::OnFloor);
  EXPECT_EQ(NeedController::GetNeed(Character::Mirtel), Need::XRay);
}

TEST(WaysOut, OnlyTheFirstCounts) {
  RoomPlay play("PlayroomGeneral");
  play.Wait(0.5f);
  play.Tap("Skeleton");
  play.Tap("Colouring");
  TouchTheHouse(play);
  play.WaitForScene("PlayroomAssembleSkeletonModel");
  play.Wait(1);
}

}  // namespace
}  // namespace Tavimor::HospitalHall
