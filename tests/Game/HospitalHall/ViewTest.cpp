#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Floor/TransitionMinigame.h"
#include "Game/Scripts/HospitalHall/Food/Dispensers.h"
#include "Game/Scripts/Scenes.h"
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
                                          testing::Values(1280, 1024, 768)));

std::vector<Ref<PatientInputManager>> Waiting() {
  auto patients = CharacterHolder::s_instance->All<PatientInputManager>();
  std::erase_if(patients, [](auto& each) { return each->place() != PatientPosition::OnFloor; });
  return patients;
}

void ExpectNothingCovered(const HallPlay& play) {
  std::vector<Ref<SceneObject>> needed;
  for (SceneObject* row : play.Thing("FloorButtons").children()) needed.push_back(*row);
  for (const auto& sign : play.All("Sign")) needed.push_back(sign);
  for (const auto& face : play.All("Receptionist/Head")) needed.push_back(face);
  for (const auto& patient : Waiting()) {
    for (const char* part :
         {"Figure/Head", "Thought/Cloud/Bubble/Disc", "Thought/Cloud/Bubble/PlayButton"}) {
      needed.push_back(play.Thing(Join(patient->name(), "/", part)));
    }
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
  for (const char* sign : {"PatientCell", "DoorCell"}) {
    if (play.Thing(sign).transform().localScale().x == 0) continue;
    const Box area = play.ScreenArea(sign), inner{area.min + 20.0f, area.max - 20.0f};
    EXPECT_FALSE(play.ScreenArea("OfferSign").Overlaps(inner)) << sign;
  }
}

TEST_P(View, NoSignCoversTheBoardADoorsSignOrACloudsButtonAndTheOfferNoPatient) {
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

TEST(Signs, StayAtTheEdgeAndCoverNobodyWhereTheFloorIsFull) {
  HallPlay play(kSecondFloor);
  play.MakeIll("Panda", Need::PharmacyOintment);
  play.Wait(0.5f);
  const char* friends[] = {"Suvik", "Koala", "Leopard"};
  for (int i = 0; i < 3; ++i) {
    play.Who(friends[i]).PlaceAt(WithZ(Vec2(play.CameraX() + 2 * (i + 1), -2.6f)));
    play.Wait(0.5f);  // the row closes up
  }
  play.Wait(1);
  const Box sign = play.ScreenArea("DoorCell");
  EXPECT_GT(sign.max.x, Screen::Size().x * 0.95f);
  for (const char* each : friends) EXPECT_FALSE(sign.Overlaps(play.ScreenArea(each))) << each;
}

TEST_P(View, LeavesTheHallFreeWhileTheRowIsShownButForThePurseWhenThereAreCoins) {
  HallPlay play(std::get<const char*>(GetParam()));
  const auto seen = [&](const std::vector<const char*>& things) {
    return std::ranges::count_if(things, [&](auto thing) { return play.Has(thing); });
  };
  EXPECT_EQ(seen({"CoinBadge", "IllPatients", "PauseButton"}), 3);
  play.ShowRow();
  EXPECT_EQ(seen({"CoinBadge", "IllPatients", "PauseButton"}), 0);
  for (const auto& patient : Waiting()) {
    const Box thought = play.ScreenArea(patient->name() + "/Thought/Cloud/Bubble/Pictures");
    EXPECT_LT(thought.max.y, Screen::Size().y);
  }
  for (const auto& door : DoorsHospitalHallHolder::doorsOnTheFloor()) {
    const Box sign = play.ScreenArea(door->name() + "/Leaf/Window/Symbol");
    EXPECT_LT(sign.max.y, Screen::Size().y) << door->name();
  }
  CoinGift::MakeGift(20);
  EXPECT_EQ(seen({"CoinBadge", "IllPatients", "PauseButton"}), 1);
}

// Whoever waits stands out: behind it and what it thinks of is bare wall, and nobody strolls there.
TEST_P(View, LeavesThePatientsWhoWaitTheirPlace) {
  HallPlay play(std::get<const char*>(GetParam()));
  std::vector<Ref<SceneObject>> others = {play.Thing("LiftBoard"), play.Thing("Lift")};
  for (const auto& door : DoorsHospitalHallHolder::doorsOnTheFloor()) {
    others.push_back(door->object());
  }
  for (const auto& toy : FindAllInScenes<TransitionMinigame>()) others.push_back(toy->object());
  for (const auto& head : play.All("Receptionist/Head")) others.push_back(head);
  for (const auto& patient : Waiting()) {
    const Box thought = *patient->Get<Patient>()->cloud->area();
    for (const auto& thing : others) {
      EXPECT_FALSE(thought.Overlaps(thing->Get<SpriteRenderer>()->bounds()))
          << patient->name() << " thinks before " << thing->name();
    }
  }
  for (const std::string walker : {"Doctor", "Nurse"}) {
    if (!play.Has(walker)) continue;
    const Box stretch{play.PlaceOf(walker + "/Left") - 1.4f,
                      play.PlaceOf(walker + "/Right") + 1.4f};
    for (const auto& patient : Waiting()) {
      const float x = patient->transform().position().x;
      EXPECT_FALSE(x > stretch.min.x && x < stretch.max.x) << walker << " and " << patient->name();
    }
  }
}

TEST_P(View, OpensWithAWaitingPatientAndItsToysAndNeverCutsTheBoard) {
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

  for (const auto& toy : FindAllInScenes<TransitionMinigame>()) {
    SceneObject& button = play.Thing(toy->name() + "/GameButton");
    button.transform().SetLocalScale(1);  // as a tap pops it up
    EXPECT_TRUE(whole(toy->object()) && whole(button)) << toy->name();
    // Wherever the hall is moved, no sign of the corner lies over it.
    EXPECT_GE(play.ScreenArea(button).min.y, play.ScreenArea("RowButton").max.y) << toy->name();
  }

  const auto waiting = Waiting();
  const auto seen =
      std::ranges::find_if(waiting, [&](auto& each) { return whole(each->object()); });
  ASSERT_NE(seen, waiting.end());
  play.Put((*seen)->name(), "Cabin");
  EXPECT_TRUE(whole("LiftBoard"));
}

// On a screen of this width and 576 high: 16:9, a window below its bar, 16:10, 4:3.
struct OpeningOfTheGroundFloor : testing::TestWithParam<int> {
  OpeningOfTheGroundFloor() { Screen::SetSize(GetParam(), 576); }
};
INSTANTIATE_TEST_SUITE_P(Hall, OpeningOfTheGroundFloor, testing::Values(1024, 946, 922, 768));

TEST_P(OpeningOfTheGroundFloor, ShowsTheYellowButtonsOfAllWhoWaitThereWhole) {
  const HallPlay play(kGroundFloor);
  for (const char* patient : {"Mirtel", "Okrun"}) {
    const Box button = *play.Who(patient).cloud->buttonArea(), view = Camera::Main()->view();
    EXPECT_TRUE(view.Contains(button.min) && view.Contains(button.max)) << patient;
  }
}

TEST_P(View, WhatIsFlungToTheEdgesOfTheFloorCanBeTakenAgainAndStaysWhenTheHallScrolls) {
  HallPlay play(std::get<const char*>(GetParam()));
  SceneObject& sweet = *PoolManager::GetObject("candy", Vec3(0), Vec3(0));
  SceneObject& patient = Waiting().front()->object();
  const Vec2 away(0, 20);  // so that nobody eats the sweet
  for (const auto& each : Waiting()) each->transform().SetPosition(away);
  for (const auto& bin : play.All("Bin")) bin->SetActive(false);
  for (const float camera : {-30.0f, 30.0f, 4.0f}) {
    for (const Vec2 corner : {Vec2(0, 0), Vec2(1, 1), Vec2(0, 1), Vec2(1, 0)}) {
      for (SceneObject* thing : {&sweet, &patient}) {
        SCOPED_TRACE(Join(thing->name(), " to ", corner.x, ",", corner.y, " at ", camera));
        CameraContoller::s_instance->SetCameraPosition({camera, 0, 0});
        thing->transform().SetPosition(Vec2(play.CameraX(), -4));
        play.Wait(0.1f);
        play.Drag(*thing, Vec2(Camera::Main()->ViewToWorld(corner)), 0.02f);
        play.Wait(1.5f);
        EXPECT_EQ(Fingers::ObjectAt(play.ScreenPoint(*thing)).get(), thing);
        EXPECT_GT(Camera::Main()->view().size().x / 2 - 0.6f,
                  std::abs(thing->transform().position().x - play.CameraX()));

        const Vec3 left = thing->transform().position();
        play.LookAt(camera < 0 ? "RightEnd" : "LeftEnd");
        play.Wait(0.3f);
        EXPECT_EQ(thing->transform().position(), left);
        thing->transform().SetPosition(away);
      }
    }
  }
}

TEST(Patients, ThatAreLetGoOnAnotherLandBesideIt) {
  HallPlay play(kGroundFloor);
  const Vec2 desk = play.PlaceOf("Mirtel");
  play.Put("Okrun", "Mirtel");
  EXPECT_EQ(play.PlaceOf("Mirtel"), desk);
  EXPECT_NEAR(Distance(play.PlaceOf("Okrun"), desk), 2.1f, 0.2f);
}

TEST(Patients, FitIntoTheGapThatTheyWereTakenFrom) {
  HallPlay play(kFirstFloor);
  play.LookAt("Couch");
  const float x = play.CameraX();
  for (const auto& [who, place] : {std::pair("Suvik", x - 2), {"Panda", x}, {"Dog1", x + 2}}) {
    play.Who(who).PlaceAt(WithZ(Vec2(place, -2.6f)));
    play.Wait(0.5f);  // the row closes up
  }
  play.Put("Panda", Vec2(x + 0.4f, -1.8f));
  EXPECT_NEAR(play.PlaceOf("Panda").x, x, 0.02f);
}

TEST(Patients, CanBeTakenByAnEar) {
  HallPlay play(kFirstFloor);
  play.Drag(play.MiddleOf("Cat/Figure/EarLeft"), "Cabin");
  play.Wait(1);
  EXPECT_EQ(play.WhereIs("Cat"), PatientPosition::InLift);
}

TEST(Patients, ThatComeInStopBesideOneThatWasLeftAtTheDesk) {
  NeedController::CureAPatient(Character::Ronna, Need::None);
  HallPlay play(kGroundFloor);
  const std::string next = WhoIsAt(play, "Backstage")->name();
  const std::string there = WhoIsAt(play, "ByTheDoor")->name();
  play.Put(there, "AtTheDesk");
  play.WaitFor("ResultPanel");
  EXPECT_NEAR(Distance(play.PlaceOf(there), play.PlaceOf("Ronna")), 2.1f, 0.2f);
  play.WaitUntilGone("Ronna", 30);
  play.ShowRow();
  play.Wait(16);
  EXPECT_NEAR(Distance(play.PlaceOf(there), play.PlaceOf(next)), 2.1f, 0.2f);
}

TEST_P(View, TheRowsButtonCoversNobody) {
  HallPlay play(std::get<const char*>(GetParam()));
  play.ShowRow();
  const Box whole = play.ScreenArea("RowButton");
  const Box button{whole.min + 10.0f, whole.max - 10.0f};  // but for its rim
  for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
    EXPECT_FALSE(button.Overlaps(play.ScreenArea(patient->object()))) << patient->name();
  }
}

// --- The hands: a child who does just what they do gets on ---

TEST_P(View, TheHandTakesAPatientFromTheRowToFreeFloor) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(std::get<const char*>(GetParam()));
  play.ShowRow();
  play.DoAsTheHandDoes();
  play.Wait(1);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor);
  EXPECT_FALSE(play.HintShown());
  for (const auto& other : Waiting()) {
    if (other->name() == "Suvik") continue;
    EXPECT_GT(Distance(play.PlaceOf(other->name()), play.PlaceOf("Suvik")), 1.6f);
  }
}

