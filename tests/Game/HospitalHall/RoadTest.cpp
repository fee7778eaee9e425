#include "Game/Scripts/DB/LevelRecords.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HospitalHall/Discharge/UIResultTreatmentPunel.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Floor/Departure.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Lift/LiftButtons.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/HospitalHall/UI/CureLevelPanel.h"
#include "Game/Scripts/Scenes.h"
#include "core/Runtime/Services/BufferManager.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/Game/HospitalHall/HallPlay.h"

namespace Tavimor::HospitalHall {
namespace {

using Saved = HospitalHallLoader::HospitalPlace;

TEST(Hall, TheFirstVisitBringsCoinsAndThreeIllPatients) {
  RoomPlay play(kGroundFloor);
  play.Wait(6.3f);
  EXPECT_EQ(play.TextOf("Amount"), Join("+", Coins::kForTheFirstVisit));
  EXPECT_EQ(Bank::GetCoins(), 0);
  EXPECT_TRUE(GlobalSceneInteractionController::isGlobalLockInteractive());
  play.Wait(3);
  EXPECT_EQ(play.TextOf("Balance"), Join(Coins::kForTheFirstVisit));
  EXPECT_FALSE(GlobalSceneInteractionController::isGlobalLockInteractive());
  EXPECT_TRUE(LiftDoor::GetLiftState());
  EXPECT_EQ(play.TextOf("IllCount"), "3");
  EXPECT_TRUE(
      play.HintPointsAt(WhoIsAt(play, "ByTheDoor")->name() + "/Thought/Cloud/Bubble/PlayButton"));
  EXPECT_EQ(Store::GetInt("FinishedTutorial"), 1);

  // However often it comes again: no gift, and the others' needs are all different and can be
  // begun.
  using enum Need;
  const std::array comesLater{None,         Playroom,        PharmacyDrops,    Traumatolog,
                              HeartProblem, PharmacyMixture, PharmacyOintment, PharmacyPills};
  for (int visit = 0; visit < 12; ++visit) {
    World::Get().OpenScene(kGroundFloor);
    play.Wait(0.1f);
    std::set<Need> needs{NeedController::GetNeed(WhoIsAt(play, "AtTheDesk")->character())};
    for (const char* spot : {"ByTheDoor", "ByThePlayroom"}) {
      const Need need = NeedController::GetNeed(WhoIsAt(play, spot)->character());
      EXPECT_TRUE(needs.insert(need).second);
      EXPECT_FALSE(std::ranges::count(comesLater, need)) << EnumName(need);
    }
  }
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit);
}

TEST(Hall, EveryPatientFallsIllSomeTimeAndWithEveryNeedOfTheFloorsDoors) {
  Play play("Empty");
  NeedController::CureAPatient(Character::Frog, Need::None);
  NeedController::ForgetCure();
  std::set<Character> ill;
  for (const auto& [floor, needs] : NeedController::floorNeedsContainers) {
    std::set<Need> seen;
    for (int visit = 0; visit < 40; ++visit) {
      World::Get().OpenScene(EnumName(floor));
      play.Wait(0.05f);
      for (const char* spot : {"FirstSpot", "SecondSpot"}) {
        const Character who = WhoIsAt(play, spot)->character();
        ill.insert(who);
        seen.insert(NeedController::GetNeed(who));
      }
    }
    EXPECT_EQ(seen, std::set<Need>(needs.begin(), needs.end())) << EnumName(floor);
  }
  EXPECT_EQ(ill.size(), HospitalHallLoader::characters.size() - 2);
  EXPECT_FALSE(ill.contains(Character::Frog));   // was cured last
  EXPECT_FALSE(ill.contains(Character::Suvik));  // the hand has still to take it from the row
}

TEST(Hall, EveryNeedHasOneDoorWithItsPictureOnTheFloorThatTheLiftShows) {
  HallPlay play(kGroundFloor);
  auto floors = NeedController::floorNeedsContainers;
  floors.push_back({Scenes::HospitalHallZeroFloor, {Need::Playroom}});
  std::set<Need> onTheResult;
  for (const auto& line :
       play.Thing("Result").GetAllInChildren<TreatmentImage>(Inactive::Include)) {
    onTheResult.insert(line->_needImage.begin(), line->_needImage.end());
  }
  std::map<Need, std::shared_ptr<Picture>> offers;
  for (const auto& [need, sprite] : play.The<CureLevelPanel>("Offer").needImages()) {
    offers[need] = sprite;
  }
  const auto shows = [](const SceneObject& thing, const std::shared_ptr<Picture>& picture) {
    return std::ranges::any_of(thing.GetAllInChildren<SpriteRenderer>(),
                               [&](auto& each) { return each->picture() == picture; });
  };
  for (const auto& [floor, needs] : floors) {
    World::Get().OpenScene(EnumName(floor));
    play.Wait(0.1f);
    const SceneObject& button = play.Thing(EnumName(floor).substr(12) + "Button");
    for (const Need need : needs) {
      SCOPED_TRACE(EnumName(need));
      Cloud& cloud = *play.Who("Suvik").cloud;
      cloud.Activate(need);
      EXPECT_EQ(cloud.need(), need);
      const Ref<Door> door = DoorsHospitalHallHolder::GetDoorOf(NeedsToScene::GetScene(need));
      ASSERT_TRUE(door);
      EXPECT_TRUE(shows(door->object(), cloud.picture()->picture()));
      EXPECT_TRUE(shows(button, cloud.picture()->picture()));
      EXPECT_TRUE(button.Get<LiftFloorButton>()->LeadsTo(NeedsToScene::GetScene(need)));
      EXPECT_TRUE(onTheResult.contains(need));
      if (offers.contains(need)) {
        EXPECT_EQ(offers[need], cloud.picture()->picture());
      }
      EXPECT_EQ(
          play.Thing("Suvik/Thought/Cloud/Bubble/Pictures").GetAllInChildren<CloudImage>().size(),
          1u);
    }
  }
}

// --- Ways to a room ---

TEST(Cloud, SendsItsPatientAndNoSecondOne) {
  HallPlay play(kGroundFloor);
  play.MakeIll("Mirtel", Need::GeneralExamination);
  play.Tap("Mirtel/Thought/Cloud/Bubble/PlayButton");
  play.Tap("Okrun/Thought/Cloud/Bubble/PlayButton");
  EXPECT_EQ(NeedController::GetCountOfIllPatients(), 1);
  play.WaitForScene("HeightWeightMeasurement");
  EXPECT_EQ(CharacterSelector::GetCharacterStatic(), Character::Mirtel);
  EXPECT_EQ(HospitalHallLoader::PlaceOf(Character::Mirtel), Saved::Door);
  EXPECT_EQ(Store::GetInt("FirstTimePlayCloudCharacter"), 1);
}

TEST(Cloud, OfAPatientThatOnlyPretendsLeadsToThatRoom) {
  HallPlay play(kGroundFloor);
  play.TakeFromRow();
  play.Put("Suvik", Vec2(2.5f, -2.6f));
  play.Wait(11);
  EXPECT_EQ(play.Who("Suvik").cloud->need(), Need::None);
  play.Wait(4);
  play.Tap("Suvik/Thought/Cloud/Bubble/PlayButton");
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::PlayroomGeneral);
  EXPECT_EQ(play.Chosen(), "Suvik");
  EXPECT_EQ(NeedController::GetNeed(Character::Suvik), Need::None);
}

