#include "Game/Scripts/DB/LevelRecords.h"
#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/AnalyticsManager.h"
#include "core/Runtime/Services/BufferManager.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/Game/DentistLevels/LevelSteps.h"
#include "tests/Game/HospitalHall/HallPlay.h"

namespace DentistLevels {
namespace {

using Dravellis::DentistTask;
using Dravellis::DentistCabinet::PlayThroughDentist;
using Dravellis::DentistCabinet::Visit;
using Dravellis::DentistCabinet::VisitOf;
using Step = Dravellis::DentistTaskType;
using Tavimor::RoomPlay;
using Tavimor::HospitalHall::HallPlay;
using Tavimor::HospitalHall::kThirdFloor;

constexpr const char* kFinalButton = "WellDone/Screen/Next";

std::string logged;
void HearAnalytics() {
  JXT::AnalyticsManager::OnLogEvent +=
      [](const std::string&, const Json& fields) { logged += fields.dump(); };
}

struct Level {
  std::string name;
  void (*playThrough)(Play&);
  std::string lastLogged = "", neverLogged = "№";
};
void PrintTo(const Level& level, std::ostream* out) { *out << level.name; }

class DentistLevel : public testing::TestWithParam<Level> {};
INSTANTIATE_TEST_SUITE_P(
    All, DentistLevel,
    testing::Values(Level{"Suitcase", PlayThroughSuitcase},
                    Level{"ProductSorting", PlayThroughProductSorting,
                          "Level_№_3_product_number_№_4", "product_number_№_5"},
                    Level{"Sweets", PlayThroughSweets},
                    Level{"LaserMicrobes", PlayThroughLaserMicrobes},
                    Level{"XRayPhotos", PlayThroughXRayPhotos, "Level_№_6_XRay_photo_number_№_3",
                          "photo_number_№_4"},
                    Level{"MicrobePanel", PlayThroughMicrobePanel},
                    Level{"SoreGums", PlayThroughSoreGums},
                    Level{"LevelCabinet", PlayThroughDentist, "", "product_number"}));

TEST_P(DentistLevel, IsPlayedFromTheHallAndBackAndEarnsThreeStars) {
  const Level& level = GetParam();
  HallPlay play(kThirdFloor);
  HearAnalytics();
  play.LookAt("DentistToys");
  play.Tap(level.name + "Toy");
  ASSERT_TRUE(play.WaitForScene("Dentist" + level.name));
  EXPECT_FALSE(Store::Has(level.name + "_IsCompleted"));

  // It must be won, not ended for a child that has stopped.
  if (const auto idle = FindInScenes<Tavimor::AutoCompletionController>()) idle->StopAutoComplete();
  level.playThrough(play);
  play.WaitFor(kFinalButton, 5);
  EXPECT_EQ(Store::GetInt(level.name + "_IsCompleted"), 1);
  EXPECT_EQ(Store::GetInt(level.name + "_StarsCount"), 3);
  EXPECT_NE(logged.find(level.lastLogged), std::string::npos);
  EXPECT_EQ(logged.find(level.neverLogged), std::string::npos);
  play.LeaveByFinalPanel(kThirdFloor);
  play.Wait(10);
}

TEST_P(DentistLevel, LeftInTheMiddleEarnsNothing) {
  const std::string& name = GetParam().name;
  JXT::BufferManager::SetVar(DB::LevelObject::kSelected,
                             LoadRecord<DB::LevelObject>("Dentist/Levels/" + name));
  RoomPlay play("Dentist" + name);
  play.Wait(4);
  JXT::SceneLoaderBase::SwitchToScene(kThirdFloor);
  play.WaitForScene(kThirdFloor);
  play.Wait(45);
  EXPECT_EQ(Scene::Active().name(), kThirdFloor);
  EXPECT_FALSE(Store::Has(name + "_IsCompleted"));
}

TEST(LevelRecords, KeepTheBestStarsAndTheNearestSkin) {
  const auto level = LoadRecord<DB::LevelObject>("Dentist/Levels/Sweets");
  Store::SetInt("Sweets_IsCompleted", 2);
  EXPECT_FALSE(level->IsCompleted());
  level->Complete(3);
  level->Complete(1);
  EXPECT_TRUE(level->IsCompleted());
  DB::SeasonObject season;
  season.levels = {level, LoadRecord<DB::LevelObject>("Dentist/Levels/SoreGums")};
  EXPECT_EQ(season.StarsCount(), 3);

  static int changes = 0;
  DB::DecoreObject decor;
  decor.OnSkinChanged += [] { ++changes; };
  decor.SetSkin(1);
  decor.skins = {{nullptr, 0}, {nullptr, 5}, {nullptr, 5}};
  decor.SetSkin(0);
  decor.SetSkin(7);
  EXPECT_EQ(Store::GetInt("id_Level"), 2);
  EXPECT_EQ(changes, 1);
  decor.Open(2);
  EXPECT_TRUE(decor.IsOpened(0));
  EXPECT_FALSE(decor.IsOpened(1));
  EXPECT_EQ(Store::GetInt("id_Skin_2_IsOpened"), 1);
}

TEST(DentistSuitcase, PacksEachInstrumentOnItsShadowAndTheCabinetShowsTheChosenLook) {
  DentistTask::Select(VisitOf({{Step::Caries, 1}, {Step::YellowTeeth, 1}}));
  RoomPlay play("DentistSuitcase");
  play.Wait(1);
  EXPECT_FALSE(play.Has("Button2"));
  SceneObject& brush = play.Thing("Button0/Look");
  PlayThroughSuitcase(play);
  play.Wait(1.5f);
  EXPECT_LT(Distance(Vec2(brush.transform().position()), play.PlaceOf("Shadow 1")), 0.01f);

  DentistTask::Select(Visit("Brushing"));
  JXT::SceneLoaderBase::SwitchToScene("NewDentistCabinet");
  play.WaitFor("Toothbrush");
  play.Wait(0.1f);
  EXPECT_EQ(play.PictureOf("Toothbrush/Look"), "Dentist/Instruments/ToothbrushRose");
}

TEST(DentistSuitcase, IgnoresAButtonWhileThePanelChangesAndSkipsWhatHasNoPlace) {
  ExpectError("There is not enough positions for all skins (4 < 5)");
  DentistTask::Select(VisitOf({{Step::YellowTeeth, 1},
                               {Step::Caries, 1},
                               {Step::Caries, 1},
                               {Step::Saliva, 1},
                               {Step::Garbage, 1}}));
  RoomPlay play("DentistSuitcase");
  play.Wait(1);
  play.Tap("Button0");
  ChooseLook(play, "Button1", 2);
  EXPECT_EQ(play.PictureOf("Button0/Look"), "Dentist/Instruments/ToothbrushSunny");
  EXPECT_EQ(Dravellis::ItemDatabase::Chosen("Drill"), nullptr);
  play.Wait(2.5f);
  play.Tap("Pack");
  play.WaitFor(kFinalButton);
}

TEST(DentistProductSorting, CrossesOutASweetAndEndsForAChildThatHasStopped) {
  RoomPlay play("DentistProductSorting");
  play.WaitFor("Spotlight");
  play.WaitForHintAt("First");
  play.Tap("First");
  for (int i = 0; i < 100 && !play.Has("Cross"); ++i) {
    play.Wait(0.2f);
    TapOne<Product>(play, [](const Product& food) { return food.name() == "Treat"; });
  }
  EXPECT_TRUE(play.Has("Cross"));
  EXPECT_EQ(play.All("Tick").size(), 1u);
  play.Wait(39);
  EXPECT_FALSE(play.Has("Cross"));
  EXPECT_FALSE(play.Has(kFinalButton));
  play.WaitFor(kFinalButton, 4);
}

TEST(DentistLaserMicrobes, ComeAgainAfterTheLimitAndTheKillAfterTheFullBarEndsIt) {
  RoomPlay play("DentistLaserMicrobes");
  for (int kills = 0; kills < 9; ++kills) {
    play.Wait(7);
    ASSERT_EQ(play.All("LaserPest").size(), 4u);
    EXPECT_FLOAT_EQ(play.The<Slider>("Bar").value(), static_cast<float>(kills) / 8);
    const Vec2 microbe = play.All("LaserPest")[0]->transform().position();
    play.Tap(microbe);
  }
  play.WaitFor(kFinalButton, 4);
}

TEST(DentistXRayPhotos, HintAtABadToothAndEndAfterAMinute) {
  RoomPlay play("DentistXRayPhotos");
  play.WaitFor("Timer");
  play.Wait(30);
  EXPECT_TRUE(play.Has("FocusMarker"));
  EXPECT_NEAR(play.The<Image>("Timer/Left").fill(), 0.5f, 0.01f);
  EXPECT_TRUE(TapOne<BadTooth>(play, [](const auto&) { return true; }));
  play.Wait(30);
  EXPECT_FALSE(play.Has(kFinalButton));
  play.WaitFor(kFinalButton, 4);
}

TEST(DentistMicrobePanel, OffersThePistolNextHoweverOftenTheSprayIsPressed) {
  RoomPlay play("DentistMicrobePanel");
  play.Wait(2);
  const Vec2 button = play.MiddleOf("Choice1") + Vec2(0.8f, 0);
  play.Tap(button);
  play.Tap(button);
  play.Wait(2);
  EXPECT_EQ(play.PictureOf("Spray/Look"), "Dentist/Instruments/SprayRose");
  EXPECT_EQ(play.PictureOf("Choice0/Icon"), "Dentist/Instruments/WaterJet");
}

TEST(DentistLevelCabinet, BeginsWhenThePatientHasSpokenOrIsCutShort) {
  DentistTask::Select(Visit("Brushing"));
  RoomPlay play("DentistLevelCabinet");
  const auto& brushing = Dravellis::DentistCabinet::StepOf(Step::YellowTeeth);
  play.WaitFor("lips that move", [&] { return !play.PictureOf("LargeHead/Face/Lips").empty(); });
  EXPECT_FALSE(brushing.isActive());
  EXPECT_EQ(AudioController::StopSound("dentist_visit_brushing"), 1);
  play.Wait(1.2f);
  EXPECT_TRUE(brushing.isActive());
  EXPECT_EQ(play.PictureOf("LargeHead/Face/Lips"), "");
}

}  // namespace
}  // namespace DentistLevels
