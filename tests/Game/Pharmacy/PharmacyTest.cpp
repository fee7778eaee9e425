#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Extensions/AnotherRandomIndex.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/PharmacyMixture/Search.h"
#include "Game/Scripts/PharmacyOintment/Ingredients.h"
#include "audio/AudioController.h"
#include "tests/Game/Pharmacy/PharmacySteps.h"
#include "tests/support/Given.h"

namespace Tavimor {
namespace {

struct Pharmacy {
  std::string scene;
  Need need;
  std::function<void(RoomPlay&)> playThrough;
};
void PrintTo(const Pharmacy& pharmacy, std::ostream* out) { *out << pharmacy.scene; }

struct Pharmacies : testing::TestWithParam<std::tuple<Pharmacy, Character>> {};
INSTANTIATE_TEST_SUITE_P(
    All, Pharmacies,
    testing::Combine(testing::Values(Pharmacy{"PharmacyPills", Need::PharmacyPills,
                                              PlayThroughPharmacyPills},
                                     Pharmacy{"PharmacyOintment", Need::PharmacyOintment,
                                              PlayThroughPharmacyOintment},
                                     Pharmacy{"PharmacyDropsForHeart", Need::PharmacyDrops,
                                              PlayThroughPharmacyDropsForHeart},
                                     Pharmacy{"PharmacyMixture", Need::PharmacyMixture,
                                              PlayThroughPharmacyMixture}),
                     testing::Values(Character::Cat, Character::Frog, Character::Lumetta_3)));

// The frog has come for something else.
TEST_P(Pharmacies, CureWhoNeedsTheirMedicine) {
  const auto& [pharmacy, patient] = GetParam();
  const bool needsIt = patient != Character::Frog;
  Random::Seed(static_cast<uint64_t>(patient));
  RoomPlay play(pharmacy.scene, patient, needsIt ? pharmacy.need : Need::XRay);
  EXPECT_EQ(play.The<PatientFace>(play.patient).LooksIll(), !needsIt)
      << "who only lacks its medicine smiles bravely";
  EXPECT_TRUE(play.Has(play.patient + "/BrowsIll"));
  pharmacy.playThrough(play);
  play.Wait(0.5f);
  EXPECT_FALSE(play.The<PatientFace>(play.patient).LooksIll());
  play.WaitFor("WellDone");
  EXPECT_EQ(NeedController::GetNeed(patient), needsIt ? Need::None : Need::XRay);
  play.LeaveByFinalPanel(needsIt ? "HospitalHallZeroFloor" : "HospitalHallSecondFloor");
}

TEST(AnotherRandomIndex, IsAnyButTheLastUnlessThereIsNoOther) {
  std::set<int> drawn;
  for (int i = 0; i < 50; ++i) drawn.insert(AnotherRandomIndex(std::array<int, 4>(), 1));
  EXPECT_EQ(drawn, (std::set{0, 2, 3}));
  EXPECT_EQ(AnotherRandomIndex(std::array<int, 1>(), 0), 0);
}

TEST(PillsRoom, CountsOnlyWantedTabletsAndTakesTheFullBoxFromTheFinger) {
  RoomPlay play("PharmacyPills");
  const auto caught = [&] {
    return std::lround((0.25f - play.The<SpriteRenderer>("Fill").hiddenTop()) / 0.05f);
  };
  play.WaitForHintAt("Box");
  ChaseTablets(play, true, [&] { return caught() == 1; });
  ChaseTablets(play, false, [] { return AudioController::IsSoundPlaying("PutPatientOnFloor"); });
  EXPECT_EQ(caught(), 1);
  ChaseTablets(play, true, [&] { return caught() == 4; });
  ChaseTablets(play, true, [&] { return play.Has("PackerCloud"); });
  EXPECT_EQ(caught(), 5);
  EXPECT_EQ(play.PlaceOf("Box"), play.PlaceOf("FullBoxPlace"));
  EXPECT_FALSE(play.Has("Falling"));
}

TEST(PillsRoom, GivesTheBoxToAFingerThatComesWhileItRisesOrTheHandShowsIt) {
  for (const float secondsLater : {-0.5f, 1.3f}) {
    RoomPlay play("PharmacyPills");
    play.Wait(4 + secondsLater);
    play.Press(play.PlaceOf("Box") + Vec2(0, 1.2f));  // by its open top
    play.MoveTo(Vec2(3, -4.6f), 0.2f);
    EXPECT_EQ(play.PlaceOf("Box").x == 0.8f, secondsLater < 0) << "it goes along once it has risen";
    play.Wait(2.5f);
    EXPECT_FALSE(play.HintShown());
    EXPECT_NEAR(play.PlaceOf("Box").x, 3, 1.5f);
    play.Lift();
    const float left = play.PlaceOf("Box").x;
    play.WaitFor("Wish");
    EXPECT_EQ(play.PlaceOf("Box").x, left);
  }
}

TEST(PillsRoom, DropsFromAnotherSpoutEachTimeAndOnlyWantedTabletsLookWanted) {
  RoomPlay play("PharmacyPills");
  play.WaitFor("Wish");
  play.Thing("Box").SetActive(false);
  const auto wanted = play.The<SpriteRenderer>("Wanted").picture();
  float lastSpout = play.PlaceOf("Spout1").x;
  std::vector<Ref<SceneObject>> seen;
  int dropped = 0;
  for (int frame = 0; frame < 3000; ++frame) {
    play.Wait(Player::kFrame);
    const auto falling = play.All("Falling");
    std::vector<float> spouts;
    for (const auto& tablet : falling) {
      if (std::ranges::count(seen, tablet)) continue;
      EXPECT_EQ(tablet->Get<SpriteRenderer>()->picture() == wanted,
                tablet->Get<PharmacyPills::Tablet>()->IsCorrect());
      spouts.push_back(tablet->transform().position().x);
    }
    seen = falling;
    if (spouts.empty()) continue;
    ++dropped;
    if (spouts.size() == 1) {
      EXPECT_NE(spouts[0], lastSpout);
    }
    lastSpout = spouts.size() == 1 ? spouts[0] : NAN;  // of two at once, either was the last
  }
  EXPECT_GT(dropped, 50);
}

TEST(PillsRoom, ShowsNoHandOnAPackageThatWasFilledOnItsWay) {
  RoomPlay play("PharmacyPills");
  ChaseTablets(play, true, [&] { return play.Has("PackerCloud"); });
  PointerEvent tap;  // on the plate that is sliding in
  for (int i = 1; i <= 5; ++i)
    play.Thing(Join("Tablet", i)).Get<IPointerClick>()->OnPointerClick(tap);
  play.Wait(1);
  const std::string package = play.Has("BigPackage") ? "BigPackage" : "SmallPackage";
  ASSERT_TRUE(play.Has(package + "/Lid"));
  EXPECT_LT(Distance(play.PlaceOf("Tablet1"), play.PlaceOf(package + "/Place1")), 0.001f);
  for (int frame = 0; frame < 400 && !play.Has("WellDone/Prize/Next"); ++frame) {
    play.Wait(Player::kFrame);
    ASSERT_FALSE(play.HintShown());
  }
}

using Packages = testing::TestWithParam<std::pair<int, std::string>>;  // a seed, and its size
INSTANTIATE_TEST_SUITE_P(Both, Packages,
                         testing::Values(std::pair(1, "Small"), std::pair(3, "Big")));

TEST_P(Packages, AreShownInTheCloud) {
  const auto& [seed, size] = GetParam();
  Random::Seed(seed);
  RoomPlay play("PharmacyPills");
  CatchTablets(play);
  ASSERT_TRUE(play.Has(size + "Package"));
  EXPECT_EQ(play.Has("SmallPack"), size == "Small");
  EXPECT_EQ(play.Has("BigPack"), size == "Big");
}

TEST(PillsRoom, EndsWithThePackageBeforeItsOwner) {
  RoomPlay play("PharmacyPills", Character::Panda, Need::PharmacyPills);
  PlayThroughPharmacyPills(play);
  play.WaitFor("WellDone");
  EXPECT_EQ(play.PlaceOf("OnStage"), play.PlaceOf("PatientPlace"));
  const std::string package = play.Has("BigPackage") ? "BigPackage" : "SmallPackage";
  EXPECT_EQ(play.PlaceOf(package), play.PlaceOf("PackedPlace"));
  EXPECT_GT(play.PlaceOf("Plate").x, 14);
  EXPECT_FALSE(play.Has("Caught")) << "they are packed, and no longer in the box";
}

TEST(PillsRoom, GoesOnDroppingWhenItsPoolHasRunDry) {
  RoomPlay play("PharmacyPills");
  SceneObject& spouts = SceneObject::Make("OneAtATime");
  auto& pool = Given<PharmacyPills::PillsPool>(
      spouts, {{"prefab", "@PharmacyPills/Falling"}, {"poolCount", 1}});
  auto& spawner = Given<PharmacyPills::SpawnerPills>(spouts, {{"pillsPool", "."},
                                                              {"dropTabletPoints", {"Spout1"}},
                                                              {"delaySpawn", 100},
                                                              {"delaySpawnCorrectTablet", 0.5}});
  spawner.StartSpawn();
  play.Wait(7);
  play.WaitFor(
      "another tablet", [&] { return bool(pool.GetInChildren<PharmacyPills::Tablet>()); }, 1);
}

TEST(PillsRoom, GivesEachTabletAPlaceOfItsOwnHoweverFastTheyCome) {
  RoomPlay play("PharmacyPills");
  CatchTablets(play);
  const std::string package = play.Has("BigPackage") ? "BigPackage" : "SmallPackage";
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  play.Carry("Tablet1", package + "/Place1");
  for (int i = 2; i <= 5; ++i) play.Tap(Join("Tablet", i));
  play.Wait(0.5f);
  EXPECT_LT(Distance(play.PlaceOf("Tablet1"), play.PlaceOf(package + "/Place1")), 0.001f)
      << "it was only carried past the others";
  std::set<std::pair<float, float>> places;
  for (int i = 1; i <= 5; ++i) {
    const Vec2 place = play.PlaceOf(Join("Tablet", i));
    places.emplace(place.x, place.y);
  }
  EXPECT_EQ(places.size(), 5u);
  Time::SetScale(0);
  play.WaitFor("WellDone", 2);
}

TEST(OintmentRoom, TakesOnlyWhatTheRecipeShowsAndShowsEachStep) {
  RoomPlay play("PharmacyOintment");
  std::set<std::string> spare{"Powder", "Violets", "Honey", "Oil", "Petals", "Marigold"};
  for (int line = 1; line <= 5; ++line) spare.erase(IngredientOfLine(play, line));
  ASSERT_EQ(spare.size(), 1u);
  const std::string wrong = *spare.begin();
  const Vec2 shelf = play.PlaceOf(wrong);
  play.Drag(wrong, "Basket");
  play.Wait(1.1f);
  EXPECT_EQ(play.PlaceOf(wrong), shelf);

  for (int line = 2; line <= 5; ++line) {
    const Vec2 place = play.PlaceOf(IngredientOfLine(play, line));
    play.Tap(place);
    play.Tap(place);
  }
  const std::string first = IngredientOfLine(play, 1);
  play.WaitForHintAt(first, 6);
  play.Drag(first, Vec2(0, 0));
  play.WaitFor("Silhouette1");
  EXPECT_FALSE(play.Has(wrong));

  play.Wait(1.1f);
  play.Drag(first, Vec2(-4, 3));
  play.Wait(1);
  EXPECT_EQ(play.PlaceOf(first), play.PlaceOf("Offer"));
  const float empty = play.PlaceOf("Heap").y;
  play.Drag(first, "Mortar");
  play.Wait(0.6f);
  EXPECT_LT(Distance(play.PlaceOf(first), play.PlaceOf("Silhouette1")), 0.001f);
  for (int line = 2; line <= 5; ++line) {
    play.WaitFor("the hand", [&] { return play.HintShown(); });
    PoundIngredient(play, line);
  }
  EXPECT_NEAR(play.PlaceOf("Heap").y - empty, 0.6f, 0.001f);
  const Vec2 mortar = play.PlaceOf("Mortar");
  play.Drag(mortar, Vec2(-3, 0));
  EXPECT_EQ(play.PlaceOf("Mortar"), mortar) << "it is still mixing";
  play.WaitFor("the hand", [&] { return play.HintShown(); });
  EXPECT_FALSE(play.Has("Basket"));
  EXPECT_EQ(play.The<SpriteRenderer>("Heap").tint(),
            play.The<PharmacyOintment::EffectIngredient>(IngredientOfLine(play, 5)).Color());
  FinishJar(play);
  play.WaitFor("WellDone", 0.3f);
}

TEST(OintmentRoom, ShowsNoHandWhileAnIngredientIsHeldAndFillsTheJarWhileItPours) {
  RoomPlay play("PharmacyOintment");
  for (int line = 1; line <= 5; ++line) play.Tap(IngredientOfLine(play, line));
  PoundIngredient(play, 1);
  play.WaitForHintAt("Offer");
  play.Press(IngredientOfLine(play, 2));
  EXPECT_FALSE(play.HintShown());
  play.Lift();
  for (int line = 2; line <= 5; ++line) PoundIngredient(play, line);

  play.WaitFor("PourPlace");
  play.Carry("Mortar", play.PlaceOf("PourPlace") + Vec2(-0.85f, 0));
  play.WaitFor("Cream", 1);
  const auto level = [&] { return play.Thing("Cream").transform().localScale().y; };
  EXPECT_LT(level(), 0.1f);
  play.WaitFor("the jar to be full", [&] { return level() == 1; }, 2);
  EXPECT_LT(Distance(play.PlaceOf("Mortar"), play.PlaceOf("PourPlace")), 0.1f);
}

TEST(OintmentRoom, TheHandComesAfterFiveSecondsAndRestsAsLongBetweenTwoVisits) {
  RoomPlay play("PharmacyOintment");
  for (int visit = 0; visit < 2; ++visit) {
    play.Wait(4.7f);
    EXPECT_FALSE(play.HintShown()) << visit;
    play.WaitFor("the hand", [&] { return play.HintShown(); }, 1);
    play.WaitFor("its end", [&] { return !play.HintShown(); });
  }
}

TEST(OintmentRoom, LetsAnIngredientBeTakenWhileItPopsOut) {
  RoomPlay play("PharmacyOintment");
  for (int line = 1; line <= 5; ++line) play.Tap(IngredientOfLine(play, line));
  const std::string first = IngredientOfLine(play, 1);
  play.WaitFor("Silhouette1");
  play.Wait(0.2f);
  play.Press(first);
  play.MoveTo(Vec2(-5, 3), 0.2f);
  play.Wait(0.1f);
  EXPECT_LT(Distance(play.PlaceOf(first), Vec2(-5, 3)), 0.5f);
  play.Lift();
  play.Wait(1);
  EXPECT_LT(Distance(play.PlaceOf(first), play.PlaceOf("Offer")), 0.001f);
}

TEST(DropsRoom, CountsOneRightTapForEachSheet) {
  RoomPlay play("PharmacyDropsForHeart");
  play.WaitFor("Sheet1");
  play.Tap("Bottle1");
  const std::string right = BottleOfSheet(play, 1);
  EXPECT_FALSE(play.Has("Sheet2")) << "an empty sheet asks for nothing";
  play.Tap("Bottle1");
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));

