#include "Game/Scripts/DentistCabinet/Instruments/Caries.h"
#include "Game/Scripts/DentistCabinet/Instruments/Gingivitis.h"
#include "Game/Scripts/DentistCabinet/Instruments/ToothItem.h"
#include "Game/Scripts/PatientFace.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/support/Analytics.h"

namespace Dravellis::DentistCabinet {
namespace {

template <class Condition>
double SecondsUntil(Play& play, Condition condition) {
  const double start = Time::Now();
  play.WaitFor("what is timed", condition);
  return Time::Now() - start;
}

double SecondsUntilEnd(Play& play, Step step) {
  return SecondsUntil(play, [step] { return StepOf(step).isCompleted(); });
}

bool Sounds(const char* name) { return AudioController::IsSoundPlaying(name); }

TEST(CabinetScene, ZoomsInAndRejoicesAWhileAfterTheLastStep) {
  Cabinet play(VisitOf({{Step::Saliva, 1}}));
  play.Wait(0.1f);
  const float wide = Camera::Main()->size();
  play.WaitForStep(Step::Saliva);
  EXPECT_NEAR(wide / Camera::Main()->size(), 1.1f, 0.001f);
  const auto& patient = play.The<Tavimor::PatientFace>(play.patient);
  EXPECT_TRUE(patient.LooksIll());
  HangTube(play);
  play.Wait(0.1f);
  EXPECT_FALSE(patient.LooksIll()) << "it can be seen some time before its joy";
  EXPECT_NEAR(SecondsUntil(play, [] { return Sounds("PatientJoi"); }), 2.9, 0.1);
  EXPECT_EQ(play.Thing("CloseUp").transform().localScale().x, 0) << "the joy can be seen";
}

// The first step comes by real time, and so also behind the pause panel.
TEST(CabinetScene, PausedWhileItOpensStillFindsTheFirstTooth) {
  for (const auto& [visit, offset] :
       {std::pair("Braces", Vec2(-0.75f, 0)), std::pair("Microbes", Vec2(0.75f, -0.5f))}) {
    Cabinet play(Visit(visit));
    play.Wait(1.6f);
    play.Tap("PauseButton");
    play.Wait(5);
    play.Tap("GoOn");
    play.Wait(6);  // the patient speaks on
    const Vec2 meant = PointOf(*Camera::Main()) - offset;
    const auto isThere = [&](const auto& tooth) {
      return Distance(PointOf(*tooth), meant) < 0.15f;
    };
    EXPECT_TRUE(std::ranges::any_of(FindAllInScenes<PatientTooth>(), isThere)) << visit;
    PlayStep(play, Visit(visit)->GetTask(0).type);
    play.Wait(1);
    EXPECT_LT(Length(PointOf(*Camera::Main())), 0.01f) << "it is back after the step";
  }
}

TEST(Tray, ComesOnlyForMoreThanThreeTeeth) {
  for (const int teeth : {3, 4}) {
    Cabinet play(VisitOf({{Step::BlackTeeth, teeth}}));
    auto& step = StepOf(Step::BlackTeeth);
    step.completed += {&step, [&] { EXPECT_EQ(play.PlaceOf("Tray").x > -7, teeth == 4); }};
    PlayStep(play, Step::BlackTeeth);
  }
}

TEST(NewTeeth, LeadTheCameraFromTheFirstGapToTheLastAndBack) {
  Cabinet play(VisitOf({{Step::InsertPlombs, 1}}));
  play.Wait(3.5f);
  const float usual = Camera::Main()->size();
  for (const char* gap : {"Tooth0", "Tooth2", "Tooth5"}) {
    play.The<PatientTooth>(gap).SetToothState(ToothState::Empty);
  }
  play.Wait(2);
  for (const char* gap : {"Tooth0", "Tooth5", "Tooth2"}) {
    EXPECT_NEAR(Camera::Main()->size(), 0.65f * usual, 0.01f);
    EXPECT_LT(Distance(PointOf(*Camera::Main()), play.PlaceOf(gap) + Vec2(1, 0)), 0.15f) << gap;
    for (const auto& piece : FindAllInScenes<ToothItem>()) {
      if (piece->bindedTooth->name() == gap) play.Carry(piece->object(), play.PlaceOf(gap));
    }
    play.Wait(1);
  }
  EXPECT_NEAR(Camera::Main()->size(), usual, 0.01f);
}

TEST(ToothEnd, ShowsItsPlaceAsSoonAsItIsTaken) {
  Cabinet play(VisitOf({{Step::BrokenTeeth, 2}}));
  play.Wait(6);
  const auto end = play.All("Piece")[0];
  play.Press(end);
  play.MoveTo(play.MiddleOf(end) - Vec2(0.5f, 0), 0.04f);
  const auto& ghost = play.The<SpriteRenderer>("Ghost");
  EXPECT_LT(SecondsUntil(play, [&] { return ghost.colour().a > 0.7f; }), 0.5);
  EXPECT_EQ(ghost.GetInParents<PatientTooth>(), end->Get<ToothItem>()->bindedTooth);
}

TEST(ToothEnd, BringsAFarToothIntoSightOnANarrowScreen) {
  Screen::SetSize(768, 576);
  Cabinet play(VisitOf({{Step::BrokenTeeth, 10}}));
  play.Wait(6);
  const auto& panel = play.The<SpriteRenderer>("BrokenTeeth/Panel");
  const auto inSight = [&](const PatientTooth& tooth) {
    const Box area = tooth.toothRenderer().bounds();
    return area.min.x > Camera::Main()->view().min.x && area.max.x < panel.bounds().min.x;
  };
  const auto next = play.Thing("Ghost").GetInParents<PatientTooth>();
  const auto ends = play.All("Piece");
  for (const auto& end : ends) end->SetActive(false);  // the panel is too short for all at once
  for (const auto& end : ends) {
    end->SetActive(true);
    end->transform().SetLocalPosition(Vec3(0));
    const PatientTooth& tooth = *end->Get<ToothItem>()->bindedTooth;
    const bool wasInSight = inSight(tooth);
    const Vec2 view = PointOf(*Camera::Main());
    play.Press(end);
    play.MoveTo(play.MiddleOf(end) + Vec2(0, 1));
    play.Wait(1);
    EXPECT_TRUE(inSight(tooth)) << tooth.name();
    if (wasInSight) {
      EXPECT_LT(Distance(PointOf(*Camera::Main()), view), 0.01f) << tooth.name();
    }
    play.Lift();
    play.Wait(1);
    EXPECT_TRUE(inSight(*next)) << "after " << tooth.name();
    end->SetActive(false);
  }
}

TEST(Braces, AreSeenOnTheSmileAndOnThePatientInTheChair) {
  Cabinet play(VisitOf({{Step::Brackets, 1}}));
  PlayStep(play, Step::Brackets);
  for (const std::string laugh : {"LargeHead/Face/Smile", "Cat/MouthOpen/Teeth"}) {
    play.WaitFor(laugh + "/WornBrackets", 10);
    for (const auto& [place, tooth] : {std::pair("Worn0", "Tooth6"), {"Worn4", "Tooth7"}}) {
      EXPECT_EQ(play.PictureOf(laugh + "/WornBrackets/" + place),
                play.PictureOf(std::string(tooth) + "/BracketOutline/Look"));
    }
  }
}

// The view follows the gum that is next.
TEST(Syringe, IsSeenWithTheWholeMouthAndBothEyesFromEachGumOnANarrowScreen) {
  struct Case {
    Vec2 screen;
    Character who;
    float eyesTop;  // above their middle
  };
  for (const auto& [screen, who, eyesTop] :
       {Case{{1024, 768}, Character::Cat, 0.9f}, Case{{1024, 768}, Character::Frog, 1.7f}}) {
    Screen::SetSize(screen.x, screen.y);
    Cabinet play(VisitOf({{Step::AnalgesicInjection, 1}, {Step::BlackTeeth, 6}}), who);
    play.WaitForStep(Step::AnalgesicInjection);
    auto swollen = TeethThatAre(ToothState::Black);
    ASSERT_EQ(swollen.size(), 6u) << "upper and lower ones";
    while (!swollen.empty()) {
      play.Wait(2.5f);
      const Vec2 seen = PointOf(*Camera::Main()) + Vec2(0.75f, 0);
      const auto next = std::ranges::find_if(
          swollen, [&](const auto& tooth) { return Distance(PointOf(*tooth), seen) < 0.1f; });
      ASSERT_NE(next, swollen.end());
      const std::string from = (*next)->name();
      for (const float corner : {-3.4f, 3.4f}) {
        const Vec2 eye = play.PlaceOf("LargeHead/Face/Eyes") + Vec2(corner, eyesTop);
        EXPECT_TRUE(Camera::Main()->view().Contains(eye)) << from << ' ' << corner;
      }
      for (const char* part : {"LargeHead/Face/Mouth", "Holder/Injector"}) {
        const Box area = play.ScreenArea(part);
        EXPECT_TRUE(area.min.x >= 0 && area.min.y >= 0) << from << ' ' << part;
        EXPECT_TRUE(area.max.x <= screen.x && area.max.y <= screen.y) << from << ' ' << part;
      }
      Numb(play, **next);
      swollen.erase(next);
    }
  }
}

TEST(Syringe, BringsTheViewCloseOnAWideScreen) {
  Cabinet play(VisitOf({{Step::AnalgesicInjection, 1}, {Step::BlackTeeth, 1}}));
  play.Wait(3.5f);
  const float usual = Camera::Main()->size();
  play.WaitForStep(Step::AnalgesicInjection);
  play.Wait(2);
  EXPECT_NEAR(Camera::Main()->size(), 0.75f * usual, 0.01f);
}

TEST(Filling, IsDoneASecondAfterNineTenthsArePainted) {
  Cabinet play(VisitOf({{Step::Caries, 1}, {Step::SealingTool, 1}, {Step::UFLight, 1}}));
  PlayStep(play, Step::Caries);
  EXPECT_FALSE(Sounds("DentistDrill"));
  auto& filling = play.The<DrawingSprite>("Filling");
  double lastStroke = 0, done = 0;
  filling.OnDrawing += {&filling, [&] {
                          EXPECT_LT(filling.progress(), 0.9f);
                          lastStroke = Time::Now();
                        }};
  filling.OnDrawed += {&filling, [&] { done = Time::Now(); }};
  PlayStep(play, Step::SealingTool);
  EXPECT_GE(filling.GetDrawedPixels(),
            0.9 * DrawingSprite::GetPixels(*filling.Get<SpriteRenderer>()->picture()));
  EXPECT_NEAR(done - lastStroke, 1, 0.1);
}

TEST(Spray, FillsTheBarCloudByCloudAndIsSilentOnceLetGo) {
  Cabinet play(VisitOf({{Step::SmellInMouth, 2}}));
  Take(play, "Spray");
  play.Wait(3);
  EXPECT_EQ(play.Rings(), 2);
  const auto clouds = play.All("Cloud");
  WearDown(play, "Spray", {clouds[0]});
  play.Wait(0.5f);
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 0.5f, 0.1f);
  EXPECT_EQ(play.Rings(), 0);
  play.Bring("Spray/Tip", Vec2(clouds[1]->transform().position()));
  EXPECT_TRUE(Sounds("DentistSpray"));
  play.Lift();
  play.Wait(0.1f);
  EXPECT_FALSE(Sounds("DentistSpray"));
  play.WaitFor("the last cloud", [&] { return !clouds[1]->Get<Health>()->isAlive(); });
  EXPECT_NEAR(SecondsUntilEnd(play, Step::SmellInMouth), 2, 0.1);
}

TEST(Rings, CloseAsSoonAsTheToolIsAtWork) {
  for (const Step step : {Step::YellowTeeth, Step::SmellInMouth}) {
    const bool brushes = step == Step::YellowTeeth;
    const std::string tool = brushes ? "Toothbrush" : "Spray";
    Cabinet play(VisitOf({{step, 2}}));
    Take(play, tool);
    play.Wait(3);
    EXPECT_EQ(play.Rings(), 2) << tool;
    const Vec2 treated = brushes ? PointOf(*TeethThatAre(ToothState::Yellow)[0])
                                 : Vec2(play.All("Cloud")[0]->transform().position());
    play.Bring(tool + "/Tip", treated);
    play.Wait(0.4f);
    EXPECT_EQ(play.Rings(), 0) << tool;
    EXPECT_TRUE(Sounds(brushes ? "DentistBrush" : "DentistSpray"));
    play.Lift();
  }
}

TEST(Lamp, HumsOnWhileItMovesOverTheSealAndIsSilentBesideIt) {
  Cabinet play(VisitOf({{Step::Caries, 1}, {Step::SealingTool, 1}, {Step::UFLight, 1}}));
  PlayStep(play, Step::Caries);
  PlayStep(play, Step::SealingTool);
  Take(play, "UFLight");
  play.Bring("UFLight/Tip", "Seal");
  const auto sounds = AudioController::GetGroup(JXT::StreamGroup::FX)->GetAllPlaying();
  const auto hum = std::ranges::find_if(
      sounds, [](const auto& sound) { return sound.Clip()->name() == "DentistLamp"; });
  ASSERT_NE(hum, sounds.end());
  hum->Time(0);
  play.Bring("UFLight/Tip", Target("Seal") + Vec2(1.85f, 0));
  EXPECT_TRUE(hum->IsPlaying()) << "it is over the seal's edge";
  play.Bring("UFLight/Tip", Target("Seal") + Vec2(4, 0));
  EXPECT_FALSE(Sounds("DentistLamp"));
}

TEST(Tube, IsTakenByEitherCheekAndStaysThere) {
  for (const char* cheek : {"LeftCheek", "RightCheek"}) {
    Random::Seed(1);  // so the hint means the same one both times
    Cabinet play(VisitOf({{Step::Saliva, 1}}));
    Take(play, "SalivaTube");
    EXPECT_EQ(play.Rings(), 0);
    play.Wait(3);
    EXPECT_EQ(play.Rings(), 1);
    play.Bring("SalivaTube/Tip", cheek);
    play.Lift();
    play.Wait(1);
    EXPECT_TRUE(StepOf(Step::Saliva).isCompleted()) << cheek;
    EXPECT_EQ(play.Rings(), 0);
    EXPECT_FALSE(play.The<Collider>("SalivaTube").enabled());
  }
}

TEST(Tube, HungInDuringAReminderIsFollowedByTheNextTaskAlone) {
  Cabinet play(VisitOf({{Step::Saliva, 1}, {Step::Gingivitis, 1}}));
  play.WaitForStep(Step::Saliva);
  Take(play, "SalivaTube");
  AudioController::PlayVoice("how-carry");
  play.Bring("SalivaTube/Tip", "LeftCheek");
  play.Lift();
  play.Hear("dentist_gums");
  play.Wait(0.2f);
  EXPECT_FALSE(Sounds("how-carry"));
}

TEST(Tube, LeavesTheMouthThatWillCloseWhenTheGumsTurnComes) {
  Cabinet play(VisitOf({{Step::Saliva, 1}, {Step::Gingivitis, 3}}));
  play.WaitForStep(Step::Saliva);
  HangTube(play);
  EXPECT_EQ(play.Thing("SalivaTube").parent()->name().find("Holder"), std::string::npos);
  play.WaitForStep(Step::Gingivitis);
  play.Wait(0.6f);
  EXPECT_EQ(play.Thing("SalivaTube").parent()->name(), "Holder");
  EXPECT_GT(play.ScreenArea("SalivaTube").min.x, Screen::Size().x);
}

TEST(SoreSpots, AreThreeOrFourAndNeverMoreThanThreeAtOnce) {
  static int healed = 0;
  Gingivitis::OnDeathGingivitis += [] { ++healed; };
  std::set<int> counts;
  for (int visit = 0; visit < 8; ++visit) {
    Random::Seed(visit);
    healed = 0;
    Cabinet play(VisitOf({{Step::Gingivitis, 1}}));
    play.Wait(6);
    EXPECT_EQ(play.All("Sore").size(), 3u);
    EXPECT_EQ(play.Rings(), 3);
    PlayStep(play, Step::Gingivitis);
    play.Wait(1);
    EXPECT_FALSE(play.Has("Sore") || play.Has("Gel") || play.Rings() > 0);
    counts.insert(healed);
  }
  EXPECT_EQ(counts, (std::set{3, 4}));
}

TEST(MicrobeCounter, CountsDownToNothingAndTellsOfEveryFourth) {
  Cabinet play(VisitOf({{Step::Bacteries, 4}}));
  play.WaitForStep(Step::Bacteries);
  const auto& messages = JXT::HearAnalyticsMessages();
  PlayStep(play, Step::Bacteries);
  EXPECT_EQ(play.TextOf("Counter/Left"), "0");
  EXPECT_EQ(messages, (std::vector<std::string>{"Level_№_5_number_of_dead_microbes_№_4",
                                                "Level_№_5_number_of_dead_microbes_№_8"}));
}

}  // namespace
}  // namespace Dravellis::DentistCabinet
