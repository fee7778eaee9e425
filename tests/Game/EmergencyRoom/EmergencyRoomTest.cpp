#include "Game/Scripts/CharacterLimbs.h"
#include "Game/Scripts/EmergencyRoom/Panels.h"
#include "Game/Scripts/Items/ItemController.h"
#include "audio/AudioController.h"
#include "tests/Game/EmergencyRoom/Treatments.h"
#include "tests/support/Analytics.h"
#include "tests/support/Given.h"

namespace Tavimor {
namespace {

float DistanceOfWound(RoomPlay& play, const std::string& point) {
  return Distance(play.PlaceOf(play.patient + "/WoundOutline"),
                  play.PlaceOf(play.patient + "/" + point));
}

class Emergency : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, Emergency,
                         testing::Values(Character::Cat, Character::Frog, Character::Lumetta_3));

TEST_P(Emergency, SplinterLeadsToTheMixture) {
  RoomPlay play("EmergencyRoomSplinter", GetParam(), Need::Traumatolog);
  const std::string& logged = JXT::HearAnalytics();
  const bool doll = IsDoll(GetParam());
  EXPECT_EQ(play.The<SpriteRenderer>(doll ? "DollSole" : "AnimalSole").colour(),
            play.The<SpriteRenderer>(play.patient + (doll ? "/HandLeft" : "/SoleLeft")).colour());
  EXPECT_LT(DistanceOfWound(play, "FootPointLeft"), 0.01);
  PlayThroughSplinter(play);
  play.WaitFor("PatchOnPaw");
  EXPECT_EQ(play.Thing("PatchOnPaw").transform().localScale().x == 0.3f, doll);
  EXPECT_TRUE(play.Has(play.patient + "/WornPatch"));
  play.WaitForScene("PharmacyMixture");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::PharmacyMixture);
  EXPECT_EQ(logged.find("Put"), std::string::npos) << "only the tutorial tells its steps";
}

TEST_P(Emergency, AbrasionLeadsToTheOintment) {
  RoomPlay play("EmergencyRoomAbrasion", GetParam(), Need::Traumatolog);
  EXPECT_EQ(play.PictureOf(IsDoll(GetParam()) ? "DollArm" : "AnimalArm"),
            "Patients/" + play.patient + "/Arm");
  EXPECT_LT(DistanceOfWound(play, "HandPointRight"), 0.2);
  PlayThroughAbrasion(play);
  play.Wait(2);
  EXPECT_NEAR(play.Thing("Patch").transform().localScale().x, IsDoll(GetParam()) ? 0.8 : 1, 0.01);
  EXPECT_TRUE(play.Has(play.patient + "/WornPatch"));
  EXPECT_GT(play.PlaceOf("Tray/Board").x, 10);
  play.WaitForScene("PharmacyOintment");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::PharmacyOintment);
}

TEST(SplinterRoom, ToolsWaitForTheirTurnAndTheFingerShowsEach) {
  RoomPlay play("EmergencyRoomSplinter", Character::Panda, Need::Traumatolog);
  play.WaitForHintAt("AntisepticTool");
  FillToolTablet(play);
  play.WaitForHintAt("Antiseptic");
  play.Drag("Patch", "Wound");
  EXPECT_GT(play.PlaceOf("Patch").x, 4);
  play.Drag("Antiseptic", Vec2(5, -4));
  EXPECT_FALSE(play.HintShown());
  play.WaitForHintAt("Antiseptic");
  play.Carry("Antiseptic", "Wound");
  play.WaitForHintAt("Tweezers");
  EXPECT_LT(play.The<SpriteRenderer>("Wound").tint().a, 1) << "the clean wound is paler";
  play.Carry("Tweezers", "Wound");
  EXPECT_FALSE(play.Has(play.patient + "/Sliver"));
  play.WaitForHintAt("Tweezers");
  play.Drag("Thorn", "Dish");  // which they hold
  play.WaitForHintAt("Patch");
}

TEST(SplinterRoom, AToolThatIsTakenTooEarlyIsInTheHandOnceItsTurnComes) {
  RoomPlay play("EmergencyRoomSplinter", Character::Dog1, Need::Traumatolog);
  FillToolTablet(play);
  play.Wait(0.7f);
  play.Press("Antiseptic");
  EXPECT_FALSE(play.The<DragDropSystem::BaseDraggable>("Antiseptic").live());
  play.MoveTo("Wound");
  play.Wait(0.5f);
  play.Lift();
  play.Hear("qm_hosp-100");
}

