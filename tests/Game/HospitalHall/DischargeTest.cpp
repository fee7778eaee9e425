#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/Gaze.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HospitalHall/Discharge/Pill.h"
#include "Game/Scripts/HospitalHall/Discharge/UIResultTreatmentPunel.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "tests/Game/GeneralExamination/Examination.h"
#include "tests/Game/HospitalHall/HallPlay.h"

namespace Tavimor::HospitalHall {
namespace {

// Before the floor opens: the patient has been through these rooms.
const char* Cured(Character patient, const std::vector<Need>& rooms, Recipe recipe = Recipe::None) {
  for (const Need need : rooms) NeedSaver::ChangeNeed({patient, need});
  NeedController::CureAPatient(patient, Need::None);
  NeedController::recipe = recipe;
  return kGroundFloor;
}

size_t Lines() { return FindAllInScenes<TreatmentImage>().size(); }

TEST(Discharge, ShowsTheResultPaysGivesTheMedicineAndBringsTheNextPatient) {
  HallPlay play(
      Cured(Character::Ronna, {Need::XRay, Need::PharmacyPills, Need::XRay}, Recipe::Pill));
  EXPECT_EQ(play.TextOf("DeskCount"), "0");
  const std::string next = WhoIsAt(play, "Backstage")->name();
  play.WaitFor("ResultPanel");
  EXPECT_EQ(play.PlaceOf("Ronna"), play.PlaceOf("AtTheDesk"));
  play.Wait(1.3f);
  EXPECT_EQ(play.All("Tick").size(), 2u);
  play.Wait(4.2f);
  EXPECT_EQ(Bank::GetCoins(), 0);
  play.Wait(0.6f);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
  play.WaitUntilGone("ResultPanel", 3);

  play.WaitFor("PillMedicine");
  play.WaitForHintAt("PillMedicine");
  EXPECT_TRUE(AudioController::IsSoundPlaying("give-medicine"));
  play.Drag("Ronna", "Cabin");  // it is not to be taken
  EXPECT_EQ(play.PlaceOf("Ronna"), play.PlaceOf("AtTheDesk"));
  play.Tap("PillMedicine");
  play.Wait(1.2f);
  EXPECT_TRUE(play.Thing("Ronna").GetInChildren<IHavePrompt>());
  play.WaitUntilGone("Ronna");
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::None);
  EXPECT_EQ(NeedController::recipe, Recipe::None);

  play.WaitFor("the next patient", [&] { return !play.Who(next).patientInputManager().isBusy; });
  EXPECT_EQ(play.TextOf("DeskCount"), "1");
  EXPECT_EQ(play.PlaceOf(next), play.PlaceOf("AtTheDesk"));
  play.Put(next, "Cabin");
  EXPECT_EQ(play.WhereIs(next), PatientPosition::InLift);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
}

TEST(Discharge, TheNextPatientComesInWhenTheChildHasLetGoOfWhomItCarries) {
  HallPlay play(Cured(Character::Frog, {}));
  const std::string next = WhoIsAt(play, "Backstage")->name();
  play.WaitUntilGone("Frog", 60);
  play.TakeFromRow("Suvik");
  play.Press("Suvik");
  play.MoveTo(play.MiddleOf("Suvik") + Vec2(0.5f, 1));
  play.Wait(8);
  EXPECT_TRUE(play.Who("Suvik").patientInputManager().isDrag());
  play.Lift();
  play.Wait(4);
  EXPECT_TRUE(play.Who(next).patientInputManager().isBusy) << "the child may still be at play";
  play.WaitFor("the next patient", [&] { return !play.Who(next).patientInputManager().isBusy; });
}

// By what the child does while the cured one goes home, which brings a hand or the row that stays.
class NextPatient : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Hall, NextPatient,
                         testing::Values("drag Okrun Cabin", "tap RowButton", "wait 1"));

