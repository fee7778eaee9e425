#include "Game/Scripts/GeneralInspection/TemperatureCalculator.h"
#include "audio/AudioController.h"
#include "audio/SpeechFirst.h"
#include "engine/interface/Controls.h"
#include "tests/Game/GeneralInspection/Inspection.h"

namespace Tavimor {

namespace {

using GeneralInspection::TemperatureCalculator;
constexpr const char* kListening = "GeneralInspectionPhonendoscope";
constexpr const char* kFever = "GeneralInspectionTermometer";

struct Room : RoomPlay {
  using RoomPlay::RoomPlay;

  // A second visit in the same run.
  void Again(const char* scene, Character who, Need need) {
    Store::SetText(CharacterSelector::_charactername, EnumName(who));
    NeedController::ClearAllNeed(Character::None);
    NeedController::SetSpecialNeed(who, need);
    const auto load = Scene::Load(scene);
    WaitFor("the next visit", [&] { return !load->running(); });
  }
  float Bar() const { return 1 - The<SpriteRenderer>("BarFill").hiddenRight(); }
  float Degrees() const { return 34 + 7 * The<Slider>("Gauge").value(); }
  void ExpectColumn(const char* colour) const {
    EXPECT_EQ(The<Image>("Column").colour(), Colour::Hex(colour));
  }
  float WaterLevel() const { return Thing("BowlWater").transform().localPosition().y; }
  void GoToSink() {
    TakeTemperature(*this);
    FindRemedies(*this);
    GiveWaterAndTablet(*this);
    Tap("TrayTowel");
  }
};
constexpr const char *kGreen = "#5CCB7A", *kYellow = "#FFC93C", *kRed = "#F2556B";

TEST(Listening, FindsAFeverAndACoughInTurn) {
  Room room(kListening, Character::Cat, Need::Phonedo);
  PlayThroughPhonendoscope(room);
  EXPECT_EQ(room.PlaceOf("Main Camera"), Vec2(0));
  EXPECT_FALSE(AudioController::IsSoundPlaying("breath"));
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::Thermometer);
  room.WaitForScene(kFever);

