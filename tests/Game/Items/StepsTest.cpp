#include "Game/Scripts/FingerTip/PromptController.h"
#include "Game/Scripts/Items/ItemGlue.h"
#include "Game/Scripts/Items/PromptItem.h"
#include "tests/support/Play.h"

namespace Tavimor {

// A step that is done when it is touched.
class TouchedItem : public PromptItem, public IPointerClick {
  SCENE(TouchedItem, PromptItem)

 protected:
  void OnPointerClick(PointerEvent&) override {
    if (!_isEnabled) return;
    Action();
    ItemEndedWork();
  }
};

namespace {

class Steps : public testing::Test {
 protected:
  void SetUp() override {
    ItemController::AllItemEndedWork += {&_owner, [this] { ++_ended; }};
  }
  // Whether the finger is seen, and on what.
  bool FingerOn(const char* name, Vec2 offset = Vec2(0)) const {
    if (!play.Has("HintFinger/Hand")) return false;
    const Vec2 thing = FindObject(name)->transform().position();
    return Distance(Vec2(FindObject("HintFinger")->transform().position()), thing + offset) < 0.01f;
  }

  Play play{"Steps"};
  Object _owner;
  int _ended = 0;
};

TEST_F(Steps, FollowOneAnotherByTouches) {
  EXPECT_FALSE(play.Has("Patch"));
  const auto box = FindObject("Box");
  play.Wait(1);
  EXPECT_GT(box->transform().localScale().x, 1.1f) << "it pulses";
  play.Tap("Box");
  play.Wait(0.5f);
  EXPECT_NEAR(box->transform().localScale().x, 1, 0.01f);
  EXPECT_TRUE(play.Has("Patch"));
  play.Tap("Box");
  EXPECT_EQ(_ended, 0) << "it isn't its turn any more";
  play.Tap("Patch");
  EXPECT_EQ(_ended, 1);
}

TEST_F(Steps, AreShownByTheFingerAfterATimeWithoutATouch) {
  play.Wait(4.8f);
  EXPECT_FALSE(FingerOn("Box"));
  play.Wait(0.5f);
  EXPECT_TRUE(FingerOn("Box"));
  play.Wait(1.2f);
  EXPECT_FALSE(FingerOn("Box")) << "it has tapped once";
  play.Wait(5);
  EXPECT_TRUE(FingerOn("Box"));

  play.Press("Box");
  EXPECT_TRUE(play.Has("HintFinger/Afterimage")) << "it fades away";
  play.Wait(8);
  EXPECT_FALSE(FingerOn("Box")) << "the child holds it";
  EXPECT_FALSE(play.Has("HintFinger/Afterimage"));
  play.MoveTo(Vec2(-2, 2));  // far enough not to count as a tap
  play.Lift();
  play.Wait(4.8f);
  EXPECT_FALSE(FingerOn("Box"));
  play.Wait(0.5f);
  EXPECT_TRUE(FingerOn("Box")) << "where it lies now";
}

TEST_F(Steps, TakeTheFingerAlongAndLeaveNothingBehind) {
  play.Tap("Box");
  play.Wait(5.3f);
  EXPECT_TRUE(FingerOn("Patch", {0, 0.5f}));
  play.Hold("Box", 0.5f);
  EXPECT_TRUE(FingerOn("Patch", {0, 0.5f})) << "the old step has no say any more";
  play.Wait(1.3f);
  EXPECT_TRUE(FingerOn("Patch", {0, 0.5f})) << "it taps twice";
  play.Drag("Patch", Vec2(2, 2));
  play.Wait(6.6f);
  EXPECT_TRUE(FingerOn("Patch", {0, 0.5f})) << "and twice after a touch that has hidden it";
  play.Tap("Patch");
  play.Hold("Patch", 0.5f);
  play.Hold("Box", 0.5f);
  play.Wait(12);
  EXPECT_FALSE(play.Has("HintFinger/Hand"));
}

TEST_F(Steps, ANewHintTakesThePlaceOfTheOldOne) {
  const auto patch = FindObject("Patch");
  patch->Get<TouchedItem>()->StartShowPrompt(nullptr, patch->transform(), Vec3(0));
  play.Wait(5.3f);
  play.Press("Box");
  EXPECT_TRUE(FingerOn("Patch")) << "the box can't send the finger away any more";
}

TEST_F(Steps, GoBackToTheirSizeWhateverHasEndedTheirPulse) {
  Transform& box = FindObject("Box")->transform();
  play.Wait(1);
  KillTweens(box);
  play.Tap("Box");
  play.Wait(0.5f);
  EXPECT_EQ(box.localScale().x, 1);
}

TEST_F(Steps, LetATargetPulseWhileTheFingerPlays) {
  SceneObject& thing = SceneObject::Make("Thing");
  thing.Add<ParametersPrompt>();
  auto& prompt = thing.Add<Prompt::PromptController>();
  const Json finger = "HintFinger";
  prompt.type()
      .FindField("_fingerPromptSkeletonAnimation")
      ->Read(prompt, SceneValue(finger, &prompt, "", ""));
  prompt.Activate(thing.transform());
  play.Wait(5.7f);
  EXPECT_GT(thing.transform().localScale().x, 1.02f);
  prompt.Deactivate();
  play.Wait(1);
  EXPECT_EQ(thing.transform().localScale().x, 1);
}

// Dragged over a border, a thing falls back inside, and can be taken again.
TEST_F(Steps, StayInsideTheirBorders) {
  SceneObject::Make("Left").transform().SetPosition(Vec3(-6, 0, 0));
  SceneObject::Make("Right").transform().SetPosition(Vec3(6, 0, 0));
  SceneObject& fringe = SceneObject::Make("Fringe");
  fringe.SetActive(false);
  auto& drag = fringe.Add<FringeDrag>();
  for (const auto& [field, value] : std::map<std::string, Json>{
           {"_drag", "Box"}, {"_leftBorder", "Left"}, {"_rightBorder", "Right"}}) {
    drag.type().FindField(field)->Read(drag, SceneValue(value, &drag, field, ""));
  }
  fringe.SetActive(true);
  const Transform& box = FindObject("Box")->transform();
  play.Drag("Box", Vec2(-8, 0));
  EXPECT_GT(box.position().x, -6);
  EXPECT_LT(box.position().x, -3);
  play.Wait(0.1f);
  play.Drag("Box", Vec2(0, 1));
  EXPECT_NEAR(box.position().x, -0.5f, 0.1f);
}

// The first one ends while its touch is still being told, which the hint of the next must outlive.
TEST(StepsWithoutCode, LeadFromTheFirstHintToTheCoins) {
  Play play("StepsWithoutCode");
  for (const char* step : {"Box", "Patch"}) {
    play.Wait(5.2f);
    ASSERT_TRUE(play.Has("HintFinger/Hand")) << step;
    EXPECT_LT(Distance(play.PlaceOf("HintFinger"), play.PlaceOf(step)), 1) << step;
    if (step == std::string("Box")) play.Tap(step);
  }
  play.Carry("Patch", "Tummy");
  play.WaitFor("CoinGift");
  play.WaitFor("FinalPanel/WellDone", 10);
}

}  // namespace
}  // namespace Tavimor