  const auto cupboard = [&] {
    std::vector<std::string> pictures;
    for (int i = 1; i <= 6; ++i) pictures.push_back(play.PictureOf(Join("Bottle", i)));
    return pictures;
  };
  const auto before = cupboard();
  const Vec2 place = play.PlaceOf(right);
  for (int i = 0; i < 6; ++i) play.Tap(place);
  play.Wait(4);
  EXPECT_TRUE(play.Has("Sheet2"));
  EXPECT_FALSE(play.Has("Sheet1") || play.Has("Sheet3"));
  EXPECT_NE(cupboard(), before);
  EXPECT_TRUE(std::ranges::is_permutation(cupboard(), before));
  EXPECT_FALSE(AudioController::IsSoundPlaying("Steps"));

  const std::string second = BottleOfSheet(play, 2);
  play.Tap(second);
  play.WaitFor("Sheet3");
  play.Wait(0.5f);  // until it asks for another one
  play.Tap(second);
  EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-14")) << "it is still being praised";
  const std::string last = BottleOfSheet(play, 3);
  play.Tap(last);
  play.Tap(last);
  EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-14")) << "it was right";
  play.Wait(2.5f);
  EXPECT_EQ(play.PictureOf("Sheet3/Paper/Middle/Picture"), "Rooms/Tick");
  play.Tap(last);
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
  play.WaitFor("WellDone", 2);
}