TEST(SplinterRoom, EachToolCanBeTakenAsSoonAsItsLineBegins) {
  RoomPlay play("EmergencyRoomSplinter", Character::Dog1, Need::Traumatolog);
  const auto carryWhenSaid = [&](const char* line, const char* tool) {
    play.WaitFor(line, [&] { return AudioController::IsSoundPlaying(line); });
    play.Carry(tool, "Wound");
  };
  FillToolTablet(play);
  carryWhenSaid("wound-medicine", "Antiseptic");
  carryWhenSaid("qm_hosp-100", "Tweezers");
  play.Carry("Tweezers", play.PlaceOf("DishWait"));
  carryWhenSaid("qm_hosp-28", "Patch");
  play.WaitFor("PatchOnPaw", 1);
}

TEST(SplinterRoom, DishTakesTheSplinterFromTweezersThatWereThereFirst) {
  RoomPlay play("EmergencyRoomSplinter", Character::Lion, Need::Traumatolog);
  FillToolTablet(play);
  WaitUntilOffered(play, "Antiseptic");
  play.Carry("Antiseptic", "Wound");
  WaitUntilOffered(play, "Tweezers");
  play.Press("Tweezers");
  play.Bring("Tweezers", "Wound", 0.2f);
  play.Bring("Tweezers", play.PlaceOf("DishWait"), 0.2f);
  WaitUntilOffered(play, "Patch");
  EXPECT_FALSE(play.Has("Thorn") || play.Has("Tweezers"));
}

TEST(AbrasionRoom, BarCountsSevenTapsAndTheFingerShowsEachStep) {
  RoomPlay play("EmergencyRoomAbrasion", Character::Koala, Need::Traumatolog);
  const auto hidden = [&] { return play.The<SpriteRenderer>("Bar/Fill").hiddenBottom(); };
  play.WaitForHintAt("Pad");
  play.Tap("Lid");
  play.Tap("Tube");
  play.Carry("Pad", "PadSlot");
  play.WaitForHintAt("Lid");
  for (int i = 0; i < 3; ++i) play.Tap("Lid");
  play.TapWhenShown("Lid");
  EXPECT_NEAR(hidden(), 0.6 * 3 / 7, 1e-4);
  play.WaitForHintAt("Tube");
  const Vec2 opening = play.PlaceOf("Tube") + Vec2(0, -1.6f);
  for (int i = 0; i < 3; ++i) play.Tap(opening);
  EXPECT_NEAR(hidden(), 0, 1e-4);
  play.TapWhenShown("CreamPanel/Done");
  for (const char* stop : {"Pad", "Graze", "Urn"}) {
    play.WaitForHintAt("Tweezers");
    play.Carry("Tweezers", stop);
  }
  play.TapWhenShown("Antiseptic");
  play.WaitForHintAt("Patch");
  EXPECT_NEAR(play.The<SpriteRenderer>("Graze").colour().a, 0.55, 1e-3);
  EXPECT_LT(play.PlaceOf("Urn").y, -7);
}

TEST(AbrasionRoom, WhoGoesOnTappingTheLidIsNotRefused) {
  RoomPlay play("EmergencyRoomAbrasion", Character::Koala, Need::Traumatolog);
  play.WaitForHintAt("Pad");
  play.Carry("Pad", "PadSlot");
  play.WaitForHintAt("Lid");
  for (int i = 0; i < 6; ++i) {
    play.Tap("Lid");
    EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow")) << i;
    play.Wait(0.7f);
  }
}

TEST(AbrasionRoom, HastyChildIsNeitherStuckNorCountedTwice) {
  static int endings = 0;
  ItemController::AllItemEndedWork += [] { ++endings; };
  RoomPlay play("EmergencyRoomAbrasion", Character::Mouse, Need::Traumatolog);
  WaitUntilOffered(play, "Pad");
  play.Drag("Pad", "Tweezers");
  play.Wait(0.5f);
  PressOutCream(play);
  WaitUntilOffered(play, "Tweezers");
  play.Carry("Tweezers", "Graze");
  play.Wait(1);
  EXPECT_EQ(play.The<SpriteRenderer>("Graze").colour().a, 1) << "nothing to wipe with";
  WipeAbrasion(play);

  WaitUntilOffered(play, "Antiseptic");
  play.Press("Antiseptic");
  play.Bring("Antiseptic", "Graze");
  play.Wait(3.6f);
  play.Lift();
  WaitUntilOffered(play, "Patch");
  play.Wait(1);
  EXPECT_GT(play.PlaceOf("Antiseptic").x, 5) << "let go late, it stays on its way home";
  play.Tap("Patch");
  play.Wait(0.5f);
  play.Tap("Patch");
  play.WaitForScene("PharmacyOintment");
  EXPECT_EQ(endings, 1);
}