TEST_P(View, TheHandPressesTheButtonOfThePatientsFloor) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  const std::string floor = std::get<const char*>(GetParam());
  HallPlay play(floor);
  const std::string patient =
      WhoIsAt(play, floor == kGroundFloor ? "ByThePlayroom" : "SecondSpot")->name();
  play.MakeIll(patient, floor == kGroundFloor ? Need::XRay : Need::Playroom);
  play.Thing(patient).transform().SetPosition(Vec2(2, -2.6f));
  play.Wait(0.1f);
  play.Put(patient, "Cabin");
  play.DoAsTheHandDoes();
  play.WaitForScene(floor == kGroundFloor ? kThirdFloor : kGroundFloor, 2);
}

TEST_P(View, TheHandPressesTheYellowButtonThatTheVoiceSpeaksOf) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(std::get<const char*>(GetParam()));
  EXPECT_FALSE(play.HintShown());
  play.WaitFor("the line", [] { return AudioController::IsSoundPlaying("hall-help"); });
  play.DoAsTheHandDoes();
  play.WaitFor("the way", [] { return SceneSwitcher::NextScene != Scenes::None; }, 2);
  const Need need = NeedController::GetNeed(HospitalHallLoader::GetLastCharacter());
  EXPECT_EQ(SceneSwitcher::NextScene, NeedsToScene::GetScene(need));
}