TEST_P(NextPatient, ComesInThoughTheChildIsBusy) {
  HallPlay play(Cured(Character::Frog, {}));
  const std::string next = WhoIsAt(play, "Backstage")->name();
  play.WaitFor("the joy", [] { return AudioController::IsSoundPlaying("PatientJoi"); });
  play.Do(GetParam());
  play.WaitUntilGone("Frog");
  const auto isThere = [&] { return !play.Who(next).patientInputManager().isBusy; };
  for (int touch = 0; touch < 6 && !isThere(); ++touch) {
    play.Wait(4);
    play.Tap(Vec2(play.CameraX(), 4.4f));
  }
  EXPECT_TRUE(isThere());
}

TEST(Discharge, TheTelephoneWaitsUntilWhoIsCuredHasRejoicedAndRingsBesideTheMedicine) {
  Cured(Character::Ronna, {}, Recipe::Pill);
  HallPlay play(Cured(Character::Frog, {}));
  const auto hasRejoiced = [&] { return play.Has("PillMedicine"); };  // the second one, too
  while (!hasRejoiced()) {
    play.Wait(0.1f);
    ASSERT_FALSE(play.Has("ResultPanel") && play.Has("Waves"));
  }
  play.WaitFor("Waves", 60);
  EXPECT_TRUE(play.WaitForHintAt("PillMedicine"));
}

TEST(Discharge, TheHandStaysAtTheMedicineWhileAnotherShowsTheButtonOfTheLift) {
  HallPlay play(Cured(Character::Ronna, {}, Recipe::Pill));
  play.WaitForHintAt("PillMedicine");
  play.Put(WhoIsAt(play, "ByTheDoor")->name(), "Cabin");
  play.Wait(5);
  for (int second = 0; second < 20; ++second) {
    play.Wait(1);
    EXPECT_TRUE(play.Has("LiftFinger")) << second;
    EXPECT_TRUE(play.WaitForHintAt("PillMedicine", 2)) << second;
  }
}

TEST(Discharge, ThePatientThanksOnceItsJoyHasRungOut) {
  HallPlay play(Cured(Character::Frog, {}));
  auto& voices = *AudioController::GetGroup(StreamGroup::VOICE);
  play.WaitFor("the joy", [] { return AudioController::IsSoundPlaying("PatientJoi"); }, 20);
  play.Wait(0.9f);
  EXPECT_FALSE(voices.IsSoundPlayingAny());
  play.WaitFor("the thanks", [&] { return voices.IsSoundPlayingAny(); }, 0.6f);
  const auto thanks = voices.GetAllPlaying().front();
  EXPECT_GT(thanks.Pitch(), 1);  // a frog is small
  play.Wait(thanks.Length() - 0.1f);
  EXPECT_TRUE(thanks.IsPlaying());
}

TEST(Discharge, ThePatientThanksWhenWhatIsBeingSaidIsOver) {
  HallPlay play(Cured(Character::Frog, {}));
  play.WaitFor("the joy", [] { return AudioController::IsSoundPlaying("PatientJoi"); }, 20);
  play.Drag(WhoIsAt(play, "ByTheDoor")->name(), "Cabin");
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-106"));
  play.WaitFor("the thanks", [] {
    return std::ranges::any_of(std::array{"qm_hosp-119", "qm_hosp-120", "qm_hosp-121"},
                               [](auto& line) { return AudioController::IsSoundPlaying(line); });
  });
  EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-106"));
}

// With a walk of its own, and without.
class Farewell : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Hall, Farewell, testing::Values("Ronna", "Frog"));

TEST_P(Farewell, IsWavedBeforeAllWhoWaitAndOnceMoreInTheDoorwayAndTheReceptionistWavesBack) {
  const std::string name = GetParam();
  HallPlay play(Cured(*EnumFromName<Character>(name), {}));
  const auto waves = [&] { return play.The<Animator>(name + "/Figure").state().ends_with("Wave"); };
  const auto passes = [&](const char* thing) {
    return [&play, name, thing] { return play.PlaceOf(name).x > play.PlaceOf(thing).x - 0.5f; };
  };
  play.WaitFor("its wave", waves, 60);
  play.Wait(0.1f);
  EXPECT_EQ(play.The<Animator>("Receptionist").state(), "Wave");
  play.WaitFor("Okrun", passes("Okrun"));
  EXPECT_GT(play.The<SortingGroup>(name).order(), play.The<SortingGroup>("Okrun").order());
  play.WaitFor("its way to the door", [&] { return !waves(); }, 2);
  play.WaitFor("the front door", passes("Entrance"));
  EXPECT_TRUE(waves());
  EXPECT_GT(play.The<Gaze>("Okrun/Figure/EyesOpen").way().x, 3) << "looks after it";
}

