#include "Game/Scripts/HospitalHall/Door/Door.h"
#include "Game/Scripts/HospitalHall/Food/Dispensers.h"
#include "Game/Scripts/HospitalHall/Food/FoodItem.h"
#include "Game/Scripts/HospitalHall/Panel/ShowPanelButton.h"
#include "Game/Scripts/HospitalHall/PathCalculator/Pathfinder.h"
#include "engine/drawing/Effects.h"
#include "tests/Game/HospitalHall/HallPlay.h"

namespace Tavimor::HospitalHall {
namespace {

std::vector<Ref<FoodItem>> Food() { return FindAllInScenes<FoodItem>(); }

// How full the glass is.
float Water() {
  return Food().front()->GetAllInChildren<SpriteRenderer>().back()->transform().localScale().y;
}

TEST(Food, IsEatenOrThrownAway) {
  HallPlay play(kGroundFloor);
  play.LookAt("Cooler");
  play.BringIntoView("Quillo");
  const Vec2 machine = play.MiddleOf("FoodMachine");
  for (int tap = 0; tap < 2; ++tap) {
    play.Tap(machine);
    play.Wait(0.6f);
  }
  ASSERT_EQ(Food().size(), 1u);
  const Ref<FoodItem> sweet = Food().front();
  play.Carry(sweet->object(), "Quillo");
  EXPECT_EQ(sweet->GetInParents<Patient>(), &play.Who("Quillo"));
  EXPECT_FALSE(play.Who("Quillo").patientInputManager().touchable());
  play.Wait(5);
  EXPECT_TRUE(Food().empty());
  EXPECT_EQ(play.Who("Quillo").animator().parameter(), AnimatorParameters::Idle);

  // Who sits goes on sitting.
  play.Put("Quillo", "Sofa");
  play.Tap("Cooler");
  play.Wait(2.3f);
  ASSERT_EQ(Food().size(), 1u);
  play.Carry(Food().front()->object(), "Quillo");
  EXPECT_EQ(play.Who("Quillo").animator().parameter(), AnimatorParameters::SittingDrinkEmptyHand);
  play.Wait(2.2f);
  EXPECT_EQ(Water(), 0);
  play.Wait(2.8f);
  EXPECT_EQ(play.Who("Quillo").animator().parameter(), AnimatorParameters::Sitting);

  // The same glass again, as good as new.
  play.Tap("Cooler");
  play.Wait(2.3f);
  ASSERT_EQ(Food().size(), 1u);
  SceneObject& glass = Food().front()->object();
  EXPECT_EQ(glass.transform().worldScale().x, 1);
  EXPECT_EQ(Water(), 1);
  play.Carry(glass, Vec2(12, 2));
  play.Wait(0.6f);
  EXPECT_EQ(glass.transform().position().y, play.PlaceOf("FloorLine").y);
  play.Carry(glass, "Bin");
  play.Wait(1.2f);
  EXPECT_TRUE(Food().empty());

  play.LookAt("Cooler");
  play.Tap(machine);
  play.Wait(0.6f);
  EXPECT_EQ(Food().size(), 1u);
}

TEST(Food, GoesToTheNearerOfTwo) {
  HallPlay play(kGroundFloor);
  play.LookAt("Sofa");
  for (const char* patient : {"Suvik", "Panda"}) {
    play.BringIntoView(patient);
    play.Put(patient, "Sofa");
  }
  for (const char* patient : {"Suvik", "Panda"}) {
    SceneObject& sweet = *PoolManager::GetObject("candy", WithZ(Vec2(play.CameraX(), -4)), Vec3(0));
    play.Carry(sweet, patient);
    EXPECT_EQ(sweet.GetInParents<Patient>(), &play.Who(patient));
    const std::string eaten = std::string(patient) + "/Figure/Food";
    EXPECT_EQ(play.PictureOf(eaten), "");  // or two would be seen
    play.Wait(0.2f);
    EXPECT_NE(play.PictureOf(eaten), "");
    play.Wait(5);
  }
}

TEST(Food, LandsWhereItsDispenserSaysAndMayLeaveThePatientsPictureAlone) {
  HallPlay play("HallWithOwnFood");
  play.LookAt("Cooler");
  play.Tap("Cooler");
  play.Wait(2.3f);
  SceneObject& glass = Food().front()->object();
  play.Carry(glass, Vec2(14, 2));
  play.Wait(0.6f);
  EXPECT_FLOAT_EQ(glass.transform().position().y, -3.4f);

  const std::string patient = "Quillo";
  play.BringIntoView(patient);
  const std::string before = play.PictureOf(patient + "/Figure/Food");
  play.Carry(glass, patient);
  EXPECT_EQ(glass.GetInParents<Patient>(), &play.Who(patient));
  EXPECT_EQ(play.PictureOf(patient + "/Figure/Food"), before);
}

TEST(Furniture, SeatsTwoAndTheThirdStands) {
  HallPlay play(kThirdFloor);
  play.LookAt("Sofa");
  const struct {
    const char *patient, *place;
    PatientPosition position;
    int order;
  } drops[] = {{"Suvik", "Sofa", PatientPosition::OnSofa, 1},
               {"Panda", "Sofa", PatientPosition::OnSofa, 1},
               {"Dog1", "Sofa", PatientPosition::OnFloor, 2},
               {"Lumetta_2", "Table", PatientPosition::BehindTheTable, 2},
               {"Lumetta_3", "Table", PatientPosition::BehindTheTable, 2}};
  for (const auto& [patient, place, position, order] : drops) {
    play.ShowRow();
    play.Put(patient, place);
    EXPECT_EQ(play.WhereIs(patient), position) << patient;
    EXPECT_EQ(play.The<SortingGroup>(patient).order(), order) << patient;
    EXPECT_FLOAT_EQ(play.Thing(patient).transform().worldScale().x, 0.4f) << patient;
  }
  EXPECT_EQ(play.PlaceOf("Suvik"), play.PlaceOf("LeftSeat"));
  EXPECT_EQ(play.PlaceOf("Panda"), play.PlaceOf("RightSeat"));
  EXPECT_GT(Distance(play.PlaceOf("Lumetta_2"), play.PlaceOf("Lumetta_3")), 1.9f);
}

TEST(CouchCorner, IsPlayedBehindTheOpenCurtain) {
  HallPlay play(kFirstFloor);
  play.LookAt("Couch");
  play.ShowRow();
  play.Put("Dog1", "Couch");
  EXPECT_EQ(play.WhereIs("Dog1"), PatientPosition::OnFloor);
  play.Tap(play.PlaceOf("Couch") + Vec2(0, 3.5f));
  play.Wait(1);

  // Who is only carried over it leaves it free.
  play.Press("Dog1");
  play.MoveTo("Couch");
  play.MoveTo(Vec2(9, -4));
  play.Lift();
  play.Wait(1);
  play.ShowRow();
  play.Drag("Suvik", Target("Couch") + Vec2(-2, 0));  // on the pillow
  ASSERT_EQ(play.WhereIs("Suvik"), PatientPosition::OnCouch);
  play.Wait(0.1f);

  EXPECT_TRUE(play.The<BoxCollider>("Suvik/Inspection").enabled());
  const Vec2 atTheTank = play.PlaceOf("Mask");
  for (const bool open : {false, true}) {  // the first time while it still lies down
    play.Tap(play.PlaceOf("Couch") + Vec2(2.1f, 3.5f));
    play.Wait(1);
    EXPECT_EQ(play.Who("Suvik").patientInputManager().touchable(), open);
    EXPECT_EQ(play.The<BoxCollider>("Paddles").enabled(), open);
    for (const char* hidden : {"Suvik", "Suvik/Figure/EarRight"}) {
      if (open) break;
      const float view = play.CameraX();
      play.Drag(play.MiddleOf(hidden), Vec2(20, 0.6f));
      EXPECT_LT(play.CameraX(), view - 1) << "the hall is pulled along";
      play.LookAt("Couch");
    }
    play.Carry("Mask", "Suvik");
    play.Wait(0.2f);
    EXPECT_EQ(AudioController::IsSoundPlaying("breath"), open);
    EXPECT_EQ(play.PlaceOf("Mask") == atTheTank, !open);
  }
  EXPECT_LT(Distance(play.PlaceOf("Mask"), play.PlaceOf("Suvik/Figure/MouthPoint")), 0.5f);
  play.Carry("Mask", "Tank");
  play.Who("Suvik").patientInputManager().isBusy = true;  // it eats
  play.Carry("Mask", "Suvik");
  EXPECT_TRUE(AudioController::IsSoundPlaying("breath"));
  play.Who("Suvik").patientInputManager().isBusy = false;

  const SpriteRenderer& charge = play.The<SpriteRenderer>("Charge");
  play.RubWith("Paddles", "Suvik", 2);
  EXPECT_GT(charge.hiddenRight(), 0.2f);

  const double began = Time::Now();
  for (const char* part : {"Clip", "Monitor"}) {  // it is at work already
    play.Tap(play.PlaceOf(part));
    EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
    play.Wait(0.4f);
  }
  play.WaitFor("the pulse", [&] { return !play.TextOf("Pulse").empty(); });
  EXPECT_NEAR(Time::Now() - began, 9, 0.1);
  EXPECT_EQ(charge.hiddenRight(), 0);
  EXPECT_EQ(std::stoi(play.TextOf("Pulse")) / 10, 6);

  play.Drag(play.MiddleOf("Suvik/Figure/EarRight"), Vec2(16, -2.2f));
  play.Wait(0.2f);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::OnFloor) << "right beside the couch";
  EXPECT_EQ(play.TextOf("Pulse"), "");
  EXPECT_EQ(play.PlaceOf("Mask"), atTheTank);
  EXPECT_FALSE(AudioController::IsSoundPlaying("breath"));
}

TEST(Telephone, IsAnsweredOnlyWhileItRings) {
  Store::SetInt("FirstTimePlayCloudCharacter", 1);
  HallPlay play(kGroundFloor);
  const Vec2 phone = play.MiddleOf("Telephone"), place = play.PlaceOf("Receptionist");
  play.Tap(phone);
  play.Wait(1);
  EXPECT_EQ(play.PlaceOf("Receptionist"), place);

  play.WaitFor("Waves", 36);
  play.WaitUntilGone("Waves", 6.3f);
  play.WaitFor("Waves", 61);
  play.Tap(phone);
  play.Wait(2.8f);
  EXPECT_FALSE(play.Has("Waves"));
  EXPECT_TRUE(play.Has("Receptionist/Headset"));
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-6"));
  play.Wait(1.2f);
  bool rings = false;
  for (int frame = 0; frame < 60; ++frame) {  // as long as from one ring to the next
    play.Wait(0.02f);
    rings |= AudioController::IsSoundPlaying("phone");
  }
  EXPECT_FALSE(rings);
  play.Wait(1.6f);
  EXPECT_EQ(play.PlaceOf("Receptionist"), place);
}

// Seconds between the last word before a call and its first ring, or none if nobody calls.
std::optional<double> SilenceBeforeACall(Play& play, float atMost) {
  double lastWord = Time::Now();
  for (const double end = lastWord + atMost; Time::Now() < end;) {
    play.Wait(Player::kFrame);
    if (play.Has("Waves")) return Time::Now() - lastWord;
    if (AudioController::GetGroup(StreamGroup::VOICE)->IsSoundPlayingAny()) lastWord = Time::Now();
  }
  return std::nullopt;
}

// By what the child does first: nothing, so that it is shown its first yellow button; or it brings
// up the hand at the lift's board, or the row.
class Calls : public testing::TestWithParam<const char*> {};
INSTANTIATE_TEST_SUITE_P(Telephone, Calls,
                         testing::Values("wait 1", "carry Okrun Cabin", "tap RowButton"));

TEST_P(Calls, ComeWhateverHandPointsButNotIntoALine) {
  HallPlay play(kGroundFloor);
  play.Do(GetParam());
  for (int call = 0; call < 5; ++call) {
    const auto silence = SilenceBeforeACall(play, 80);
    ASSERT_TRUE(silence);
    EXPECT_GE(*silence, 2.9);
    play.WaitUntilGone("Waves", 7);
  }
}

TEST(Telephone, StopsWhenTheChildDoesSomethingElse) {
  HallPlay play(kGroundFloor);
  play.WaitFor("Waves", 80);
  play.Tap("RowButton");
  play.Wait(0.1f);
  EXPECT_FALSE(play.Has("Waves"));
}

TEST(AButton, IsSmallerWhileItIsHeldWhereverItIsLetGo) {
  HallPlay play(kFirstFloor);
  for (const auto& [name, size] : {std::pair("Cat/Thought/Cloud/Bubble/PlayButton", 0.66f),
                                   {"RowButton", 1.0f},
                                   {"SecondFloorButton", 1.0f}}) {
    const Transform& button = play.Thing(name).transform();
    play.Press(name);
    play.Wait(0.1f);
    EXPECT_LT(button.localScale().x, 0.99f * size) << name;
    play.MoveTo(play.PlaceOf("LiftView"), 0.2f);
    play.Lift();
    play.Wait(0.2f);
    EXPECT_GE(button.localScale().x, size) << name;
  }
  play.Press("RowButton");
  play.Wait(0.1f);
  play.The<ShowPanelButton>("RowButton").SetEnabled(false);
  play.Wait(0.2f);
  EXPECT_EQ(play.Thing("RowButton").transform().localScale().x, 1) << "it was switched off";
}

TEST(Aquarium, IsFedOnlyWhenTheFishAreAtPeace) {
  HallPlay play(kGroundFloor);
  play.LookAt("Aquarium");
  const Particles& crumbs = play.The<Particles>("Crumbs");
  const Vec2 box = play.PlaceOf("FishFood");
  GlobalSceneInteractionController::DisableSceneInteractionStatic();
  play.Wait(0.1f);
  play.Drag("FishFood", Vec2(-18, 0));
  EXPECT_EQ(play.PlaceOf("FishFood"), box);
  GlobalSceneInteractionController::EnableSceneInteractionStatic();
  play.Tap("Aquarium");
  play.Tap("FishFood");
  play.Wait(2);
  EXPECT_FALSE(crumbs.playing());
  play.Wait(8);

  const Transform& fish = play.Thing("PinkFish").transform();
  play.WaitFor("it to swim to the right", [&] { return fish.localAngles().y == 180; }, 20);
  const float depth = play.PlaceOf("PinkFish").y;
  play.Drag("FishFood", Vec2(-18, 0));
  play.Wait(3);
  EXPECT_TRUE(crumbs.playing());
  EXPECT_NEAR(play.PlaceOf("PinkFish").y, play.PlaceOf("Lunch").y, 0.2f);
  play.Wait(7);
  EXPECT_EQ(play.PlaceOf("FishFood"), box);
  const Vec2 back = play.PlaceOf("PinkFish");
  EXPECT_NEAR(back.y, depth, 0.01f);
  play.Wait(1);
  EXPECT_GT(play.PlaceOf("PinkFish").x, back.x) << "it swims on as before the meal";
  play.Tap("Aquarium");
  EXPECT_TRUE(AudioController::IsSoundPlaying("Swim"));
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow"));
}

TEST(Furniture, AnswersATapAsInARoom) {
  HallPlay play(kFirstFloor);
  for (const char* thing : {"Lift", "FloorSign", "Clock", "Rug"}) {
    play.LookAt(thing);
    play.Wait(1);
    play.Tap(play.MiddleOf(thing));
    EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow")) << thing;
  }
}

TEST(Walkers, VisitRoomsLeaveTheirDoorsUsableAndRejoice) {
  HallPlay play(kSecondFloor, true);
  const SortingGroup& doctor = play.The<SortingGroup>("Doctor/Walker");
  play.Thing("Nurse").SetActive(false);
  play.WaitFor("a visit", [&] { return doctor.order() == PatientOrder::kInDoorway; }, 300);
  play.Wait(1);
  play.LookAt("Doctor/Walker");
  play.Tap(play.MiddleOf("Doctor/Walker"));
  EXPECT_TRUE(std::ranges::any_of(DoorsHospitalHallHolder::doorsOnTheFloor(),
                                  [](const auto& door) { return door->isOpen(); }));
  play.WaitFor("its end", [&] { return doctor.order() == PatientOrder::kOnFloor; }, 8);
  play.Wait(1);
  for (const auto& door : DoorsHospitalHallHolder::doorsOnTheFloor()) {
    EXPECT_TRUE(door->isInteractive() && !door->isOpen()) << door->name();
  }

  const auto does = [&](const char* what) {
    return [&play, what] { return play.The<Animator>("Doctor/Walker/Figure").state() == what; };
  };
  play.WaitFor("a pause", does("Idle"), 60);
  play.WaitFor("a walk", does("Walk"), 8);
  play.LookAt("Doctor/Walker");
  play.Tap(play.MiddleOf("Doctor/Walker"));
  const Vec2 stands = play.PlaceOf("Doctor/Walker");
  play.Wait(0.8f);
  EXPECT_EQ(play.The<Animator>("Doctor/Walker/Figure").state(), "Joi");
  EXPECT_EQ(play.PlaceOf("Doctor/Walker"), stands);
  play.Wait(0.5f);
  EXPECT_EQ(play.The<Animator>("Doctor/Walker/Figure").state(), "Walk");
}

TEST(Walkers, ShutNoDoorBehindWhomASignHasSentIn) {
  HallPlay play(kGroundFloor, true);
  const SortingGroup& doctor = play.The<SortingGroup>("Doctor/Walker");
  play.WaitFor("a visit", [&] { return doctor.order() == PatientOrder::kInDoorway; }, 300);
  play.Tap("PlayroomIcon");
  play.Wait(0.95f);
  EXPECT_TRUE(play.The<Door>("PlayroomDoor").isOpen());
}

TEST(Walkers, AreSeenInARoomButNotBehindAPatientInItsDoorway) {
  HallPlay play(kGroundFloor, true);
  const SortingGroup& doctor = play.The<SortingGroup>("Doctor/Walker");
  const auto opacity = [&] { return doctor.GetInChildren<SpriteRenderer>()->tint().a; };
  play.LookAt("PlayroomDoor");
  play.BringIntoView("Suvik");
  const Door& door = play.The<Door>("PlayroomDoor");
  const auto isInside = [&] {
    return doctor.order() == PatientOrder::kInDoorway && !door.isOpen();
  };
  play.WaitFor("a visit", isInside, 300);
  EXPECT_EQ(opacity(), 1);
  play.Put("Suvik", "PlayroomDoor/DropArea");
  play.Wait(0.2f);
  EXPECT_EQ(play.WhereIs("Suvik"), PatientPosition::InDoor);
  EXPECT_EQ(opacity(), 0);
}

TEST(CornerSign, SendsInSomebodyFromTheRowAndNotWhomTheChildHasTakenOut) {
  HallPlay play(kGroundFloor);
  const std::string first = FirstFree()->name();
  play.BringIntoView(first);
  play.Tap("PlayroomIcon");
  EXPECT_EQ(play.WhereIs(first), PatientPosition::OnFloor);
  EXPECT_NE(play.Chosen(), first);
}

// Who has no door on its stretch.
class Walker : public testing::TestWithParam<std::array<const char*, 3>> {};
INSTANTIATE_TEST_SUITE_P(Hall, Walker,
                         testing::Values(std::array{kGroundFloor, "Doctor", "PlayroomDoor"},
                                         std::array{kSecondFloor, "Nurse", "AllergyDoor"},
                                         std::array{kThirdFloor, "Nurse", "MasseurDoor"}));

TEST_P(Walker, VisitsTheNearestRoomAndStopsBeforeNobodyOnItsWay) {
  const auto& [floor, name, door] = GetParam();
  HallPlay play(floor, true);
  const std::string walker = Join(name, "/Walker");
  const auto& order = play.The<SortingGroup>(walker);
  int visits = 0;
  for (int second = 0; second < 300; ++second) {
    play.Wait(1);
    const float x = play.PlaceOf(walker).x;
    if (order.order() == PatientOrder::kInDoorway) {
      ++visits;
      EXPECT_NEAR(x, play.PlaceOf(door).x, 0.1f);
      play.Wait(8);
    } else if (play.The<Animator>(walker + "/Figure").state() == "Idle") {
      for (const auto& patient : CharacterHolder::s_instance->All<Patient>()) {
        if (patient->patientState().patientPlace() != PatientPosition::OnFloor) continue;
        EXPECT_GT(std::abs(x - patient->transform().position().x), 1.5f) << patient->name();
      }
    }
  }
  EXPECT_GT(visits, 2);
}

TEST(Walkers, KeepToTheirStretchAndStopBesideAPatient) {
  HallPlay play(kSecondFloor, true);
  play.Thing("Nurse").SetActive(false);
  const auto& doctor = play.The<Animator>("Doctor/Walker/Figure");
  const Vec2 patient = play.PlaceOf("Doctor/Middle");
  play.Who("Panda").PlaceAt(WithZ(patient));
  int stops = 0;
  for (float time = 0; time < 200; time += 0.5f) {
    play.Wait(0.5f);
    EXPECT_GT(play.PlaceOf("Doctor/Walker").x, play.PlaceOf("ThermometerDoor").x + 1);
    const bool stands = doctor.state() == "Idle" &&
                        play.The<SortingGroup>("Doctor/Walker").order() == PatientOrder::kOnFloor;
    if (!stands) continue;
    ++stops;
    EXPECT_GT(std::abs(play.PlaceOf("Doctor/Walker").x - patient.x), 1.5f);
  }
  EXPECT_GT(stops, 10);
}

TEST(PanelContainer, TellsOfItsOwnChildrenOnly) {
  Play play("Empty");
  SceneObject& row = SceneObject::Make("Row");
  SceneObject& cat = SceneObject::Make("Cat", &row);
  SceneObject& frog = SceneObject::Make("Frog");
  int told = 0;
  row.Add<PanelContainer>().TransformChildrenChanged += {&row, [&] { ++told; }};
  const auto Told = [&] {
    play.Wait(0.1f);
    return std::exchange(told, 0);
  };
  EXPECT_EQ(Told(), 0);
  SceneObject::Make("Hat", &cat);
  EXPECT_EQ(Told(), 0);
  frog.transform().SetParent(&row);
  EXPECT_EQ(Told(), 1);
  frog.SetSiblingIndex(0);
  EXPECT_EQ(Told(), 1);
  Destroy(cat);
  EXPECT_EQ(Told(), 1);
}

TEST(Pathfinder, BacksOutOfADeadEndAndGivesUpWhereThereIsNoWay) {
  Play play("Empty");
  const auto at = [](float x, float y) {
    Point& point = SceneObject::Make("Point").Add<Point>();
    point.transform().SetPosition(Vec2(x, y));
    return Ref<Point>(point);
  };
  const auto start = at(0, 0), deadEnd = at(1, 0), detour = at(1, 3), target = at(2, 0);
  start->nearestPoints = {detour, deadEnd};
  deadEnd->nearestPoints = {start};
  detour->nearestPoints = {start, target};
  EXPECT_EQ(Pathfinder::CalculatePath(start, target), (std::vector{detour, target}));
  detour->RemoveNeighbor(target);
  EXPECT_TRUE(Pathfinder::CalculatePath(start, target).empty());
}

}  // namespace
}  // namespace Tavimor::HospitalHall