TEST(AbrasionRoom, TheCreamStaysOnThePadUntilItIsWipedOff) {
  RoomPlay play("EmergencyRoomAbrasion", Character::Cat, Need::Traumatolog);
  PressOutCream(play);
  const SpriteRenderer& cream = play.The<SpriteRenderer>("Pad/Cream");
  WaitUntilOffered(play, "Tweezers");
  play.Carry("Tweezers", "Pad");
  WaitUntilOffered(play, "Tweezers");
  play.Drag(play.PlaceOf("Pad") - Vec2(0, 0.5f), "Graze");  // by the pad that they hold
  play.WaitFor("the wipe", [] { return AudioController::IsSoundPlaying("WipePawCotton"); });
  EXPECT_GT(cream.colour().a, 0.9f);
  play.Wait(1);
  EXPECT_EQ(cream.colour().a, 0);
}

TEST(AbrasionRoom, FreeTweezersGoHomeWhateverTheyHaveTouched) {
  RoomPlay play("EmergencyRoomAbrasion", Character::Cat, Need::Traumatolog);
  PressOutCream(play);
  for (const char* stop : {"Pad", "Graze", "Urn"}) {
    WaitUntilOffered(play, "Tweezers");
    play.Press("Tweezers");
    play.MoveTo(Vec2(3.5f, -3), Player::kFrame);
    play.Bring("Tweezers", "Patch");
    play.Lift();
    play.Wait(0.6f);
    EXPECT_LT(Distance(play.PlaceOf("Tweezers"), play.PlaceOf("TweezersHome")), 0.01) << stop;
    play.Drag("Tweezers", stop);
  }
  WaitUntilOffered(play, "Antiseptic");
}

TEST(AbrasionRoom, TweezersGoOnWithAFingerThatHoldsOnToThemUntilTheirWorkIsDone) {
  RoomPlay play("EmergencyRoomAbrasion");
  const auto touchWithOtherHand = [&](Vec2 place) {
    play.Wait(0.5f);
    Fingers::Press(1, place);
    play.Wait(0.1f);
    Fingers::Lift(1);
  };
  PressOutCream(play);
  WaitUntilOffered(play, "Tweezers");
  play.Press("Tweezers");
  for (const char* stop : {"Pad", "Graze"}) {
    WaitUntilOffered(play, "Tweezers");
    play.Bring("Tweezers", stop);
    touchWithOtherHand({5, 5});
  }
  WaitUntilOffered(play, "Tweezers");
  play.Bring("Tweezers", "Urn");
  WaitUntilOffered(play, "Antiseptic");
  touchWithOtherHand(play.ScreenPoint("Antiseptic"));
  WaitUntilOffered(play, "Patch");
}

TEST(AbrasionRoom, TweezersThatArePressedWhileTheyWorkAreTakenOnce) {
  RoomPlay play("EmergencyRoomAbrasion");
  PressOutCream(play);
  WaitUntilOffered(play, "Tweezers");
  play.Carry("Tweezers", "Pad");
  play.Wait(1);
  int taken = 0;
  auto& drag = play.The<DragDropSystem::SimpleDrag>("Tweezers");
  drag.OnTouched += {&drag, [&] { ++taken; }};
  play.Press("Tweezers");
  play.Wait(1.5f);
  EXPECT_EQ(taken, 1);
}

TEST(AbrasionRoom, AHandThatRestsOnTheTweezersHoldsNothingBack) {
  RoomPlay play("EmergencyRoomAbrasion");
  WaitUntilOffered(play, "Pad");
  Fingers::Press(1, play.ScreenPoint("Tweezers"));
  play.Wait(1);
  play.Carry("Pad", "PadSlot");
  play.WaitFor("CreamPanel/Bar", 5);
}

TEST(EmergencyPanels, OpenAtTheirFirstTurnAndCloseAtTheSecond) {
  Play play("EmergencyRoomSplinter");
  SceneObject& panel = SceneObject::Make("Sheet");
  SceneObject& button = SceneObject::Make("Knob");
  SceneObject& after = SceneObject::Make("After");
  panel.transform().SetLocalScale(0.2f);
  button.transform().SetPosition(Vec2(-6, -4));
  after.SetActive(false);
  Given<EmergencyRoom::ScalePanel>(panel);
  Given<CircleCollider>(button);
  Given<EmergencyRoom::ButtonSplinter>(button, {{"patch", "After"}});
  Given<ItemController>(SceneObject::Make("Chain"), {{"items", {"Sheet", "Knob", "Sheet"}}});
  play.Wait(2);
  EXPECT_EQ(panel.transform().localScale().x, 1);
  play.Tap("Knob");
  play.Wait(1.1f);
  EXPECT_FALSE(panel.active() || button.active());
  EXPECT_TRUE(after.active());
}

}  // namespace
}  // namespace Tavimor
