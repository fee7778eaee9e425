#include "Game/Scripts/DB/LevelRecords.h"
#include "Game/Scripts/DentistCabinet/MicrobePanels/InstrumentPanels.h"
#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"
#include "Game/Scripts/Dravellis/SuitCase/Skins.h"
#include "Game/Scripts/Extensions/Constants.h"
#include "core/Runtime/SceneManagement/SceneLoaderBase.h"
#include "core/Runtime/Services/BufferManager.h"
#include "tests/Game/Dentist/Cabinet.h"
#include "tests/Game/DentistLevels/LevelSteps.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/support/Analytics.h"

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

constexpr const char* kFinalButton = "WellDone/Prize/Next";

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
  const std::string& logged = JXT::HearAnalytics();
  play.LookAt("DentistToys");
  play.Tap(level.name + "Toy");
  ASSERT_TRUE(play.WaitForScene("Dentist" + level.name));
  EXPECT_FALSE(Store::Has(level.name + "_IsCompleted"));

  // It must be won, not ended for a child that has stopped.
  if (const auto idle = FindInScenes<Tavimor::AutoCompletionController>()) idle->StopAutoComplete();
  level.playThrough(play);
  play.WaitFor(kFinalButton, 8);
  EXPECT_EQ(Store::GetInt(level.name + "_IsCompleted"), 1);
  EXPECT_EQ(Store::GetInt(level.name + "_StarsCount"), 3);
  EXPECT_NE(logged.find(level.lastLogged), std::string::npos);
  EXPECT_EQ(logged.find(level.neverLogged), std::string::npos);
  EXPECT_EQ(JXT::BufferManager::GetVar("CareFinished", false), level.name == "LevelCabinet");
  EXPECT_FALSE(JXT::BufferManager::GetVar<std::shared_ptr<DB::LevelObject>>("SelectedLevelObject"));
  play.LeaveByFinalPanel(kThirdFloor);
  play.Wait(10);
}

