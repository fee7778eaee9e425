#include "Game/Scripts/AmbulanceRoad/Run.h"
#include "Game/Scripts/Bank.h"
#include "audio/AudioController.h"
#include "engine/drawing/Camera.h"
#include "engine/scene/World.h"
#include "tests/support/Given.h"
#include "tests/support/RoomPlay.h"

namespace Game::AmbulanceRoad {
namespace {

using ObstaclesControl::AObstacle;

// An empty road, with the ambulance in its top lane.
struct Drive : Tavimor::RoomPlay {
  Drive() : RoomPlay("AmbulanceRoad") {
    Wait(0.5f);
    The<ObstaclesGenerator>("Things").StopGeneration();
  }

  // Puts a thing into a lane, and lets it come until it is so far ahead of the ambulance's middle.
  Ref<AObstacle> Meet(const std::string& thing, int lane = 0, float ahead = 0) {
    const Ref<AObstacle> placed =
        The<ObstaclesGenerator>("Things").Place(*Template("Road/" + thing)->Get<AObstacle>(), lane);
    WaitFor(thing,
            [&] { return !placed || placed->transform().position().x < PlaceOf("Car").x + ahead; });
    return placed;
  }
  float Health() const { return The<Slider>("Health").value(); }
  float Above(const char* lane) const { return PlaceOf("Car").y - PlaceOf(lane).y; }
  float Speed() {
    const float before = PlaceOf("Things").x;
    Wait(0.1f);
    return std::round((before - PlaceOf("Things").x) * 10);
  }
};

TEST(Road, ButtonsSwipesAndTapsEachMoveOneLane) {
  Drive play;
  const std::vector<std::pair<std::string, const char*>> steps{{"tap Up", "TopLane"},
                                                               {"tap Down", "MiddleLane"},
                                                               {"tap -3.3,-1.5", "MiddleLane"},
                                                               {"tap Down", "BottomLane"},
                                                               {"drag 2,1 1,3 0.1", "MiddleLane"},
                                                               {"drag 2,1 5,1 0.1", "MiddleLane"},
                                                               {"tap 2,-1.2", "TopLane"},
                                                               {"tap 2,-4", "MiddleLane"},
                                                               {"drag 2,3 2,1 0.1", "BottomLane"}};
  for (const auto& [step, lane] : steps) {
    play.Do(step);
    play.Wait(0.4f);
    EXPECT_NEAR(play.Above(lane), 0, 0.05f) << step;
  }
  play.Tap(Vec2(2, -1.2f));  // heard as the buttons are
  EXPECT_TRUE(AudioController::IsSoundPlaying("Button - Click"));
}

struct Meeting {
  std::string thing;
  float health;
  bool stays;
};
class OnTheRoad : public testing::TestWithParam<Meeting> {};
INSTANTIATE_TEST_SUITE_P(Things, OnTheRoad,
                         testing::Values(Meeting{"Barrel", 90, false}, Meeting{"Box", 90, false},
                                         Meeting{"Cone", 95, false},
                                         Meeting{"Partition", 90, false}, Meeting{"Bus", 85, false},
                                         Meeting{"Wall", 85, false}, Meeting{"Sofa", 90, true},
                                         Meeting{"Tire", 90, true}, Meeting{"Pit", 95, true},
                                         Meeting{"Policeman", 95, true},
                                         Meeting{"Puddle", 95, true}),
                         [](const auto& meeting) { return meeting.param.thing; });

TEST_P(OnTheRoad, HurtsInItsOwnLaneUnlessItIsJumpedOverOrTheShieldIsOn) {
  const auto& [thing, health, stays] = GetParam();
  Drive play;
  EXPECT_TRUE(play.Meet(thing, 1, -6));
  play.Press("Jump");
  play.Meet(thing, 0, 3);
  play.Lift();
  play.Wait(3);
  EXPECT_EQ(play.Health(), 100);
  EXPECT_NEAR(play.Above("TopLane"), 0, 0.05f);

  EXPECT_EQ(bool(play.Meet(thing)), stays);
  EXPECT_EQ(play.Health(), health);
  play.Meet("Shield");
  EXPECT_EQ(bool(play.Meet(thing)), stays);
  EXPECT_EQ(play.Health(), health);
}

TEST(Road, APowerLastsItsOwnTimeWhateverItReplaced) {
  Drive play;
  play.Meet("Shield");
  play.Wait(4.3f);
  EXPECT_TRUE(play.Has("Bubble"));
  play.WaitUntilGone("Bubble", 0.7f);
  play.Meet("Cone");
  EXPECT_EQ(play.Health(), 95);

  play.Meet("Shield");
  play.Meet("Magnet");
  EXPECT_FALSE(play.Has("Bubble"));
  play.Wait(9.5f);
  EXPECT_TRUE(play.Has("CarriedMagnet"));
  play.WaitUntilGone("CarriedMagnet", 1);
}

TEST(Road, SpeedsEndByTheirTimeOrByALanding) {
  Drive play;
  play.Meet("SpeedDown");
  EXPECT_EQ(play.Speed(), 4);
  play.Wait(5);
  EXPECT_EQ(play.Speed(), 5);
  play.Meet("Springboard", 0, -2);
  EXPECT_EQ(play.Speed(), 12);
  play.Meet("SpeedUp");
  play.Wait(2);
  EXPECT_EQ(play.Speed(), 14);

  play.Tap("Jump");
  play.Tap("Down");  // not in the air
  play.Wait(1.3f);
  EXPECT_EQ(play.Speed(), 5);
  EXPECT_NEAR(play.Above("TopLane"), 0, 0.05f);
}

TEST(Road, ABridgeCarriesCarAndShadowAndItsSideSendsTheCarBack) {
  Drive play;
  play.Meet("Bridge", 0, -5);
  EXPECT_NEAR(play.Above("TopLane"), 1, 0.1f);
  EXPECT_NEAR(play.PlaceOf("Shade").y, play.PlaceOf("Car").y, 0.1f);
  play.Tap("Down");
  play.Wait(2);
  EXPECT_NEAR(play.Above("TopLane"), 0, 0.05f);

  play.Meet("Bridge", 1, -3);
  play.Tap("Down");
  play.Wait(1);
  EXPECT_NEAR(play.Above("TopLane"), 0, 0.05f);
  play.Wait(1);
  play.Tap("Down");
  play.Wait(0.4f);
  EXPECT_NEAR(play.Above("MiddleLane"), 0, 0.05f);
}

TEST(Road, ATapOnASpringboardLeadsToIt) {
  Drive play;
  const auto board = play.Meet("Springboard", 1, 4);
  play.Tap(Vec2(board->transform().position()) + Vec2(1.5f, 0.3f));
  play.Wait(0.4f);
  EXPECT_NEAR(play.Above("MiddleLane"), 0, 0.05f);
}

TEST(Road, WhatComesInItsOwnLaneRefusesNoTap) {
  Drive play;
  const auto barrel = play.Meet("Barrel", 0, 4);
  play.Tap(Vec2(barrel->transform().position()) + Vec2(0, 0.3f));
  play.Wait(0.1f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
}

TEST(Road, WhoPullsAThingTowardsTheAmbulanceIsNotRefused) {
  Drive play;
  const auto magnet = play.Meet("Magnet", 1, 5);
  const Vec2 soon = Vec2(magnet->transform().position()) + Vec2(-1, 0.4f);
  play.Drag(soon, soon - Vec2(2, 0), 0.1f);
  play.Wait(0.06f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));

  play.Meet("Magnet");
  play.Wait(1);
  const Vec2 carried = play.PlaceOf("CarriedMagnet");
  play.Drag(carried, carried + Vec2(2, 0), 0.1f);
  play.Wait(0.06f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
}

TEST(Road, ItsShadowLiesOnTheRampBelowIt) {
  Drive play;
  for (const auto& [ramp, slope] : {std::pair("Bridge", 14.7f), {"Springboard", 14.9f}}) {
    play.Meet(ramp, 0, -1.2f);
    EXPECT_NEAR(play.Thing("Shade").transform().angles().z, slope, 0.5f) << ramp;
    play.Wait(4);
    EXPECT_NEAR(ShortestTurn(0, play.Thing("Shade").transform().angles().z), 0, 0.1f);
  }
}

TEST(Road, TheHandShowsTheButtonsOnlyToWhoHasNotSteered) {
  for (const auto& [step, comes] : {std::pair("tap -1,3", true),
                                    {"tap Up", false},
                                    {"drag 2,1 1,3 0.1", false},
                                    {"tap 2,-4", false}}) {
    Tavimor::RoomPlay play("AmbulanceRoad");
    play.Wait(1);
    play.Do(step);
    bool came = false;
    for (int i = 0; i < 25; ++i, play.Wait(0.5f)) came |= play.HintShown();
    EXPECT_EQ(came, comes) << step;
  }
}

TEST(Road, AJumpIsOneAndItsShadowStaysBelowAndShrinks) {
  Drive play;
  play.Tap("Jump");
  play.Wait(0.2f);
  play.Tap("Jump");
  EXPECT_NEAR(play.Above("TopLane"), 2.7f, 0.15f);
  EXPECT_NEAR(play.PlaceOf("Shade").y, play.PlaceOf("TopLane").y, 0.1f);
  EXPECT_NEAR(play.Thing("Shade").transform().localScale().x, 0.55f, 0.05f);
  play.Wait(0.7f);
  EXPECT_NEAR(play.Above("TopLane"), 0, 0.05f);
}

TEST(Road, AGroundCheckerLandsTheCarOnWhatItsRayMeets) {
  Drive play;
  auto& checker = Given<CarControl::CarGroundChecker>(
      play.Thing("Car"), {{"groundLayers", {"Line_0"}}, {"lengthGroundRay", 5}});
  const auto& car = play.The<CarControl::CarMovementController>("Car");
  play.Tap("Jump");
  play.Wait(0.3f);
  checker.StartChecking(true);
  play.Wait(0.2f);
  EXPECT_TRUE(car.InJump());
  play.Wait(0.2f);
  EXPECT_FALSE(car.InJump());
  EXPECT_GT(play.Above("TopLane"), 1);
}

TEST(Road, TheBackgroundNeverRunsOut) {
  Drive play;
  for (int second = 0; second < 12; ++second) {
    const float near = play.PlaceOf("Asphalt/Near").x, next = play.PlaceOf("Asphalt/Next").x;
    EXPECT_NEAR(std::abs(next - near), 25.95f, 0.06f);
    EXPECT_NEAR((near + next) / 2, 0, 13.2f);
    play.Wait(1);
    EXPECT_NE(play.PlaceOf("Asphalt/Near").x, near);
  }
}

TEST(Road, TheLastHitEndsTheRunOnce) {
  Drive play;
  int ends = 0;
  CarControl::CarController::destroyed += {&play.Thing("Run"), [&ends] { ++ends; }};
  auto& car = play.The<CarControl::CarController>("Car");
  car.DecreaseHealth(95);
  const Ref<AObstacle> passed = play.Meet("Bus", 2, 4);
  play.Meet("Wall", 0, 8);
  const Ref<AObstacle> bus = play.Meet("Bus", 1, 20);
  play.WaitUntilGone("Car", 3);
  car.DecreaseHealth(5);
  EXPECT_EQ(ends, 1);
  const Vec2 stop = bus->transform().position(), behind = passed->transform().position();
  const Vec2 place = play.PlaceOf("LeavingCar"), town = play.PlaceOf("Town/Near");
  play.WaitFor("WellDone/Prize/Next");
  EXPECT_EQ(play.PlaceOf("LeavingCar"), place);
  EXPECT_EQ(play.PlaceOf("Town/Near"), town) << "it stands beside the star, and so does the road";
  EXPECT_EQ(Vec2(bus->transform().position()), stop);  // else it would drive through it
  EXPECT_LT(passed->transform().position().x, behind.x);
  play.LeaveByFinalPanel("GeneralAmbulance");
}

TEST(Road, WhenTheTimeIsUpItStopsAtTheHospital) {
  for (const char* step : {"tap Jump", "tap Down"}) {
    Drive play;
    play.Do(step);
    play.Wait(0.1f);
    const Vec2 car = play.PlaceOf("Car");
    SceneTimer::levelFinished();
    EXPECT_EQ(play.PlaceOf("LeavingCar"), car) << step;
    play.WaitFor("WellDone/Prize/Next");
    EXPECT_NEAR(play.PlaceOf("LeavingCar").x, car.x, 0.05f) << step;
    EXPECT_NEAR(play.PlaceOf("LeavingCar").y, play.PlaceOf("TopLane").y, 0.05f) << step;
    const Vec2 house = play.PlaceOf("Hospital"), town = play.PlaceOf("Town/Near");
    EXPECT_NEAR(house.x, car.x + 2, 1) << "its door is beside the ambulance";
    play.Wait(0.5f);
    EXPECT_EQ(play.PlaceOf("Hospital"), house);
    EXPECT_EQ(play.PlaceOf("Town/Near"), town);
  }
}

// Notes where the shadow is drawn.
class Eye : public Camera, public IAfterDraw {
  SCENE(Eye, Camera)
 public:
  Ref<Transform> shadow;
  float lowest = 100, highest = -100;

 private:
  void OnDrawn() override {
    lowest = std::min(lowest, shadow->position().y);
    highest = std::max(highest, shadow->position().y);
  }
};

TEST(Road, TheShadowOfAJumpLiesStillHoweverManyPicturesThereAre) {
  Drive play;
  play.Tap("Jump");
  Eye& eye = SceneObject::Make("Eye").Add<Eye>();
  eye.shadow = play.Thing("Shade").transform();
  for (int picture = 0; picture < 60; ++picture) World::Get().Frame(1 / 60.0f);
  EXPECT_LT(eye.highest - eye.lowest, 0.02f);
}

TEST(Road, AWholeRunVariesThingsAndLanesAndLeadsToTheMap) {
  Tavimor::RoomPlay play("AmbulanceRoad");
  Ref<SceneObject> last;
  std::string lastName;
  int lastLayer = LayerOfLane(0), boosters = 0;
  const auto noteWhatComes = [&] {
    const auto things = play.Thing("Things").children();
    if (!things.empty() && things.back() != last.get()) {
      if (last) {  // from 6 units at the start down to none
        const float gap = things.back()->transform().position().x - last->transform().position().x;
        EXPECT_NEAR(gap - last->Get<AObstacle>()->DelayTonextGeneration(),
                    6.0f * std::max(SceneTimer::TotalTime(), 2) / 50, 0.5f);
      }
      last = things.back();
      EXPECT_NE(last->name(), std::exchange(lastName, last->name()));
      EXPECT_NE(last->layer(), std::exchange(lastLayer, last->layer()));
      boosters += last->Get<AObstacle>()->GetItemType() == ObstaclesControl::ItemType::BOOSTER;
    }
    return !play.Has("Car");
  };
  play.WaitFor("the end of the run", noteWhatComes, 51);
  EXPECT_EQ(SceneTimer::TotalTime(), 0);
  EXPECT_TRUE(play.Has("LeavingCar"));
  const float ahead = play.PlaceOf("Car").x + 1;
  for (const auto& thing : play.Thing("Things").children()) {
    EXPECT_LT(thing->transform().position().x, ahead)
        << thing->name() << " stands before the hospital";
  }
  EXPECT_GT(boosters, 3);
  play.LeaveByFinalPanel("GeneralAmbulance");
  EXPECT_EQ(Tavimor::Bank::GetCoins(), 0);
}

template <char kName>
struct Noted : StateMachine::IState {
  explicit Noted(std::string& calls) : calls(calls) {}
  void Enter() override { calls += {'+', kName}; }
  void Exit() override { calls += {'-', kName}; }
  std::string& calls;
};

TEST(StateMachine, LeavesTheCurrentStateBeforeItLooksForTheNext) {
  std::string calls;
  StateMachine::StateMachine machine(
      {std::make_shared<Noted<'a'>>(calls), std::make_shared<Noted<'b'>>(calls)});
  EXPECT_FALSE(machine.CurrentState());
  machine.Enter<Noted<'a'>>();
  machine.Enter<Noted<'a'>>();
  machine.Enter<Noted<'b'>>();
  EXPECT_THROW(machine.Enter<Noted<'c'>>(), std::out_of_range);
  EXPECT_EQ(calls, "+a-a+a-a+b-b");
  EXPECT_EQ(machine.CurrentState(), typeid(Noted<'b'>));
}

}  // namespace
}  // namespace Game::AmbulanceRoad
