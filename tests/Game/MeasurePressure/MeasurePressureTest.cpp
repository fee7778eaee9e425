#include "Game/Scripts/CharacterLimbs.h"
#include "audio/AudioController.h"
#include "tests/Game/GeneralExamination/Examination.h"

namespace Tavimor {
namespace {

struct Room : Examination {
  explicit Room(Character patient, const char* scene = "MeasurePressure")
      : Examination(scene, patient) {}

  void ExpectCountAndScanner() {
    WaitFor("the numbers", [] { return Number("Upper") >= 110 && Number("Lower") >= 70; });
    Wait(1);
    EXPECT_LT(Number("Upper"), 120);
    EXPECT_LT(Number("Lower"), 80);
    WaitFor("Scanner");
  }
};

class MeasurePressure : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, MeasurePressure,
                         testing::Values(Character::Cat, Character::Frog, Character::Lumetta_3));

TEST_P(MeasurePressure, LeadsToAScannerByTouches) {
  const std::string kind = IsDoll(GetParam()) ? "Doll" : "Animal";
  Room room(GetParam());
  EXPECT_EQ(room.PictureOf(kind + "Arm"), "Patients/" + room.patient + "/Arm");
  CloseCuff(room);
  EXPECT_TRUE(room.Has(kind + "Left") && room.Has(kind + "Right"));
  for (const char* pump : {"1", "2"}) {
    SqueezePear(room);
    room.Wait(1.5f);
    EXPECT_EQ(room.PictureOf("Pumped"), "MeasurePressure/Pumped" + kind + pump);
  }
  room.ExpectCountAndScanner();
}

TEST(Tonometer, PearRestsAfterASqueezeInMidJump) {
  Room room(Character::Lion);
  CloseCuff(room);
  room.WaitFor("Pear/Glow");
  room.Wait(1.2f);
  room.Tap("Pear");
  room.Wait(0.8f);
  EXPECT_FALSE(room.Has("Pear/Glow")) << "the jump is over, the pump isn't";
  room.Tap("Pear");
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
  room.Wait(3);
  EXPECT_EQ(Number("Upper"), 0) << "that touch was none";
  SqueezePear(room);
  room.ExpectCountAndScanner();
}

TEST(Tonometer, PearDoesNotWaitForTheRightHalf) {
  Room room(Character::Panda);
  room.Wait(3.1f);
  room.Tap(room.PlaceOf("HalfLeft") + Vec2(1.5f, 0));  // in its light
  SqueezePear(room);
  EXPECT_TRUE(room.Has("HalfRight"));
  room.Wait(1.1f);
  EXPECT_FALSE(room.Has("HalfRight")) << "the whole cuff is pumped up";
  SqueezePear(room);
  room.ExpectCountAndScanner();
}

TEST(Tonometer, FingerShowsWhatIsNext) {
  Room room(Character::Lumetta_5);
  room.Wait(8.3f);
  EXPECT_TRUE(room.HintPointsAt("HalfLeft"));
  room.Tap("HalfLeft");
  room.WaitFor("Pear/Glow");
  room.Tap("HalfRight");
  EXPECT_FALSE(room.HintShown());
  room.Wait(5.2f);
  EXPECT_TRUE(room.HintPointsAt("Pear")) << "it waits since before the right half was closed";
}

TEST(AllergyHand, OfAnUnknownPatientStaysAsDrawn) {
  ExpectError("no arm of Koala");
  Room room(Character::Koala, "ArmUnknown");
  EXPECT_EQ(room.PictureOf("AnimalArm"), "Patients/Cat/Arm");
  CloseCuff(room);
  EXPECT_TRUE(room.Has("AnimalLeft"));
}

}  // namespace
}  // namespace Tavimor