TEST(Cloud, ShowsTheGeneralExaminationOnlyOnItsFloorAndGoesInTheLift) {
  HallPlay play(kGroundFloor);
  play.MakeIll("Mirtel", Need::GeneralExamination);
  EXPECT_EQ(play.Who("Mirtel").cloud->picture()->name(), "Traumatolog");
  play.Put("Mirtel", "Cabin");
  EXPECT_FALSE(play.Who("Mirtel").cloud->live());
}

TEST(DoorAndLift, TakeOnePatientAndNoTapThroughAnother) {
  HallPlay play(kFirstFloor);
  play.TakeFromRow();
  play.Put("Suvik", "Cabin");
  play.Put("Cat", "Cabin");
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);

  const Door& door = play.The<Door>("TraumatologistDoor");
  play.Put("Cat", Vec2(-0.5f, -2.6f));
  play.Drag("Suvik", "TraumatologistDoor/DropArea");
  play.Drag("Cat", "TraumatologistDoor/DropArea");
  play.Wait(0.6f);
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);
  play.Drag(play.PlaceOf("Suvik") + Vec2(0, 1.1f), Vec2(-1, -4));
  play.Wait(1);
  const bool open = door.isOpen();
  play.Tap(play.MiddleOf("Cat/Figure/EarLeft"));
  EXPECT_EQ(door.isOpen(), open);
}

TEST(Door, IsTappedOnceThoughANeighbouringFingerComesAlong) {
  HallPlay play(kFirstFloor);
  play.LookAt("TraumatologistDoor");
  const Door& door = play.The<Door>("TraumatologistDoor");
  const Vec2 place = play.PlaceOf("TraumatologistDoor/DropArea");
  const bool open = door.isOpen();
  Fingers::Press(1, play.ScreenPoint(place) + Vec2(20, 20));
  play.Wait(0.04f);
  play.Tap(place);
  EXPECT_NE(door.isOpen(), open);
}

