#include "Game/Scripts/HospitalHall/Camera/CameraContoller.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/PatientVoice.h"
#include "audio/AudioController.h"
#include "tests/Game/Garage/Garage.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

struct TouchAnswers : testing::Test {
  // Whether the thing changes its size for a moment.
  bool Moves(const std::string& name) {
    const Transform& thing = play.Thing(name).transform();
    bool moved = false;
    for (int i = 0; i < 35; ++i) {
      play.Wait(0.02f);
      moved |= thing.localScale() != Vec3(1);
    }
    EXPECT_EQ(thing.localScale(), Vec3(1)) << name;
    return moved;
  }
  bool Sounds(const char* name) { return AudioController::IsSoundPlaying(name); }

  Play play{"Furnished"};
  const Vec2 teddy{-6, -1.2f}, hiddenBunny{-3, -1}, later{0, -1}, cat{4, -1};
};

TEST_F(TouchAnswers, WhatIsSeenUnderTheFingerAnswersATap) {
  play.Wait(0.1f);
  play.Tap(teddy);
  EXPECT_TRUE(Sounds("Teddy"));
  EXPECT_TRUE(Moves("Teddy"));
  play.Tap(hiddenBunny);
  EXPECT_FALSE(Sounds("Teddy"));
  EXPECT_FALSE(Moves("Bunny"));
}

TEST_F(TouchAnswers, WhatIsStrokedAnswersAsToATap) {
  play.Wait(0.1f);
  play.Drag(teddy, cat);
  EXPECT_TRUE(Sounds("Teddy"));
  EXPECT_TRUE(Moves("Teddy"));
}

TEST_F(TouchAnswers, WhatCannotBeUsedYetWigglesOverItsOwnMoves) {
  play.Wait(0.2f);
  AudioController::PlaySound("Steps");  // somebody comes in just then,
  AudioController::PlaySound("PimsyWaving");
  play.Tap(later);
  EXPECT_TRUE(Sounds("NotNow"));
  EXPECT_TRUE(Moves("Later"));
  auto& thing = play.Thing("Later").transform();
  for (const float size : {2.0f, 0.0f}) {
    play.Tap(later);
    ScaleTo(thing, size, 0.1f);
    play.Wait(1);
    EXPECT_EQ(thing.localScale(), Vec3(size));
  }
}

TEST_F(TouchAnswers, WhatCannotBeCarriedYetWiggles) {
  play.Wait(0.1f);
  play.Drag(later, later + Vec2(2, 1), 0.5f);
  EXPECT_TRUE(Sounds("NotNow"));
  EXPECT_TRUE(Moves("Later"));

  play.Wait(2);
  ASSERT_FALSE(Sounds("NotNow"));
  play.Drag(later, later + Vec2(2, 1), 1.5f);
  EXPECT_TRUE(Sounds("NotNow")) << "when it is pulled slowly";
}

TEST_F(TouchAnswers, WhoPressesTwiceIsRefusedOnce) {
  play.Wait(0.1f);
  for (const bool isRefused : {true, false, true}) {
    play.Tap(later);
    EXPECT_EQ(Sounds("NotNow"), isRefused);
    play.Wait(0.7f);  // it is over
  }
}

TEST_F(TouchAnswers, WhoGoesOnTappingIsRefusedOnceTheAnswerIsOver) {
  play.Wait(0.1f);
  AudioController::PlaySound("Click");  // the room's answer
  Transform& thing = play.Thing("Later").transform();
  for (const auto& [slides, isRefused] :
       {std::pair(0.6f, false), {0.0f, false}, {0.0f, false}, {0.0f, true}}) {
    const Vec2 place = play.PlaceOf("Later");
    play.Drag(place, place + Vec2(slides, 0), 0.2f);
    EXPECT_EQ(Sounds("NotNow"), isRefused);
    play.The<Collider>("Later").SetEnabled(false);  // it flies off, and the child's finger after it
    thing.SetPosition(thing.position() + Vec3(0.6f, 0, 0));
    play.Wait(1.5f);
  }
}

TEST(ATap, IsAnsweredRightAfterOneOnAnotherThingInTheHall) {
  Play play("HospitalHallFirstFloor");
  play.Wait(8);
  play.Tap(play.PlaceOf("InfectionDoor"));
  play.Wait(1);
  play.Tap(play.PlaceOf("LiftFrame"));
  EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow"));
}