struct GroundFloorHands : testing::TestWithParam<int> {
  GroundFloorHands() { Screen::SetSize(GetParam(), 576); }
};
INSTANTIATE_TEST_SUITE_P(Hall, GroundFloorHands, testing::Values(1024, 768));

TEST_P(GroundFloorHands, PressACloudsButton) {
  HallPlay play(kGroundFloor);
  play.Thing("Quillo").SetActive(false);  // its hand is out of sight
  const Scenes room = NeedsToScene::GetScene(NeedController::GetNeed(Character::Okrun));
  play.DoAsTheHandDoes();
  play.WaitForScene(EnumName(room), 2);
}

TEST_P(GroundFloorHands, TakeTheMedicineAlsoAtTheEdgeOfTheView) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  NeedController::CureAPatient(Character::Ronna, Need::None);
  NeedController::recipe = Recipe::Drops;
  HallPlay play(kGroundFloor);
  play.WaitForHintAt("DropsMedicine");
  const float half = Camera::Main()->view().size().x / 2;  // where the signs are
  CameraContoller::s_instance->SetCameraPosition(
      {play.PlaceOf("DropsMedicine").x + 1.4f - half, 0, 0});
  play.DoAsTheHandDoes();
  play.WaitUntilGone("Ronna", 10);
}

