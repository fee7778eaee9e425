#include "Game/Scripts/Masseur/AromaOil.h"
#include "Game/Scripts/Masseur/MasseurRoom.h"
#include "tests/Game/Masseur/MasseurSteps.h"

namespace Tavimor::Masseur {
namespace {

// Counts how often an event is raised.
struct Counter {
  explicit Counter(Event<>& event) {
    event += {&*Camera::Main(), [this] { ++count; }};
  }
  int count = 0;
};

struct Visit {
  Character who;
  Need comesWith, leavesWith;
  int screenWidth;
};
class MasseurVisit : public testing::TestWithParam<Visit> {};

TEST_P(MasseurVisit, EndsInTheOintmentPharmacy) {
  const Visit visit = GetParam();
  Screen::SetSize(visit.screenWidth, 768);
  RoomPlay play("Masseur", visit.who, visit.comesWith);
  Counter steps(MasseurItem::OnEnableNextMasseurItem), ends(MasseurController::OnCompleteLevel);
  play.WaitFor(play.patient + "/Bruise");
  PlayThroughMasseur(play);
  EXPECT_FALSE(play.Has(play.patient + "/Bruise"));
  EXPECT_FLOAT_EQ(Camera::Main()->size(), 4);
  EXPECT_GT(Camera::Main()->transform().position().x, play.PlaceOf("Ointment").x + 1.1f)
      << "on to the towel";
  EXPECT_LT(Distance(play.PlaceOf("Bath"), play.PlaceOf("BathPlace")), 0.01f);
  EXPECT_TRUE(play.Has("Foam"));
  EXPECT_TRUE(play.Has(play.patient + "/BareBody")) << "no clothes in the bath";
  EXPECT_TRUE(play.The<Particles>("Drips").playing());
  play.Wait(3.5f);
  EXPECT_FALSE(play.The<Particles>("Drips").playing());
  EXPECT_FLOAT_EQ(Camera::Main()->size(), 5);
  EXPECT_EQ(Camera::Main()->transform().position(), Vec3(0, 0, -10));
  play.WaitForScene("PharmacyOintment");
  EXPECT_EQ(steps.count, 8);
  EXPECT_EQ(ends.count, 1);
  EXPECT_EQ(NeedController::GetNeed(visit.who), visit.leavesWith);
}

INSTANTIATE_TEST_SUITE_P(
    Patients, MasseurVisit,
    testing::Values(Visit{Character::Mirtel, Need::Masseur, Need::PharmacyOintment, 1366},
                    Visit{Character::Lumetta_2, Need::Masseur, Need::PharmacyOintment, 1024},
                    Visit{Character::Frog, Need::XRay, Need::XRay, 1700}),
    [](const auto& row) { return std::string(EnumName(row.param.who)); });

TEST(Masseur, AThingWorksOnceInItsTurnHoweverItIsHandled) {
  RoomPlay play("Masseur");
  Counter steps(MasseurItem::OnEnableNextMasseurItem);
  const Vec2 tub = play.PlaceOf("PourPlace");
  play.Tap("Water");
  play.Wait(2.5f);
  play.Drag("GreenBottle", Vec2(0, 0));
  play.Wait(5);
  EXPECT_EQ(steps.count, 0) << "both were too early";

  play.Drag("Water", Vec2(5, -3));
  play.Wait(0.6f);
  EXPECT_LT(Distance(play.PlaceOf("Water"), tub), 0.01f) << "let go anywhere";
  play.Tap("Water");
  play.Wait(3);
  EXPECT_EQ(steps.count, 1);

  play.Press("GreenBottle");
  play.MoveTo(play.PlaceOf("OverTub") + Vec2(1, -1));
  play.Wait(0.7f);
  EXPECT_LT(Distance(play.PlaceOf("GreenBottle"), tub), 0.01f) << "the finger is still down";
  EXPECT_FALSE(play.Has("OverTub"));
  play.Lift();
  play.Wait(5);
  EXPECT_EQ(steps.count, 2);
  EXPECT_NEAR(play.The<SpriteRenderer>("Liquid").tint().b, 0x8A / 255.0f, 0.01f);

  play.Drag("Salt", Vec2(4, 0));
  play.Wait(5);
  EXPECT_EQ(steps.count, 3);
}

TEST(Masseur, OnlyTheFirstOilCounts) {
  RoomPlay play("Masseur");
  Counter oils(AromaOil::OnAddAromaOil), steps(MasseurItem::OnEnableNextMasseurItem);
  FillTheTub(play);
  play.Tap("Rose");
  PointerEvent secondTap;  // on the list that is sliding away
  play.Thing("Mint").Get<IPointerClick>()->OnPointerClick(secondTap);
  play.Wait(1);
  EXPECT_TRUE(play.Has("RoseBottle"));
  EXPECT_FALSE(play.Has("MintBottle"));
  EXPECT_FALSE(play.Has("RoseOnRack"));
  EXPECT_TRUE(play.Has("MintOnRack"));
  play.Wait(3.2f);
  EXPECT_NEAR(play.The<SpriteRenderer>("Liquid").tint().g, 0xA8 / 255.0f, 0.01f);
  play.Wait(13.8f);
  EXPECT_EQ(oils.count, 1);
  EXPECT_EQ(steps.count, 4);
  play.Wait(1);
  EXPECT_EQ(steps.count, 5);
  play.WaitFor("ThinksOfOintment", 6);
}

TEST(Masseur, TheMassageTakes201StrokesOnTheLegs) {
  RoomPlay play("Masseur");
  Counter massages(Legs::OnEndMasseur);
  const Vec2 legs = play.PlaceOf("Massage");
  play.Rub("Massage");  // too early: no stroke counts, and the hand comes all the same
  FillTheTub(play);
  play.Tap("Orange");
  play.TapWhenShown("Ointment");
  play.WaitForHintAt("Massage", 3);
  play.Wait(0.6f);

  play.Press("Massage");
  EXPECT_FALSE(play.HintShown());
  Stroke(play, 150, legs);
  EXPECT_TRUE(play.Has("Trail"));
  Stroke(play, 100, legs + Vec2(0, 2.2f));
  EXPECT_FALSE(play.Has("Trail"));
  play.Lift();
  play.Wait(9);
  EXPECT_FALSE(play.HintShown());
  play.WaitForHintAt("Massage", 11);  // the child has stopped too soon

  play.Press("Massage");
  Stroke(play, 50, legs);
  play.Wait(1);
  EXPECT_EQ(massages.count, 0);
  Stroke(play, 1, legs);
  play.Wait(0.6f);
  EXPECT_EQ(massages.count, 1);
  Stroke(play, 50, legs);
  play.Wait(1);
  EXPECT_EQ(massages.count, 1);
}

}  // namespace
}  // namespace Tavimor::Masseur