TEST(Discharge, AnEarlyOkSendsThePatientHomeOnce) {
  HallPlay play(Cured(Character::Frog, {}));
  play.WaitFor("ResultPanel");
  EXPECT_EQ(play.PlaceOf("Frog"), play.PlaceOf("AtTheDesk"));
  play.Wait(0.7f);
  play.Tap("Ok");
  play.WaitUntilGone("ResultPanel", 3);
  play.WaitUntilGone("Frog");
  play.Wait(20);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
  EXPECT_TRUE(WhoIsAt(play, "AtTheDesk"));
}

TEST(Discharge, KeepsTheTelevisionOffAndATapSendsTheCoinsEarly) {
  HallPlay play(Cured(Character::Frog, {}));
  play.WaitFor("ResultPanel");
  EXPECT_FALSE(play.The<TransitionToAmbulance>("Television").isInteractive);
  play.Wait(0.7f);
  play.Tap("Portrait");
  play.Wait(1.1f);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
  play.WaitUntilGone("Frog");
  play.Wait(7);
  EXPECT_TRUE(play.The<TransitionToAmbulance>("Television").isInteractive);
}

TEST(Discharge, OnTheFirstVisitTheResultComesAfterTheGift) {
  RoomPlay play(Cured(Character::Frog, {Need::XRay}));
  play.Wait(0.5f);
  play.Tap(Vec2(0, 0));  // opens the box
  play.Wait(4);
  EXPECT_FALSE(play.Has("ResultPanel"));
  EXPECT_EQ(Bank::GetCoins(), 0);
  play.Tap(Vec2(0, 0));
  play.WaitFor("ResultPanel", 3.2f);
  play.WaitUntilGone("ResultPanel");
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit + Coins::kForACure);
}

TEST(Discharge, WaitsInTheLiftForTheGroundFloorWhoeverRidesToo) {
  Cured(Character::Ronna, {}, Recipe::Pill);
  HallPlay play(kFirstFloor);
  for (const auto& [button, floor] :
       {std::pair("SecondFloorButton", kSecondFloor), {"ZeroFloorButton", kGroundFloor}}) {
    EXPECT_EQ(play.WhereIs("Ronna"), PatientPosition::InLift);
    EXPECT_FALSE(play.Who("Ronna").patientInputManager().touchable());
    play.Put("Cat", "Cabin");
    EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::InLift);
    play.Tap(button);
    play.WaitForScene(floor);
    play.Wait(2);
  }
  play.WaitFor("ResultPanel");
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);
  EXPECT_EQ(play.PlaceOf("Ronna"), play.PlaceOf("AtTheDesk"));
  play.WaitFor("PillMedicine");
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::Injection);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
}