TEST_P(GroundFloorHands, TouchTheTelevision) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play("InflateAmbulanceTires");
  play.Return(kGroundFloor);
  play.Wait(1);
  play.LookAt("Television");
  play.DoAsTheHandDoes();
  play.Tap("Television/GameButton");
  play.WaitForScene("GeneralAmbulance", 3);
}

// --- How it looks ---

TEST(Board, MarksTheFloorThatOnePatientNeedsAndLightsAllOthers) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(kGroundFloor);
  const auto expectNeeded = [&](const std::string& needed) {
    play.Wait(0.6f);
    for (const std::string floor : {"Zero", "First", "Second", "Third"}) {
      const std::string button = floor + "FloorButton";
      EXPECT_EQ(play.Has(button + "/Needed"), floor == needed) << floor;
      EXPECT_EQ(play.The<SpriteRenderer>(button + "/Lamp").tint().a, 1) << floor;
      const char* lamp =
          floor == "Zero" ? "HospitalHall/Lift/ButtonDim" : "HospitalHall/Lift/ButtonLit";
      EXPECT_EQ(play.PictureOf(button + "/Lamp"), lamp) << floor;
    }
  };
  play.Who("Mirtel").cloud->Activate(Need::XRay);
  play.Who("Okrun").cloud->Activate(Need::AllergyTest);
  play.Who("Quillo").cloud->Activate(Need::Injection);  // out of view
  expectNeeded("Third");                                // Mirtel is next to the lift
  play.Press("Okrun");
  play.MoveTo(Vec2(4, -3));
  expectNeeded("Second");
  play.Lift();
  expectNeeded("Third");
  const float half = Camera::Main()->view().size().x / 2;
  CameraContoller::s_instance->SetCameraPosition({play.PlaceOf("Mirtel").x - half + 0.3f, 0, 0});
  expectNeeded("First");  // Mirtel's button is cut off, so the hand would point at Quillo
  play.LookAt("Mirtel");
  expectNeeded("Third");
  play.Who("Okrun").PlayTutorial();  // so the hand points at it
  expectNeeded("Second");
  play.Who("Quillo").patientInputManager().isBusy = true;  // and at nobody
  expectNeeded("Second");
  play.Who("Okrun").cloud->Activate(Need::Playroom);  // on this floor
  expectNeeded("Third");
  play.Put("Mirtel", "Cabin");
  expectNeeded("Third");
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