TEST(Door, TakesAPatientFromTheRowAndLetsItOutAgainWithCoins) {
  HallPlay play(kFirstFloor);
  play.LookAt("ExaminationDoor");
  play.ShowRow();
  EXPECT_FLOAT_EQ(Camera::Main()->transform().position().y, -3.5f);
  play.WaitForHintAt("Suvik");
  play.Drag("Suvik", "ExaminationDoor/DropArea");
  play.Wait(2.1f);
  EXPECT_FALSE(CharacterBottomPanel::isShow());
  EXPECT_EQ(play.The<SpriteRenderer>("ExaminationDoor/Sign/Timer").hiddenTop(), 0);
  EXPECT_FALSE(GlobalSceneInteractionController::isGlobalLockInteractive());
  play.Wait(0.2f);
  EXPECT_TRUE(GlobalSceneInteractionController::isGlobalLockInteractive());
  play.WaitForScene("HeightWeightMeasurement");
  EXPECT_EQ(CharacterSelector::GetCharacterStatic(), Character::Suvik);

  NeedController::CureAPatient(Character::Suvik,
                               Need::GeneralExamination);  // which it never needed
  play.Return(kFirstFloor);
  play.Wait(0.5f);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::InDoor);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("ExaminationDoor").x, 0.01f);
  play.Wait(8);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAVisit);
  EXPECT_EQ(NeedController::lastTreatCharacterWithoutNeed(), Character::None);
  EXPECT_TRUE(play.Who("Suvik").patientInputManager().touchable());
}

TEST(Door, LetsAPatientGoOnTimeHoweverOftenItIsTapped) {
  HallPlay play(kFirstFloor);
  play.Drag("Cat", "TraumatologistDoor/DropArea");
  for (const double put = Time::Now(); Time::Now() < put + 2.1;) {
    EXPECT_FALSE(GlobalSceneInteractionController::isGlobalLockInteractive());
    play.Tap("Cat");
  }
  play.Wait(0.2f);
  EXPECT_TRUE(GlobalSceneInteractionController::isGlobalLockInteractive());
}

TEST(Door, APatientThatIsPulledOutStays) {
  HallPlay play(kFirstFloor);
  play.Put("Cat", "TraumatologistDoor/DropArea");
  play.Put("Cat", "Cabin");
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::InLift);
  EXPECT_EQ(play.The<SpriteRenderer>("TraumatologistDoor/Sign/Timer").hiddenTop(), 1);
  play.Wait(5);
  EXPECT_EQ(Scene::Active().name(), kFirstFloor);
}

TEST(Door, TakesAPatientThatIsLetGoOnItsSign) {
  HallPlay play(kFirstFloor);
  play.Drag("Cat", Target("TraumatologistDoor/Sign") + Vec2(0.6f, 0.8f));
  EXPECT_TRUE(play.The<Door>("TraumatologistDoor").isOpen());
  play.WaitForScene("Traumotologist", 4);
}

TEST(Door, OfThePharmacyLeadsToTheMedicineThatItsPatientNeeds) {
  HallPlay play(kSecondFloor);
  play.LookAt("PharmacyDoor");
  play.BringIntoView("Lumetta_2");
  for (const Need need : NeedController::pharmacyNeeds()) {
    play.MakeIll("Lumetta_2", need);
    play.Put("Lumetta_2", "PharmacyDoor/DropArea");
    EXPECT_EQ(SceneSwitcher::NextScene, NeedsToScene::GetScene(need));
  }
}

TEST(Door, HasASignInTheCornerThatShowsItAndSendsSomebodyStraightIn) {
  HallPlay play(kThirdFloor);
  play.Tap("DentistIcon");
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("DentistDoor").x, 0.1f);
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::NewDentistCabinet);
  const Character guest = HospitalHallLoader::GetLastCharacter();
  EXPECT_EQ(NeedController::GetNeed(guest), Need::Dentist);
  play.Wait(0.95f);
  EXPECT_EQ(play.PlaceOf(EnumName(guest)), play.PlaceOf("DentistDoor/Doorway"));
}

TEST(Door, IsOpenedByItsSignForWhoWaitsForIt) {
  HallPlay play(kThirdFloor);
  play.LookAt("Sofa");
  play.BringIntoView("Cat");
  play.Put("Cat", "Sofa");
  play.MakeIll("Cat", Need::Dentist);
  const Vec2 seat = play.PlaceOf("Cat");
  play.Tap("DentistIcon");
  EXPECT_EQ(HospitalHallLoader::GetLastCharacter(), Character::Cat);
  EXPECT_LT(Distance(play.PlaceOf("Cat"), seat), 1) << "it walks from there";
}