TEST(Discharge, ComesToOneAfterAnotherOutOfTheLiftEachWithItsOwnMedicine) {
  Cured(Character::Ronna, {}, Recipe::Pill);
  Cured(Character::Koala, {}, Recipe::Pill);
  Cured(Character::Frog, {});
  HallPlay play(Cured(Character::Lion, {}, Recipe::Pill));
  const std::vector<const char*> inLine{"Lion", "Frog", "Koala", "Ronna"};
  for (auto next = inLine.begin(); next != inLine.end(); ++next) {
    play.WaitFor("ResultPanel");
    EXPECT_EQ(play.PlaceOf(*next), play.PlaceOf("AtTheDesk"));
    for (auto waits = next + 1; waits != inLine.end(); ++waits) {
      EXPECT_EQ(play.WhereIs(*waits), PatientPosition::InLift);
      for (auto other = waits + 1; other != inLine.end(); ++other) {
        EXPECT_GT(Distance(play.PlaceOf(*waits), play.PlaceOf(*other)), 0.7f);
      }
    }
    play.WaitUntilGone("ResultPanel");
    play.Wait(4);
    ASSERT_EQ(play.Has("PillMedicine"), *next != std::string("Frog"));
    if (play.Has("PillMedicine")) {
      EXPECT_TRUE(play.WaitForHintAt("PillMedicine", 4)) << "for " << *next;
      play.Tap("PillMedicine");
    }
    if (*next != std::string("Koala")) {
      play.WaitUntilGone(*next);
      continue;
    }
    play.Tap("SecondFloorButton");  // a ride in the middle takes nobody's turn
    play.WaitForScene(kSecondFloor);
    play.Wait(1);
    EXPECT_EQ(play.WhereIs("Koala"), PatientPosition::OnBottomPanel);
    play.Tap("ZeroFloorButton");
    play.WaitForScene(kGroundFloor);
  }
  EXPECT_EQ(Bank::GetCoins(), 4 * Coins::kForACure);
  play.Wait(8);
  EXPECT_TRUE(WhoIsAt(play, "AtTheDesk")) << "who has come in from the street";
}

TEST(Discharge, IsSeenByAChildThatLooksAtTheOtherEndOfTheFloor) {
  HallPlay play(Cured(Character::Ronna, {}, Recipe::Pill));
  play.LookAt("PlayroomDoor");
  play.WaitFor("PillMedicine");
  play.WaitForHintAt("PillMedicine");
  play.Tap("PillMedicine");
  play.WaitUntilGone("Ronna");
}

TEST(Discharge, IsShownAgainToAChildThatHasScrolledAwayFromTheMedicineAndDoesNothing) {
  HallPlay play(Cured(Character::Ronna, {}, Recipe::Pill));
  play.WaitForHintAt("PillMedicine");
  play.LookAt("Cooler");
  play.Tap(Vec2(play.CameraX(), 4.9f));
  play.Wait(15);
  EXPECT_GT(play.CameraX(), 10);
  play.Wait(12);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("PillMedicine").x, 0.1f);
}

TEST(Discharge, IsShownOnlyWhenTheChildHasLetGoOfWhomItCarries) {
  HallPlay play(Cured(Character::Ronna, {}, Recipe::Pill));
  play.WaitFor("ResultPanel");
  play.WaitUntilGone("ResultPanel");
  play.LookAt("Cooler");
  play.BringIntoView("Quillo");
  play.Press("Quillo");
  play.MoveTo(Vec2(play.CameraX(), -2));
  const float x = play.CameraX();
  play.WaitFor("PillMedicine");
  play.Wait(3);
  EXPECT_EQ(play.CameraX(), x);
  play.Lift();
  play.Wait(4);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("DeskTop").x, 0.1f);
}

TEST(Discharge, IsShownAtOnceToWhoHasTappedTheTick) {
  HallPlay play(Cured(Character::Frog, {}));
  play.WaitFor("ResultPanel");
  play.LookAt("PlayroomDoor");
  play.Wait(0.7f);
  play.Tap("Ok");
  play.Wait(0.6f);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("DeskTop").x, 0.1f);
  play.Wait(0.35f);
  EXPECT_LT(Distance(play.PlaceOf("Pile"), play.PlaceOf("CoinCounter")), 0.2f);
}

TEST(Discharge, IsNotShownWhileAPatientIsInADoorway) {
  HallPlay play(Cured(Character::Frog, {}));
  play.LookAt("PlayroomDoor");
  play.BringIntoView("Quillo");
  play.Put("Quillo", "PlayroomDoor/DropArea");
  const float x = play.CameraX();
  play.WaitFor("ResultPanel");
  play.Wait(0.2f);
  play.Tap("Ok");
  play.Wait(0.6f);
  EXPECT_EQ(play.CameraX(), x);
  play.WaitForScene("PlayroomGeneral");
}

