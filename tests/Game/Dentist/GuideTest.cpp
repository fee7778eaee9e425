#include "tests/Game/Dentist/Cabinet.h"
#include "tests/support/HandPlay.h"

namespace Dravellis::DentistCabinet {
namespace {

TEST(Guide, LeavesWhenTheChildTakesTheInstrumentAndComesBackToWhereThatIsLeft) {
  Cabinet play(VisitOf({{Step::YellowTeeth, 1}}));
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  play.Press("Toothbrush");
  play.MoveTo(Vec2(4, 3));
  EXPECT_FALSE(play.HintShown());
  play.Wait(0.5f);
  play.Lift();
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  EXPECT_LT(Distance(play.PlaceOf("HintFinger"), play.MiddleOf("Toothbrush")), 0.1f);
}

TEST(Guide, IsHeardByAChildThatLetsGoHalfWay) {
  Cabinet play(VisitOf({{Step::Saliva, 1}}));
  play.Hear("dentist_saliva");
  play.Wait(5);
  EXPECT_TRUE(play.Hears("dentist_saliva", 8, 1.3f,
                         [&] { play.Drag("SalivaTube", Target("SalivaTube") + Vec2(-2, 0)); }));
}

struct CalmChild : Cabinet {
  using Cabinet::Cabinet;
  void BeforePress(SceneObject&) override {
    Wait(1.5f);
    EXPECT_FALSE(AudioController::IsSoundPlaying("dentist_braces"));
  }
};

TEST(Guide, IsNotHeardByAChildThatPutsOnOneBracketAfterTheOther) {
  CalmChild play(VisitOf({{Step::Brackets, 1}}));
  play.Hear("dentist_braces");
  play.Wait(4);
  FixBrackets(play);
}

TEST(Guide, ShowsADragForASyringeThatLiesAcrossItsGum) {
  DentistTask::Select(VisitOf({{Step::AnalgesicInjection, 1}, {Step::BlackTeeth, 1}}));
  Tavimor::HandPlay play("NewDentistCabinet", Character::Cat, Need::Dentist);
  Take(play, "Injector");
  const PatientTooth& tooth = *TeethThatAre(ToothState::Black)[0];
  play.Bring("Injector", PointOf(tooth.gumZone()));
  play.Wait(0.3f);
  play.Lift();
  play.Wait(2);
  ASSERT_EQ(tooth.gumState(), GumState::Swollen);
  play.DoAsTheHandDoes();
  EXPECT_EQ(tooth.gumState(), GumState::Injected);
}

}  // namespace
}  // namespace Dravellis::DentistCabinet
