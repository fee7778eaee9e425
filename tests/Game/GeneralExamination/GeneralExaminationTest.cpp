#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "tests/Game/GeneralExamination/Examination.h"

namespace Tavimor {
namespace {

using HospitalHall::HospitalHallLoader;

class GeneralExamination : public testing::TestWithParam<Character> {};
INSTANTIATE_TEST_SUITE_P(Patients, GeneralExamination,
                         testing::Values(Character::Cat, Character::Frog, Character::Lumetta_2));

// From the scale to the cure, with a patient who came in by the door.
TEST_P(GeneralExamination, IsPlayedByTouches) {
  Examination play("HeightWeightMeasurement", GetParam());
  PlayThroughExamination(play, play.patient);
  play.LeaveByFinalPanel("HospitalHallZeroFloor");
  EXPECT_EQ(NeedController::GetNeed(GetParam()), Need::None);
  EXPECT_EQ(HospitalHallLoader::LoadCharacterIn(GetParam()).hospitalPlace,
            HospitalHallLoader::HospitalPlace::Lift);
  EXPECT_EQ(Store::GetInt("DantistRunned", 0), 1);
}

}  // namespace
}  // namespace Tavimor