TEST(MixtureRoom, FindsItsShelfOnceAndClearsAGroupForEachTap) {
  RoomPlay play("PharmacyMixture", Character::Koala);
  const std::string shelf = BlinkingShelf(play);
  const auto standing = [&] {
    return std::ranges::count_if(
        play.Thing(shelf).GetAllInChildren<SpriteRenderer>(), [&](const auto& each) {
          return each->name().starts_with("Bottle") && each->transform().position().y < 4;
        });
  };
  play.WaitForHintAt("Magnifier");
  play.Tap(shelf);
  play.Drag("Magnifier", Vec2(6, 4.5f));
  play.Wait(3);
  EXPECT_EQ(play.PlaceOf("Magnifier"), play.PlaceOf("MagnifierPlace"));
  EXPECT_EQ(standing(), 6);

  EXPECT_EQ(play.The<SpriteRenderer>("LeftDoor").tint().a, 0);

  int finds = 0;
  PharmaryMixture::Magnifer::MagniferOnTargetMixture += {&*Camera::Main(), [&] { ++finds; }};
  FindShelf(play);
  for (const bool there : {false, true}) {  // the lens meets the shelf once more
    play.The<Collider>(shelf).SetEnabled(there);
    play.Wait(0.1f);
  }
  play.WaitUntilGone("Lens", 6);
  EXPECT_EQ(finds, 1);
  play.WaitForHintAt(shelf);
  for (const int left : {4, 2, 0}) {
    play.Tap(shelf);
    play.Tap(shelf);
    play.Wait(3.5f);
    EXPECT_EQ(standing(), left);
  }
  play.TapWhenShown("Mixture");
  play.WaitFor("WellDone", 4.5f);
  EXPECT_FALSE(play.HintShown());
  EXPECT_LT(Distance(play.PlaceOf("Koala/Mixture"), play.PlaceOf("Koala/HandPointRight")), 0.01f);
}

