#include "Game/Scripts/Dravellis/Drag/DragableObject.h"
#include "Game/Scripts/Dravellis/Drag/ReceiveZone2D.h"
#include "Game/Scripts/Dravellis/Health/Health.h"
#include "Game/Scripts/Dravellis/Health/Physics2DCallbackProvider.h"
#include "Game/Scripts/Dravellis/Utils/UpdateCaller.h"
#include "tests/Game/Dravellis/Stage.h"
#include "tests/support/Frames.h"
#include "tests/support/Given.h"

namespace Dravellis {
namespace {

class Instruments : public Stage {
 protected:
  Instruments() : Stage("Instruments") {}
  void HearPress(DraggableItem2D& item) {
    Hear(item.clicked, "clicked");
    Hear(item.picked, "picked");
    Hear(item.released, "released");
  }
  void HearZone() {
    Hear(The<ReceivableItem>("Crown").received, "item");
    Hear(tooth.itemReceived, "zone");
    Hear(tooth.zoneEmptied, "empty");
  }
  void Hold(const char* what, Vec2 at) {
    play.Press(what);
    play.MoveTo(at, 0.1f);
    play.Wait(0.4f);
  }

  const Vec2 kCrownHome{-6, 3}, kTooth{0, 3};
  DraggableItem2D& crown = The<DraggableItem2D>("Crown");
  DraggableItem2D& drill = The<DraggableItem2D>("Drill");
  ReceiveZone2D& tooth = The<ReceiveZone2D>("Tooth");
};

TEST_F(Instruments, FollowSoftlyFromEightPixelsOnAndGoBack) {
  HearPress(crown);
  play.Tap("Crown");
  EXPECT_EQ(Heard(), "clicked released");

  const Vec2 start = glm::round(play.ScreenPoint(kCrownHome));
  Fingers::Press(0, start);
  Fingers::MoveTo(0, start + Vec2(7, 0));
  Frames(3);
  EXPECT_EQ(Heard(), "clicked");
  Fingers::MoveTo(0, start + Vec2(8, 0));
  Frames();
  EXPECT_EQ(Heard(), "picked");
  Fingers::MoveTo(0, play.ScreenPoint(Vec2(-2, 3)));
  Frames();
  EXPECT_TRUE(IsAt("Crown", {-6 + 4 * 0.525f, 3}));
  EXPECT_TRUE(crown.isDragging());

  GameStateManager::Instance()->SetState(GameState::Paused);
  Frames(20);
  EXPECT_TRUE(IsAt("Crown", {-6 + 4 * 0.525f, 3}));
  EXPECT_EQ(crown.transform().localScale(), Vec3(2));
  Fingers::Lift(0);
  Frames(15);
  EXPECT_EQ(Heard(), "released");
  EXPECT_TRUE(IsAt("Crown", kCrownHome));
  EXPECT_EQ(crown.transform().localScale(), Vec3(1));
}

TEST_F(Instruments, GlideOnOrStayWhenTheyAreLetGo) {
  drill.smoothing = 1;
  play.Drag("Drill", Vec2(-3, 0), 0.1f);
  play.Wait(0.6f);
  EXPECT_TRUE(IsAt("Drill", {-3, 0}));
  drill.allowMovementAfterRelease = false;
  play.Drag("Drill", Vec2(-6, 0), 0.1f);
  play.Wait(0.6f);
  EXPECT_GT(PlaceOf("Drill").x, -4.5f);
}

TEST_F(Instruments, HangFromTheFingerAsTheyAreTurned) {
  drill.transform().Turn(90);
  drill.pickedParams().position = Vec3(1, 0, 0);
  Hold("Drill", {-3, 0});
  EXPECT_TRUE(IsAt("Drill", {-3, 1}));
}

TEST_F(Instruments, AreHandedToAFingerThatRests) {
  HearPress(drill);
  drill.Pickup(5);
  EXPECT_EQ(Heard(), "");
  play.Press(Vec2(4, 3));
  drill.Pickup(0);
  drill.Pickup();
  play.Wait(0.4f);
  EXPECT_TRUE(IsAt("Drill", {4, 3}));
  play.Lift();
  EXPECT_EQ(Heard(), "clicked picked") << "who has picked it up releases it";
  drill.ForceReleaseWithMove();
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Drill", {-6, 0}));
}

TEST_F(Instruments, AreLetGoWhenSwitchedOffOrWhenTheGameComesBack) {
  Hold("Drill", {-3, 0});
  drill.SetEnabled(false);
  play.MoveTo(Vec2(-3, -3));
  EXPECT_TRUE(IsAt("Drill", {-3, 0}));
  play.Lift();

  Hold("Crown", {-3, 3});
  Program::Focused()(true);
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Crown", kCrownHome));
}

TEST_F(Instruments, OnALineKeepToIt) {
  Hold("Lever", {0, -1.5f});
  EXPECT_TRUE(IsAt("Lever", {-5, -3}));
  play.MoveTo(Vec2(-5.5f, -4));
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Lever", {-5.5f, -3}));
  The<DraggableBy2DLineItem>("Lever").negativeOffset = 0;
  play.MoveTo(Vec2(0, -4));
  EXPECT_TRUE(IsAt("Lever", {-6, -3}));
}

TEST_F(Instruments, AreTakenByTheirZoneWhenLetGoInsideIt) {
  HearZone();
  Hold("Drill", kTooth);
  play.MoveTo(Vec2(-6, 0));
  play.Lift();
  Hold("Crown", kTooth);
  play.MoveTo(Vec2(-4, 3));
  play.Wait(0.2f);
  play.Lift();
  play.Wait(0.3f);
  Hold("Crown", kTooth);
  EXPECT_EQ(Heard(), "");

  play.Lift();
  play.Wait(0.6f);
  Program::Focused()(true);
  play.Wait(0.3f);
  EXPECT_EQ(Heard(), "item zone empty");
  EXPECT_EQ(crown.object().parent(), &tooth.object());
  EXPECT_EQ(crown.transform().position(), Vec3(0, 3.5f, 0));
  EXPECT_NEAR(crown.transform().angles().z, 90, 0.01f);
  EXPECT_EQ(crown.transform().localScale(), Vec3(0.5f, 0.5f, 1));
  EXPECT_FALSE(crown.enabled() || crown.collider()->enabled());
}

TEST_F(Instruments, AreNotTakenByBeingHiddenInAZoneOrByOneThatHasDroppedThem) {
  HearZone();
  Hold("Crown", kTooth);
  crown.object().SetActive(false);
  play.Lift();
  crown.object().SetActive(true);
  play.Wait(0.1f);
  EXPECT_EQ(tooth.RemoveAll(), 1);
  play.Tap(kTooth);
  EXPECT_EQ(Heard(), "");
}

TEST_F(Instruments, WithTwoCollidersAreTakenOnceAndAreInPlaceWhenTheyHearOfIt) {
  auto& box = Given<ReceiveZone2D>(*FindObject("Box"));
  auto& item = The<ReceivableItem>("Crown");
  box.AddItem(item);
  item.received += {&owner, [&] { EXPECT_EQ(item.object().parent(), &box.object()); }};
  Hear(box.itemReceived, "zone");
  Hold("Crown", {6, 0});
  play.Lift();
  EXPECT_EQ(Heard(), "zone");
}

TEST_F(Instruments, CanBeTakenOutOfTheHand) {
  auto& item =
      Given<DraggableReceivableItem>(drill.object(), {{"whenReceived", "RemoveComponent"}});
  auto& box = Given<ReceiveZone2D>(*FindObject("Box"), {{"forceReceive", true}});
  box.AddItem(item);
  HearPress(drill);
  Hear(box.zoneEmptied, "empty");
  Hold("Drill", {6, 0});
  EXPECT_EQ(Heard(), "clicked picked released empty");
  EXPECT_FALSE(FindObject("Box/Drill")->Get<DraggableItem2D>());
  EXPECT_FALSE(FindObject("Box/Drill")->Get<ReceivableItem>());
}

TEST_F(Instruments, WearAGermDownInASecond) {
  Health& germ = The<Health>("Germ");
  Image& bar = The<Image>("Bar");
  Hear(germ.killed, "killed");
  Hear(The<Physics2DCallbackProvider>("Drill").triggerExit, "left");
  EXPECT_EQ(bar.colour().a, 0);
  play.Press("Drill");
  play.MoveTo(Vec2(0, 0), 0.1f);
  play.WaitFor("the first damage", [&] { return germ.health() < 1; });
  play.Wait(0.9f);
  EXPECT_EQ(Heard(), "");
  play.Wait(0.12f);
  EXPECT_EQ(Heard(), "killed");
  EXPECT_EQ(The<Health>("Gum").health(), 1) << "it has another tag";

  play.Wait(1.1f);
  EXPECT_EQ(bar.fill(), 0);
  EXPECT_EQ(bar.colour(), Colour::Hex("#FF0000"));
  play.MoveTo(Vec2(-6, 0), 0.7f);
  EXPECT_EQ(bar.colour().a, 0);
  EXPECT_EQ(Heard(), "left left");
  germ.Revive(0.5f);
  play.Wait(0.3f);
  EXPECT_EQ(bar.colour(), (Colour{0.5f, 0.5f, 0, 1}));
  play.Wait(0.6f);
  germ.Damage(0.1f);
  play.Wait(0.9f);
  EXPECT_EQ(bar.colour().a, 1) << "a new value puts the fading off";
}

TEST_F(Instruments, HealthTellsWhatHappensToIt) {
  Health& health = The<Health>("Gum");
  Hear(health.damaged, "damaged");
  Hear(health.healed, "healed");
  Hear(health.valueChanged, "now");
  Hear(health.killed, "killed");
  const std::pair<std::function<void()>, const char*> steps[] = {
      {[&] { health.Damage(0), health.Heal(-1), health.Cure(), health.Revive(); }, ""},
      {[&] { health.Damage(0.25f); }, "damaged0.25 now0.75"},
      {[&] { health.Heal(5); }, "healed5 now1"},
      {[&] { health.SetMaxHealth(0.5f); }, "damaged0.5 now0.5"},
      {[&] { health.SetMaxHealth(2), health.Cure(); }, "healed1.5"},
      {[&] { health.Damage(3); }, "damaged3 now-1 killed"},
      {[&] { health.Damage(1), health.Heal(1), health.Kill(), health.Revive(0); }, ""},
      {[&] { health.Kill(), health.Revive(); }, "killed healed2 now2"},
      {[&] { health.damaged += {&health, &Health::Kill}, health.Damage(2); },
       "damaged2 killed now0"},
  };
  for (const auto& [step, told] : steps) {
    step();
    EXPECT_EQ(Heard(), told);
  }

  The<Health>("Germ").SetMaxHealth(0.5f);
  play.Wait(0.3f);
  EXPECT_EQ(The<Image>("Bar").fill(), 1);
}

TEST_F(Instruments, ASimpleOneStaysOnlyOverItsTarget) {
  auto& ball = The<DragableObject>("Ball");
  Hear(ball.OnReturned, "back");
  Hear(ball.OnSuccesDragged, "there");
  play.Drag("Ball", Vec2(4.5f, 0));
  play.Wait(0.4f);
  EXPECT_TRUE(IsAt("Ball", {3, -3}));
  play.Drag("Ball", Vec2(5.2f, 0));
  play.Wait(0.4f);
  EXPECT_TRUE(IsAt("Ball", {5.2f, 0}));
  EXPECT_EQ(Heard(), "back there");

  play.Press("Ball");
  EXPECT_EQ(ball.Group()->order(), 32000);
  ball.SetDragable(false);
  EXPECT_EQ(ball.Group()->order(), 4);
}

}  // namespace
}  // namespace Dravellis