TEST(Discharge, IsNotShownOnceThePatientHasGone) {
  HallPlay play(Cured(Character::Frog, {}));
  play.WaitFor("ResultPanel");
  play.LookAt("Cooler");
  const float x = play.CameraX();
  play.Press(Vec2(x, -4));
  const auto hasGone = [] { return NeedController::lastTreatCharacter() == Character::None; };
  for (int stroke = 0; stroke < 60 && !hasGone(); ++stroke) {
    play.MoveTo(Vec2(x, stroke % 2 == 0 ? -2.5f : -4), 0.5f);
  }
  EXPECT_TRUE(hasGone());
  play.Lift();
  play.Wait(3.5f);  // the next one comes in later
  EXPECT_EQ(play.CameraX(), x);
}

TEST(Discharge, AMedicinePulsesAboutItsOwnScaleOrTheOneThatItIsGiven) {
  Play play("HallProps");
  for (const auto& [name, rest] : {std::pair("Medicine", 1.25f), {"LargeMedicine", 2.0f}}) {
    Pill& pill = play.The<Pill>(name);
    pill.StartPulsing();
    play.Wait(1.3f);
    EXPECT_NEAR(pill.transform().localScale().x, rest + 0.1f, 0.02f);
    play.Tap(name);
    EXPECT_EQ(pill.transform().localScale().x, rest);
  }
}

// Seconds after the floor has begun: in the lift, on the way, with its medicine on the desk.
class LeftDuringADischarge : public testing::TestWithParam<float> {};
INSTANTIATE_TEST_SUITE_P(Hall, LeftDuringADischarge, testing::Values(0.0f, 1.1f, 16.0f));

TEST_P(LeftDuringADischarge, PaysOnceAndTheRoomGetsTheOtherPatient) {
  HallPlay play(Cured(Character::Ronna, {Need::PharmacyDrops}, Recipe::Drops));
  const std::string other = WhoIsAt(play, "ByTheDoor")->name();
  play.MakeIll(other, Need::GeneralExamination);
  play.Wait(GetParam());
  play.Tap(other + "/Thought/Cloud/Bubble/PlayButton");
  play.WaitForScene("HeightWeightMeasurement");
  EXPECT_EQ(EnumName(CharacterSelector::GetCharacterStatic()), other);
  EXPECT_EQ(EnumName(HospitalHallLoader::GetLastCharacter()), other);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForACure);
  EXPECT_EQ(NeedController::lastTreatCharacter(), Character::None);
  EXPECT_EQ(NeedController::recipe, Recipe::None);
  EXPECT_EQ(HospitalHallLoader::PlaceOf(Character::Ronna),
            HospitalHallLoader::HospitalPlace::Panel);
}

TEST(Discharge, ThreePatientsInARowGoFromTheDeskThroughARoomAndHome) {
  Store::SetInt("FirstTimeInHall", 1);
  Examination play(kGroundFloor, Character::Cat, Need::None);
  play.Wait(1);
  int coins = 0;
  for (int patients = 0; patients < 3; ++patients) {
    const std::string name = WhoIsAt(play, "AtTheDesk")->name();
    const Character who = play.The<Patient>(name).character();
    NeedSaver::CleanTreatmentData(who);
    NeedController::SetNeed(who, NeedController::GetNeed(who), Need::GeneralExamination);

    play.Drag(name, "Cabin");
    play.Wait(1);
    play.Tap("FirstFloorButton");
    play.WaitForScene(kFirstFloor);
    for (const auto& walker : play.All("Walker")) walker->SetActive(false);
    play.Wait(2);
    play.Press(name);
    play.MoveTo(Vec2(7.5f, -4));
    play.WaitFor("its door", [] { return HallPlay::CameraX() > 8; });
    play.MoveTo("ExaminationDoor/DropArea", 0.02f);
    play.Wait(0.1f);
    play.Lift();

    play.WaitForScene("HeightWeightMeasurement");
    play.Wait(1);
    PlayThroughExamination(play, name);
    play.LeaveByFinalPanel(kGroundFloor);

    play.WaitFor("ResultPanel");
    play.Wait(2);
    EXPECT_EQ(Lines(), 1u);
    play.WaitUntilGone(name);
    play.Wait(7);
    EXPECT_EQ(Bank::GetCoins(), coins += Coins::kForACure);
  }
}

