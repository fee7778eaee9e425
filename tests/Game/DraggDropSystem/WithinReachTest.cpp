#include "tests/support/Play.h"

namespace DragDropSystem {
namespace {

TEST(WithinReach, AThingStaysWhereItIsLetGoUnlessItWouldBeLostThere) {
  Play play("Reach");
  play.Carry("Spoon", Vec2(-3, 2));
  play.Wait(2);
  EXPECT_LT(Distance(play.PlaceOf("Spoon"), Vec2(-3, 2)), 0.01f);

  for (const Target& place : {Target(Vec2(-30, 0)), Target("Lid"), Target("PauseButton")}) {
    play.Carry("Spoon", place);
    play.Wait(1);
    play.Tap("Spoon");
  }

  Camera::Main()->SetSize(2);
  play.Wait(1);
  play.Tap("Spoon");
  EXPECT_EQ(play.PlaceOf("Waiting"), Vec2(14, 0)) << "it has not come in yet";
}

TEST(WithinReach, AThingThatIsTakenGlidesToItsPlaceBesideTheFinger) {
  Play play("Reach");
  const Vec2 taken = play.PlaceOf("Spoon"), aside(1, 0);
  play.Press("Spoon");
  play.MoveTo(taken + aside, Player::kFrame);
  EXPECT_LT(Distance(play.PlaceOf("Spoon"), taken + aside), 0.3f) << "it leaps";
  play.Wait(0.15f);
  EXPECT_LT(Distance(play.PlaceOf("Spoon"), taken + aside + Vec2(-0.5f, 0.5f)), 0.01f);
}

TEST(WithinReach, WhatItsRoomTakesAwayIsNotHeldBack) {
  Play play("Reach");
  play.Carry("Spoon", Vec2(-3, 2));
  MoveTo(play.Thing("Spoon").transform(), Vec3(-14, 0, 0), 1).Delay(0.5f);
  play.Wait(3);
  EXPECT_EQ(play.PlaceOf("Spoon"), Vec2(-14, 0));
}

TEST(WithinReach, TheFingerEndsAtTheEdgeOfTheScreen) {
  Play play("Reach");
  play.Press("Spoon");
  play.MoveTo(Vec2(30, -30));
  EXPECT_EQ(Fingers::Position(), Vec2(Screen::Size().x, 0));
}

}  // namespace
}  // namespace DragDropSystem
