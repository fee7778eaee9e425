#include <gmock/gmock.h>

#include "Game/Scripts/CutScene/Chain.h"
#include "Game/Scripts/CutScene/GroundFloor.h"
#include "Game/Scripts/CutScene/Walkers.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/HospitalHall/Lift/Lift.h"
#include "Game/Scripts/HospitalHall/Panel/CharacterBottomPanel.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "audio/AudioController.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "engine/base/Trace.h"
#include "engine/device/ScriptedClients.h"
#include "tests/Game/CutScene/TutorialPlay.h"
#include "tests/support/HandPlay.h"
#include "tests/support/OnAPhone.h"

namespace Tavimor::CutScene {
namespace {

using HospitalHall::CharacterBottomPanel;
using JXT::SceneLoaderBase;
using testing::ElementsAre;

constexpr const char* kHall = "HospitalHallCutScene";
constexpr const char* kUpstairs = "HospitalHallFirstFloorCutScene";
constexpr const char* kButton = "FirstFloorButton/Lamp";

void PressPlay(RoomPlay& play) {
  play.WaitForScene("MainMenu");
  play.Wait(1);
  play.Tap("Play");
}

void StartAnew(RoomPlay& play) {
  Store::Delete("CharacterName");  // no patient has been chosen yet
  PressPlay(play);
  play.WaitForScene("StreetCutScene");
}

const OnAPhone kSuites{"Tutorial"};  // else the analytics hear nothing

struct Tutorial : testing::Test {
  // What the analytics have heard of the child's moves.
  std::vector<std::string> Steps() const {
    std::vector<std::string> steps;
    for (const auto& [name, fields] : analytics.events) {
      const std::string step = name == "ScreenView" ? fields.value("ScreenName", "") : "";
      if (step.starts_with("Move") || step.starts_with("Put")) steps.push_back(step);
    }
    return steps;
  }

  ScriptedAnalytics& analytics = Clients::Use<Analytics, ScriptedAnalytics>();
};

TEST_F(Tutorial, LeadsFromTheFirstStartToTheHallAndOnlyOnce) {
  RoomPlay play("InitScene");
  StartAnew(play);
  PlayThroughTutorial(play);
  play.Wait(10);

  EXPECT_EQ(Store::GetText("CharacterName"), "Mirtel");
  EXPECT_EQ(Store::GetInt("FinishedTutorial"), 1);
  EXPECT_EQ(play.TextOf("Balance"), "50");
  EXPECT_EQ(NeedController::GetNeed(Character::Mirtel), Need::None);  // it has just been cured
  EXPECT_THAT(Steps(),
              ElementsAre("MoveCharacterOnFloor", "MoveCharacterToLift", "PutButtonToNextCutScene",
                          "MoveCharacterToTraumatologDoor", "PutItem_1", "PutItem_2", "PutItem_3",
                          "PutAntiseptic", "PutSplinter", "PutPatch"));

  SceneLoaderBase::SwitchToScene("MainMenu");
  PressPlay(play);
  play.WaitForScene("HospitalHallZeroFloor", 3);
}

TEST_F(Tutorial, AChildWhoCopiesTheHandGetsThrough) {
  HandPlay play(kHall);
  play.DoAsTheHandDoes();
  play.Wait(4);
  play.Press("Mirtel");  // and sets it down on the other side of the lift
  for (const Vec2 point : {Vec2(0.4f, 4.5f), Vec2(-9, 4.5f), Vec2(-9, -3)}) play.MoveTo(point);
  play.Lift();
  play.Wait(1);
  ASSERT_LT(play.PlaceOf("Mirtel").x, -8);

  const std::pair<int, const char*> movesUntil[] = {{2, kUpstairs},
                                                    {1, "TraumatologCutScene"},
                                                    {1, "CutSceneEmergencyRoomSplinter"},
                                                    {7, "HospitalHallZeroFloor"}};
  for (const auto& [moves, scene] : movesUntil) {
    for (int i = 0; i < moves; ++i) play.DoAsTheHandDoes();
    ASSERT_TRUE(play.WaitForScene(scene, 6));
  }
}

TEST_F(Tutorial, TheCatGoesInBeforeTheDoorClosesAndTheStreetIsLeft) {
  RoomPlay play("StreetCutScene");
  play.WaitFor("the greeting", [] { return AudioController::IsSoundPlaying("qm_hosp-1"); });
  play.WaitFor("its steps", [] { return AudioController::IsSoundPlaying("Steps"); });
  const float open = play.Thing("LeafLeft").transform().localScale().x;
  play.Wait(2.4f);
  EXPECT_EQ(play.PlaceOf("Guide"), play.PlaceOf("Inside"));
  EXPECT_FLOAT_EQ(play.Thing("Guide").transform().localScale().x, 0.15f);
  EXPECT_EQ(play.The<SortingGroup>("Guide").order(), 1);
  EXPECT_GT(play.Thing("LeafLeft").transform().localScale().x, open);
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::None);
  play.Wait(0.2f);
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::HospitalHallCutScene);
}

