#include "Game/Scripts/DraggDropSystem/DropSlotsIndexController.h"
#include "Game/Scripts/DraggDropSystem/TouchReactions.h"
#include "Game/Scripts/FingerTip/PromptComtroller.h"
#include "audio/AudioController.h"
#include "tests/support/Given.h"
#include "tests/support/Play.h"
#include "tests/support/Sounds.h"

namespace DragDropSystem {
namespace {

const Vec2 kHand(0.5f, -0.5f);  // where the finger is, seen from what it holds

struct WithSounds {
  WithSounds() {
    JXT::UseSounds(
        {{"qm_hosp-123", 3}, {"Button - Click", 0.1f}, {"PutPatientOnFloor", 0.1f}, {"Drop", 3}});
  }
};

class Slots : WithSounds, public testing::Test {
 protected:
  Slots() {
    FindObject("Task")->Get<DropSlotsIndexController>()->AllItemDelivered +=
        {&_owner, [this] { ++_all; }};
  }
  static Vec2 PlaceOf(const char* name) { return FindObject(name)->transform().position(); }
  static bool IsAt(const char* thing, Vec2 place) {
    return Distance(PlaceOf(thing), place) < 0.01f;
  }
  static DragIndex& Thing(const char* name) { return *FindObject(name)->Get<DragIndex>(); }
  static std::pair<int, int> OrdersOfRed() {
    const auto sprites = FindObject("Red")->GetAllInChildren<SpriteRenderer>();
    return {sprites[0]->order(), sprites[1]->order()};
  }

  bool FingerOn(const char* thing) const {
    return play.Has("HintFinger/Hand") && IsAt("HintFinger", PlaceOf(thing));
  }

