#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "tests/Game/GeneralExamination/Examination.h"

namespace Tavimor {
namespace {

using HospitalHall::HospitalHallLoader;
using Place = HospitalHallLoader::HospitalPlace;

using Visit = std::pair<std::string, Character>;
class InTheScanner : public testing::TestWithParam<Visit> {};
INSTANTIATE_TEST_SUITE_P(Patients, InTheScanner,
                         testing::Values(Visit("XrayMRI", Character::Cat),
                                         Visit("XrayMRI", Character::Frog),
                                         Visit("TomographMRI", Character::Lumetta_3)));

TEST_P(InTheScanner, ThePatientIsCuredByTouches) {
  const auto& [scene, patient] = GetParam();
  Examination play(scene, patient);
  play.WaitForHintAt(play.patient, 5.5f);
  EXPECT_FALSE(play.HintPointsAt("Bed"));
  PlayThroughScanner(play, play.patient);
  play.LeaveByFinalPanel();
  EXPECT_EQ(Store::GetInt("DantistRunned", 0), 1);
  EXPECT_EQ(NeedController::GetNeed(patient), Need::None);
  EXPECT_EQ(HospitalHallLoader::LoadCharacterIn(patient).hospitalPlace, Place::Lift);
  play.WaitForScene("HospitalHallZeroFloor");
}

TEST(MRI, SendsOnAPatientWhoCameForSomethingElse) {
  Examination play("XrayMRI", Character::Cat, Need::XRay);
  PlayThroughScanner(play, play.patient);
  play.WaitFor("the end of the joy", [] { return Store::Has("DantistRunned"); });
  play.Wait(1.9f);
  EXPECT_FALSE(play.Has("WellDone"));
  play.Wait(0.2f);
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::XRay);
  play.LeaveByFinalPanel("HospitalHallFirstFloor");
}

}  // namespace
}  // namespace Tavimor