TEST_F(TouchAnswers, WhoIsIllSmilesForAMoment) {
  const auto& face = play.The<PatientFace>("Cat");
  play.Wait(0.3f);
  EXPECT_TRUE(face.LooksIll());
  play.Tap(cat);
  EXPECT_TRUE(Sounds("Wow - middle") || Sounds("Oops - middle"));
  EXPECT_TRUE(play.Thing("Cat/EyesGiggling").activeInScene());
  EXPECT_FALSE(face.LooksIll());
  play.Wait(1.5f);
  EXPECT_TRUE(face.LooksIll());

  play.Tap(cat);
  ASSERT_TRUE(play.Has("Cat/EyesGiggling"));
  SceneObject& patient = play.Thing("Cat");
  patient.SetActive(false);
  patient.SetActive(true);
  EXPECT_FALSE(play.Has("Cat/EyesGiggling"));
  EXPECT_TRUE(play.The<SpriteRenderer>("Cat/EyesOpen").enabled()) << "it sleeps";
}

TEST_F(TouchAnswers, PatientsCallInVoicesOfTheirSizes) {
  for (const auto& [patient, call] : std::map<const char*, const char*>{
           {"Mouse", "Wow - small"}, {"Cat", "Wow - middle"}, {"Lion", "Wow - big"}}) {
    PatientVoice::Of(Copy(*Template(Join("Patients/", patient)))).Call("Wow");
    EXPECT_TRUE(Sounds(call)) << patient;
  }
}

TEST(AStroke, IsAnsweredBeforeASkyThatOnlyHearsTaps) {
  Play play("MainMenu");
  play.Wait(1);
  const Vec2 tree = play.PlaceOf("TreeLeft");
  play.Drag(tree, tree + Vec2(1));
  EXPECT_TRUE(AudioController::IsSoundPlaying("Leaves"));
}

TEST(AStroke, ThatPullsAtWhatIsTappedOrIsBesideItsPictureIsRefusedBeforeItsTurn) {
  for (const auto& [scene, thing, beside] :
       {std::tuple("MeasurePressure", "HalfRight", 0.0f), {"HeartProblem", "Sensor3", 0.5f}}) {
    Play play(scene);
    play.Wait(4);
    const Vec2 place = play.PlaceOf(thing) + Vec2(beside, 0);
    play.Drag(place, place - Vec2(2, 0));
    EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow")) << scene;
  }
}

TEST(AStroke, MakesAPatientLaughWhoHasBeenBrought) {
  struct Stroke {
    const char* scene;
    Vec2 to, from, way;
  };
  for (const auto& [scene, to, from, way] :
       {Stroke{"XrayMRI", {0, 0}, {-0.4f, 0.7f}, {2.2f, 0.6f}},
        {"HeightWeightMeasurement", {0.1f, -1.5f}, {0.6f, -0.2f}, {1.6f, 0.4f}}}) {
    Play play(scene);
    play.Wait(3);
    play.Carry("Mirtel", to);
    play.Wait(5);
    play.Drag(from, from + way);
    EXPECT_TRUE(play.Thing("Mirtel/Root/Hips/Chest/Head/Face/Eyes/EyesGiggling").activeInScene())
        << scene;
  }
}

void LookAt(const Play& play, const std::string& thing) {
  HospitalHall::CameraContoller::s_instance->SetCameraPosition(WithZ(play.PlaceOf(thing)));
}

// The second time it is still at work, or rests.
void TapTwice(Play& play, const std::string& thing) {
  for (int tap = 0; tap < 2; ++tap) {
    play.Wait(0.6f);
    play.Tap(thing);
  }
}

// What the room does with a touch is its only answer.
struct Used {
  const char* name;
  const char* scene;
  void (*touch)(RoomPlay&);
};
void PrintTo(const Used& used, std::ostream* out) { *out << used.name; }

