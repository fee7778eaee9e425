#include "Game/Scripts/Ambulance/Items/ViewSteps.h"
#include "Game/Scripts/Ambulance/Storage/Storage.h"
#include "Game/Scripts/Ambulance/TreatmentPanel.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/UI/FinalHearts.h"
#include "audio/AudioController.h"
#include "engine/interface/Controls.h"
#include "tests/Game/Ambulance/PlayThrough.h"
#include "tests/support/Given.h"

namespace Tavimor::Ambulance {
namespace {

// Opened without its overview.
struct Visit : RoomPlay {
  using RoomPlay::RoomPlay;

  void CountEnds(const char* step) {
    The<Item>(step).OnEnableNextItem += {&Scene::Active(), [this] { ++ends; }};
  }
  int ends = 0;
};

std::vector<std::string> TreatmentNames() {
  std::vector<std::string> names;
  for (const auto& [name, tools] : kTreatments) names.push_back(name);
  return names;
}

Box BodyOf(const Component& figure) {
  const auto part = [&](const char* name) {
    return Pose::Find(figure.object(), name)->Get<SpriteRenderer>()->bounds();
  };
  const Box body = part("Body"), head = part("Head");
  return {glm::min(body.min, head.min), glm::max(body.max, head.max)};
}

// Among hearts that cover nobody, while the others are glad with it.
void ExpectJoy(const CharacterIdentifier& cured) {
  const Box body = BodyOf(cured);
  const Box view = Camera::Main()->view();
  EXPECT_TRUE(view.Contains(body.min) && view.Contains(body.max));
  for (const auto& heart : FindAllInScenes<FinalHeart>()) {
    const Vec2 place = heart->transform().position();
    EXPECT_TRUE(view.Contains(place));
    for (const auto& other : FindAllInScenes<CharacterIdentifier>()) {
      if (other->name() == cured.name()) continue;  // it may be on its way
      EXPECT_FALSE(BodyOf(*other).Contains(place)) << other->name();
    }
  }
  for (const auto& face : FindAllInScenes<PatientFace>()) {
    EXPECT_FALSE(face->LooksIll()) << face->name();
  }
}

void ExpectFreeGround(const CharacterIdentifier& cured) {
  const Box body = BodyOf(cured);
  for (const auto& other : FindAllInScenes<CharacterIdentifier>()) {
    if (other->name() != cured.name()) {
      EXPECT_FALSE(body.Overlaps(BodyOf(*other))) << other->name();
    }
  }
}

class Treatments : public testing::TestWithParam<std::string> {};
INSTANTIATE_TEST_SUITE_P(All, Treatments, testing::ValuesIn(TreatmentNames()),
                         [](const auto& row) { return row.param; });

TEST_P(Treatments, CureThePatientOfTheirSpot) {
  const std::string scene = GetParam();
  std::string overview;
  for (const char* place : {"Hike", "Beach", "DormitoryArea", "ShoppingMall", "SkiResort"}) {
    if (scene.starts_with(place)) overview = Join(place, "General");
  }
  Random::Seed(scene.size());  // other patients
  RoomPlay play(overview);
  const std::string patient = play.Thing(scene).GetInChildren<CharacterIdentifier>()->name();
  play.Tap(scene);
  play.WaitForScene(scene);
  play.Wait(0.1f);
  EXPECT_TRUE(play.Has("Patients/" + patient));
  EXPECT_EQ(play.PictureOf("Portrait"), Join("Patients/", patient, "/Portrait"));

  PlayThroughTreatment(play);
  AmbulanceDataScenes saved = Storage::LoadProgress();
  for (const ButtonProblenData& spot : saved.Find(overview)->Buttons) {
    EXPECT_EQ(spot.IsNeedTreatment, spot.TargetScene != scene) << spot.TargetScene;
  }
  const auto& cured = play.The<CharacterIdentifier>("Patients/" + patient);
  play.Wait(0.6f);
  EXPECT_FLOAT_EQ(Camera::Main()->size(), 5);  // where it began, and before the hearts are large
  play.Wait(0.6f);
  ExpectJoy(cured);
  play.Wait(3);
  ExpectFreeGround(cured);
  play.Wait(1.6f);
  EXPECT_EQ(Scene::Active().name(), scene);
  play.WaitForScene(overview, 3);
}

TEST(Treatment, TheGaugeShowsTheFeverAndItsEnd) {
  Visit play("BeachOverheat");
  const auto degrees = [&] { return 34 + 7 * play.The<Slider>("Gauge").value(); };
  play.Wait(11);
  EXPECT_NEAR(degrees(), 38.6f, 0.01f);
  PlayThroughTreatment(play);
  play.Wait(0.1f);
  EXPECT_NEAR(degrees(), 36.6f, 0.01f);
  play.WaitUntilGone("Gauge", 1.2f);
}

TEST(Treatment, TheSunHatWaitsUntilTheForeheadIsWiped) {
  Visit play("BeachOverheat");
  PlayThroughTreatment(play);
  play.Wait(0.5f);
  EXPECT_TRUE(play.Has("Mirtel/Wiping"));
  EXPECT_FALSE(play.Has("Mirtel/WornSunHat"));
  play.Wait(1.5f);
  EXPECT_FALSE(play.Has("Mirtel/Wiping"));
  EXPECT_TRUE(play.Has("Mirtel/WornSunHat"));
}

TEST(Treatment, TheBusWaitsForThePatientsWalkAndIsGoneByTheEnd) {
  Visit play("DormitoryAreaPinchedFinger");
  PlayThroughTreatment(play);
  const Vec2 stop = play.PlaceOf("Bus");
  play.Wait(2.8f);
  EXPECT_EQ(play.The<Animator>("Bus").state(), "Rest");
  play.Wait(0.55f);
  EXPECT_LT(Distance(play.PlaceOf("Mirtel"), play.PlaceOf("Away")), 0.01f);
  EXPECT_EQ(play.PlaceOf("Bus"), stop);  // its doors shut first
  play.Wait(1.65f);
  EXPECT_GT(play.ScreenArea("Bus").min.x, Screen::Size().x);
}

TEST(Treatment, NobodyFallsBackIntoItsOldPoseAfterItsWay) {
  Visit play("Empty");
  const auto after = [&](AnimatorParameters gait) {
    const auto& patient = play.The<CharacterAnimatorController>("Mirtel");
    play.WaitFor("it to set off", [&] { return patient.parameter() == gait; });
    play.WaitFor("it to arrive", [&] { return patient.parameter() != gait; });
    return patient.parameter();
  };
  World::Get().OpenScene("SkiResortInjury");
  EXPECT_EQ(after(AnimatorParameters::Skating), AnimatorParameters::SkatingFall);
  World::Get().OpenScene("DormitoryAreaPinchedFinger");
  PlayThroughTreatment(play);
  EXPECT_EQ(after(AnimatorParameters::Walk), AnimatorParameters::Joi);
}

TEST(Treatment, WhatIsTouchedOnAGrowingBoardKeepsItsPlace) {
  for (const auto& [scene, thing] :
       {std::pair("DormitoryAreaSplinter", "Plaster"), {"BeachPoisoning", "Pill1"}}) {
    Visit play(scene);
    const Transform& board = play.Thing("Treatment").transform();
    const Transform& touched = play.Thing(thing).transform();
    const Vec2 home = touched.localPosition();
    Use(play, kTreatments.at(scene).front());
    play.WaitFor("the board to grow", [&] { return board.localScale().x > 0.5f; });
    play.Hold(thing, 0.1f);
    play.Wait(1);
    EXPECT_LT(Distance(Vec2(touched.localPosition()), home), 0.01f) << thing;
  }
}

TEST(Treatment, EndsWithJoyAPillOrAWalk) {
  Visit play("Empty");
  for (const auto& [scene, ending] : {std::pair("HikeMosquitoBite", AnimatorParameters::SittingJoy),
                                      {"BeachPoisoning", AnimatorParameters::TakePill},
                                      {"HikeScratch", AnimatorParameters::Walk},
                                      {"SkiResortInjury", AnimatorParameters::Skating}}) {
    World::Get().OpenScene(scene);
    PlayThroughTreatment(play);
    EXPECT_EQ(play.The<CharacterAnimatorController>("Mirtel").parameter(), ending) << scene;
  }
}

TEST(Treatment, EverybodyIsDressedForTheSnow) {
  Visit play("Empty");
  for (const char* scene : {"SkiResortGeneral", "SkiResortInjury", "BeachGeneral"}) {
    World::Get().OpenScene(scene);
    play.Wait(0.1f);
    for (const auto& patient : FindAllInScenes<CharacterIdentifier>()) {
      EXPECT_EQ(play.PictureOf(patient->object().name() + "/WornHat").empty(),
                std::string_view(scene) == "BeachGeneral")
          << patient->object().name() << " in " << scene;
    }
  }
}

TEST(Treatment, WhoWavesInTheSnowHasNoHatOverABump) {
  Visit play("SkiResortInjury");
  PlayThroughTreatment(play);
  std::string dizzy;
  play.WaitFor("the dizzy one to wave", [&] {
    for (const auto& patient : FindAllInScenes<CharacterAnimatorController>()) {
      const bool waves = patient->parameter() == AnimatorParameters::Hello;
      if (waves && play.Has(patient->name() + "/Bump")) dizzy = patient->name();
    }
    return !dizzy.empty();
  });
  play.Wait(0.1f);
  EXPECT_FALSE(play.The<SpriteRenderer>(dizzy + "/WornHat").enabled());
}

TEST(Treatment, WhoWaitsStaysOnItsSpotMeanwhile) {
  Visit play("Empty");
  const auto places = [] {
    std::map<std::string, Vec2> found;
    for (const auto& figure : FindAllInScenes<CharacterIdentifier>()) {
      found[figure->name()] = Vec2(figure->transform().position());
    }
    return found;
  };
  for (const auto& [overview, treatment] :
       {std::pair("HikeGeneral", "HikeBurn"), {"DormitoryAreaGeneral", "DormitoryAreaSplinter"}}) {
    World::Get().OpenScene(overview);
    play.Wait(1);
    const auto waiting = places();
    play.Tap(treatment);
    play.WaitForScene(treatment);
    const auto seen = places();
    ASSERT_EQ(seen.size(), waiting.size());
    for (const auto& [name, place] : waiting) {
      ASSERT_TRUE(seen.contains(name)) << name;
      EXPECT_LT(glm::distance(seen.at(name), place), 0.5f) << name;
    }
  }
}

TEST_P(Treatments, ShowTheirPlaceAndWholeFriendsBesideTheBoard) {
  Visit play(GetParam());
  const auto waiting = play.Thing("Visitors").GetAllInChildren<CharacterIdentifier>();
  const auto seen = [&] {
    return std::ranges::count_if(waiting, [&](const auto& who) {
      return Pose::Find(who->object(), "Head")->template Get<SpriteRenderer>()->tint().a > 0;
    });
  };
  const auto expectWhole = [&] {
    const Box screen{Vec2(0), Screen::Size()};
    for (const auto& who : waiting) {
      const Box body = play.ScreenArea(who->name() + "/Head");
      if (play.The<SpriteRenderer>(who->name() + "/Head").tint().a == 0) continue;
      EXPECT_TRUE(screen.Contains(body.min) && screen.Contains(body.max)) << who->name();
      for (const char* thing : {"PauseButton", "Preparation/Back", "Preparation/Seat"}) {
        EXPECT_FALSE(play.ScreenArea(thing).Overlaps(body)) << who->name() << " below " << thing;
      }
    }
  };
  const auto feels = [](const auto& who) {  // who sits stays seated
    const auto now = who->template Get<CharacterAnimatorController>()->parameter();
    return now == AnimatorParameters::Itch || now == AnimatorParameters::Sitting;
  };
  std::set<std::string> felt;
  play.WaitFor("everybody to feel for it", [&] {
    for (const auto& who : waiting) {
      if (feels(who)) felt.insert(who->name());
    }
    return std::ssize(felt) == std::ssize(waiting) || seen() < std::ssize(waiting);
  });
  EXPECT_EQ(seen(), std::ssize(waiting));
  const std::string tool = kTreatments.at(GetParam()).front();
  play.WaitForHintAt(tool);
  expectWhole();
  const Box seat = play.ScreenArea("Preparation/Seat"), lying = play.ScreenArea(tool);
  EXPECT_TRUE(lying.min.x > seat.min.x && lying.max.x < seat.max.x) << "beside the seat";
  const auto without = seen();
  const Vec3 horizon(0, 0.3f, 0);
  EXPECT_LT(play.Thing("Scenery").transform().ToWorld(horizon).y,
            Camera::Main()->view().max.y - 0.3f);
  if (play.Has("Surf")) {
    EXPECT_NEAR(play.Thing("Surf").transform().localPosition().y, 0, 0.25f) << "off the shore";
  }

  PlayThroughTreatment(play);
  EXPECT_LE(without, seen());
  play.Wait(1);  // until the whole place is in view again
  EXPECT_EQ(seen(), std::ssize(waiting));
}

TEST(Treatment, FriendsFeelForItOneAfterTheOther) {
  Visit play("ShoppingMallInjury");  // where all stand
  const auto friends = play.Thing("Visitors").GetAllInChildren<CharacterAnimatorController>();
  ASSERT_EQ(friends.size(), 3u);
  std::vector<double> began;
  for (const auto& each : friends) {
    each->OnChangeAnimation += {&Scene::Active(), [&](AnimatorParameters now) {
                                  if (now == AnimatorParameters::Itch) began.push_back(Time::Now());
                                }};
  }
  const double start = Time::Now();
  play.Wait(4.2f);
  ASSERT_EQ(began.size(), friends.size());
  for (size_t i = 0; i < began.size(); ++i) {
    const double pause = began[i] - (i ? began[i - 1] : start);
    EXPECT_GT(pause, 0.48f);
    EXPECT_LT(pause, 1.04f);
  }
}

TEST(Treatment, TheSoreStaysUntilTheCureAndTheOthersAreIllToo) {
  Visit play("Empty");
  for (const auto& [scene, sore] : {std::pair("HikeBurn", "Mirtel/SoreHand"),
                                    {"HikeInjury", "Mirtel/SoreShin"},
                                    {"DormitoryAreaSplinter", "Mirtel/Splinter"},
                                    {"SkiResortDizzy", "Mirtel/Bump"}}) {
    SCOPED_TRACE(scene);
    World::Get().OpenScene(scene);
    play.Wait(5);
    EXPECT_TRUE(play.Has(sore));
    const auto faces = FindAllInScenes<PatientFace>();
    EXPECT_GE(faces.size(), 4u);
    const auto looksIll = [&](const PatientFace& face) {  // in one of the poses that it takes
      return play.WaitFor(face.name(), [&] { return face.LooksIll(); }, 15);
    };
    for (const auto& face : faces) looksIll(*face);

    PlayThroughTreatment(play);
    EXPECT_FALSE(play.Has(sore));
    EXPECT_EQ(play.Has("Mirtel/ShinLeft"), std::string(scene) == "HikeInjury")
        << "it stays bare below its plaster";
  }
}

struct Relief {
  std::string scene, tool, sore;
  float strength;  // of the sore, once the tool has helped
};

TEST(Treatment, WhoIsHelpedTakesHeartAndItsOwnSorePalesWithTheOneOnTheBoard) {
  for (const auto& [scene, tool, sore, strength] :
       {Relief{"DormitoryAreaPinchedFinger", "Towel", "SoreHand", 0.5f},
        {"BeachStungJellyfish", "Towel", "SoreHand", 1},
        {"DormitoryAreaSplinter", "Splinter", "SoreFoot", 0.5f},
        {"HikeInjury", "Cotton", "SoreShin", 1},
        {"HikeInjury", "Tube", "SoreShin", 0.5f}}) {
    SCOPED_TRACE(scene + " after " + tool);
    Visit play(scene);
    const auto& own = play.The<SpriteRenderer>("Mirtel/" + sore);
    for (const std::string& next : kTreatments.at(scene)) {
      EXPECT_EQ(own.tint().a, 1) << next;
      Use(play, next);
      if (next == tool) break;
    }
    play.Wait(4);
    EXPECT_NEAR(own.tint().a, strength, 0.01f);
    EXPECT_TRUE(play.Has("Mirtel/MouthSmile"));
    EXPECT_FALSE(play.The<PatientFace>("Mirtel").LooksIll());
  }
}

TEST(Treatment, ASplinterThatIsPulledOutIsOutOfTheFoot) {
  Visit play("DormitoryAreaSplinter");
  play.WaitForHintAt("Splinter");
  play.Press("SplinterStep/Splinter");
  play.MoveTo(Vec2(0, 0));
  play.Wait(0.6f);
  EXPECT_FALSE(play.Has("Mirtel/Splinter"));
  EXPECT_TRUE(play.Has("Mirtel/SoreFoot"));
}

TEST(Treatment, WhicheverIceIsTakenFirstFallsIntoTheBowl) {
  Visit play("BeachStungJellyfish");
  play.WaitForHintAt("Ice0");
  play.Tap("Ice1");
  play.Wait(3);
  EXPECT_LT(play.PlaceOf("Ice1").y, play.PlaceOf("Over0").y - 0.3f);
  EXPECT_GT(play.PlaceOf("Ice1").y, play.PlaceOf("Bowl/Bottom").y);
  play.Tap("Ice0");
  play.WaitForHintAt("Ice2");
  EXPECT_FALSE(play.Has("DryTowel"));
}

TEST(Treatment, TheWholeArmTakesTheTowelAndSoDoesThePatientsOwnSore) {
  for (const bool ownSore : {false, true}) {
    Visit play("HikeBurn");
    play.WaitForHintAt("Towel");
    play.Drag("Towel", ownSore ? play.PlaceOf("Mirtel/HandPointLeft")
                               : play.PlaceOf("TowelPlace") - Vec2(0.9f, 0));
    EXPECT_TRUE(play.The<DragDropSystem::DragIndex>("Towel").IsDelivered());
  }
}

TEST(Treatment, TheNextTaskIsSaidInPlaceOfAReminder) {
  Visit play("BeachStungJellyfish");
  play.WaitForHintAt("Ice0");
  for (const char* cube : {"Ice0", "Ice1"}) play.Tap(cube);
  play.Wait(3);
  AudioController::PlayVoice("how-carry");
  play.Tap("Ice2");
  play.Hear("qm_hosp-31");
  play.Wait(0.2f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("how-carry"));
}

TEST(Treatment, KeepsItsClockAndIsLeftWithTheLastHeart) {
  Visit play("HikeBurn");
  EXPECT_TRUE(play.Has("Mirtel"));
  play.Wait(3.5f);
  EXPECT_FLOAT_EQ(Camera::Main()->size(), 2.5f);
  play.Wait(2.8f);
  EXPECT_FLOAT_EQ(Camera::Main()->size(), 1.7f);
  EXPECT_FALSE(play.Has("TowelPlace"));
  play.Wait(0.4f);
  EXPECT_TRUE(play.Has("TowelPlace"));

  PlayThroughTreatment(play);
  EXPECT_TRUE(play.Has("Mirtel/WornPlaster"));
  play.Wait(1);
  const float apart = 0.13f * Camera::Main()->view().size().y;
  std::vector<Vec2> hearts;
  for (const auto& heart : play.Thing("FinalHearts").children()) {
    if (!heart->Get<Collider>()) continue;
    const Vec2 place = play.MiddleOf(*heart);
    EXPECT_GT(Distance(place, play.PlaceOf("Mirtel/Face")), apart);
    for (const Vec2 other : hearts) EXPECT_GT(Distance(place, other), apart);
    hearts.push_back(place);
  }
  for (const Vec2 heart : hearts) play.Tap(heart);
  EXPECT_FALSE(ReadFile(Storage::Path()));
  play.WaitForScene("HikeGeneral", 2.5f);
}

TEST(Treatment, AToolWorksOnlyInItsTurnAndOnlyOnce) {
  Visit play("HikeInjury");
  Use(play, "Iodine");
  play.CountEnds("Cotton");
  play.WaitForHintAt("Cotton");
  const Vec2 tube = play.PlaceOf("Tube");
  play.Drag("Tube", Target(tube + Vec2(0, 1)));
  EXPECT_TRUE(AudioController::IsSoundPlaying("NotNow"));
  play.Carry("Plaster", "Treatment/Limb/Wound");
  play.Wait(1.5f);
  EXPECT_EQ(play.PlaceOf("Tube"), tube);
  EXPECT_NEAR(play.PlaceOf("Plaster").y, tube.y, 0.1f);

  for (int i = 0; i < 3; ++i) {
    play.Tap("Cotton");
    play.Wait(0.8f);
  }
  play.Wait(6);
  EXPECT_EQ(play.ends, 1);
}

TEST(Treatment, ABoardThatIsTappedInVainWobblesWithoutThePatient) {
  Visit play("HikeInjury");
  Use(play, "Iodine");
  play.WaitForHintAt("Cotton");
  const Transform& board = play.Thing("Stage/Treatment").transform();
  const Transform& patient = play.Thing("Stage/Patients/Mirtel").transform();
  const Vec3 size = board.localScale(), place = patient.position();
  play.Tap(play.PlaceOf("Treatment/Limb/Wound"));
  play.Wait(0.1f);
  EXPECT_NE(board.localScale(), size);
  EXPECT_EQ(patient.position(), place);
}

TEST(Treatment, CottonLeavesAWoundForTheCreamOrTheBandage) {
  for (const auto& [scene, opacity] :
       {std::pair("HikeInjury", 1.0f), {"BeachSteppedShell", 0.5f}}) {
    Visit play(scene);
    Use(play, "Iodine");
    Use(play, "Cotton");
    play.Wait(4);
    EXPECT_NEAR(play.The<SpriteRenderer>("Treatment/Limb/Wound").colour().a, opacity, 0.01f)
        << scene;
    EXPECT_GT(play.The<SpriteRenderer>("Cotton/Wiped").colour().a, 0.5f) << scene;
  }
}

TEST(Treatment, ABandageTakesFiveTapsASecondApart) {
  Visit play("DormitoryAreaBurn");
  Use(play, "Towel");
  Use(play, "Tube");
  play.CountEnds("Bandage");
  play.WaitForHintAt("Roll");
  const Vec2 roll = play.MiddleOf("Roll");
  for (int i = 0; i < 4; ++i) {
    for (int tap = 0; tap < 2; ++tap) {
      play.Tap(roll);
      EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow")) << i;
    }
    play.Wait(1.1f);
  }
  EXPECT_TRUE(play.Has("Band4"));
  EXPECT_EQ(play.ends, 0);
  play.Tap(roll);
  EXPECT_EQ(play.ends, 1);
}

TEST(Treatment, WhoTapsTheKettleAsAskedIsNotToldToCarryIt) {
  Visit play("SkiResortCaughtCold");
  play.WaitForHintAt("Kettle");
  play.Wait(2);
  while (!play.Has("KettlePlace")) {
    play.Tap("Kettle");
    play.Wait(0.5f);
    EXPECT_FALSE(AudioController::IsSoundPlaying("how-carry"));
  }
}

TEST(Treatment, AKettleThatIsHeldWhileItHeatsIsInTheHandThen) {
  Visit play("SkiResortCaughtCold");
  play.WaitForHintAt("Kettle");
  for (int tap = 0; tap < 3; ++tap) {
    play.Tap("Kettle");
    play.Wait(tap < 2 ? 2.1f : 1);
  }
  play.Press("Kettle");
  play.WaitFor("KettlePlace");
  play.Bring("Kettle", "CupChange/Bottom");  // the cup takes it, too
  EXPECT_TRUE(play.The<DragDropSystem::DragIndex>("Kettle").IsDelivered());
}

class TeaBags : public testing::TestWithParam<bool> {};
INSTANTIATE_TEST_SUITE_P(BroughtOrLetGo, TeaBags, testing::Bool());

TEST_P(TeaBags, MakeTea) {
  Visit play("SkiResortCaughtCold");
  Use(play, "Kettle");
  play.WaitFor("TeaBagPlace");
  GetParam() ? play.Carry("TeaBag", "TeaBagPlace") : play.Tap("TeaBag");
  play.Wait(4);
  const Colour tea = play.The<SpriteRenderer>("Tea").tint();
  EXPECT_GT(tea.r, 2 * tea.b);
  EXPECT_NEAR(Distance(play.PlaceOf("Bag"), play.PlaceOf("Tea")), 0, 0.25f);
  play.WaitFor("Heart1", 4);
}

TEST(Treatment, AStepMayStandSeveralTimesOnABoard) {
  Play play("Empty");
  SceneObject& board = SceneObject::Make("Board");
  Camera& camera = SceneObject::Make("Near").Add<Camera>();
  camera.object().SetTag("MainCamera");
  for (const auto& other : Camera::All()) other->SetEnabled(other.get() == &camera);
  camera.SetSize(4);
  SceneObject& zoom = SceneObject::Make("Zoom", &board);
  zoom.Add<CameraModificator>();
  Given<Tavimor::Hike::ZoomCameraItem>(
      zoom, {{"positionMove", {{1, 0, -10}, {2, 0, -10}}}, {"sizeZoom", {2.5, 5}}});
  SceneObject& veil = SceneObject::Make("Veil", &board);
  const SpriteRenderer& sprite = veil.Add<SpriteRenderer>();
  Given<Hike::FadePanel>(veil, {{"spriteRenderer", "."}, {"finalAlfa", {0.25, 0.5}}});
  Given<TreatmentPanel>(board, {{"itemsPanel", {"Zoom", "Zoom", "Zoom", "Veil", "Veil", "Veil"}}})
      .StartActivateItems();

  for (const Vec3 after : {Vec3(1, 2, 1), Vec3(2, 4, 1), Vec3(0, 4, 1), Vec3(0, 4, 0.25f),
                           Vec3(0, 4, 0.5f), Vec3(0, 4, 0.5f)}) {
    play.Wait(1.02f);
    const Vec3 seen(camera.transform().position().x, camera.size(), sprite.colour().a);
    EXPECT_LT(Distance(seen, after), 0.15f) << "x " << after.x << ", opacity " << after.z;
  }
}

}  // namespace
}  // namespace Tavimor::Ambulance