TEST(Door, IsOpenedByItsSignForWhoOnlyThinksOfItToo) {
  HallPlay play(kGroundFloor);
  play.BringIntoView("Cat");
  play.Wait(16);
  play.Tap("PlayroomIcon");
  EXPECT_EQ(play.Chosen(), "Cat");
}

TEST(Door, IsNotEnteredAgainByWhoIsPressedInItOnTheWayOut) {
  HallPlay play(kFirstFloor);
  play.TakeFromRow();
  play.Put("Suvik", "TraumatologistDoor/Doorway");
  play.WaitForScene("Traumotologist");
  play.Return(kFirstFloor);
  play.Wait(0.5f);
  play.Press("Suvik");
  play.MoveTo(play.PlaceOf("Suvik") + Vec2(0.2f, 0.2f));
  play.Wait(2);
  play.Lift();
  play.Wait(1);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor);
}

// The view moves meanwhile, so that the finger is elsewhere by then.
TEST(Patients, ThatArePressedWhileTheySettleStayThere) {
  for (const char* place : {"Cabin", "Sofa", "Table"}) {
    HallPlay play(kThirdFloor);
    play.LookAt(place);
    play.ShowRow();
    play.Drag("Suvik", place);
    play.Wait(0.05f);
    const PatientPosition there = play.WhereIs("Suvik");
    play.Press("Suvik");
    play.MoveTo(Vec2(Camera::Main()->ScreenToWorld(Fingers::Position())) + 0.25f, 0.1f);
    play.Wait(0.5f);
    play.Lift();
    play.Wait(0.5f);
    EXPECT_EQ(play.WhereIs("Suvik"), there) << place;
    EXPECT_NE(there, PatientPosition::OnFloor) << place;
  }
}

TEST(Lift, WhoNeedsNoOtherFloorComesOutAgain) {
  HallPlay play(kFirstFloor);
  play.Put("Cat", "Cabin");
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::InLift);
  play.WaitForHintAt("Cat/Thought/Cloud/Bubble/PlayButton");
}

TEST(Lift, WhoComesOutAgainStandsBesideWhoIsInFrontOfIt) {
  HallPlay play(kFirstFloor);
  play.Put("Cat", "Cabin");
  play.Who("Lumetta_1").PlaceAt(WithZ(Vec2(play.PlaceOf("Cabin").x, -2.6f)));
  play.Wait(25);
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);
  EXPECT_GT(std::abs(play.PlaceOf("Cat").x - play.PlaceOf("Lumetta_1").x), 1.9f);
}

TEST(Lift, IsShownAgainToAChildThatHasScrolledAwayFromWhoIsInItAndDoesNothing) {
  HallPlay play(kGroundFloor);
  play.MakeIll("Mirtel", Need::XRay);
  play.Put("Mirtel", "Cabin");
  play.LookAt("Cooler");
  play.Wait(24);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("ThirdFloorButton/Lamp").x, 0.1f);
}

TEST(Lift, TakesAPatientUpWithItsNeed) {
  HallPlay play(kGroundFloor);
  play.MakeIll("Mirtel", Need::XRay);
  play.Drag("Mirtel", "Cabin");
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-106"));
  play.Wait(1);
  EXPECT_EQ(play.CameraX(), play.PlaceOf("LiftView").x);
  play.Wait(4.2f);
  EXPECT_TRUE(play.HintPointsAt("ThirdFloorButton/Lamp"));
  play.Tap("ZeroFloorButton");
  EXPECT_TRUE(LiftDoor::GetLiftState());
  play.Tap("ThirdFloorButton");
  play.Tap("FirstFloorButton");
  EXPECT_FALSE(LiftDoor::GetLiftState());

  play.WaitForScene(kThirdFloor);
  play.Wait(0.8f);
  EXPECT_EQ(play.WhereIs("Mirtel"), PatientPosition::InLift);
  play.Wait(1.2f);
  EXPECT_EQ(NeedController::GetNeed(Character::Mirtel), Need::XRay);
  EXPECT_EQ(NeedController::GetNeed(Character::Okrun), Need::None);
  play.Put("Mirtel", play.PlaceOf("Cabin") + Vec2(2.3f, -2));
  play.Drag("Mirtel", "Cabin");
  play.Wait(6);
  EXPECT_FALSE(play.HintPointsAt("ThirdFloorButton/Lamp")) << "it is there already";
  play.Drag("Mirtel", "XRayDoor/DropArea");
  play.WaitForScene("XRayCabinet");
  EXPECT_EQ(play.Chosen(), "Mirtel");
}