TEST_F(Tutorial, TheCatComesAndPraisesTheFirstCure) {
  RoomPlay play("CutSceneEmergencyRoomSplinter");
  play.Wait(1);
  PlayThroughSplinter(play);
  play.WaitFor("the thanks", [] { return AudioController::IsSoundPlaying("qm_hosp-120"); });
  EXPECT_EQ(play.PlaceOf("Guide"), play.PlaceOf("BesideTheGlass"));
  play.Wait(2.2f);
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-121"));
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::None);
  play.Wait(0.2f);
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::HospitalHallZeroFloor);
}

TEST_F(Tutorial, TheCatSaysItsLinesInOrderAndIsNotCutShort) {
  RoomPlay play(kHall);
  const auto speaks = [](const char* line) { return AudioController::IsSoundPlaying(line); };
  play.WaitFor("the reception", [&] { return speaks("qm_hosp-110"); });
  EXPECT_TRUE(speaks("Steps"));
  play.WaitFor("the request", [&] { return speaks("qm_hosp-112"); });
  EXPECT_FALSE(speaks("qm_hosp-110"));
  EXPECT_FALSE(speaks("Steps"));
  play.WaitFor("what to do", [&] { return speaks("kitten-carry"); });
  EXPECT_FALSE(speaks("qm_hosp-112"));
  play.Wait(5);
  TakeOutOfTheRow(play);
  play.WaitFor("the way to the lift", [&] { return speaks("qm_hosp-2"); }, 0.5f);
}

TEST_F(Tutorial, AKittenThatIsCaughtAsItFallsIsCarriedOn) {
  RoomPlay play(kHall);
  TakeOutOfTheRow(play);
  play.Press("Mirtel");
  play.Wait(1);
  play.MoveTo("Lift/Cabin");
  play.Lift();
  play.Wait(1);
  EXPECT_THAT(Steps(), ElementsAre("MoveCharacterOnFloor", "MoveCharacterToLift"));
}

TEST_F(Tutorial, ChildWhoOnlyTapsTheKittenIsNotToldAllTheTime) {
  RoomPlay play(kHall);
  std::vector<std::string> lines;
  ListenToTrace([&](const std::string& kind, const std::string& what) {
    if (kind == "VOICE") lines.push_back(what);
  });
  const auto tapAfter = [&](const char* line) {
    play.Hear(line);
    for (int i = 0; i < 60; ++i) {
      play.Tap("Mirtel");
      play.Wait(2);
    }
  };
  tapAfter("kitten-carry");
  TakeOutOfTheRow(play);
  tapAfter("qm_hosp-2");
  ListenToTrace(nullptr);
  const std::string row = "kitten-carry", floor = "qm_hosp-2", how = "how-carry";
  EXPECT_THAT(lines, testing::ElementsAre("qm_hosp-110", "qm_hosp-112", row, row, how, row, floor,
                                          floor, how, floor));
}

TEST_F(Tutorial, TheQuickestChildKeepsTheHandOnTheButton) {
  RoomPlay play(kHall);
  play.WaitFor("the row", [] { return CharacterBottomPanel::isShow(); });
  play.Wait(0.5f);
  play.Drag("Mirtel", Vec2(-3, -2), 0.1f);
  play.Wait(0.55f);
  play.Press("Mirtel");
  play.MoveTo("Lift/Cabin", 0.1f);
  EXPECT_EQ(play.PictureOf(kButton), "HospitalHall/Lift/ButtonDim");
  play.Wait(0.5f);
  EXPECT_EQ(play.PictureOf(kButton), "HospitalHall/Lift/ButtonLit");
  play.MoveTo(Vec2(2, 2));
  play.Lift();

  play.Wait(3);  // the cat has ended its line
  EXPECT_EQ(play.PlaceOf("Mirtel"), Vec2(play.PlaceOf("Lift").x, -1));
  PressTheLiftButton(play);
  play.Tap(kButton);
  play.WaitForScene(kUpstairs, 2);
  EXPECT_EQ(std::ranges::count(Steps(), "PutButtonToNextCutScene"), 1);
}

