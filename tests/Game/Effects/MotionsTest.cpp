#include "Game/Scripts/Effects/Appearing.h"
#include "Game/Scripts/Effects/Motions.h"
#include "Game/Scripts/Effects/PianoPulse.h"
#include "Game/Scripts/Effects/Squash.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(PianoPulse, PlaysOnItsKeysAndBack) {
  Play play("Empty");
  SceneObject& row = SceneObject::Make("Row");
  std::vector<SceneObject*> keys;
  for (const char* name : {"C", "D", "E"}) keys.push_back(&SceneObject::Make(name, &row));
  auto& piano = Given<PianoPulse>(row);
  std::string played;
  for (int i = 0; i < 100; ++i) {
    play.Wait(0.02f);
    for (SceneObject* key : keys) {
      const bool up = key->transform().localScale().x > 1.14f;
      if (up && (played.empty() || played.back() != key->name()[0])) played += key->name();
    }
  }
  EXPECT_EQ(played.substr(0, 5), "CDEDC");
  piano.SetEnabled(false);
  for (SceneObject* key : keys) EXPECT_EQ(key->transform().localScale(), Vec3(1));
}

TEST(PianoPulse, DoesNotHangWithoutKeysAndPauses) {
  Play play("Empty");
  SceneObject& row = SceneObject::Make("Row");
  SceneObject& key = SceneObject::Make("Key", &row);
  Given<PianoPulse>(row, {{"delayBetween", 0}});
  Destroy(key);
  play.Wait(1);
}

TEST(FunTouchItem, LeavesAMirroredThingAsItWas) {
  Play play("Empty");
  for (const bool jump : {false, true}) {
    SceneObject& thing = SceneObject::Make("Thing");
    thing.transform().SetLocalScale(Vec3(-1, 1, 1));
    auto& fun = Given<FunTouchItem>(thing, {{"jump", jump}});
    play.Wait(0.02f);
    fun.Action();
    play.Wait(0.25f);
    EXPECT_NE(thing.transform().localScale(), Vec3(-1, 1, 1));
    fun.Action();
    play.Wait(0.7f);
    EXPECT_EQ(thing.transform().localScale(), Vec3(-1, 1, 1));
    EXPECT_EQ(thing.transform().position(), Vec3(0));
  }
}

TEST(FunTouchItem, StaysInItsPlaceOnWhatSwings) {
  Play play("Empty");
  SceneObject& shelf = SceneObject::Make("Shelf");
  SceneObject& teddy = SceneObject::Make("Teddy", &shelf);
  shelf.transform().SetLocalScale(0.5f);
  teddy.transform().SetLocalPosition(Vec3(1, 0, 0));
  auto& below = Given<FunTouchItem>(shelf, {{"swing", 2}});
  auto& above = Given<FunTouchItem>(teddy, {{"jump", true}});
  play.Wait(0.02f);
  below.Action();
  play.Wait(0.2f);
  above.Action();
  play.Wait(0.3f);
  EXPECT_NEAR(teddy.transform().position().y, 0.16f, 0.03f) << "units of the world";
  play.Wait(0.7f);
  EXPECT_EQ(teddy.transform().localPosition(), Vec3(1, 0, 0));
}

TEST(ComingAndGoing, IsSeenToLeaveWhatStays) {
  Play play("Empty");
  SceneObject& friendInBed = SceneObject::Make("Friend");
  SceneObject& blanket = SceneObject::Make("Blanket", &friendInBed);
  Given<ComingAndGoing>(blanket);
  for (SceneObject* off : {&friendInBed, &blanket}) {
    play.Wait(0.02f);
    off->SetActive(false);
    EXPECT_EQ(bool(friendInBed.Child("Afterimage")), off == &blanket);
    off->SetActive(true);
  }
  friendInBed.transform().Move({2, 0, 0});  // and is carried away
  play.Wait(0.1f);
  EXPECT_EQ(friendInBed.Child("Afterimage")->transform().position(), Vec3(0));
  play.Wait(0.2f);
  EXPECT_FALSE(friendInBed.Child("Afterimage"));
}

TEST(ShakingTransform, TremblesForAboutASecond) {
  Play play("Empty");
  auto& shaking = Given<ShakingTransform>(SceneObject::Make("Microbe"));
  shaking.Shake();
  for (int i = 0; i < 60; ++i) {
    play.Wait(0.02f);
    EXPECT_LE(Distance(shaking.transform().position(), Vec3(0)), 0.21f);
  }
  const float tilt = shaking.transform().angles().x;
  EXPECT_NE(tilt, 0);
  EXPECT_LT(std::min(tilt, 360 - tilt), 1);
  EXPECT_TRUE(shaking.isShaking);
  play.Wait(0.2f);
  EXPECT_FALSE(shaking.isShaking);
}

}  // namespace
}  // namespace Tavimor