TEST(MixtureRoom, ShowsWhatIsWantedBesideBottlesThatStandFree) {
  RoomPlay play("PharmacyMixture");
  const Box screen{Vec2(0), Screen::Size()};
  play.WaitForHintAt("Magnifier");
  const Box wanted = play.ScreenArea("Reminder/Wanted");
  EXPECT_TRUE(screen.Contains(wanted.min) && screen.Contains(wanted.max));
  std::vector<Box> bottles;
  for (const auto& each : play.Thing("Shelves").GetAllInChildren<SpriteRenderer>()) {
    if (!each->name().starts_with("Bottle")) continue;
    for (const Box& other : bottles) EXPECT_FALSE(each->bounds().Overlaps(other)) << each->name();
    bottles.push_back(each->bounds());
    EXPECT_NEAR(wanted.size().y, play.ScreenArea(each->object()).size().y, 30);
  }
  EXPECT_EQ(bottles.size(), 24u);
  PlayThroughPharmacyMixture(play);
  play.Wait(0.6f);
  EXPECT_EQ(play.Thing("Reminder").transform().localScale().x, 0);
}

TEST(MixtureRoom, ClearsTheBottlesOfALowerShelfOutOfSight) {
  Random::Seed(3);
  RoomPlay play("PharmacyMixture");
  const std::string shelf = BlinkingShelf(play);
  ASSERT_LT(play.PlaceOf(shelf).y, 0);
  PlayThroughPharmacyMixture(play);
  play.WaitFor("WellDone");
  EXPECT_GT(play.ScreenArea(shelf + "/Middle/Bottle1").min.y, Screen::Size().y);
}