TEST_F(Tutorial, TheLiftGoesByItselfAfterSevenSeconds) {
  RoomPlay play(kHall, Character::Frog, Need::XRay);
  TakeOutOfTheRow(play);
  EXPECT_EQ(NeedController::GetNeed(Character::Frog), Need::None);
  EXPECT_TRUE(play.The<SpriteRenderer>("Way").enabled());
  PutIntoTheLift(play);
  EXPECT_FALSE(play.The<SpriteRenderer>("Way").enabled()) << "it is there";
  play.Wait(6.4f);
  EXPECT_TRUE(HospitalHall::LiftDoor::GetLiftState());
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::None);
  play.Wait(0.8f);
  EXPECT_FALSE(HospitalHall::LiftDoor::GetLiftState());
  play.WaitForScene(kUpstairs, 2);
  EXPECT_THAT(Steps(), ElementsAre("MoveCharacterOnFloor", "MoveCharacterToLift"));
}

TEST_F(Tutorial, WrongTouchesInTheHallChangeNothing) {
  RoomPlay play(kHall);
  for (int i = 0; i < 10; ++i) {
    play.Tap(play.MiddleOf("RowButton"));
    EXPECT_FALSE(CharacterBottomPanel::isShow());
  }
  play.WaitForHintAt("Mirtel");
  play.Tap(play.MiddleOf("RowButton"));
  play.Drag("Frog", Vec2(0.4f, -2.6f));
  play.Wait(1);
  play.Drag("Panda", Vec2(-3.1f, -1));
  play.Wait(1);
  EXPECT_TRUE(Steps().empty());
  for (const char* other : {"Frog", "Panda"}) {
    EXPECT_EQ(play.PlaceOf(other).y, play.PlaceOf("Mirtel").y) << other << " is back in the row";
  }

  TakeOutOfTheRow(play);
  play.Press("Panda");  // before the row has gone
  play.MoveTo(Vec2(0, -3));
  play.Wait(2);
  play.MoveTo("Lift/Cabin");
  play.Lift();
  play.Tap(play.MiddleOf(kButton));
  play.Drag(Vec2(3, 3), Vec2(-8, 3));
  play.Wait(9);
  PutIntoTheLift(play);
  PressTheLiftButton(play);
  play.WaitForScene(kUpstairs, 2);
}

TEST_F(Tutorial, UpstairsOnlyTheTraumatologistsDoorLeadsOn) {
  HandOver(Character::Frog);
  RoomPlay play(kUpstairs);
  play.Wait(1);
  play.Drag(play.PlaceOf("Frog"), Vec2(-7, -3));  // too early: the lift is shut
  play.WaitForHintAt("Frog");
  EXPECT_EQ(play.PlaceOf("Frog").x, play.PlaceOf("Lift").x);
  EXPECT_FALSE(play.Has("Mirtel"));
  play.Drag("Frog", play.PlaceOf("InfectionDoor/DropArea"));
  play.Wait(6);
  EXPECT_FALSE(play.HintShown());

  play.Press("Frog");
  play.MoveTo("TraumatologistDoor/DropArea");
  Time::SetScale(30);  // as on a device that stalls: the hall's door would be first
  play.Lift();
  play.WaitForScene("TraumatologCutScene", 3);
  using Loader = HospitalHall::HospitalHallLoader;
  EXPECT_EQ(Loader::PlaceOf(Character::Frog), Loader::HospitalPlace::Panel);
  EXPECT_TRUE(play.Has("Frog/SplinterInjury"));
  EXPECT_FALSE(play.Has("Mirtel"));
}

