#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/Dravellis/DentistCabinet/DentistCabinetController.h"
#include "Game/Scripts/Dravellis/Patient/PatientAnimator.h"
#include "Game/Scripts/Dravellis/Patient/PatientLipsingController.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/support/Analytics.h"

namespace Dravellis::DentistCabinet {
namespace {

using Tavimor::NeedController;
using Tavimor::HospitalHall::HallPlay;
using Tavimor::HospitalHall::kGroundFloor;
using Tavimor::HospitalHall::kThirdFloor;

struct Patient {
  const char* visit;
  Need need;
  const char* hall;
};
void PrintTo(const Patient& patient, std::ostream* out) { *out << patient.visit; }

class Dentist : public testing::TestWithParam<Patient> {};
INSTANTIATE_TEST_SUITE_P(Visits, Dentist,
                         testing::Values(Patient{"Brushing", Need::Dentist, kGroundFloor},
                                         Patient{"Braces", Need::Dentist, kGroundFloor},
                                         Patient{"Freshness", Need::Dentist, kGroundFloor},
                                         Patient{"Microbes", Need::XRay, kThirdFloor}));

TEST_P(Dentist, IsPlayedFromItsDoorBackToTheHall) {
  const auto [visit, need, hall] = GetParam();
  HallPlay play(kThirdFloor);
  play.LookAt("DentistDoor");
  play.TakeFromRow();
  play.MakeIll("Suvik", need);
  play.Put("Suvik", "DentistDoor/DropArea");
  play.Tap(Join(visit, "Visit"));
  ASSERT_TRUE(play.WaitForScene("NewDentistCabinet"));
  play.Wait(1);
  EXPECT_EQ(DentistTasksController::Instance()->dentistTask(), Visit(visit));
  EXPECT_EQ(play.PictureOf("LargeHead/Face/Head"), "Patients/Suvik/Large/Head");

  PlayThroughDentist(play);
  EXPECT_EQ(TeethThatAre(ToothState::Normal).size(), 10u);
  play.WaitFor("WellDone/Prize/Next");
  EXPECT_EQ(NeedController::GetNeed(Character::Suvik), need == Need::Dentist ? Need::None : need);
  play.LeaveByFinalPanel(hall);
}

TEST(DentistDoor, OffersItsVisitsOnlyWhileAPatientStandsInIt) {
  HallPlay play(kThirdFloor);
  const auto offered = [&] {
    return play.Thing("DentistDoor/Visits").transform().localScale().x > 0;
  };
  play.LookAt("DentistDoor");
  play.TakeFromRow();
  EXPECT_FALSE(offered());
  play.Put("Suvik", "DentistDoor/DropArea");
  EXPECT_TRUE(offered());
  play.Put("Suvik", Vec2(14, -4));
  EXPECT_FALSE(offered());
  EXPECT_EQ(Scene::Active().name(), kThirdFloor);
}

// --- Which steps run ---

struct Rows {
  const char* name;
  std::vector<DentistTaskData> rows;
  std::vector<Step> started;
};
void PrintTo(const Rows& rows, std::ostream* out) { *out << rows.name; }

class Runner : public testing::TestWithParam<Rows> {};
INSTANTIATE_TEST_SUITE_P(
    Rows, Runner,
    testing::Values(
        Rows{"TwiceAndUnserved",
             {{Step::YellowTeeth, 1}, {Step::Paste, 1}, {Step::YellowTeeth, 2}, {Step::Saliva, 0}},
             {Step::YellowTeeth, Step::Saliva}},
        Rows{"CountsOfNothing",
             {{Step::BlackTeeth, 0},
              {Step::AnalgesicInjection, 1},
              {Step::SmellInMouth, 0},
              {Step::Garbage, -1},
              {Step::Bacteries, 0},
              {Step::Saliva, 1}},
             {Step::Saliva}},
        Rows{"NothingToTreat",
             {{Step::SealingTool, 1}, {Step::UFLight, 1}, {Step::InsertPlombs, 1}},
             {Step::SealingTool, Step::UFLight, Step::InsertPlombs}},
        Rows{"OnlyUnserved", {{Step::FoodParts, 1}}, {}}));

TEST_P(Runner, StartsEachStepOnceAndAlwaysEnds) {
  Cabinet play(VisitOf(GetParam().rows));
  const auto cabinet = DentistCabinetController::Instance();
  std::vector<Step> started;
  int ends = 0;
  double due = Time::Now() + 4;
  for (const auto& step : FindAllInScenes<DentistTaskController>()) {
    const auto begun = [&, type = step->taskType()] {
      started.push_back(type);
      EXPECT_NEAR(Time::Now(), due, 0.09);
      EXPECT_EQ(AudioController::IsSoundPlaying("DentistStepDone"), started.size() > 1);
    };
    step->started += {step.get(), begun};
    step->completed += {step.get(), [&] { due = Time::Now() + 1; }};
  }
  cabinet->gameplayFinished += {cabinet.get(), [&] { ++ends; }};

  for (const Step step : GetParam().started) {
    if (step == Step::YellowTeeth || step == Step::Saliva) PlayStep(play, step);
  }
  play.WaitFor("WellDone/Prize/Next");
  EXPECT_EQ(started, GetParam().started);
  EXPECT_EQ(ends, 1);
}

TEST(Visit, IsDrawnAndNamedWhenTheHallHasChosenNone) {
  const auto& messages = JXT::HearAnalyticsMessages();
  Cabinet play(nullptr);
  ASSERT_TRUE(DentistTask::Selected());
  EXPECT_EQ(std::ranges::count(messages, DentistTask::Selected()->name()), 1);
}

TEST(Visit, LastsWithItsLooksForOnePatient) {
  Cabinet play(Visit("Braces"));
  ItemDatabase::Choose("Nippers", ItemDatabase::GetInstance()->FindEntry("Nippers")->GetSprite(1));
  play.Wait(1);
  EXPECT_EQ(DentistTask::Selected(), Visit("Braces"));
  JXT::SceneLoaderBase::SwitchToScene(kThirdFloor);
  play.WaitForScene(kThirdFloor);
  EXPECT_EQ(DentistTask::Selected(), nullptr);
  EXPECT_EQ(ItemDatabase::Chosen("Nippers"), nullptr);
}

TEST(Visit, MarksOnlyFreeTeethAndBlackensOnlyFrontOnes) {
  Cabinet play(VisitOf({{Step::BlackTeeth, 8},
                        {Step::BrokenTeeth, 9},
                        {Step::YellowTeeth, 1},
                        {Step::Garbage, 99}}));
  play.WaitForStep(Step::BlackTeeth);
  for (int id = 0; id < 10; ++id) {
    EXPECT_EQ(play.The<PatientTooth>(Join("Tooth", id)).toothState(),
              id <= 5 ? ToothState::Black : ToothState::Broken_Root);
    EXPECT_EQ(play.Has(Join("Bit", id)), id <= 5) << "no food sticks to a root";
  }
  EXPECT_TRUE(StepOf(Step::YellowTeeth).isCompleted());
}

// --- Leaving ---

class Leaving : public testing::TestWithParam<std::tuple<const char*, int>> {};
INSTANTIATE_TEST_SUITE_P(Steps, Leaving,
                         testing::Combine(testing::Values("Brushing", "Braces", "Freshness"),
                                          testing::Range(0, 4)));
INSTANTIATE_TEST_SUITE_P(MoreSteps, Leaving,
                         testing::Combine(testing::Values("Microbes"), testing::Range(0, 2)));

TEST_P(Leaving, InTheMiddleOfAStepStartsNothing) {
  const auto visit = Visit(std::get<0>(GetParam()));
  const int row = std::get<1>(GetParam());
  Cabinet play(visit);
  for (int before = 0; before < row; ++before) PlayStep(play, visit->GetTask(before).type);
  play.WaitForStep(visit->GetTask(row).type);
  play.Wait(2);
  play.Press(Vec2(Camera::Main()->ViewToWorld({0.92f, 0.42f})));  // where the holders are
  play.MoveTo(Vec2(0, -0.5f));
  play.Wait(0.2f);

  const Action<> notByLeaving = [] { EXPECT_FALSE(Scene::BeingLeft()); };
  StepOf(visit->GetTask(row).type).completed += notByLeaving;
  for (const auto& zone : FindAllInScenes<WornZone>()) zone->finished += notByLeaving;
  JXT::SceneLoaderBase::SwitchToScene("Empty");
  play.WaitForScene("Empty");
  play.Lift();
  const size_t things = TopObjects().size();
  play.Wait(20);
  EXPECT_EQ(Scene::Active().name(), "Empty");
  EXPECT_EQ(TopObjects().size(), things);
  for (const char* sound : {"DentistBrush", "DentistDrill", "DentistSpray", "DentistJet"}) {
    EXPECT_FALSE(AudioController::IsSoundPlaying(sound)) << sound;
  }
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::Dentist);
}

// --- The patient ---

TEST(LargeHead, IsThatOfEachPatient) {
  for (const auto& [value, name] : EnumValues<Character>()) {
    if (value <= static_cast<int>(Character::Pimsy)) continue;
    Cabinet play(Visit("Brushing"), static_cast<Character>(value));
    EXPECT_EQ(play.PictureOf("LargeHead/Face/Head"), "Patients/" + name + "/Large/Head");
  }
}

TEST(LargeHead, ReturnsToIdleAfterWhatDoesNotLoop) {
  using enum PatientAnimationState;
  Cabinet play(Visit("Brushing"));
  auto& head = play.The<PatientAnimator>("LargeHead");
  EXPECT_FALSE(play.Has("Tooth0"));
  play.Wait(7);
  EXPECT_EQ(head.state(), IdleMouthOpen);

  const float usual = play.Thing("LargeHead/Face/Eyes").transform().localScale().x;
  Wince(play.The<Animator>("Wince"));
  play.Wait(0.3f);
  EXPECT_GT(play.Thing("LargeHead/Face/Eyes").transform().localScale().x, 1.1f * usual);
  play.Wait(10);
  EXPECT_EQ(head.state(), IdleMouthOpen);

  head.SetState(FearMouthOpen, true);
  head.SetState(IdleMouthOpen, false);
  play.Wait(4);
  EXPECT_EQ(head.state(), IdleMouthClosed);
}

TEST(Lips, FollowTheirCuesOneInAFrame) {
  Cabinet play(Visit("Brushing"));
  auto& lips = play.The<PatientLipsingController>("LargeHead");
  for (const char* broken : {"", "[1]", R"({"mouthCues": [{"end": 1, "value": "D"}]})"}) {
    lips.Play(broken);
    EXPECT_EQ(play.PictureOf("Lips"), "") << broken;
  }
  lips.Play(R"({"metadata": {"duration": 1}, "mouthCues": [{"end": 0.001, "value": "B"},
      {"end": 0.002, "value": "C"}, {"end": 0.3, "value": "D"}, {"end": 0.4, "value": "?"}]})");
  for (const char* shape : {"Narrow", "Open", "Wide"}) {
    EXPECT_EQ(play.PictureOf("Lips"), Join("Dentist/Lips/", shape));
    play.Wait(Play::kFrame);
  }
  play.Wait(1.2f);
  EXPECT_EQ(play.PictureOf("Lips"), "Dentist/Lips/Wide");
  for (const auto& [pitch, shape] : {std::pair(0.9f, "Narrow"), {1.1f, "Open"}}) {
    lips.Play(R"({"metadata": {"duration": 2}, "mouthCues": [{"end": 1, "value": "B"},
        {"end": 2, "value": "C"}]})",
              pitch);
    play.Wait(1);
    EXPECT_EQ(play.PictureOf("Lips"), Join("Dentist/Lips/", shape)) << pitch;
  }
  lips.ReturnToDefaultAttachment();
  EXPECT_EQ(play.PictureOf("Lips"), "");
}

TEST(Lips, HaveCuesAsLongAsEachVisitsLine) {
  Play play("Empty");
  for (const char* language : {"English", "Russian"}) {
    AudioController::Release();
    Languages::SetLanguageByName(language);
    play.Wait(1);
    for (const char* name : {"Brushing", "Braces", "Freshness", "Microbes"}) {
      const auto cues = LipsingData::Parse(Visit(name)->clipTextAsset());
      EXPECT_GT(cues.mouthCues.size(), 10u);
      EXPECT_NEAR(cues.metadata.duration,
                  AudioController::PlayVoice(Visit(name)->audioClip()).Length(), 0.05)
          << name << " in " << language;
    }
  }
}

}  // namespace
}  // namespace Dravellis::DentistCabinet
