#include "Game/Scripts/Effects/SeenAt.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/StomachProblem/Stomach.h"
#include "audio/AudioController.h"
#include "tests/Game/StomachProblem/Stomach.h"
#include "tests/support/Given.h"

namespace Tavimor {
namespace {

constexpr const char* kRoom = "StomachProblemCabinet";
const Vec2 kFace{0, 2};  // on a slot, where no card lies

class StomachRoom : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, StomachRoom,
                         testing::Values(Character::Cat, Character::Panda, Character::Lumetta_6));

TEST_P(StomachRoom, LeadsToThePillsOnce) {
  static int finishes = 0;
  SceneSwitcher::FinishScene += [] { ++finishes; };
  RoomPlay play(kRoom, GetParam(), Need::Stomach);
  PlayThroughStomach(play);
  play.WaitForScene("PharmacyPills");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::PharmacyPills);
  EXPECT_EQ(finishes, 1);
}

TEST(StomachScan, ThingsDifferAndCanOnlyBeTakenOnceTheyAreFound) {
  RoomPlay play(kRoom, Character::Frog, Need::Stomach);
  play.Wait(3.5f);
  play.Drag(play.PlaceOf("Stomach/Upper"), Vec2(5.5f, 2));
  const auto things = WaitForScan(play);
  EXPECT_LT(Distance(Vec2(things[0]->transform().position()), play.PlaceOf("Stomach/Upper")), 0.01);
  std::set<std::shared_ptr<Picture>> pictures;
  for (const auto& thing : things) pictures.insert(thing->Get<SpriteRenderer>()->picture());
  EXPECT_EQ(pictures.size(), 3u);
  play.WaitForHintAt(things[0]);
  play.Press(things[1]);
  play.MoveTo(play.PlaceOf("Stomach/Right") + Vec2(0.3f, 0.3f));
  EXPECT_FALSE(play.HintShown()) << "the child is busy with another one";
  play.Lift();
  play.WaitForHintAt(things[0]);
  play.Drag(things[1], Vec2(5.5f, 2));
  play.Drag(things[0], Vec2(5.5f, 2));
  play.WaitForHintAt(things[2]);
}

TEST(StomachScan, AChildThatOnlyTapsAThingIsToldToCarryIt) {
  RoomPlay play(kRoom, Character::Frog, Need::Stomach);
  const auto things = WaitForScan(play);
  play.WaitForHintAt(things[0]);
  play.Tap(things[0]);
  EXPECT_FALSE(play.HintShown());
  EXPECT_TRUE(play.Hears("how-carry", 6, 1.9f, [&] { play.Tap(things[0]); }));
}

TEST(StomachScan, ThingThatIsOutBeforeTheUrnHasComeWaitsForIt) {
  RoomPlay play(kRoom, Character::Frog, Need::Stomach);
  const auto things = WaitForScan(play);
  play.Drag(things[0], Vec2(-4, 3), 0.1f);
  play.Wait(3);
  EXPECT_LT(Distance(Vec2(things[0]->transform().position()), play.PlaceOf("UrnWait")), 0.01);
}

TEST(StomachScan, AThingFallsIntoTheUrnAndNotBehindIt) {
  RoomPlay play(kRoom, Character::Frog, Need::Stomach);
  const auto things = WaitForScan(play);
  const Vec2 opening = play.PlaceOf("UrnWait") + Vec2(0, 0.9f);
  play.Drag(things[0], Vec2(5.5f, 2));
  play.WaitFor(
      "it to be seen there",
      [&] { return SeenAt(Camera::Main()->WorldToScreen(WithZ(opening))) == things[0]; }, 3);
}

TEST(StomachScan, ThePatientTakesHeartOnceAllIsOut) {
  RoomPlay play(kRoom, Character::Frog, Need::Stomach);
  const auto& patient = play.The<PatientFace>(play.patient);
  for (const auto& thing : WaitForScan(play)) {
    EXPECT_TRUE(patient.LooksIll());
    play.Drag(thing, Vec2(5.5f, 2));
    play.Wait(0.6f);
  }
  play.WaitFor("it to take heart", [&] { return !patient.LooksIll(); }, 2);
}