  room.Again(kListening, Character::Lumetta_2, Need::Phonedo);
  PlayThroughPhonendoscope(room);
  EXPECT_LT(room.PlaceOf("Phonendoscope").y, -18) << "letting go has not brought it back";
  EXPECT_EQ(NeedController::GetNeed(Character::Lumetta_2), Need::PharmacyMixture);
  room.WaitFor("the cough", [] { return AudioController::IsSoundPlaying("Cough"); }, 1);
  room.WaitForScene("PharmacyMixture");
}

TEST(Listening, ASpotKeepsItsProgressAndEmptiesTheBarWhenItIsDone) {
  Room room(kListening, Character::Koala);
  room.WaitForHintAt("OnTheWall");
  TakePhonendoscope(room);
  room.WaitForHintAt("Phonendoscope");
  room.Press("Phonendoscope");
  room.Bring("Phonendoscope", "LeftSpot");
  const auto& music = *AudioController::GetGroup(JXT::StreamGroup::MUSIC);
  room.Wait(1);
  EXPECT_FLOAT_EQ(JXT::Audio::SpeechFirst::ShareOf(music), 0.1f) << "the band plays on";
  room.Lift();
  room.Wait(0.6f);
  EXPECT_GT(JXT::Audio::SpeechFirst::ShareOf(music), 0.4f);
  const float heard = room.Bar();
  EXPECT_NEAR(heard, 0.6f, 0.15f);
  room.Wait(2);
  EXPECT_EQ(room.Bar(), heard);
  EXPECT_TRUE(room.WaitForHintAt("LeftSpot", 1)) << "that it is to be held there";

  room.Press("Phonendoscope");
  room.Bring("Phonendoscope", "LeftSpot");
  const float before = room.Bar();
  room.Wait(0.2f);
  EXPECT_NEAR(room.Bar() - before, 0.1f, 0.005f);
  room.WaitFor("RightSpot", 1);
  room.Wait(1);
  EXPECT_EQ(room.Bar(), 0);
}

TEST(Listening, TheFingerOnASpotCountsAsTheHeadDoes) {
  Room room(kListening);
  TakePhonendoscope(room);
  room.Press("Phonendoscope/Cord");
  for (const char* spot : {"LeftSpot", "RightSpot", "LowSpot"}) {
    room.MoveTo(room.PlaceOf(spot) + Vec2(-0.3f, 0.3f));
    room.WaitUntilGone(spot, 2.5f);
  }
}

TEST(Fever, IsTreatedInThreeStepsAndLeadsToThePills) {
  Room room(kFever, Character::Okrun, Need::Thermometer);
  EXPECT_FALSE(room.Has("Bringer/Reading")) << "nothing is measured yet";
  ASSERT_TRUE(TakeTemperature(room)) << "the first of a run has one";
  const float fever = room.Degrees();
  EXPECT_GT(fever, 38.9f);
  room.ExpectColumn(kRed);
  EXPECT_FALSE(room.Has("Gauge"));

  FindRemedies(room);
  EXPECT_TRUE(room.Has("Gauge") && room.Has("Okrun/Reading"));
  room.WaitForHintAt("TrayGlass");
  room.Tap("TrayTowel");
  EXPECT_FALSE(room.Has("SinkGame")) << "it is not its turn";
  room.Carry("TrayGlass", room.patient);
  room.WaitForHintAt("TrayTablet");
  EXPECT_EQ(room.PictureOf("TrayGlass"), "Patients/Shared/Glass") << "it is empty";
  EXPECT_NEAR(room.Degrees(), fever - (fever - 37) / 3, 0.01f);
  room.Tap("TrayTablet");
  room.WaitForHintAt("TrayTowel");
  EXPECT_EQ(room.PictureOf("TrayTablet"), "GeneralInspection/TabletsOpen") << "one is eaten";
  EXPECT_FLOAT_EQ(room.The<Transform>("Okrun/Reading").localScale().x,
                  room.The<Slider>("Gauge").value());
  CoolTowel(room);
  room.WaitForHintAt("TrayTowel");
  room.Drag("TrayTowel", room.patient);
  room.Wait(3);
  EXPECT_NEAR(room.Degrees(), 37, 0.01f);
  room.ExpectColumn(kGreen);
  room.WaitForScene("PharmacyPills");
  EXPECT_EQ(NeedController::GetNeed(Character::Okrun), Need::PharmacyPills);
}

TEST(Fever, EveryOtherVisitDependsOnThePatient) {
  Room room(kFever);
  room.Again(kFever, Character::Pelko, Need::Thermometer);
  room.Wait(2.1f);
  room.Tap("Bringer/Thermometer");
  room.Wait(1.5f);
  EXPECT_EQ(NeedController::GetNeed(Character::Pelko), Need::HeartProblem) << "all is done";
  room.WaitForScene("HeartProblem");

  room.Again(kFever, Character::Pelko, Need::Thermometer);
  EXPECT_GE(TemperatureCalculator::valueTemperature, 39);
  room.Again(kFever, Character::Cat, Need::Thermometer);
  EXPECT_GE(TemperatureCalculator::valueTemperature, 37.5f);
  EXPECT_LE(TemperatureCalculator::valueTemperature, 38.5f);
  PlayThroughThermometer(room);
  room.WaitForScene("PharmacyPills");
}

TEST(Fever, GaugeChangesItsColourAboveEachLimit) {
  Room room(kFever);
  for (const auto& [degrees, colour] :
       {std::pair{37.1f, kGreen}, {37.2f, kYellow}, {38.5f, kYellow}, {38.6f, kRed}}) {
    room.The<GeneralInspection::UISliderThermometer>("Gauge").ShowTemperatutre(degrees);
    room.Wait(2.1f);
    room.ExpectColumn(colour);
  }
}

TEST(Fever, ThermometerSticksUnderEveryPatientsArm) {
  Room room(kFever);
  std::vector<Character> patients;
  for (const auto& figure : CharacterSelector::s_instance->characterIdentifiers) {
    patients.push_back(figure->characterType);
  }
  for (const Character who : patients) {
    room.Again(kFever, who, Need::Thermometer);
    room.Wait(2.1f);
    room.Tap("Bringer/Thermometer");
    room.Wait(1.2f);
    const std::string name = EnumName(who);
    EXPECT_LT(Distance(room.PlaceOf(name + "/Thermometer"), room.PlaceOf(name + "/ArmpitPoint")), 1)
        << name;
  }
}

TEST(Fever, ThermometerThatIsPlacedAtOnceAsksForNoFinger) {
  Room room(kFever);
  room.Wait(0.95f);
  room.Tap("Bringer/Thermometer");
  room.WaitFor("any hand", [&] { return room.HintShown(); });
  EXPECT_TRUE(room.HintPointsAt("TableTowel"));
}

TEST(Fever, OnlyTheRightThingStaysOnAShadow) {
  Room room(kFever);
  TakeTemperature(room);
  room.Wait(1.1f);
  const Vec2 place = room.PlaceOf("TableTowel");
  room.Carry("TableTowel", "GlassShadow");
  room.Wait(0.4f);
  EXPECT_LT(Distance(room.PlaceOf("TableTowel"), place), 0.01f);
  room.Carry("TablePatch", "TabletShadow");
  FindRemedies(room);
}

TEST(Fever, ThermometerWithoutAPlaceOnThePatientStillMeasures) {
  ExpectError("no place on Cat");
  Room room("OddFever");
  EXPECT_TRUE(TakeTemperature(room));
}

TEST(Fever, ThingThatFliesToItsShadowCountsOnce) {
  ExpectError("no place on Cat");
  Room room("OddFever");
  TakeTemperature(room);
  room.Wait(1.1f);
  room.Tap("TableGlass");
  room.Thing("GlassShadow").SetActive(true);  // so that it also touches it on its way
  room.Carry("TableTowel", "TowelShadow");
  room.Wait(2);
  EXPECT_EQ(room.PlaceOf("TableGlass"), room.PlaceOf("GlassShadow"));
  EXPECT_FALSE(room.Has("Tray"));
}

TEST(Sink, FingerShowsEachStepAndTheTapSticksWhileTheBowlFills) {
  Room room(kFever);
  room.GoToSink();
  room.WaitForHintAt("Bowl");
  room.Carry("Bowl", Vec2(0, -21.7f));
  room.WaitForHintAt("ColdHandle");
  room.Tap("WarmHandle");
  room.Wait(0.6f);
  room.Tap("WarmHandle");
  room.WaitForHintAt("Ice3");
  EXPECT_NEAR(room.WaterLevel(), 0.4f, 0.01f);
  room.Tap("ColdHandle");
  EXPECT_FALSE(room.Has("Water")) << "a full bowl closes the tap for good";
  for (const char* cube : {"Ice3", "Ice1", "Ice2"}) room.Carry(cube, "IceWater");
  room.WaitForHintAt("SinkTowel");
  for (const char* cube : {"Ice3", "Ice1", "Ice2"}) {
    EXPECT_LT(Distance(room.PlaceOf(cube), room.PlaceOf("Bowl")), 1.1f) << cube;
  }
}

TEST(Sink, NobodyWhoseTapsAreEnoughIsToldToCarry) {
  Room room(kFever);
  room.GoToSink();
  room.Tap("Bowl");
  room.Tap("ColdHandle");
  room.Wait(4);
  for (const char* cube : {"Ice3", "Ice1", "Ice2"}) {
    room.Wait(3);
    room.Tap(cube);
    room.Wait(0.7f);
    EXPECT_FALSE(AudioController::IsSoundPlaying("how-carry")) << cube;
  }
}

TEST(Sink, BowlThatWasLetGoFillsOnlyWhileTheWaterRuns) {
  Room room(kFever);
  room.GoToSink();
  room.Tap("Bowl");
  const Vec2 handle = room.MiddleOf("ColdHandle");
  room.Tap(handle);
  room.Wait(0.6f);
  room.Tap(handle);  // as small children do
  room.Wait(0.2f);
  EXPECT_TRUE(room.Has("Water"));
  room.Tap("ColdHandle");
  const float level = room.WaterLevel();
  room.Wait(1);
  EXPECT_EQ(room.WaterLevel(), level);
  EXPECT_FALSE(room.Has("Water"));
  EXPECT_FALSE(AudioController::IsSoundPlaying("AddWater"));
  room.Tap("WarmHandle");
  room.Wait(0.6f);
  EXPECT_TRUE(AudioController::IsSoundPlaying("AddWater"));
  EXPECT_TRUE(room.Has("Water"));
  EXPECT_GT(room.WaterLevel(), level);

  room.Wait(0.5f);
  room.Tap("WarmHandle");
  EXPECT_FALSE(AudioController::IsSoundPlaying("AddWater"));
  room.Tap("ColdHandle");
  room.Wait(0.4f);
  EXPECT_TRUE(room.Has("Water")) << "opened again while the last drops fell";
}

TEST(Sink, StirredWaterIsAnswerEnoughAndTheCubesFloatInItAgain) {
  Room room(kFever);
  room.GoToSink();
  FillBowlWithIceWater(room);
  room.Wait(1.5f);
  const Vec2 place = room.PlaceOf("Ice1");
  room.Drag("IceWater", room.PlaceOf("IceWater") + Vec2(1, 0));
  room.Wait(0.15f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
  EXPECT_LT(Distance(room.PlaceOf("Ice1"), place), 0.01f);
}

TEST(Sink, CubesComeToRestAfterTheyWereStirredDuringTheDip) {
  Room room(kFever);
  room.GoToSink();
  FillBowlWithIceWater(room);
  const Vec2 brim = room.PlaceOf("IceWater") + Vec2(1.2f, -0.7f);
  room.Tap("SinkTowel");
  room.Press(brim);
  room.MoveTo(brim - Vec2(1, 0), 0.5f);
  room.Lift();
  room.Wait(0.5f);
  const Vec2 rest = room.PlaceOf("Ice1");
  for (int look = 0; look < 3; ++look) {
    room.Wait(0.4f);
    EXPECT_EQ(room.PlaceOf("Ice1"), rest);
  }
}

}  // namespace

}  // namespace Tavimor