TEST(Result, ListsNoRoomOfAnEarlierIllnessThatWasNeverTreated) {
  HallPlay play(kGroundFloor);
  for (int visit = 0; visit < 5; ++visit) {
    World::Get().OpenScene(kGroundFloor);
    play.Wait(0.1f);
  }
  const Character who = WhoIsAt(play, "AtTheDesk")->character();
  NeedController::CureAPatient(who, NeedController::GetNeed(who));
  World::Get().OpenScene(kGroundFloor);
  play.WaitFor("ResultPanel");
  play.Wait(3);
  EXPECT_EQ(Lines(), 1u);
}

// On a screen of this width and 576 high.
struct Sheet : testing::TestWithParam<int> {
  Sheet() { Screen::SetSize(GetParam(), 576); }
};
INSTANTIATE_TEST_SUITE_P(Hall, Sheet, testing::Values(1024, 768));

TEST_P(Sheet, HasItsPatientLaughingLargeBesideTheTicks) {
  HallPlay play(Cured(Character::Koala, {Need::XRay, Need::Injection, Need::PharmacyPills}));
  play.WaitFor("ResultPanel");
  play.Wait(2);
  EXPECT_EQ(play.PictureOf("Portrait"), "Patients/Koala/Joy");
  const Box large = play.ScreenArea("Portrait");
  const Box small = play.ScreenArea("Koala/Figure");
  EXPECT_GT(large.size().y, 1.8f * small.size().y);
  EXPECT_NEAR(large.center().x, small.center().x, 20) << "it stands before it";
  EXPECT_GT(large.min.x, 0);
  for (const auto& line : FindAllInScenes<TreatmentImage>()) {
    const std::string name = line->object().name();
    EXPECT_GT(play.ScreenArea(name + "/Writing").min.x, large.max.x) << name;
  }
}

TEST(Result, ListsTheRoomOfAPatientThatWaitedUpstairs) {
  HallPlay play(kFirstFloor);
  play.Drag("Cat", "InfectionDoor/DropArea");
  play.WaitForScene("Infection");
  NeedController::CureAPatient(Character::Cat, Need::Injection);
  play.Return(kGroundFloor);
  play.WaitFor("InjectionLine", 4);
}

TEST(GiftBox, OpensAndPaysByHandOrByItselfOneGiftAfterAnother) {
  Play play("Empty");
  SceneObject& panel = Copy(*Template("UI/GiftBox"));
  CoinGift::MakeGift(50);
  CoinGift::MakeGift(20);
  CoinGift::MakeGift(7);
  play.Wait(1);
  play.Tap("Box");
  play.Wait(5);
  EXPECT_EQ(play.TextOf("Amount"), "+50");
  EXPECT_EQ(Bank::GetCoins(), 0);
  play.Tap("Box");
  play.Wait(1);
  EXPECT_EQ(Bank::GetCoins(), 50);
  play.Wait(9);
  EXPECT_EQ(Bank::GetCoins(), 70);
  panel.SetActive(false);
  EXPECT_EQ(Bank::GetCoins(), 77);
}

TEST(GiftBox, DoesNotLockTheHallForEverWhenItWasTouchedOnlyOnce) {
  RoomPlay play(kGroundFloor);  // on the first visit
  play.Wait(1);
  play.Tap("Box");
  play.Wait(5.5f);
  EXPECT_EQ(Bank::GetCoins(), 0);
  play.WaitFor(
      "the hall", [] { return !GlobalSceneInteractionController::isGlobalLockInteractive(); }, 6);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit);
}

}  // namespace
}  // namespace Tavimor::HospitalHall