TEST(Signs, LeadToThePatientAndToItsRoom) {
  HallPlay play(kFirstFloor);
  play.LookAt("LeftEnd");
  play.Tap("PatientCell");
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("Cat").x, 0.01f);
  play.Wait(0.5f);
  EXPECT_EQ(play.Thing("DoorCell").transform().localScale().x, 0);

  play.LookAt("LeftEnd");
  EXPECT_GT(play.PlaceOf("DoorCell").x, play.CameraX());
  play.Tap("DoorCell");
  play.WaitForScene("Infection");
  EXPECT_NE(play.Chosen(), "Cat");
  EXPECT_EQ(NeedController::GetNeed(CharacterSelector::GetCharacterStatic()), Need::Injection);
}

TEST(Offer, ComesOnlyAfterACloudWasUsed) {
  HallPlay play(kGroundFloor);
  play.Wait(12);
  EXPECT_GT(play.ScreenArea("Offer").min.y, Screen::Size().y);
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  World::Get().OpenScene(kGroundFloor);
  play.Wait(11.5f);
  play.ShowRow();
  EXPECT_FALSE(play.Has("OfferPlay"));
  play.ShowRow();
  play.Tap("OfferPlay");
  EXPECT_EQ(NeedController::GetCountOfIllPatients(), 1);
  EXPECT_EQ(SceneSwitcher::NextScene,
            NeedsToScene::GetScene(NeedController::GetNeed(play.Who(play.Chosen()).character())));
}

TEST(SmallGames, AreReachedByAThingOnEachFloor) {
  const struct {
    const char *floor, *thing, *game;
  } ways[] = {{kGroundFloor, "Television", "GeneralAmbulance"},
              {kGroundFloor, "Tyre", "InflateAmbulanceTires"},
              {kFirstFloor, "Microscope", "FightingInfection"},
              {kSecondFloor, "MedicineCupboard", "FillPharmacyShelves"},
              {kThirdFloor, "Lungs", "TreatingLungInfections"}};
  HallPlay play("Empty");
  for (const auto& [floor, thing, game] : ways) {
    play.Return(floor);
    play.Wait(0.6f);
    play.LookAt(thing);
    for (const float until : {2.9f, 3.0f}) {  // small children take their time
      play.Tap(play.MiddleOf(thing) + Vec2(0, 0.6f));
      EXPECT_TRUE(AudioController::IsSoundPlaying("yellow-button"));
      play.Wait(0.5f);
      play.Tap(play.MiddleOf(thing) + Vec2(0, 0.6f));  // and press everything twice
      EXPECT_FALSE(WayOut::underWay());
      play.Wait(until);
    }
    play.Tap(Join(thing, "/GameButton"));
    play.WaitForScene(game);
  }
  EXPECT_EQ(Store::GetInt("ClickTV"), 1);
}

TEST(SmallGames, OfTheDentistAreOneWayOutAmongTheOthers) {
  HallPlay play(kThirdFloor);
  play.Who("Mouse").PlaceAt({8.6f, -2.6f, 0});
  play.LookAt("DentistDoor");
  play.Tap("Mouse/Thought/Cloud/Bubble/PlayButton");
  play.Tap("SuitcaseToy");
  play.WaitForScene("NewDentistCabinet", 2);
  EXPECT_FALSE(
      JXT::BufferManager::GetVar<std::shared_ptr<DB::LevelObject>>(Constants::levelObjectKey));

  play.Return(kThirdFloor);
  play.Wait(2);
  play.LookAt("DentistDoor");
  play.Tap("SuitcaseToy");
  EXPECT_TRUE(Departure::underWay());
  play.WaitForScene("DentistSuitcase", 2);
}

TEST(Television, IsPointedAtAfterTheTyresUntilItIsTouched) {
  HallPlay play("InflateAmbulanceTires");
  play.Return(kGroundFloor);
  play.LookAt("Television");
  play.Wait(1);
  play.WaitForHintAt("Television");
  EXPECT_EQ(play.Hints().size(), 1);
  play.Tap(play.MiddleOf("Television") + Vec2(0, 0.6f));
  play.Wait(5);
  EXPECT_FALSE(play.HintPointsAt("Television"));
  EXPECT_TRUE(play.HintPointsAt("Okrun/Thought/Cloud/Bubble/PlayButton"));
}

TEST(Television, LeavesTheTelephoneItsTurnBesideItsHand) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play("InflateAmbulanceTires");
  play.Return(kGroundFloor);
  play.WaitFor("Waves", 60);
}

// --- Carrying and scrolling ---

