#include "Game/Scripts/ClosedCharacters.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HallMemory/NeedSaver.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/Scenes.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

using HospitalHall::CharacterCompletedCabinets;
using HospitalHall::HospitalHallLoader;
using HospitalHall::NeedSaver;
using testing::AnyOf;
using testing::ElementsAre;
using Place = HospitalHallLoader::HospitalPlace;

std::vector<Character> Ill() {
  std::vector<Character> ill;
  for (const auto& row : NeedController::needsContainers()) {
    if (row.needCurr != Need::None) ill.push_back(row.characterCurr);
  }
  return ill;
}

std::vector<Need> RecordOf(Character character) {
  std::vector<Need> needs;
  const auto listen = Action<std::optional<CharacterCompletedCabinets>>(
      nullptr, [&](const std::optional<CharacterCompletedCabinets>& record) {
        if (record) needs = record->needs;
      });
  NeedSaver::OnCompleteTreat += listen;
  NeedSaver::TreatPatient(character);
  NeedSaver::OnCompleteTreat -= listen;
  return needs;
}

TEST(NeedController, BringsTheStartNeedsInTurnAfterTheFirstExamination) {
  BarePlay play("Empty");
  EXPECT_EQ(NeedController::GetNextStartNeed(), Need::None);
  Program::RunEntries(Program::Moment::AfterFirstScene);
  EXPECT_EQ(NeedController::GetNextStartNeed(), Need::GeneralExamination);

  Store::SetInt("DantistRunned", 1);
  const Need first = NeedController::GetNextStartNeed();
  EXPECT_THAT(first, AnyOf(Need::Phonedo, Need::XRay));
  const Need other = first == Need::XRay ? Need::Phonedo : Need::XRay;

  Store::SetInt("IsFirstRun", 1);
  std::vector<Need> next;
  for (int i = 0; i < 4; ++i) next.push_back(NeedController::GetNextStartNeed());
  EXPECT_THAT(next, ElementsAre(other, Need::Traumatolog, first, other));
}

TEST(NeedController, ChainsTheNextNeedOfWhoHadCome) {
  const struct {
    Need has, satisfied, next, then;
    std::vector<Need> set, notSet;
  } cases[] = {
      {Need::XRay, Need::XRay, Need::Masseur, Need::Masseur, {Need::Masseur}, {}},
      {Need::XRay, Need::XRay, Need::None, Need::None, {}, {}},
      {Need::XRay, Need::Stomach, Need::Masseur, Need::XRay, {}, {Need::Masseur}},
      {Need::XRay, Need::Stomach, Need::None, Need::XRay, {}, {Need::None}},
  };
  std::vector<Need> set, notSet;
  NeedController::OnNeedWasSet += {nullptr, [&](Need next) { set.push_back(next); }};
  NeedController::OnNeedWasntSet += {nullptr, [&](Need next) { notSet.push_back(next); }};
  for (const auto& each : cases) {
    NeedController::ClearAllNeed(Character::None);
    NeedController::SetSpecialNeed(Character::Frog, each.has);
    set.clear();
    notSet.clear();
    NeedController::SetNeed(Character::Frog, each.satisfied, each.next);
    EXPECT_EQ(NeedController::GetNeed(Character::Frog), each.then);
    EXPECT_EQ(set, each.set);
    EXPECT_EQ(notSet, each.notSet);
  }
  EXPECT_THAT(RecordOf(Character::Frog), ElementsAre(Need::Masseur));
}

TEST(NeedController, CuresWhoHadTheNeedAndMakesAnotherOneIll) {
  BarePlay play("Empty");
  Program::RunEntries(Program::Moment::AfterFirstScene);
  HospitalHallLoader::SaveCharacterIn(Character::Ronna, Place::Lift);
  NeedController::SetSpecialNeed(Character::Cat, Need::XRay);
  NeedController::CheckCountOfSettedNeeds();
  NeedController::GenerateForRandom();  // one more than wanted, which nobody would fill up
  const size_t ill = Ill().size();

  EXPECT_TRUE(NeedController::CureAPatient(Character::Cat, Need::XRay));
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::None);
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::Cat);
  EXPECT_EQ(HospitalHallLoader::LoadCharacterIn(Character::Cat).hospitalPlace, Place::Lift);
  EXPECT_EQ(HospitalHallLoader::LoadCharacterIn(Character::Ronna).hospitalPlace, Place::Panel);
  EXPECT_EQ(Store::GetText("CharacterName"), "Cat");
  EXPECT_EQ(Ill().size(), ill);
  for (Character each : Ill()) EXPECT_TRUE(ClosedCharacters::IsCharacterOpen(each));

  const auto before = Ill();
  HospitalHallLoader::SaveCharacterIn(before[0], Place::Door);
  EXPECT_FALSE(NeedController::CureAPatient(before[0], Need::Masseur));
  EXPECT_NE(NeedController::GetNeed(before[0]), Need::None);
  EXPECT_EQ(NeedController::lastTreatCharacterWithoutNeed(), before[0]);
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::Cat);
}

TEST(NeedController, KeepsAFewPatientsIll) {
  BarePlay play("Empty");
  Program::RunEntries(Program::Moment::AfterFirstScene);
  NeedController::CheckCountOfSettedNeeds();
  const size_t wanted = Ill().size();
  EXPECT_GE(wanted, 1u);
  EXPECT_LE(wanted, 3u);

  std::vector<Character> all;
  for (const auto& row : NeedController::needsContainers()) {
    NeedController::SetSpecialNeed(row.characterCurr, Need::Stomach);
    all.push_back(row.characterCurr);
  }
  NeedController::CheckCountOfSettedNeeds();
  const auto left = Ill();
  EXPECT_EQ(left.size(), wanted + 1);
  EXPECT_TRUE(std::equal(left.rbegin(), left.rend(), all.rbegin()));  // the last ones stay ill
}

TEST(NeedController, SendsPatientsToTheirPharmacy) {
  NeedController::SetSpecialNeed(Character::Lion, Need::PharmacyDrops);
  NeedController::SetSpecialNeed(Character::Cat, Need::XRay);
  EXPECT_EQ(NeedController::GetPharmacyScene(Character::Lion), Scenes::PharmacyDropsForHeart);
  EXPECT_THAT(NeedController::GetPharmacyScene(Character::Cat),
              AnyOf(Scenes::PharmacyDropsForHeart, Scenes::PharmacyMixture,
                    Scenes::PharmacyOintment, Scenes::PharmacyPills));
  EXPECT_EQ(NeedController::pharmacyPatient(), Character::Lion);
  EXPECT_TRUE(NeedController::CureAPatientAfterPharmacy());
  EXPECT_FALSE(NeedController::CureAPatientAfterPharmacy());
}

}  // namespace
}  // namespace Tavimor
