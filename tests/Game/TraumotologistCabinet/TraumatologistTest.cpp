#include <set>

#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/TraumotologistCabinet/InitController.h"
#include "tests/Game/TraumotologistCabinet/TraumatologistPlay.h"
#include "tests/support/HandPlay.h"

namespace Tavimor::Traumatologist {
namespace {

TEST(ChooseInjury, AvoidsTheSceneOfTheLastVisitWhereItCan) {
  constexpr auto splinter = Scenes::EmergencyRoomSplinter, graze = Scenes::EmergencyRoomAbrasion;
  const struct {
    std::vector<Scenes> targets;
    const char* last;
    std::set<size_t> possible;
  } cases[] = {
      {{splinter, graze, Scenes::Masseur}, "EmergencyRoomAbrasion", {0}},
      {{splinter, graze, splinter, Scenes::Masseur}, "EmergencyRoomSplinter", {1, 3}},
      {{graze, graze}, "EmergencyRoomAbrasion", {0}},
  };
  for (const auto& [targets, last, possible] : cases) {
    std::set<size_t> chosen;
    for (int i = 0; i < 50; ++i) chosen.insert(ChooseInjury(targets, last));
    EXPECT_EQ(chosen, possible) << last;
  }
}

TEST(Traumatologist, EveryPatientGoesWhereItsInjuryIsTreated) {
  const std::map<std::string, std::pair<std::string, Need>> ways = {
      {"SplinterInjury", {"EmergencyRoomSplinter", Need::Traumatolog}},
      {"GrazeInjury", {"EmergencyRoomAbrasion", Need::Traumatolog}},
      {"BruiseInjury", {"Masseur", Need::Masseur}},
  };
  std::vector<std::string> seen;
  for (int i = static_cast<int>(Character::Mirtel); i <= static_cast<int>(Character::Lumetta_7);
       ++i) {
    const auto patient = static_cast<Character>(i);
    NeedController::ClearAllNeed(Character::None);
    HandPlay play("Traumotologist", patient, Need::Traumatolog);
    SCOPED_TRACE(play.patient);
    seen.push_back(play.Thing(InjuryOf(play, play.patient)).name());
    const auto& [scene, need] = ways.at(seen.back());
    EXPECT_EQ(Store::GetText("PreviewProblemTraumatolog"), scene);
    play.WaitForHintAt("Lens");
    if (i % 2 == 0) {
      play.DoAsTheHandDoes();  // the finger ends on the injury
    } else {
      PlayThroughTraumatologist(play, play.patient);  // the lens does
    }
    ASSERT_TRUE(play.WaitForScene(scene, 6));
    EXPECT_EQ(NeedController::GetNeed(patient), need);
  }
  EXPECT_EQ(seen.front(), "BruiseInjury");  // the tutorial had the splinter
  EXPECT_EQ(std::ranges::adjacent_find(seen), seen.end());
  EXPECT_EQ(std::set(seen.begin(), seen.end()).size(), ways.size());
}

TEST(Traumatologist, TheGlassStopsOnTheInjuryAndNowhereElse) {
  RoomPlay play("Traumotologist", Character::Panda);
  play.WaitForHintAt("Lens", 5.5f);
  EXPECT_LT(Camera::Main()->size(), 4);
  const Transform& lens = play.Thing("Lens").transform();
  play.WaitFor("the glass to pulse", [&] { return lens.localScale().x > 1.02f; }, 5);
  play.Carry("Lens", play.PlaceOf("Panda/EyesPoint"));
  play.WaitForHintAt("Lens", 5.5f);

  play.Press("Lens");
  play.Bring("Lens", "Panda/BruiseInjury");
  play.MoveTo(Vec2(3, 2));
  play.Lift();
  EXPECT_LT(glm::distance(play.PlaceOf("Lens"), play.PlaceOf("Panda/BruiseInjury")), 0.05f);
  play.Wait(1.1f);
  EXPECT_EQ(Camera::Main()->size(), 5);
  play.WaitForScene("Masseur");
  EXPECT_EQ(NeedController::GetNeed(Character::Panda), Need::None);
}

TEST(Traumatologist, PatientWithoutAnInjuryIsNotKeptThere) {
  ExpectError("Cat has no injury");
  RoomPlay play("NoInjury");
  play.WaitForScene("HospitalHallFirstFloor");
}

}  // namespace
}  // namespace Tavimor::Traumatologist
