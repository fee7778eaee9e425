#include "Game/Scripts/DentistCabinet/Instruments/Caries.h"
#include "Game/Scripts/DentistCabinet/Instruments/Nippers.h"
#include "Game/Scripts/DentistCabinet/Instruments/Probe.h"
#include "Game/Scripts/DentistCabinet/Instruments/ToothItem.h"
#include "engine/device/ScriptedClients.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/support/Given.h"

namespace Dravellis::DentistCabinet {
namespace {

TEST(Looks, AChosenOneShowsInTheCabinet) {
  Cabinet play(Visit("Brushing"));
  const auto database = ItemDatabase::GetInstance();
  for (int i = 0; i < database->length(); ++i) {
    EXPECT_EQ((*database)[i].GetSkin(0).lockType, ItemLockType::Unlocked);
  }
  const ItemEntry& brush = *database->FindEntry("Toothbrush");
  EXPECT_EQ(brush.GetSprite("ToothbrushRose"), brush.GetSprite(1));
  EXPECT_FALSE(brush.GetSprite(brush.variantsLength()) || brush.GetSprite(""));
  ExpectError(R"(Sprite with name "Grey" for "Toothbrush" item not found!)");
  EXPECT_FALSE(brush.GetSprite("Grey"));

  SceneObject& shelf = SceneObject::Make("Shelf");
  shelf.Add<BoxCollider>();
  Given<ItemSetter>(shelf,
                    {{"key", "Toothbrush"}, {"value", "Dentist/Instruments/ToothbrushRose"}});
  play.Wait(0.1f);
  play.Tap(shelf);

  PlayStep(play, Step::YellowTeeth);
  EXPECT_EQ(play.PictureOf("Toothbrush/Look"), "Dentist/Instruments/ToothbrushRose");
  play.WaitFor("Drill");
  EXPECT_EQ(play.PictureOf("Drill/Look"), "Dentist/Instruments/DrillMint");
}

TEST(Toothbrush, SoundsWhileItMovesAndIsHelpedWhenItRests) {
  Cabinet play(VisitOf({{Step::YellowTeeth, 2}}));
  Take(play, "Toothbrush");
  play.Wait(3.2f);
  EXPECT_EQ(play.Rings(), 2);

  const auto tooth = TeethThatAre(ToothState::Yellow)[0];
  play.Bring("Toothbrush/Tip", PointOf(*tooth));
  play.Wait(5);
  EXPECT_TRUE(AudioController::IsSoundPlaying("DentistBrush"));
  EXPECT_EQ(play.Rings(), 0);
  EXPECT_EQ(tooth->toothState(), ToothState::Yellow) << "resting doesn't brush";

  while (tooth->toothState() == ToothState::Yellow && !HasFailure())
    play.MoveOver(tooth->object(), 0.2f);
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 0.5f, 0.1f);
  play.Lift();
  play.Wait(3.6f);
  EXPECT_EQ(play.Rings(), 1);
}

TEST(Instrument, LeftInTheCornerComesOutFromUnderThePauseButtonWithItsTip) {
  Cabinet play(VisitOf({{Step::Garbage, 1}}));
  Take(play, "Probe");
  play.MoveTo("PauseButton");
  play.Lift();
  play.Wait(2);
  EXPECT_GT(Distance(play.PlaceOf("Probe/Tip"), play.MiddleOf("PauseButton")), 0.7f);
}

TEST(Nippers, PullOutwardsOnlyAndBringEachToothToTheTrayOnce) {
  Cabinet play(VisitOf({{Step::BlackTeeth, 6}}));
  Take(play, "Nippers");
  const Vec2 hand(0.3f, 0);
  int laid = 0;
  for (const auto& [name, way] : {std::pair("Tooth2", -1.0f), std::pair("Tooth5", 1.0f)}) {
    const float outwards = way;
    const PatientTooth& tooth = play.The<PatientTooth>(name);
    const Vec2 grip = tooth.GetNippersPosition();
    const auto pulled = [&] { return (play.PlaceOf("Nippers").y - grip.y) * outwards; };
    play.MoveTo(Vec2(5, -1.55f));
    play.MoveTo(Vec2(grip.x, -1.55f) + hand);
    play.Wait(0.3f);
    play.MoveTo(grip + hand, 0.04f);
    play.MoveTo(grip + Vec2(3, 3 * outwards), 0.2f);
    play.MoveTo(grip + Vec2(-3, -outwards), 0.2f);
    EXPECT_EQ(tooth.toothState(), ToothState::Empty);
    EXPECT_NEAR(play.PlaceOf("Nippers").x, grip.x, 0.05f);
    EXPECT_NEAR(pulled(), outwards < 0 ? 0.9f : 0.5f, 0.05f);

    play.Lift();
    play.Wait(0.5f);
    EXPECT_NE(play.PictureOf("Pulled"), "") << "it stays in them";
    play.Press(play.PlaceOf("Pulled") - Vec2(0, 0.3f * outwards));  // by the tooth
    EXPECT_EQ(play.Thing("Nippers").transform().localScale().y, outwards);
    play.MoveTo(Vec2(-5, -1.55f));
    play.Wait(1);
    EXPECT_NE(play.PictureOf(Join("Laid", laid++)), "");
    EXPECT_EQ(play.PictureOf(Join("Laid", laid)), "");
  }
}

TEST(Nippers, GripNothingInTheirFirstMomentAndThenWhereTheyAre) {
  Cabinet play(VisitOf({{Step::BlackTeeth, 6}}));
  play.Wait(6);
  play.Press("Nippers");
  play.MoveTo(play.PlaceOf("Tooth3") + Vec2(0.3f, 0), 0.3f);
  EXPECT_FALSE(play.The<Nippers>("Nippers").holdsTooth());
  play.Wait(0.3f);
  EXPECT_TRUE(play.The<Nippers>("Nippers").holdsTooth());
}

TEST(Nippers, StayInTheViewUntilTheirStepTakesThemAway) {
  Cabinet play(VisitOf({{Step::BlackTeeth, 1}}));
  play.WaitForStep(Step::BlackTeeth);
  play.Wait(0.1f);
  const Box view = Camera::Main()->view();
  EXPECT_GT(play.MiddleOf("Nippers").x, view.max.x) << "they come with their holder";
  Take(play, "Nippers");
  play.MoveTo(Vec2(view.max.x, 0));
  play.Wait(0.5f);
  EXPECT_LT(play.MiddleOf("Nippers").x, view.max.x - 0.8f);
  play.Lift();
  play.Wait(0.5f);

  const Ref<SceneObject> nippers = play.Thing("Nippers");
  PlayStep(play, Step::BlackTeeth);
  play.Wait(0.8f);
  EXPECT_GT(nippers->transform().position().x, view.max.x);
}

TEST(Syringe, IsTakenOnlyByASwollenGum) {
  Cabinet play(VisitOf({{Step::AnalgesicInjection, 1}, {Step::BlackTeeth, 2}}));
  play.WaitForStep(Step::AnalgesicInjection);
  play.Wait(4.6f);
  EXPECT_EQ(play.Rings(), 2);
  Take(play, "Injector");
  EXPECT_EQ(play.Rings(), 0);
  play.Bring("Injector/Tip", PointOf(TeethThatAre(ToothState::Normal)[0]->gumZone()));
  play.Lift();
  play.Wait(3);
  EXPECT_EQ(play.All("Injector").size(), 1u);
  EXPECT_FALSE(play.Has("Holder/Injector")) << "no new one has come";
}

TEST(Syringe, NumbsAGumThatItGlidesTo) {
  Cabinet play(VisitOf({{Step::AnalgesicInjection, 1}, {Step::BlackTeeth, 1}}));
  play.WaitForStep(Step::AnalgesicInjection);
  play.Wait(2.2f);
  const PatientTooth& tooth = *TeethThatAre(ToothState::Black)[0];
  play.Press("Injector");
  play.MoveTo(PointOf(tooth.gumZone()), 0.5f);
  play.Lift();  // before it has caught up with the finger
  play.Wait(1);
  EXPECT_EQ(tooth.gumState(), GumState::Injected);
}

TEST(Spray, IsTakenAgainWhereItLiesOnACloud) {
  Cabinet play(VisitOf({{Step::SmellInMouth, 5}}));
  Take(play, "Spray");
  const Vec2 cloud = play.All("Cloud")[0]->transform().position();
  play.Bring("Spray/Look", cloud);
  play.Lift();
  play.Press(cloud);
  play.MoveTo(Vec2(0, 3));
  EXPECT_TRUE(play.The<DraggableItem2D>("Spray").isPicked());
}

TEST(Pieces, FitOnlyTheirOwnTooth) {
  Cabinet play(VisitOf({{Step::BrokenTeeth, 10}}));
  play.WaitForStep(Step::BrokenTeeth);
  play.Wait(2);
  const auto piece = play.All("Piece")[5];
  const Vec2 home = piece->transform().position();
  const PatientTooth& own = *piece->Get<ToothItem>()->bindedTooth;
  play.Carry(piece, play.PlaceOf(PointOf(own).y > -1.5f ? "Tooth4" : "Tooth1") +
                        Vec2(0, PointOf(own).y > -1.5f ? -0.3f : 0.3f));
  play.Wait(1);
  EXPECT_EQ(TeethThatAre(ToothState::Normal).size(), 0u);
  EXPECT_NEAR(Distance(Vec2(piece->transform().position()), home), 0, 0.01f);
}

TEST(Filling, IsPaintedOnlyByTheToolInTheHand) {
  Cabinet play(VisitOf({{Step::Caries, 1}, {Step::SealingTool, 1}, {Step::UFLight, 1}}));
  PlayStep(play, Step::Caries);
  const auto& filling = play.The<DrawingSprite>("Filling");
  Take(play, "SealingTool");
  play.Bring("SealingTool/Tip", "Filling");
  play.Lift();
  play.Wait(0.5f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("PressOutCream"));
  const float painted = filling.progress();
  EXPECT_GT(painted, 0.1f);

  play.Thing("SealingTool").transform().Move({-0.6f, 0.3f, 0});
  play.Hold("SealingTool", 1);
  EXPECT_EQ(filling.progress(), painted);

  PaintHole(play, "SealingTool", "Filling");
  PlayStep(play, Step::UFLight);
  play.Wait(0.6f);
  EXPECT_FALSE(play.Has("CariesTooth"));
}

TEST(Probe, TurnsOverAtATapAndWorksWithItsOtherEnd) {
  Cabinet play(VisitOf({{Step::Garbage, 1}}));
  Take(play, "Probe");
  play.Lift();
  play.Wait(0.5f);
  EXPECT_FALSE(play.The<Probe>("Probe").isFlipped());
  play.Tap("Probe");
  Take(play, "Probe");
  EXPECT_GT(play.PlaceOf("Probe/Mirror").y, play.PlaceOf("Probe/Tip").y);

  const auto food = FindInScenes<GarbageItem>();
  for (const char* end : {"Probe/Tip", "Probe/Mirror"}) {
    EXPECT_FALSE(food->isFinished());
    play.Bring(end, PointOf(*food));
    play.MoveOver(food->bindedTooth()->object(), 4);
  }
  EXPECT_TRUE(food->isFinished());
}

TEST(Brackets, OfAnotherKindFlyBack) {
  Cabinet play(VisitOf({{Step::Brackets, 1}}));
  play.WaitForStep(Step::Brackets);
  play.Wait(1);
  const auto view = FindInScenes<BracketView>();
  auto outlines = FindAllInScenes<BracketPlaceholder>();
  const auto other = std::partition(outlines.begin(), outlines.end(), [&](const auto& each) {
    return each->bracketId() == view->bracketId();
  });
  play.Tap(view->object());
  play.Press(view->object());
  play.MoveTo(Vec2(0, 3));
  play.Wait(4.5f);
  EXPECT_EQ(play.Rings(), other - outlines.begin());
  play.MoveTo(PointOf(**other) - Vec2(0, 0.45f));
  play.Wait(0.2f);
  play.Lift();
  play.Wait(0.5f);
  EXPECT_FALSE((*other)->isFinished());
  PlayStep(play, Step::Brackets);
  play.Wait(0.2f);
  EXPECT_FALSE(FindInScenes<BracketView>()) << "a kind that no tooth wants leaves the panel";
}

TEST(Brackets, StayOnThePanelWhileTheirKindIsOnItsWayOut) {
  Cabinet play(VisitOf({{Step::Brackets, 1}}));
  play.WaitForStep(Step::Brackets);
  play.Wait(1);
  const auto view = FindInScenes<BracketView>();
  const Vec2 place = PointOf(*view);
  for (const auto& outline : FindAllInScenes<BracketPlaceholder>()) {
    if (outline->bracketId() != view->bracketId()) continue;
    play.Wait(0.4f);
    play.Press(place);
    play.MoveTo(PointOf(*outline) - Vec2(0, 0.45f));
    play.Wait(0.2f);
    play.Lift();
  }
  play.Wait(0.3f);
  ASSERT_TRUE(view->object().active());
  play.Press(place);
  play.MoveTo(Vec2(0, 3));
  play.Wait(0.5f);
  EXPECT_FALSE(FindInScenes<BracketItem>()->isPicked());
}

TEST(Brackets, SitWhereTheFingerLetsGoHoweverQuickItWas) {
  Cabinet play(VisitOf({{Step::Brackets, 1}}));
  play.WaitForStep(Step::Brackets);
  play.Wait(1);
  for (const auto& outline : FindAllInScenes<BracketPlaceholder>()) {
    const auto views = FindAllInScenes<BracketView>();
    const auto view = std::ranges::find(views, outline->bracketId(),
                                        [](const auto& each) { return each->bracketId(); });
    play.Press((*view)->object());
    const Vec2 below = PointOf(*outline) - Vec2(0, 0.45f);
    play.MoveTo(below + Vec2(1.5f, 0), 0.15f);
    Fingers::MoveTo(0, play.ScreenPoint(below));
    play.Lift();
    EXPECT_TRUE(outline->isFinished());
    play.Wait(0.5f);
  }
}

TEST(Microbes, KeepComingAfterTheMouthWasFull) {
  Cabinet play(VisitOf({{Step::Bacteries, 4}}));
  play.Wait(30);
  EXPECT_EQ(play.All("Microbe").size(), 5u);
  EXPECT_EQ(play.TextOf("Counter/Left"), "8");

  const auto microbe = FindInScenes<Microbe>();
  for (int frame = 0; frame < 70; ++frame) {
    microbe->Damage(0.25f);
    play.Wait(Play::kFrame);
  }
  EXPECT_EQ(microbe->Get<Health>()->health(), 0.25f) << "three hits in 1.4 seconds";
  microbe->Kill();
  play.Wait(1.6f);
  EXPECT_EQ(play.TextOf("Counter/Left"), "7");
  play.Wait(2.6f);
  EXPECT_EQ(play.All("Microbe").size(), 5u);
}

TEST(Microbes, EndWhenNoneHasComeForLong) {
  Cabinet play(VisitOf({{Step::Bacteries, 4}}));
  play.WaitForStep(Step::Bacteries);
  play.The<MicrobeSpawner>("Swarm").StopSpawning();
  FindInScenes<Microbe>()->Kill();
  play.Wait(14);
  EXPECT_TRUE(StepOf(Step::Bacteries).isActive());
  play.Wait(1.5f);
  EXPECT_TRUE(StepOf(Step::Bacteries).isCompleted());
}

TEST(Microbes, TheLockedInstrumentComesOnlyAfterItsAdvert) {
  Device::SetPlatform(Platform::Android);
  auto& adverts = Clients::Use<Adverts, ScriptedAdverts>();
  Cabinet play(VisitOf({{Step::Bacteries, 1}}));
  play.Wait(7);
  adverts.ready = {AdKind::Rewarded};
  SceneObject& locked = play.The<UI::ScrollRectContentFiller>("Strip").GetItem(2).object();
  EXPECT_TRUE(locked.Child("Badge")->Get<Image>()->enabled());
  play.Drag(locked, Vec2(0));
  EXPECT_TRUE(adverts.shown.empty());

  for (const bool watched : {false, true}) {
    play.Tap(locked);
    play.Tap(locked);
    ASSERT_EQ(adverts.shown.size(), watched ? 2u : 1u);
    adverts.Close(watched);
    play.Wait(1);
    EXPECT_EQ(play.Has("Wand"), watched);
    if (!watched) play.Tap("OK");
    play.Wait(1);
  }
}

}  // namespace
}  // namespace Dravellis::DentistCabinet