TEST(MixtureRoom, RefusesNobodyWhoIsQuickerThanTheMagnifier) {
  RoomPlay play("PharmacyMixture");
  const std::string shelf = BlinkingShelf(play);
  FindShelf(play);
  for (int i = 0; i < 5; ++i) {
    play.Wait(0.8f);
    play.Tap(Target(shelf) + Vec2(-1, 0));
    EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow")) << i;
  }
}

TEST(ShelvesRoom, OffersAMedicineThatWasPressedWhileItRose) {
  RoomPlay play("FillPharmacyShelves");
  play.Wait(1.03f);
  play.Press("HeartFlask");
  play.Wait(0.7f);
  play.Lift();
  play.Wait(1);
  EXPECT_LT(Distance(play.PlaceOf("HeartFlask"), play.PlaceOf("Offer")), 0.001f);
}

TEST(ShelvesRoom, TakesEachMedicineOnlyInItsTurnAndPlace) {
  RoomPlay play("FillPharmacyShelves");
  play.WaitForHintAt("HeartFlask");
  const Vec2 inBox = play.PlaceOf("Tube");
  play.Drag(inBox, "TubePlace");
  EXPECT_EQ(play.PlaceOf("Tube"), inBox);
  play.Drag("HeartFlask", Target("SprayPlace") + Vec2(0, -0.5f));
  play.Wait(1);
  EXPECT_LT(Distance(play.PlaceOf("HeartFlask"), play.PlaceOf("Offer")), 0.001f);

  const int coins = Store::GetInt("Coins");
  PlayThroughFillPharmacyShelves(play);
  play.WaitFor("CoinGift", 0.5f);
  EXPECT_FALSE(play.Has("Box1") || play.Has("Box2"));
  play.Wait(2);
  play.Tap(Vec2(0));
  play.LeaveByFinalPanel("HospitalHallSecondFloor");
  EXPECT_EQ(Store::GetInt("Coins"), coins + Coins::kForAGame);
}

}  // namespace
}  // namespace Tavimor