TEST(StomachCards, OnlyTheRightSlotCountsAndOnlyWhileACardWaits) {
  RoomPlay play(kRoom, Character::Lion, Need::Stomach);
  const auto hidden = [&] { return play.The<SpriteRenderer>("Bar/Fill").hiddenRight(); };
  EmptyStomach(play);
  EXPECT_STREQ(WaitForCard(play), "Plate");
  EXPECT_FALSE(play.Has("Monitor") || play.Has("Urn"));
  play.WaitForHintAt("Card");
  play.Carry("Card", "ToyBox");
  play.Wait(1.5f);
  EXPECT_EQ(hidden(), 1);
  EXPECT_NEAR(play.PlaceOf("Card").x, 0, 0.01);

  std::set<std::string> slots;
  for (int card = 1; card <= 5; ++card) {
    const char* slot = WaitForCard(play);
    slots.insert(slot);
    play.Tap(slot);
    play.Tap(play.PlaceOf("PlateRest") + kFace);
    play.Tap(play.PlaceOf("ToyBoxRest") + kFace);
    play.WaitFor("the card to land",
                 [&] { return hidden() < 1.1f - 0.2f * static_cast<float>(card); });
  }
  play.Tap(play.PlaceOf("PlateRest") + kFace);
  play.Tap(play.PlaceOf("ToyBoxRest") + kFace);
  play.Wait(1.5f);
  EXPECT_NEAR(hidden(), 0, 1e-4);
  EXPECT_EQ(slots.size(), 2u) << "cards of both kinds have come";
  play.WaitForScene("PharmacyPills");
}

TEST(StomachCards, ACardIsTakenByItsTipAndIsNoAnswerBeforeItIsBroughtToASlot) {
  RoomPlay play(kRoom, Character::Lion, Need::Stomach);
  EmptyStomach(play);
  EXPECT_STREQ(WaitForCard(play), "Plate");
  const Vec2 card = play.PlaceOf("Card");
  play.Press(card + Vec2(1.3f, 0));
  play.MoveTo(card - Vec2(0.5f, 0), 0.3f);
  play.Wait(0.3f);
  EXPECT_NEAR(play.PlaceOf("Card").x, -0.9f, 0.3f);
}

TEST(StomachCards, AFingerOnTheLastCardDoesNotGetTheNextOne) {
  RoomPlay play(kRoom, Character::Lion, Need::Stomach);
  EmptyStomach(play);
  play.Carry("Card", WaitForCard(play));
  play.Press("Card");  // in its slot
  play.Wait(0.6f);
  play.MoveTo(play.MiddleOf("Plate"), 0.3f);
  play.Wait(0.5f);
  EXPECT_NEAR(play.PlaceOf("Card").x, 0, 0.01);
}

TEST(StomachCards, AFingerThatRestsOnTheSlotIsNotRefusedWhenItIsLifted) {
  RoomPlay play(kRoom, Character::Lion, Need::Stomach);
  EmptyStomach(play);
  const std::string slot = WaitForCard(play);
  play.Press("Card");
  play.Bring("Card", slot);
  play.Wait(1.5f);  // the next card has been dealt
  play.Lift();
  EXPECT_FALSE(AudioController::IsSoundPlaying("PutPatientOnFloor"));
}

TEST(StomachCards, ASecondTapOnTheRightSlotIsNotRefused) {
  RoomPlay play(kRoom, Character::Lion, Need::Stomach);
  EmptyStomach(play);
  const std::string slot = WaitForCard(play);
  play.Tap(slot);
  play.Wait(0.7f);  // the card still falls in
  play.Tap(slot);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
}

TEST(StomachScan, MakesFewerThingsWhenItHasTooFewPictures) {
  RoomPlay play(kRoom);
  auto& spawner = Given<StomachProblem::SpawnItemInStomach>(
      SceneObject::Make("Spare"), {{"itemPrefab", "@StomachProblem/Swallowed"},
                                   {"parentSpawn", "."},
                                   {"pointsToSpawn", {".", ".", "."}},
                                   {"sprites", {"StomachProblem/Key"}}});
  ExpectError("fewer pictures than points");
  spawner.Spawn();
  EXPECT_EQ(spawner.InedibleItems().size(), 1u);
}

}  // namespace
}  // namespace Tavimor