  Play play{"Slots"};
  Object _owner;
  int _all = 0;
};

TEST_F(Slots, TakeTheirOwnThingByTouches) {
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-123"));
  const Vec2 home = PlaceOf("Red");
  int back = 0, released = 0;
  Thing("Red").OnResetedPos += {&_owner, [&] { ++back; }};
  Thing("Red").OnEndTouched += {&_owner, [&] { ++released; }};

  play.Press("Red");
  EXPECT_EQ(OrdersOfRed(), std::pair(53, 57));
  play.MoveTo(Target("BlueSlot") + kHand);
  play.Lift();
  EXPECT_EQ(OrdersOfRed(), std::pair(3, 7));
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Red", home)) << "it doesn't belong there";
  EXPECT_EQ(back, 1);

  play.Press("Red");
  play.MoveTo(Target("RedSlot") + kHand);
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Red", PlaceOf("RedSlot"))) << "taken out of the hand";
  EXPECT_EQ(FindObject("Red")->parent(), FindObject("Shelf").get());
  EXPECT_TRUE(AudioController::IsSoundPlaying("Drop"));
  EXPECT_FALSE(FindObject("RedSlot")->Get<SpriteRenderer>()->enabled());
  play.Lift();
  EXPECT_EQ(released, 1);
  EXPECT_FALSE(AudioController::IsSoundPlaying("PutPatientOnFloor"));

  play.Press("Blue");
  play.MoveTo(Target("BlueSlot") + kHand);
  play.Wait(0.3f);
  EXPECT_FALSE(Thing("Blue").IsDelivered()) << "still held";
  play.Lift();
  EXPECT_TRUE(Thing("Blue").IsDelivered());
  EXPECT_EQ(_all, 0);
  play.Wait(0.3f);
  EXPECT_EQ(_all, 1);
}

TEST_F(Slots, AThingFliesBackToItsPlaceOnABoardThatStillComesIn) {
  Transform& board = SceneObject::Make("Board").transform();
  Transform& red = Thing("Red").transform();
  red.SetParent(board);
  const Vec2 home = red.localPosition();
  MoveTo(board, Vec2(1, -2), 2);
  ScaleTo(board, 0.6f, 2);
  play.Drag("Red", Vec2(-2, -3), 0.3f);
  play.Wait(2);
  EXPECT_LT(Distance(Vec2(red.localPosition()), home), 0.01f);
}

TEST_F(Slots, AThingThatSlipsFromTheFingerForAMomentStillFliesHome) {
  const Vec2 home = PlaceOf("Red");
  play.Press("Red");
  play.MoveTo(Vec2(0, 0));
  Fingers::Lift(0);
  Fingers::Press(0, play.ScreenPoint(Vec2(0, 0)));
  play.Wait(0.1f);
  play.Lift();
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Red", home));
}

TEST_F(Slots, AThingThatIsTouchedOnItsWayBackIsInTheHandThen) {
  play.Drag("Red", Vec2(PlaceOf("Red")) + Vec2(-0.4f, 0.4f), 0.1f);
  play.Wait(0.1f);
  play.Press(Vec2(PlaceOf("Red")));
  play.MoveTo(Target("RedSlot") + kHand);
  play.Wait(0.3f);
  EXPECT_TRUE(Thing("Red").IsDelivered());
}

TEST_F(Slots, TheFingerComesAsSoonAsTheChildStopsTouchingOtherThings) {
  play.Press(Vec2(0, 4));
  play.MoveTo(Vec2(3, 4), 2.5f);
  EXPECT_FALSE(play.Has("HintFinger/Hand"));
  play.Lift();
  play.Wait(0.1f);
  EXPECT_TRUE(FingerOn("Red"));
}

TEST_F(Slots, LetTheFingerPointAtWhatIsLeft) {
  play.Wait(2.3f);
  EXPECT_TRUE(FingerOn("Red"));
  play.Drag("Blue", Target("BlueSlot") + kHand);
  play.Wait(2.5f);
  EXPECT_TRUE(FingerOn("Red"));
  play.Drag("Red", Target("RedSlot") + kHand);
  play.Wait(2.5f);
  EXPECT_FALSE(play.Has("HintFinger/Hand"));
}

TEST_F(Slots, GoOnWithoutAThingThatIsGone) {
  Destroy(*FindObject("Red"));
  play.Wait(2.3f);
  EXPECT_TRUE(FingerOn("Blue"));
}

// What is held, or flies back, ignores other touches.
TEST_F(Slots, ListenToOneFingerAtATime) {
  Fingers::SetSeveral(true);
  const Vec2 home = PlaceOf("Red");
  play.Press("Red");
  play.MoveTo(Vec2(0, 0));
  Fingers::Press(1, play.ScreenPoint(Vec2(PlaceOf("Red"))));
  play.Wait(0.06f);
  Fingers::Lift(1);
  play.Wait(0.5f);
  EXPECT_TRUE(IsAt("Red", -kHand));
  play.Lift();
  play.Wait(0.06f);
  play.Tap(*FindObject("Red"));
  play.Wait(0.3f);
  EXPECT_TRUE(IsAt("Red", home));
}

TEST_F(Slots, AFingerThatHearsEverybodyIsStoppedOnlyByWhoAsked) {
  FindObject("Task")->SetActive(false);
  auto& director = Given<Tavimor::Prompt::PromptComtroller>(SceneObject::Make("Director"),
                                                            {{"fingerPrompt", "HintFinger"}});
  DragIndex& late = Copy(Thing("Red"));
  late.object().SetName("Late");
  late.transform().SetPosition(Vec2(0, -3));
  director.AddSource(late);
  late.StartPromptHelper(FindObject("Task")->Get<Tavimor::ParametersPrompt>());
  Thing("Blue").SetEnabled(false);
  play.Wait(2.3f);
  EXPECT_TRUE(FingerOn("Late"));
  late.SetEnabled(false);
  play.Wait(2.3f);
  EXPECT_FALSE(play.Has("HintFinger/Hand"));
}

// Takes whatever comes, and stays as it is.
class Urn : public DropSlotIndex {
  SCENE(Urn, DropSlotIndex)

 public:
  int got = 0;

 private:
  void OnTouching(Collider& other) override {
    const auto thing = other.Get<class DragIndex>();
    if (_isEmpty && thing && thing->enabled()) Take(*thing);
  }
  void SetParent() override { ++got; }
};

TEST_F(Slots, CanHaveRulesOfTheirOwn) {
  SceneObject& place = SceneObject::Make("Urn");
  place.Add<CircleCollider>();
  const auto& picture = place.Add<SpriteRenderer>();
  const auto& urn = place.Add<Urn>();
  for (const char* thing : {"Red", "Blue"}) {
    play.Drag(thing, Target("Urn") + kHand);
    play.Wait(0.3f);
  }
  Thing("Red").OnDelivered();
  EXPECT_EQ(urn.got, 2);
  EXPECT_TRUE(picture.enabled());
}

TEST_F(Slots, SceneDataBindsTouchesAndSendsAThingBack) {
  const Vec2 home = PlaceOf("Blue");
  Given<ResetPositionOnEndDrag>(*FindObject("Blue"), {{"duration", 0.1f}});
  SceneObject& bell = SceneObject::Make("Bell");
  bell.Add<CircleCollider>();
  Given<InputInformation>(bell, {{"OnEndTouched", "Blue:ResetPositionOnEndDrag.ResetPosition"}});
  Thing("Blue").transform().SetPosition(Vec2(-3, -3));
  play.Tap("Bell");
  play.Wait(0.2f);
  EXPECT_TRUE(IsAt("Blue", home));
}

}  // namespace
}  // namespace DragDropSystem