TEST(NewWay, IsShownOnceAVisitAfterWhoWaitsAndMovesTheViewOnlyOfAChildThatDoesNothing) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  Store::SetInt("GeneralCoins", 140);  // enough for the television, but not for the playroom
  HallPlay play(kGroundFloor);
  const auto isShown = [&] { return play.HintPointsAt("Television"); };
  play.WaitFor("a hand", [&] { return play.HintShown(); });
  EXPECT_FALSE(isShown());
  play.WaitFor("the way", isShown);
  play.WaitFor("its end", [&] { return !isShown(); });
  for (int second = 0; second < 120; ++second) {
    play.Wait(1);
    EXPECT_FALSE(isShown()) << second;
  }

  play.Return(kGroundFloor);
  play.Wait(0.6f);
  play.LookAt("Aquarium");
  const float view = play.CameraX();
  for (int touch = 0; touch < 6; ++touch) {
    play.Tap(Vec2(view, 4.9f));
    play.Wait(9);
    EXPECT_EQ(play.CameraX(), view);
  }
  play.WaitFor("the way", isShown);
}

TEST(Invitation, LeavesWhoHasFoundTheButtonThreeTimesAlone) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(kFirstFloor);
  const auto asks = [] { return AudioController::IsSoundPlaying("hall-help"); };
  const auto isAskedAfter = [&] {
    const double opened = Time::Now();
    play.WaitFor("the question", asks);
    return Time::Now() - opened;
  };
  const auto findTheButton = [&] {
    play.Tap("Cat/Thought/Cloud/Bubble/PlayButton");
    play.WaitForScene("Infection");
    play.Return(kFirstFloor);
  };
  for (int time = 0; time < 3; ++time) {
    EXPECT_LT(isAskedAfter(), 10);
    findTheButton();
  }
  EXPECT_GT(isAskedAfter(), 18);  // the floor has been open for a while
  play.WaitFor("its end", [&] { return !asks(); });
  findTheButton();
  EXPECT_LT(isAskedAfter(), 10);
}

TEST(Invitation, LeavesWhoCarriesToTheDoorsAlone) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(kFirstFloor);
  const auto asks = [] { return AudioController::IsSoundPlaying("hall-help"); };
  for (int time = 0; time < 3; ++time) {
    play.WaitFor("the question", asks);
    play.WaitFor("its end", [&] { return !asks(); });
    play.Carry("Cat", "InfectionDoor");
    play.WaitForScene("Infection");
    play.Return(kFirstFloor);
  }
  for (int i = 0; i < 30; ++i, play.Wait(0.5f)) EXPECT_FALSE(asks());
}

TEST(Row, TakesBackOnlyThoseThatAreWell) {
  HallPlay play(kFirstFloor);
  play.TakeFromRow();
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor);
  play.ShowRow();
  play.Wait(1.5f);
  EXPECT_FALSE(play.HintPointsAt("Suvik"));  // only the first time
  play.Put("Suvik", Vec2(2, -7));
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnBottomPanel);
  EXPECT_NEAR(play.PlaceOf("Suvik").x, 2, 1.1f);

  // Its last one can be reached.
  for (int swipe = 0; swipe < 3; ++swipe) play.Drag(Vec2(6, -8.3f), Vec2(-6, -8.3f));
  EXPECT_NEAR(play.PlaceOf("Lumetta_7").x, 4, 2);

  play.Put("Cat", Vec2(2, -7));
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);
  EXPECT_NEAR(play.PlaceOf("Cat").y, play.PlaceOf("FloorLine").y, 0.01f);

  play.ShowRow();
  play.Tap(Vec2(-3, -4));
  EXPECT_FALSE(CharacterBottomPanel::isShow());
}

TEST(Row, StaysForATapOnWhoStandsAboveItAndLetsTheYellowButtonWork) {
  HallPlay play(kGroundFloor);
  play.ShowRow();
  play.Tap("Okrun");
  EXPECT_TRUE(CharacterBottomPanel::isShow());
  play.Press("Okrun/Thought/Cloud/Bubble/PlayButton");
  play.Wait(0.5f);
  play.Lift();
  EXPECT_EQ(play.Chosen(), "Okrun");
}

TEST(Row, LetsTheLiftsButtonsWorkForWhoIsInIt) {
  HallPlay play(kGroundFloor);
  play.Put("Mirtel", "Cabin");
  play.ShowRow();
  play.Hold("FirstFloorButton", 0.2f);
  play.WaitForScene(kFirstFloor, 3);
}

