#include "tests/Game/HospitalHall/HallPlay.h"

namespace Tavimor::HospitalHall {
namespace {

// A floor, on a screen of this width and 576 high.
struct View : testing::TestWithParam<std::tuple<const char*, int>> {
  View() { Screen::SetSize(std::get<int>(GetParam()), 576); }
};
INSTANTIATE_TEST_SUITE_P(Hall, View,
                         testing::Combine(testing::Values(kGroundFloor, kFirstFloor, kSecondFloor,
                                                          kThirdFloor),
                                          testing::Values(1024, 768)));

std::vector<Ref<PatientInputManager>> Waiting() {
  auto patients = CharacterHolder::s_instance->All<PatientInputManager>();
  std::erase_if(patients, [](auto& each) { return each->place() != PatientPosition::OnFloor; });
  return patients;
}

void ExpectNothingCovered(const HallPlay& play) {
  std::vector<Ref<SceneObject>> needed = play.All("LiftBoard");
  for (const auto& patient : Waiting()) {
    needed.push_back(play.Thing(patient->name() + "/Thought/Cloud/Bubble/PlayButton"));
  }
  for (const auto& thing : needed) {
    for (const char* sign : {"PatientCell", "DoorCell", "OfferSign"}) {
      if (play.Thing(sign).transform().localScale().x == 0) continue;
      // But for their rims.
      const Box area = play.ScreenArea(sign), inner{area.min + 20.0f, area.max - 20.0f};
      EXPECT_FALSE(inner.Overlaps(play.ScreenArea(thing))) << sign << " on " << thing->Path();
    }
  }
  for (const auto& patient : Waiting()) {
    EXPECT_FALSE(play.ScreenArea("OfferSign").Overlaps(play.ScreenArea(patient->object())));
  }
}

TEST_P(View, NoSignCoversTheBoardOrACloudsButtonAndTheOfferNoPatient) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(std::get<const char*>(GetParam()));
  play.Wait(11);
  ExpectNothingCovered(play);
  for (float x = -16; x < 12; x += 1.5f) {
    SCOPED_TRACE(Join("with the camera at ", x));
    CameraContoller::s_instance->SetCameraPosition({x, 0, 0});
    play.Wait(0.5f);
    ExpectNothingCovered(play);
  }
}

TEST_P(View, OpensWithAWaitingPatientAndNeverCutsTheBoard) {
  const auto [floor, width] = GetParam();
  HallPlay play(floor);
  const auto whole = [&](const Target& thing) {
    const Box area = play.ScreenArea(thing);
    return area.min.x >= 0 && area.max.x <= Screen::Size().x;
  };
  if (floor == std::string(kGroundFloor) && width == 768) {
    EXPECT_LT(play.ScreenArea("LiftBoard").max.x, 1);
    EXPECT_TRUE(whole("Okrun/Thought/Cloud/Bubble/PlayButton"));  // which the hand taps
  } else {
    EXPECT_TRUE(whole("LiftBoard"));
  }

  const auto waiting = Waiting();
  const auto seen =
      std::ranges::find_if(waiting, [&](auto& each) { return whole(each->object()); });
  ASSERT_NE(seen, waiting.end());
  play.Put((*seen)->name(), "Cabin");
  EXPECT_TRUE(whole("LiftBoard"));
}

TEST(Reception, HasItsShadowOnlyUnderAPatient) {
  HallPlay play(kGroundFloor);
  EXPECT_TRUE(play.The<SpriteRenderer>("DeskShadow").live());
  play.Put("Mirtel", "Cabin");
  EXPECT_FALSE(play.The<SpriteRenderer>("DeskShadow").live());
}

TEST(Patients, DoNotBlinkTogether) {
  HallPlay play(kFirstFloor);
  size_t most = 0;
  for (float time = 0; time < 3.2f; time += 0.05f) {
    play.Wait(0.05f);
    const auto all = CharacterHolder::s_instance->All<Patient>();
    most = std::max<size_t>(most, std::ranges::count_if(all, [&](auto& each) {
                              return play.Has(each->name() + "/Figure/EyesClosed");
                            }));
  }
  EXPECT_GT(most, 0u);
  EXPECT_LT(most, 6u);
}

}  // namespace
}  // namespace Tavimor::HospitalHall