using AUsedTouch = testing::TestWithParam<Used>;
INSTANTIATE_TEST_SUITE_P(
    Of, AUsedTouch,
    testing::Values(
        Used{"TheMap", "GeneralAmbulance",
             [](RoomPlay& play) { play.Drag("Hike", play.PlaceOf("Hike") + Vec2(3, 0), 0.3f); }},
        Used{"TheRoad", "AmbulanceRoad",
             [](RoomPlay& play) {
               SceneObject& sofa = Copy(*Template("Road/Sofa"));
               sofa.transform().SetPosition(Vec2(3, -4.2f));  // in another lane
               play.Tap(Vec2(3, -3.8f));
             }},
        Used{"TheHallsDoctor", "HospitalHallZeroFloor",
             [](RoomPlay& play) {
               // It may be on its way through a door.
               while (!AudioController::IsSoundPlaying("HelloDoctorHearts") && Time::Now() < 60) {
                 play.Wait(2);
                 if (!play.Has("Doctor/Walker")) continue;
                 LookAt(play, "Doctor/Walker");
                 play.Wait(0.02f);
                 play.Tap(play.MiddleOf("Doctor/Walker"));
               }
               EXPECT_TRUE(AudioController::IsSoundPlaying("HelloDoctorHearts"));
             }},
        Used{"TheTelephone", "HospitalHallZeroFloor",
             [](RoomPlay& play) {
               play.WaitFor("Waves", 100);
               play.Tap(play.MiddleOf("Telephone"));
             }},
        Used{"AWrongBottle", "PharmacyDropsForHeart",
             [](RoomPlay& play) {
               play.WaitFor("Sheet1");
               play.Wait(1);
               play.Tap("Bottle1");
               if (!AudioController::IsSoundPlaying("qm_hosp-14")) play.Tap("Bottle2");
             }},
        Used{"TheMeasuringButton", "XrayMRI",
             [](RoomPlay& play) {
               play.Carry(play.patient, "Bed");
               play.Wait(2);
               play.Tap("Button");
             }},
        Used{"TheTyresPump", "InflateAmbulanceTires",
             [](RoomPlay& play) {
               Garage::ChangeTheWheel(play);
               play.TapWhenShown("Pump");
               play.Wait(0.5f);  // it is still coming up
               play.Tap("Pump");
             }},
        Used{"TheAquarium", "HospitalHallZeroFloor",
             [](RoomPlay& play) {
               LookAt(play, "Aquarium");
               TapTwice(play, "Aquarium");
               TapTwice(play, "FishFood");
             }},
        Used{"TheCooler", "HospitalHallZeroFloor",
             [](RoomPlay& play) {
               LookAt(play, "Cooler");
               TapTwice(play, "Cooler");
             }},
        Used{"ThirstyFlowers", "PharmacyMixture",
             [](RoomPlay& play) { TapTwice(play, "FlowerPot"); }},
        Used{"APlantOnTheWall", "PharmacyOintment",
             [](RoomPlay& play) { play.Tap("WallPlant#1"); }},
        Used{"AShelfOfBottles", "PharmacyMixture",
             [](RoomPlay& play) {
               FindShelf(play);
               play.WaitUntilGone("Lens");
               TapTwice(play, BlinkingShelf(play));
             }},
        Used{"ABottleBetweenTwoSheets", "PharmacyDropsForHeart",
             [](RoomPlay& play) { TapTwice(play, BottleOfSheet(play, 1)); }},
        Used{"ADoubleTap", "HeartProblem",
             [](RoomPlay& play) {
               const Vec2 sensor = play.MiddleOf("Sensor1");
               play.Wait(1);
               play.Tap(sensor);
               play.Wait(0.3f);
               play.Tap(sensor);  // it has left
             }},
        Used{"AStrokeOnWhatFliesOn", "DentistSweets",
             [](RoomPlay& play) {
               play.WaitFor("Snack");
               play.Wait(0.3f);
               play.Drag("Snack", Vec2(0, 2), 0.3f);
             }},
        Used{"AStrokeAsTheRoomIsLeft", "ShoppingMallGeneral",
             [](RoomPlay& play) {
               play.Tap("ShoppingMallTemperature");
               play.Wait(0.8f);
               play.Drag("ShoppingMallInjury", Vec2(0), 0.3f);
             }},
        Used{"AChoiceOpenedByALongTap", "DentistSuitcase",
             [](RoomPlay& play) {
               play.Wait(6);
               play.Hold("Button0", 0.3f);  // its click is over by then
             }}),
    testing::PrintToStringParamName());

TEST_P(AUsedTouch, HasNoOtherAnswer) {
  Store::SetInt("FirstTimeInHall", 1);
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  RoomPlay play(GetParam().scene);
  play.Wait(3);
  GetParam().touch(play);
  for (const char* other : {"NotNow", "PhoneDing", "Wow - middle", "Oops - middle"}) {
    EXPECT_FALSE(AudioController::IsSoundPlaying(other)) << other;
  }
}

}  // namespace
}  // namespace Tavimor