TEST(Row, GoesByTwoPressesThatLeadNowhere) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  for (const char* thing : {"FirstFloorButton", "LaserMicrobesToy",
                            "Lion/Thought/Cloud/Bubble/PlayButton", "OfferSign"}) {
    HallPlay play(kThirdFloor);
    play.WaitFor("OfferSign");
    play.Wait(1);
    play.LookAt(thing);
    const Vec2 finger = play.ScreenPoint(thing);  // it lies there again as soon as the row has gone
    play.ShowRow();
    for (int press = 0; press < 2; ++press) {
      play.Tap(Vec2(Camera::Main()->ScreenToWorld(finger)));
      play.Wait(0.5f);
    }
    EXPECT_FALSE(CharacterBottomPanel::isShow()) << thing;
    EXPECT_FALSE(WayOut::underWay()) << thing;
  }
}

TEST(PauseBox, GoesByTwoPressesThatLeadNowhere) {
  HallPlay play(kThirdFloor);
  play.Tap("PauseButton");
  for (int press = 0; press < 2; ++press) {
    play.Wait(0.5f);
    play.Tap(play.PlaceOf("FirstFloorButton"));
  }
  EXPECT_FALSE(JXT::PauseManager::IsPaused());
  EXPECT_FALSE(WayOut::underWay());
}

TEST(Row, KeepsWhoIsCarriedAlongItToTheEndOfTheFloor) {
  HallPlay play(kFirstFloor);
  play.LookAt("RightEnd");
  play.ShowRow();
  play.Put("Suvik", Vec2(23.8f, -7));
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnBottomPanel);
}

TEST(Row, TakesWhoIsSaidToBeOverItAsItIsLetGo) {
  HallPlay play(kFirstFloor);
  play.TakeFromRow();
  auto& suvik = play.The<PatientInputManager>("Suvik");
  suvik.OnEventPointerUp += {&suvik, [&] { suvik.SetIsOnCharacterHolder(true); }};
  play.Put("Suvik", Vec2(2, 0));
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnBottomPanel);
}

TEST(Scrolling, KeepsTheFloorUnderTheFinger) {
  HallPlay play(kFirstFloor);
  const Vec2 floor(play.CameraX() + 3, -4.6f), finger = play.ScreenPoint(floor + Vec2(-3, 0));
  play.Press(floor);
  play.MoveTo(floor + Vec2(-3, 0));
  EXPECT_LT(Distance(play.ScreenPoint(floor), finger), 10) << "the floor stays under the finger";
  play.Lift();
}

TEST(Scrolling, RunsOnAfterASwipeButNotOnceTheFingerHasRested) {
  HallPlay play(kFirstFloor);
  const auto runsOn = [&](float seconds, float rests) {
    const Vec2 from(play.CameraX() + 4, -4.6f);
    play.Press(from);
    play.MoveTo(from - Vec2(4, 0), seconds);
    play.Wait(rests);
    const float x = play.CameraX();
    play.Lift();
    play.Wait(0.2f);
    const float most = play.CameraX() - x;
    play.Wait(1);
    EXPECT_LE(play.CameraX() - x, 1.2f * most) << "slower and slower";
    return play.CameraX() - x;
  };
  EXPECT_NEAR(runsOn(0.2f, 0), 2, 0.7f);
  EXPECT_NEAR(runsOn(0.2f, 0.4f), 0, 0.05f);
  EXPECT_LT(runsOn(1.5f, 0), 0.5f);
}

TEST(Scrolling, BeginsAnywhereAndEndsWithTheFloor) {
  HallPlay play(kFirstFloor);
  const float start = play.CameraX();
  play.Drag(play.MiddleOf("SecondFloorButton"), Vec2(-4, 1));
  play.Wait(1.1f);
  EXPECT_LT(play.CameraX(), start - 2.9f);

  const Door& door = play.The<Door>("TraumatologistDoor");
  play.Drag(play.PlaceOf("TraumatologistDoor/DropArea"), Vec2(0, 0));
  play.Wait(1.1f);
  const bool open = door.isOpen();
  play.Tap(play.PlaceOf("TraumatologistDoor/DropArea") + Vec2(0.4f, 0));
  EXPECT_NE(door.isOpen(), open);

  // A patient at the edge takes the view along, and is dropped at the end.
  play.Press("Cat");
  play.MoveTo(Vec2(play.CameraX() + 8, -4));
  play.Wait(4);
  EXPECT_NEAR(Camera::Main()->view().max.x, 24, 1);
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::OnFloor);
  EXPECT_NEAR(play.PlaceOf("Cat").x, 21, 0.01f);
  play.Lift();
  play.Drag(Vec2(play.CameraX() + 2, -4.6f), Vec2(play.CameraX() - 6, -4.6f));
  play.Wait(1);
  EXPECT_NEAR(Camera::Main()->view().max.x, 24, 0.01f);
}