TEST_P(DentistLevel, LeftInTheMiddleEarnsNothing) {
  const std::string& name = GetParam().name;
  JXT::BufferManager::SetVar(Constants::levelObjectKey,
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
  EXPECT_FLOAT_EQ(brush.transform().localScale().x, 1);
  EXPECT_FLOAT_EQ(play.PlaceOf("Button1").y, 10);

  DentistTask::Select(Visit("Brushing"));
  JXT::SceneLoaderBase::SwitchToScene("NewDentistCabinet");
  play.WaitFor("Toothbrush");
  play.Wait(0.1f);
  EXPECT_EQ(play.PictureOf("Toothbrush/Look"), "Dentist/Instruments/ToothbrushRose");
}

TEST(DentistSuitcase, BeginsWithTheFirstLooksAndHandsItsVisitOnOnlyWhenItIsPacked) {
  using Dravellis::ItemDatabase;
  for (const bool packs : {false, true}) {
    DentistTask::Select(Visit("Brushing"));
    ItemDatabase::Choose("Drill", Dravellis::SuitCaseCollect::LookOf("Drill", 2));
    RoomPlay play("DentistSuitcase");
    play.Wait(1);
    EXPECT_EQ(ItemDatabase::Chosen("Drill"), nullptr);
    ChooseLook(play, "Button0", 1);
    if (packs) {
      play.Wait(2.5f);
      play.Tap("Pack");
    }
    JXT::SceneLoaderBase::SwitchToScene(kThirdFloor);
    play.WaitForScene(kThirdFloor);
    EXPECT_EQ(DentistTask::Selected() != nullptr, packs);
    EXPECT_EQ(ItemDatabase::Chosen("Toothbrush") != nullptr, packs);
  }
}

TEST(DentistSuitcase, IgnoresAButtonInSilenceWhileThePanelChangesAndSkipsWhatHasNoPlace) {
  ExpectError("There is not enough positions for all skins (4 < 5)");
  DentistTask::Select(VisitOf({{Step::YellowTeeth, 1},
                               {Step::Caries, 1},
                               {Step::Caries, 1},
                               {Step::Saliva, 1},
                               {Step::Garbage, 1}}));
  RoomPlay play("DentistSuitcase");
  play.Wait(1);
  play.Tap("Button0");
  play.Wait(0.5f);
  play.Tap("Button1");
  play.Wait(0.1f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
  play.Wait(1.6f);
  play.Tap(*play.Thing("Looks/Column").children().at(2));
  EXPECT_EQ(play.PictureOf("Button0/Look"), "Dentist/Instruments/ToothbrushSunny");
  EXPECT_EQ(Dravellis::ItemDatabase::Chosen("Drill"), nullptr);
  play.Wait(2.5f);
  play.Tap("Pack");
  play.WaitFor(kFinalButton);
}

TEST(DentistSuitcase, TheHandLeadsFromAnInstrumentOverItsLooksToThePacking) {
  RoomPlay play("DentistSuitcase");
  for (const char* next : {"Button0", "SkinView#2", "Button1", "SkinView#2", "Button2",
                           "SkinView#2", "Button3", "SkinView#2", "Pack"}) {
    play.Wait(2.5f);
    play.WaitForHintAt(next);
    play.Tap(next);
  }
  play.Wait(8);
  EXPECT_TRUE(play.Has(kFinalButton));
  EXPECT_FALSE(play.HintShown());
}

TEST(DentistSuitcase, IsToBePackedOnceEachInstrumentHasItsColour) {
  RoomPlay play("DentistSuitcase");
  play.Wait(1);
  for (const char* button : {"Button0", "Button1", "Button2", "Button3"}) {
    EXPECT_FALSE(AudioController::IsSoundPlaying("level_suitcase_pack")) << button;
    ChooseLook(play, button, 1);
    play.Wait(0.8f);
  }
  EXPECT_TRUE(AudioController::IsSoundPlaying("level_suitcase_pack"));
}

TEST(SkinItem, StoresItsLookAtATap) {
  RoomPlay play("DentistTwinTeeth");
  play.Tap("PinkDrill");
  EXPECT_EQ(Dravellis::ItemDatabase::Chosen("Drill"),
            Dravellis::SuitCaseCollect::LookOf("Drill", 1));
  EXPECT_FALSE(play.The<Collider>("PinkDrill").enabled());
}

TEST(DentistProductSorting, ThrowsWhatIsAskedForToASlowChildAndEndsWithThreeFoodsLeft) {
  RoomPlay play("DentistProductSorting");
  play.The<Tavimor::AutoCompletionController>("Idle").StopAutoComplete();
  play.WaitFor("Spotlight");
  play.Tap("First");
  auto& targets = play.The<NewScorePanel>("Targets");
  play.WaitFor("a call for help", [&] { return targets.IsNeedHelp(); });
  for (int helped = 0; helped < 5; ++helped) {
    targets.Helper();
    const size_t thrown = play.All("Food").size();
    play.WaitFor("the help", [&] { return !targets.IsNeedHelp(); }, 1.6f);
    EXPECT_TRUE(IsAskedFor(*play.All("Food").at(thrown)->Get<Product>()));
  }
  EXPECT_EQ(play.PictureOf("Stock5"), "DentistLevels/Food/Plum");
  play.WaitFor(kFinalButton, 150);
  EXPECT_EQ(ObjectPooler::Instance->CountLeft("goodProduct"), 3);
}

TEST(DentistProductSorting, TakesAQuickSecondTapOnARightFoodForNoMistake) {
  RoomPlay play("DentistProductSorting");
  play.Wait(5.5f);
  const Vec2 food = play.PlaceOf("First");
  for (int tap = 0; tap < 2; ++tap) {
    play.Press(food);
    play.Lift();
  }
  EXPECT_EQ(play.The<NewScorePanel>("Targets").targetProductList.size(), 3u);
  EXPECT_FALSE(AudioController::IsSoundPlaying("level_wrong"));
}

TEST(DentistProductSorting, SaysOnceInTwoSecondsThatAFoodIsWrong) {
  RoomPlay play("DentistProductSorting");
  play.WaitFor("Spotlight");
  auto& targets = play.The<NewScorePanel>("Targets");
  for (const auto& [pause, speaks] : {std::pair(0.0f, 1), {1.8f, 0}, {0.3f, 1}}) {
    play.Wait(pause);
    targets.CheckTargetProduct("", play.The<Product>("First"));
    play.Wait(0.04f);
    EXPECT_EQ(AudioController::StopSound("level_wrong"), speaks) << pause;
  }
}

TEST(DentistProductSorting, HearsNoTouchOnceItIsWon) {
  RoomPlay play("DentistProductSorting");
  PlayThroughProductSorting(play);
  AudioController::StopSound("level_wrong");
  for (int i = 0; i < 7; ++i) {
    TapOne<Product>(play, [](const auto&) { return true; });
    play.Wait(0.2f);
    EXPECT_EQ(AudioController::StopSound("level_wrong"), 0);
  }
}

TEST(DentistProductSorting, EndsWithTheFoodsInTheBasketAndNothingInTheAir) {
  RoomPlay play("DentistProductSorting");
  PlayThroughProductSorting(play);
  play.Wait(1);
  for (int i = 0; i < 4; ++i) {
    EXPECT_EQ(play.PictureOf(Join("Caught", i)), play.PictureOf(Join("Target", i, "/Wanted")));
    EXPECT_LT(Distance(play.PlaceOf(Join("Caught", i)), play.PlaceOf("BasketPlace")), 1);
  }
  for (int i = 0; i < 4; ++i) {
    EXPECT_TRUE(FindAllInScenes<TossedObject>().empty());
    play.Wait(1);
  }
}

TEST(DentistXRayPhotos, AreSeenToRefuseATouchBesideABadTooth) {
  RoomPlay play("DentistXRayPhotos");
  play.Wait(16);
  play.Tap(Vec2(-3.2f, 2.3f));
  EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow"));
  play.Wait(0.05f);
  EXPECT_NE(play.Thing("Pile").transform().localScale(), Vec3(1));
}

TEST(DentistSweets, ASweetCountsOnceAndAGoodFoodNever) {
  RoomPlay play("DentistSweets");
  for (const std::string name : {"Sweet", "Snack"}) {
    const auto tap = [&](const Sweets& food) { return food.name() == name; };
    for (int i = 0; i < 100 && !TapOne<Sweets>(play, tap); ++i) play.Wait(0.2f);
    EXPECT_TRUE(TapOne<Sweets>(play, tap));
    EXPECT_FLOAT_EQ(play.The<Slider>("Bar").value(), 0.125f) << name;
  }
}

TEST(DentistProductSorting, CrossesOutASweetAndEndsForAChildThatHasStopped) {
  RoomPlay play("DentistProductSorting");
  play.WaitFor("Spotlight");
  play.TapWhenShown("First");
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

// The 40 seconds run on behind the pause box, and so does what chatters meanwhile.
TEST(DentistLevel, ThatEndsBehindThePauseBoxKeepsItsJoyUntilThatIsClosed) {
  for (const std::string scene : {"DentistLaserMicrobes", "DentistProductSorting"}) {
    RoomPlay play(scene);
    play.Wait(6);
    if (play.Has("Spotlight")) play.Tap("First");
    play.Tap("PauseButton");
    play.Wait(1);
    const auto sounds = [] {
      return AudioController::GetGroup(JXT::StreamGroup::FX)->GetAllPlaying().size() +
             AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying().size();
    };
    const size_t held = sounds();
    play.Wait(50);
    EXPECT_EQ(sounds(), held) << scene;
    EXPECT_FALSE(play.Has("Shield")) << scene;
    play.Tap("GoOn");
    play.Wait(0.1f);
    EXPECT_TRUE(play.Has("Shield")) << scene;
    EXPECT_TRUE(AudioController::IsSoundPlaying("PatientJoi")) << scene;
  }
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
  play.WaitFor(kFinalButton, 8);
}

TEST(DentistXRayPhotos, HealAToothThatIsTouchedAtItsRoot) {
  RoomPlay play("DentistXRayPhotos");
  play.WaitFor("Timer");
  const auto touchRoot = [&](const BadTooth& tooth) {
    const Vec2 spot = PointOf(tooth);
    play.Tap(spot + Vec2(0, spot.y > 0 ? 1.1f : -1.1f));
    EXPECT_FALSE(tooth.isActiveBadTooth);
    return false;
  };
  TapOne<BadTooth>(play, touchRoot);
}

TEST(DentistXRayPhotos, EndOnceThoughTheChildHasStoppedShortBefore) {
  RoomPlay play("DentistXRayPhotos");
  play.WaitFor("Timer");
  play.Wait(22);
  EXPECT_TRUE(TapOne<BadTooth>(play, [](const auto&) { return true; }));
  play.WaitFor(kFinalButton, 50);
  EXPECT_EQ(play.The<Doable::DoableNode>("Over").useCount(), 1);
}

TEST(DentistXRayPhotos, EndOnceThoughTheTimeIsUpRightAfterTheLastTooth) {
  RoomPlay play("DentistXRayPhotos");
  play.WaitFor("Timer");
  for (int i = 0; i < 2; ++i) {
    play.The<Doable::DoableNode>("Level/End").Do();
    play.Wait(0.6f);
  }
  play.WaitFor(kFinalButton, 8);
  EXPECT_EQ(play.The<Doable::DoableNode>("Over").useCount(), 1);
}

TEST(DentistXRayPhotos, SeePimsyHealWhatTheChildHasNotFound) {
  RoomPlay play("DentistXRayPhotos");
  play.WaitFor("Timer");
  play.Wait(10);
  const auto photos = FindAllInScenes<PhotoController>();
  const auto shown =
      std::ranges::find_if(photos, [](const auto& photo) { return Length(PointOf(*photo)) < 3; });
  ASSERT_NE(shown, photos.end());
  const auto isBad = [](const auto& tooth) { return tooth->isActiveBadTooth; };
  const auto teeth = (*shown)->GetAllInChildren<BadTooth>();
  EXPECT_TRUE(std::ranges::any_of(teeth, isBad));
  play.WaitFor(kFinalButton, 60);
  EXPECT_TRUE(std::ranges::none_of(teeth, isBad));
}

TEST(DentistXRayPhotos, CountTwoSpotsOfOneToothOnceAndEndWhenNoPhotoIsLeft) {
  RoomPlay play("DentistTwinTeeth");
  play.WaitFor("Timer");
  play.Wait(0.5f);
  const auto praises = [] {
    int spoken = 0;
    for (int i = 1; i <= 3; ++i) spoken += AudioController::StopSound(Join("level_praise_", i));
    return spoken;
  };
  play.Tap("Photo2/Tooth0");
  EXPECT_TRUE(play.Has("Photo2/Tooth1/Mended"));
  EXPECT_EQ(praises(), 1);
  play.Wait(1.1f);
  EXPECT_FALSE(play.Has("Lit"));
  play.Tap("Photo2/Tooth2");
  EXPECT_EQ(praises(), 0);
  play.Wait(1.1f);
  EXPECT_TRUE(play.Has("First/Lit"));
  play.WaitFor(kFinalButton, 6);
}

TEST(DentistXRayPhotos, BringNoOtherOnceTheTimeHasRunOut) {
  const auto bad = [](const BadTooth& tooth) { return tooth.isActiveBadTooth; };
  // Between two of them, and while the child still taps the last one.
  for (const float lastTaps : {58.0f, 62.5f}) {
    RoomPlay play("DentistXRayPhotos");
    play.The<Tavimor::AutoCompletionController>("Idle").StopAutoComplete();
    play.WaitFor("Timer");
    play.Wait(lastTaps);
    for (int taps = 0; taps < 6; ++taps) TapOne<BadTooth>(play, bad);
    play.Wait(10);
    EXPECT_TRUE(play.Has(kFinalButton));
    int inSight = 0;
    for (const auto& photo : FindAllInScenes<PhotoController>()) {
      if (Length(PointOf(*photo)) > 8) continue;
      ++inSight;
      EXPECT_TRUE(photo->IsBegun()) << photo->name() << " after " << lastTaps;
    }
    EXPECT_LE(inSight, 1);
  }
}

TEST(DentistMicrobePanel, PointsAtThePanelThenAtTheInstrumentWhichPulsesUntilItIsTaken) {
  RoomPlay play("DentistMicrobePanel");
  const auto pulses = [&] { return play.Thing("Spray/Look").transform().localScale().x > 1.1f; };
  play.Wait(2);
  play.WaitForHintAt("Choice1");
  play.Tap("Choice0");
  play.Wait(2.2f);
  play.WaitForHintAt("Spray");
  play.Drag("Spray", Vec2(6, 0));
  const double released = Time::Now();
  play.WaitFor("a pulse", pulses);
  play.WaitFor("its end", [&] { return !pulses(); });
  EXPECT_NEAR(Time::Now() - released, 6.3f, 0.2f);
}

TEST(DentistMicrobePanel, AMicrobeShakesTwiceUnderTheSprayAndDiesOfTheThirdHit) {
  RoomPlay play("DentistMicrobePanel");
  play.Wait(1);
  const auto germ = play.All("Germ").at(0);
  Transform& tip = play.Thing("Spray/Tip").transform();
  const double began = Time::Now();
  play.WaitFor("its death", [&] {
    tip.SetPosition(germ->transform().position());
    return !germ->active();
  });
  EXPECT_NEAR(Time::Now() - began, 1.1f, 0.15f);

  play.Thing("SecondSwarm").SetActive(true);
  Body& wanderer = *play.All("SecondSwarm/Germ").at(0)->Get<Body>();
  wanderer.SetVelocity({0, 3});
  play.Wait(Play::kFrame);
  EXPECT_NEAR(Length(wanderer.velocity()), 1.2f, 0.05f);
}

TEST(DentistMicrobePanel, ThePipettesDropTouchesAMicrobeWhereItLandsAndFollowsOneThatDrifts) {
  RoomPlay play("DentistMicrobePanel");
  play.Wait(1);
  play.Thing("ThirdSwarm").SetActive(true);
  const auto germ = play.All("ThirdSwarm/Germ").at(0);
  Transform& pipette = play.Thing("Pipette").transform();
  pipette.SetPosition(germ->transform().position() + Vec3(0, 1.8f, 0));
  play.Wait(1.4f);
  EXPECT_TRUE(germ->Get<Collider>()->enabled()) << "the drop still hangs";
  germ->transform().SetPosition(germ->transform().position() + Vec3(-1.2f, 0, 0));
  play.Wait(0.6f);
  EXPECT_FALSE(germ->Get<Collider>()->enabled());
  play.WaitFor("its death", [&] { return !germ->active(); }, 3);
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

TEST(DentistMicrobePanel, ThePistolsJetStaysAtItsNozzleAfterADoubleTap) {
  RoomPlay play("DentistMicrobePanel");
  play.Wait(2);
  play.The<PanelMicrobeInstruments>("Tools").ChangeInstrument();
  const Vec2 button = play.MiddleOf("Choice1") + Vec2(0.8f, 0);
  play.Tap(button);
  play.Tap(button);
  EXPECT_NEAR(play.Thing("Water").transform().localPosition().y, 1.7f + 0.35f, 0.01f);
}

TEST(DentistSoreGums, PointsAtAnInstrumentThatWasChosenAtOnce) {
  RoomPlay play("DentistSoreGums");
  play.Wait(0.1f);
  play.Tap("TakeSwab");
  play.WaitForHintAt("Swab");
}

TEST(DentistSoreGums, TellAChildThatOnlyTapsTheInstrumentToCarryIt) {
  RoomPlay play("DentistSoreGums");
  play.Wait(0.1f);
  play.Tap("TakeSwab");
  play.Wait(2.2f);
  EXPECT_TRUE(play.Hears("how-carry", 8, 1.9f, [&] { play.Tap("Swab"); }));
}

TEST(DentistSoreGums, OffersTheOtherInstrumentInAWindowThatWasPulledSmaller) {
  RoomPlay play("DentistSoreGums");
  play.Wait(0.1f);
  Screen::SetSize(768, 576);
  Treat(play, "TakeSwab", "Swab", "Sore");
  play.Wait(2.5f);
  play.Tap("TakeSpray");
}

TEST(SmellAnimationController, LetsACloudQuiverWhileItIsHitAndBlowsItAway) {
  DentistTask::Select(VisitOf({{Step::SmellInMouth, 1}}));
  RoomPlay play("DentistLevelCabinet");
  play.WaitFor("Cloud");
  const Animator& puff = play.The<Animator>("Cloud/Puff");
  auto& health = play.The<Dravellis::Health>("Cloud");
  health.Damage(0.1f);
  play.Wait(0.1f);
  EXPECT_EQ(puff.state(), "Hit");
  play.Wait(1);
  EXPECT_EQ(puff.state(), "Rest");
  health.Damage(1);
  play.Wait(1);
  EXPECT_FLOAT_EQ(play.Thing("Puff/Look").transform().localScale().x, 0);
}

// The hospital's cabinet waits two and a half seconds in any case.
class SpeakingPatient : public testing::TestWithParam<std::pair<const char*, float>> {};
INSTANTIATE_TEST_SUITE_P(Cabinets, SpeakingPatient,
                         testing::Values(std::pair("DentistLevelCabinet", 1.2f),
                                         std::pair("NewDentistCabinet", 2.6f)));

TEST_P(SpeakingPatient, IsHeardOutOrCutShortBeforeTheFirstStep) {
  const auto [scene, wait] = GetParam();
  DentistTask::Select(Visit("Brushing"));
  RoomPlay play(scene);
  const auto& brushing = Dravellis::DentistCabinet::StepOf(Step::YellowTeeth);
  play.WaitFor("lips that move", [&] { return !play.PictureOf("LargeHead/Face/Lips").empty(); });
  play.Wait(0.2f);
  EXPECT_EQ(AudioController::StopSound("dentist_visit_brushing"), 1);
  play.Wait(0.9f);
  EXPECT_FALSE(brushing.isActive());
  play.Wait(wait - 0.9f);
  EXPECT_TRUE(brushing.isActive());
  EXPECT_EQ(play.PictureOf("LargeHead/Face/Lips"), "");
}

}  // namespace
}  // namespace DentistLevels