TEST_F(Tutorial, UpstairsAndAtTheTraumatologistsTheChildSeesWhatItHasDone) {
  const auto secondsUntilTheEnd = [](RoomPlay& play) {
    const auto ended = std::make_shared<bool>(false);
    SceneSwitcher::FinishScene += {&play.The<Camera>("Main Camera"), [ended] { *ended = true; }};
    const float start = Time::Now();
    play.WaitFor("the end", [&] { return *ended; });
    return Time::Now() - start;
  };
  RoomPlay play(kUpstairs);
  const float shut = play.Thing("Lift/LeafLeft").transform().localScale().x;
  play.WaitForHintAt("Mirtel");
  EXPECT_LT(play.Thing("Lift/LeafLeft").transform().localScale().x, shut);
  play.Drag("Mirtel", "TraumatologistDoor/DropArea");
  EXPECT_NEAR(secondsUntilTheEnd(play), 0.5f, 0.1f);

  play.WaitForScene("TraumatologCutScene");
  play.WaitForHintAt("Lens");
  play.Press("Magnifier");
  play.MoveTo("Mirtel/SplinterInjury", 0.05f);
  EXPECT_NEAR(secondsUntilTheEnd(play), 0.8f, 0.1f);
  play.Wait(0.1f);
  EXPECT_EQ(Camera::Main()->size(), 5);
  EXPECT_EQ(play.PlaceOf("Main Camera"), Vec2(0));
}

TEST_F(Tutorial, MirtelStepsInForAPatientWhoIsNotThere) {
  HandOver(Character::Pimsy);
  RoomPlay play(kUpstairs);
  PlayThroughTutorialFirstFloor(play);
  play.WaitForScene("TraumatologCutScene", 3);
  EXPECT_TRUE(play.Has("Mirtel/SplinterInjury"));
}

TEST(Doctor, TellsOfItsArrivalForOneFrame) {
  Play play("Doctor");
  auto& doctor = play.The<Doctor>("Doctor");
  bool told = false;
  doctor.Move({2, 1}, 1);
  doctor.StartRoutine([](Doctor& doctor, bool& told) -> Routine {
    while (!doctor.currentStateEnded()) co_yield EndOfFrame();
    told = true;
  }(doctor, told));
  play.Wait(1.1f);
  EXPECT_EQ(play.PlaceOf("Doctor"), Vec2(2, 1));
  EXPECT_TRUE(told);
  EXPECT_FALSE(doctor.currentStateEnded());
}

TEST(BlinkingHint, FreesItsButtonAfterASecond) {
  Play play("Doctor");
  const auto& button = play.The<HospitalHall::InteractiveObject>("Button");
  play.The<PromptClickButtonSelectCharacter>("Button").Show();
  play.Wait(0.9f);
  EXPECT_TRUE(play.The<SpriteRenderer>("Glow").enabled());
  EXPECT_FALSE(button.isInteractive);
  play.Wait(0.2f);
  EXPECT_FALSE(play.The<SpriteRenderer>("Glow").enabled());
  EXPECT_TRUE(button.isInteractive);
}

struct Route {
  bool newTutorial, newFirstTreatment;
  std::vector<std::string> afterTheStreet;
};
void PrintTo(const Route& route, std::ostream* out) {
  *out << route.newTutorial << route.newFirstTreatment;
}

struct TutorialRoute : testing::TestWithParam<Route> {};

TEST_P(TutorialRoute, FollowsTheRemoteSettings) {
  const Route& route = GetParam();
  Store::SetText("NewTutorialSetting", Json{{"isNewTutorialSetting", route.newTutorial}}.dump());
  Store::SetText("NewFirstTreatmentSetting",
                 Json{{"isNewFirstTreatmentSetting", route.newFirstTreatment}}.dump());
  RoomPlay play("InitScene");
  StartAnew(play);
  for (const std::string& scene : route.afterTheStreet) {
    ASSERT_TRUE(play.WaitForScene(scene, 12));
    if (scene == kHall) PlayThroughTutorialHall(play);
    if (scene == kUpstairs) PlayThroughTutorialFirstFloor(play);
    if (scene == "TraumatologCutScene") PlayThroughTutorialTraumatologist(play);
    if (scene == "CutSceneEmergencyRoomSplinter") {
      play.Wait(1);
      PlayThroughSplinter(play);
    }
  }
}

INSTANTIATE_TEST_SUITE_P(
    All, TutorialRoute,
    testing::Values(
        Route{false, false, {kHall, kUpstairs, "TraumatologCutScene"}},
        Route{false, true, {kHall, kUpstairs, "Infection"}}, Route{true, true, {"Infection"}},
        Route{true,
              false,
              {"TraumatologCutScene", "CutSceneEmergencyRoomSplinter", "HospitalHallZeroFloor"}}));

}  // namespace
}  // namespace Tavimor::CutScene