TEST(Scrolling, LeavesTheDoorUnderAPatientThatIsHeldOverIt) {
  HallPlay play(kFirstFloor);
  const Vec2 door = play.PlaceOf("HeartDoor/DropArea");
  const float half = Camera::Main()->view().size().x / 2;
  CameraContoller::s_instance->SetCameraPosition({door.x + half - 1, 0, 0});
  play.BringIntoView("Lumetta_1");
  play.Press("Lumetta_1");
  play.MoveTo(door, 1);
  play.Wait(2);
  play.Lift();
  EXPECT_TRUE(play.The<DoorInputManager>("HeartDoor/DropArea").isPatientInside());
}

TEST(Scrolling, GoesOnPastOtherDoorsToThatOfThePatientsRoom) {
  HallPlay play(kFirstFloor);
  play.LookAt("LeftEnd");
  play.BringIntoView("Cat");
  play.Press("Cat");
  play.MoveTo(Vec2(Camera::Main()->view().max.x - 1.2f, -1.5f), 0.7f);
  play.Wait(6);
  play.Lift();
  EXPECT_TRUE(play.The<DoorInputManager>("InfectionDoor/DropArea").isPatientInside());
}

TEST(Scrolling, WaitsForAWhileOverAnyDoorThatTakesWhoIsWell) {
  HallPlay play(kFirstFloor);
  play.LookAt("LeftEnd");
  play.TakeFromRow("Suvik");
  const float from = play.CameraX();
  play.Press("Suvik");
  play.MoveTo(Vec2(Camera::Main()->view().max.x - 1.2f, -1.5f), 0.7f);
  play.Wait(25);
  EXPECT_GT(play.CameraX() - from, 25);
}

TEST(Patient, FallsOutOfTheHandWhenAGiftLocksTheHall) {
  HallPlay play(kFirstFloor);
  play.Press("Cat");
  play.MoveTo(Vec2(4, 3));
  CoinGift::MakeGift(5);
  play.Wait(1);
  play.Lift();
  EXPECT_NEAR(play.PlaceOf("Cat").y, play.PlaceOf("FloorLine").y, 0.01f);
  play.Wait(6);
  play.Put("Cat", "Cabin");
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::InLift);

  // Also one from the row, which then goes as ever.
  play.ShowRow();
  play.Press("Suvik");
  play.MoveTo(Vec2(4, -3));
  CoinGift::MakeGift(5);
  play.Wait(1);
  play.Lift();
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor);
  play.Wait(6);
  EXPECT_FALSE(CharacterBottomPanel::isShow());
}

class WildFingers : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Hall, WildFingers,
                         testing::Values(kGroundFloor, kFirstFloor, kSecondFloor, kThirdFloor));

TEST_P(WildFingers, LeaveNobodyInTheAirOrOutOfReach) {
  HallPlay play(GetParam(), true);
  const auto anywhere = [] {
    return Vec2(Camera::Main()->ViewToWorld({Random::Value(), Random::Range(0.0f, 0.8f)}));
  };
  for (int round = 0; round < 6; ++round) {
    World::Get().OpenScene(GetParam());
    play.Wait(0.1f);
    const auto patients = CharacterHolder::s_instance->All<PatientInputManager>();
    for (int move = 0; move < 25 && !Departure::underWay(); ++move) {
      if (move % 6 == 0) play.Tap(play.MiddleOf("RowButton"));
      const Vec2 patient(patients[Random::Range(0, 16)]->transform().position());
      const Vec2 from = Camera::Main()->view().Contains(patient) ? patient : anywhere();
      play.Drag(from, move % 3 ? anywhere() : from, Random::Range(0.02f, 0.4f));
      play.Wait(Random::Range(0.0f, 0.5f));
    }
    if (!Departure::underWay()) play.Wait(0.9f);
    for (const auto& patient : patients) {
      if (Departure::underWay()) break;
      if (!patient || patient->isBusy) continue;
      SCOPED_TRACE(Join(patient->name(), " in round ", round));
      EXPECT_NE(patient->place(), PatientPosition::None);
      EXPECT_TRUE(patient->touchable() || patient->place() == PatientPosition::OnCouch);
      if (patient->place() == PatientPosition::OnFloor) {
        EXPECT_NEAR(patient->transform().position().y, play.PlaceOf("FloorLine").y, 0.01f);
      }
    }
    if (Departure::underWay())
      play.WaitFor("the next scene", [] { return !Departure::underWay(); });
    play.Wait(1);
  }
}

}  // namespace
}  // namespace Tavimor::HospitalHall
