#include "Game/Scripts/Bank.h"
#include "Game/Scripts/BubblesRoom/SoapyWater.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/ColoringBook/ColoringBookController.h"
#include "Game/Scripts/DrawAndErase/ControllerMask.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SceneLock.h"
#include "audio/AudioController.h"
#include "core/Runtime/Localisation/Languages.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/interface/Controls.h"
#include "tests/Game/HospitalHall/HallPlay.h"
#include "tests/Game/Playrooms/Playrooms.h"
#include "tests/support/HandPlay.h"

namespace Tavimor::Playrooms {
namespace {

using testing::ElementsAre;

// Notes every gift.
struct Gifts : std::vector<int> {
  Gifts() {
    CoinGift::OnMakeGift += {&owner, [this](int coins) { push_back(coins); }};
  }
  Object owner;
};

void Enter(RoomPlay& play, const std::string& entrance, const std::string& scene) {
  play.Wait(1);
  play.Tap(entrance);
  play.WaitForScene(scene);
  play.Wait(0.6f);
}

// Comes from the playroom, so that there is a way back.
struct Visit : RoomPlay {
  Visit(const std::string& entrance, const std::string& scene, Character who = Character::Cat)
      : RoomPlay("PlayroomGeneral", who, Need::Playroom) {
    Enter(*this, entrance, scene);
  }

  Gifts gifts;
};

struct Room {
  std::string entrance, scene;
  void (*play)(RoomPlay&);
};
void PrintTo(const Room& room, std::ostream* out) { *out << room.scene; }

class EachRoom : public testing::TestWithParam<Room> {};
INSTANTIATE_TEST_SUITE_P(Playrooms, EachRoom,
                         testing::Values(Room{"Colouring", "PlayroomColoringBook", PaintThePicture},
                                         Room{"DressUp", "PlayroomCollectDoctors", TakeThePhoto},
                                         Room{"Skeleton", "PlayroomAssembleSkeletonModel",
                                              AssembleTheSkeleton},
                                         Room{"Washing", "WashTheFloors", WashTheFloor},
                                         Room{"Sorting", "GarbageSorting", SortTheGarbage},
                                         Room{"Cards", "CardsByColor", FileTheCards},
                                         Room{"Bubbles", "BubblesRoom", BlowBubbles}),
                         [](const auto& room) { return room.param.entrance; });

TEST_P(EachRoom, IsReachedFromTheHallPaysOneGiftAndLeadsBack) {
  HospitalHall::HallPlay play(HospitalHall::kGroundFloor);
  Gifts gifts;
  play.LookAt("PlayroomDoor");
  play.ShowRow();
  play.Drag("Suvik", "PlayroomDoor/DropArea");
  play.WaitForScene("PlayroomGeneral");
  NeedController::SetSpecialNeed(Character::Suvik, Need::Playroom);

  Enter(play, GetParam().entrance, GetParam().scene);
  GetParam().play(play);
  play.LeaveByFinalPanel("PlayroomGeneral");
  EXPECT_EQ(NeedController::GetNeed(Character::Suvik), Need::Playroom);

  Enter(play, "Exit", HospitalHall::kGroundFloor);
  EXPECT_NEAR(play.CameraX(), play.PlaceOf("PlayroomDoor").x, 0.01f);
  play.Wait(8);
  EXPECT_EQ(play.WhereIs("Suvik"), HospitalHall::PatientPosition::OnFloor);
  ASSERT_EQ(gifts.size(), 1u);
  EXPECT_EQ(Bank::GetCoins(), gifts[0]);
}

TEST(Playroom, StarsShowTheWayBackToTheHall) {
  RoomPlay play("PlayroomGeneral");
  play.Wait(3.5f);
  EXPECT_FALSE(play.Has("Orbit"));
  play.WaitFor("Orbit", 1);
}

TEST(Playroom, AsksNobodyWhoHasChosenAWayOut) {
  for (const char* way : {"DressUp", "Bubbles", "Exit"}) {
    RoomPlay play("PlayroomGeneral");
    play.Wait(1.1f);
    play.Tap(way);
    play.Wait(0.4f);
    EXPECT_FALSE(AudioController::IsSoundPlaying("playroom-choose")) << way;
  }
}

TEST(Playroom, TwoPressesThatCloseThePauseBoxOpenNoDoor) {
  // One lies behind the box's yellow button, and one beside the box.
  for (const Vec2 door : {Vec2(1.2f, 1), Vec2(-4, 1)}) {
    RoomPlay play("PlayroomGeneral");
    play.Tap("PauseButton");
    for (int press = 0; press < 2; ++press) {
      play.Wait(0.5f);
      play.Tap(door);
    }
    EXPECT_FALSE(JXT::PauseManager::IsPaused());
    EXPECT_FALSE(HospitalHall::WayOut::underWay());
    play.Wait(0.9f);
    play.Tap(door);
    EXPECT_TRUE(HospitalHall::WayOut::underWay()) << "by a press that is meant for it";
  }
}

TEST(Playroom, ItsFurnitureAnswersATap) {
  RoomPlay play("PlayroomGeneral");
  play.Tap(play.MiddleOf("Teddy"));
  play.Wait(0.1f);
  EXPECT_NE(play.Thing("Teddy").transform().localScale(), Vec3(1));
}

TEST(ColouringBook, TheHandComesSoonAtFirstAndLaterGivesTheChildTime) {
  for (const float firstStroke : {0.2f, 1.5f}) {  // also before the brushes are there
    RoomPlay play("PlayroomColoringBook");
    play.Wait(firstStroke);
    for (int stroke = 0; stroke < 3; ++stroke) {
      play.Drag(Vec2(-2, 1), Vec2(-1, 1));
      play.Wait(4.5f);
      EXPECT_FALSE(play.HintShown()) << stroke;
    }
    EXPECT_TRUE(play.WaitForHintAt("Paper", 2));
  }
  RoomPlay play("PlayroomColoringBook");
  EXPECT_TRUE(play.WaitForHintAt("Paper", 3.5f));
}

TEST(ColouringBook, NothingIsPaintedThroughThePausePanel) {
  RoomPlay play("PlayroomColoringBook");
  play.Wait(1.5f);
  const auto& mask = *play.The<DrawAndErase::ControllerMask>("Paper").cameraMasks().at(0);
  play.Tap(Vec2(-2, 1));
  const float painted = mask.cleaningPersent();
  EXPECT_GT(painted, 0);
  play.Tap("PauseButton");
  play.Wait(1);
  play.Hold(Vec2(1.5f, -1.7f), 0.2f);
  EXPECT_EQ(mask.cleaningPersent(), painted);
}

TEST(ColouringBook, ABrushIsHeardOnThePaperOnlyAndCantEarnTheGiftAgain) {
  Visit play("Colouring", "PlayroomColoringBook");
  play.WaitForHintAt("Paper");
  play.Tap("Pencil");
  play.Press(Vec2(0, 0));
  play.Wait(0.1f);
  EXPECT_TRUE(play.Has("HeldPencil"));
  EXPECT_TRUE(AudioController::IsSoundPlaying("DrawPencil"));
  play.MoveTo("Pen", Play::kFrame);
  play.Wait(0.1f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("DrawPencil"));
  play.MoveTo(Vec2(0, 0));
  EXPECT_TRUE(AudioController::IsSoundPlaying("DrawPencil"));
  play.MoveTo(Vec2(-5, 0));
  EXPECT_FALSE(AudioController::IsSoundPlaying("DrawPencil"));
  play.Lift();

  PaintThePicture(play);
  play.The<Button>("Brush").OnClick();  // the panel is still on its way out
  play.Drag(Vec2(-2, 0), Vec2(1, 0));
  play.LeaveByFinalPanel();
  EXPECT_THAT(play.gifts, ElementsAre(Coins::kForAPicture));
}

TEST(ColouringBook, EachPictureMovesOnceItIsPainted) {
  RoomPlay play("PlayroomColoringBook");
  const auto pictures = play.Thing("Pictures").children();
  EXPECT_EQ(pictures.size(), 8u);
  for (const auto& picture : pictures) {
    picture->SetActive(true);
    picture->Get<ColoringBook::FinishedPicture>()->ComeAlive();
    const auto layers = picture->Child("Alive")->GetAllInChildren<SpriteRenderer>();
    const auto look = [&] {
      std::vector<Vec3> now;
      for (const auto& layer : layers) {
        const Transform& place = layer->transform();
        now.insert(now.end(), {place.position(), place.angles(), place.localScale()});
      }
      return now;
    };
    const auto before = look();
    play.Wait(0.3f);
    EXPECT_NE(look(), before) << picture->name();
  }
}

TEST(ColouringBook, SaysItsSecondSentenceWhenTheFirstIsOver) {
  RoomPlay play("PlayroomGeneral");
  Languages::SetLanguageByName("Russian");  // a longer one
  play.Wait(1);
  World::Get().OpenScene("PlayroomColoringBook");
  play.WaitFor("the second", [] { return AudioController::IsSoundPlaying("qm_hosp-59"); });
  EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-58"));
}

using WithEachTool = testing::TestWithParam<const char*>;
INSTANTIATE_TEST_SUITE_P(ColouringBook, WithEachTool, testing::Values("Brush", "Pen", "Pencil"));

TEST_P(WithEachTool, WhoCopiesTheHandPaintsThePicture) {
  HandPlay play("PlayroomColoringBook");
  play.Wait(1.5f);
  play.Tap(GetParam());
  play.FollowTheHand([&] { return play.Has("CoinGift"); });
}

TEST(DressUp, ClothesGoOnAndOffAndTabsChangeOneAtATime) {
  Visit play("DressUp", "PlayroomCollectDoctors", Character::Ronna);
  play.WaitFor("Closet/Open");
  play.Tap("Photo");  // it is not offered yet
  EXPECT_FALSE(play.The<Image>("Photo").enabled());
  const auto robes = play.Thing("Robes/Content").children();
  play.Tap(*robes[1]);
  play.Wait(0.6f);
  play.Tap(*robes[1]);  // as small children do
  EXPECT_EQ(play.PictureOf("Ronna/WornRobe"), "Patients/Clothes/Surgeon/Robe");
  EXPECT_EQ(play.PictureOf("Ronna/WornSleeveLeft"), "Patients/Clothes/Surgeon/Sleeve");

  play.Tap("HatTab");
  play.Tap("ShoesTab");
  play.Wait(1);
  EXPECT_FALSE(play.Has("Shoes") || play.Has("Robes"));
  play.Tap(*play.Thing("Hats/Content").children()[2]);
  play.Tap("RobeTab");
  play.Wait(1);
  play.Tap(*robes[1]);
  play.Wait(0.4f);
  EXPECT_EQ(play.PictureOf("Ronna/WornHat"), "Patients/Clothes/Nurse/Hat");
  EXPECT_FALSE(play.The<SpriteRenderer>("Ronna/Wear").enabled());  // its bow
  EXPECT_EQ(play.PictureOf("Ronna/WornRobe"), "");
  EXPECT_EQ(play.PictureOf("Ronna/WornSleeveRight"), "");
  EXPECT_EQ(robes[1]->Child("Flag")->transform().localScale().x, 0);
}

TEST(DressUp, ClothesCanBeCarriedToThePatient) {
  Screen::SetSize(1024, 768);  // where the list is right beside the patient
  RoomPlay play("PlayroomCollectDoctors");
  play.WaitFor("Closet/Open");
  const auto robes = play.Thing("Robes/Content").children();
  const Vec2 below = play.MiddleOf(*robes[0]) - Vec2(0.3f, 3);
  play.Drag(*robes[0], Target(below));  // that moves the list
  play.Drag(*robes[2], play.MiddleOf(*robes[2]) - Vec2(1.7f, 3));
  EXPECT_EQ(play.PictureOf(play.patient + "/WornRobe"), "");
  play.Wait(1);
  const Vec2 inTheList = play.MiddleOf(*robes[1]);
  for (int i = 0; i < 2; ++i) {  // what it wears already stays on
    play.Drag(*robes[1], play.patient);
    EXPECT_EQ(play.PictureOf(play.patient + "/WornRobe"), "Patients/Clothes/Surgeon/Robe");
    EXPECT_EQ(play.MiddleOf(*robes[1]), inTheList);
  }

  play.Press(*robes[2]);  // with a way down first
  play.MoveTo(play.MiddleOf(*robes[2]) - Vec2(0, 0.6f));
  play.MoveTo(play.patient);
  play.Lift();
  EXPECT_EQ(play.PictureOf(play.patient + "/WornRobe"), "Patients/Clothes/Nurse/Robe");

  // Also if the child looks at them first, and the other hand touches the screen meanwhile.
  play.Press(*robes[0]);
  play.MoveTo(play.MiddleOf(*robes[0]) - Vec2(0.6f, 0));
  play.Wait(1.2f);
  Fingers::Press(1, {5, 300});
  play.Wait(0.1f);
  play.MoveTo(play.patient);
  play.Lift();
  Fingers::Lift(1);
  EXPECT_EQ(play.PictureOf(play.patient + "/WornRobe"), "Patients/Clothes/Doctor/Robe");

  play.Drag("HatTab", play.patient);  // it shows one
  EXPECT_TRUE(play.Has("Hats"));
}

TEST(DressUp, ClothesThatAreChosenOnTheWayInPuffWhereThePatientIs) {
  RoomPlay play("PlayroomCollectDoctors");
  play.Wait(0.8f);
  play.Tap(*play.Thing("Robes/Content").children()[0]);
  ASSERT_LT(play.PlaceOf(play.patient).x, play.PlaceOf("OnRug").x - 2);
  EXPECT_NEAR(play.PlaceOf("RobePuff").x, play.PlaceOf(play.patient).x, 0.5f);
}

TEST(DressUp, JoyOverClothesOutlastsTheWayIn) {
  RoomPlay play("PlayroomCollectDoctors");
  play.Wait(2);
  play.Tap(*play.Thing("Robes/Content").children()[0]);
  play.WaitFor("Closet/Open");
  EXPECT_EQ(play.The<CharacterAnimatorController>(play.patient).parameter(),
            AnimatorParameters::DressReaction);
}

// Is the second photo accepted, or does the child wait for the gift?
using AfterBeginningAnew = testing::TestWithParam<bool>;
INSTANTIATE_TEST_SUITE_P(DressUp, AfterBeginningAnew, testing::Bool());

TEST_P(AfterBeginningAnew, APhotoStillLeadsBack) {
  Visit play("DressUp", "PlayroomCollectDoctors");
  play.Wait(1);
  play.Tap(*play.Thing("Robes/Content").children()[0]);
  TakeThePhoto(play);
  EXPECT_FALSE(play.Has("Robes") || play.Has("Tabs"));
  // The other one begins anew right before the gift.
  play.Wait(GetParam() ? 2.1f : 4);
  if (GetParam()) {  // after a look at something else
    Program::SetPaused(true);
    Program::SetPaused(false);
    play.Wait(0.5f);
  }
  play.Tap("Again");
  play.Wait(0.6f);
  EXPECT_GT(play.PlaceOf("Accept").x, 9);
  play.WaitFor("Tabs");
  EXPECT_EQ(play.PictureOf("Cat/WornRobe"), "");
  EXPECT_THAT(play.gifts, ElementsAre());

  TakeThePhoto(play);
  play.Wait(2.1f);
  if (GetParam()) {
    play.Tap("Accept");
    play.Tap("Accept");
    play.Tap("Again");  // too late
  } else {
    play.LeaveByFinalPanel();
  }
  play.WaitForScene("PlayroomGeneral", 8);
  ASSERT_EQ(play.gifts.size(), 1u);
  EXPECT_EQ(Bank::GetCoins(), play.gifts[0]);
}

TEST(DressUp, AfterThePhotoThePatientStandsOnTheRugAgainAndTheButtonsHaveGone) {
  RoomPlay play("PlayroomCollectDoctors");
  play.Wait(3.5f);
  const Vec2 onRug = play.PlaceOf(play.patient);
  TakeThePhoto(play);
  play.Wait(2.1f);
  EXPECT_GT(Distance(play.PlaceOf(play.patient), onRug), 1);
  play.WaitFor("CoinGift");
  play.Wait(0.6f);
  EXPECT_LT(Distance(play.PlaceOf(play.patient), onRug), 0.01f);
  EXPECT_NEAR(play.Thing(play.patient).transform().angles().z, 0, 0.01f);
  EXPECT_GT(play.PlaceOf("Accept").x, 9);
  EXPECT_LT(play.PlaceOf("Again").x, -9);
}

TEST(Skeleton, EachBoneStaysWhereItBelongs) {
  RoomPlay play("PlayroomAssembleSkeletonModel");
  AssembleTheSkeleton(play);
  play.Wait(0.5f);
  for (const std::string bone :
       {"Ridge", "Ribs", "Pelvis", "LeftHand", "RightHand", "LeftLeg", "RightLeg"}) {
    EXPECT_LT(Distance(play.PlaceOf(bone), play.PlaceOf(bone + "Place")), 0.01f) << bone;
  }
}

TEST(Skeleton, APlaceTakesItsOwnBoneWhenThatIsLetGoAndTheNextOnePulses) {
  RoomPlay play("PlayroomAssembleSkeletonModel");
  play.Wait(3.2f);
  const Vec2 onTray = play.PlaceOf("Pelvis");
  play.Carry("Pelvis", "HeadPlace");
  play.Wait(0.3f);
  EXPECT_LT(Distance(play.PlaceOf("Pelvis"), onTray), 0.01f);

  play.Press("Skull");
  play.Bring("Skull", "HeadPlace");
  play.Wait(0.5f);
  play.Bring("Skull", Vec2(0, 3));
  EXPECT_GT(play.PlaceOf("Skull").x, -0.5f);
  play.Bring("Skull", "HeadPlace");
  play.Lift();

  const Transform& next = play.Thing("Ridge").transform();
  play.WaitFor("a pulse", [&] { return next.localScale().x > 1.08f; }, 5.5f);
  play.Tap("Ribs");
  play.Wait(1.5f);
  EXPECT_FLOAT_EQ(next.localScale().x, 1);
  EXPECT_LT(Distance(play.PlaceOf("Skull"), play.PlaceOf("HeadPlace")), 0.01f);
}

TEST(Skeleton, ALegStaysOnTheSideWhereItIsLetGo) {
  RoomPlay play("PlayroomAssembleSkeletonModel");
  play.Wait(3.2f);
  play.Carry("LeftLeg", "RightLegPlace");
  play.Wait(0.5f);
  EXPECT_LT(Distance(play.PlaceOf("LeftLeg"), play.PlaceOf("RightLegPlace")), 0.01f);
}

TEST(Skeleton, TheMonitorShowsTheAnimalThatIsToBeBuilt) {
  RoomPlay play("PlayroomAssembleSkeletonModel");
  for (std::set<std::string> heads; heads.size() < 3;) {
    World::Get().OpenScene("PlayroomAssembleSkeletonModel");
    play.WaitFor("ScanLine");
    play.WaitUntilGone("ScanLine");
    heads.insert(play.PictureOf("HeadPlace"));
    EXPECT_EQ(play.PictureOf("Plan/Top"), play.PictureOf("HeadPlace"));
    EXPECT_EQ(play.PictureOf("Plan/Tail"),
              play.Has("TailPlace") ? play.PictureOf("TailPlace") : "");
  }
}

TEST(WashTheFloors, TheUrnTakesRubbishOnlyWhenItIsLetGo) {
  RoomPlay play("WashTheFloors");
  play.Wait(1.1f);
  play.Press("AppleCore");
  play.Bring("AppleCore", "Urn");
  play.Wait(0.5f);
  EXPECT_TRUE(play.Has("AppleCore"));
  play.Lift();
  play.WaitUntilGone("AppleCore", 0.4f);
}

TEST(WashTheFloors, ASecondPieceWaitsOverTheUrnUntilThatIsEmpty) {
  RoomPlay play("WashTheFloors");
  play.Wait(1.1f);
  play.Carry("Bottle", "Urn", 0.1f);
  play.Carry("AppleCore", "Urn", 0.1f);
  EXPECT_TRUE(play.Has("AppleCore"));
  play.WaitUntilGone("AppleCore", 0.7f);

  // What is taken out again before its turn flies back like any other.
  play.Carry("PaperBall", "Urn", 0.1f);
  play.Carry("BananaPeel", "Urn", 0.1f);
  play.Carry("BananaPeel", Vec2(-1, -3), 0.1f);
  play.WaitUntilGone("BananaPeel", 1.5f);
}

TEST(WashTheFloors, EachToolHasItsOwnDirtAndFallsSilentWhenThatIsGone) {
  RoomPlay play("WashTheFloors");
  ThrowAwayTheRubbish(play);
  play.WaitForHintAt("Sponge");
  play.Press("Sponge");
  for (const char* dirt : {"Print3", "PinkBlot", "GreenBlot", "OrangeBlot", "VioletBlot"}) {
    EXPECT_TRUE(AudioController::IsSoundPlaying("ScrubSponge"));
    play.MoveTo(dirt, 0.2f);
  }
  play.Wait(1.2f);
  EXPECT_FALSE(AudioController::IsSoundPlaying("ScrubSponge"));
  EXPECT_TRUE(play.Has("Print3"));
  play.Lift();
  play.WaitForHintAt("Mop");
}

TEST(GarbageSorting, AWrongPieceFliesBackAndDoesNotTakeTheBinFromTheRightOne) {
  RoomPlay play("GarbageSorting");
  const Vec2 onGround = play.PlaceOf("Bottle");
  play.Carry("Bottle", "Paper");
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
  play.Press("PaperBall");
  play.Bring("PaperBall", "Paper", 0.1f);
  play.Wait(2);
  play.Lift();
  play.Wait(0.3f);
  EXPECT_LT(Distance(play.PlaceOf("Bottle"), onGround), 0.01f);
  EXPECT_FALSE(play.Has("PaperBall"));
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 8 / 9.0f, 0.001f);
}

TEST(GarbageSorting, ABinTakesItsPieceAlsoWhileAnotherFliesHomePastIt) {
  RoomPlay play("GarbageSorting");
  play.Carry("MelonRind", "Paper", 0.4f);
  play.Wait(0.3f);
  play.Drag("BananaPeel", "Leftovers", 0.35f);
  play.Wait(0.3f);
  EXPECT_FALSE(play.Has("BananaPeel"));
}

TEST(GarbageSorting, APieceThatOnlyPassesItsBinFliesBack) {
  RoomPlay play("GarbageSorting");
  const Vec2 onGround = play.PlaceOf("Cup");
  play.Press("Cup");
  play.Bring("Cup", "Plastic");
  play.Bring("Cup", Vec2(2, -3));
  play.Lift();
  play.Wait(2.1f);
  EXPECT_LT(Distance(play.PlaceOf("Cup"), onGround), 0.01f);
}

TEST(Cards, NoColourComesTwiceInARow) {
  RoomPlay play("CardsByColor");
  for (int visit = 0; visit < 8; ++visit) {
    World::Get().OpenScene("CardsByColor");
    const auto deck = FindObject("Pimsy/Deck")->GetAllInChildren<CardsByColor::Card>();
    EXPECT_EQ(std::ranges::adjacent_find(deck, {}, [](auto& card) { return card->Type(); }),
              deck.end());
  }
}

TEST(Cards, AWrongFolderRefusesAndACardOverTwoFoldersIsItsOwnOnes) {
  RoomPlay play("CardsByColor");
  const auto& card = CardOnTable(play);
  play.WaitForHintAt(card.object());
  const std::string own = EnumName(card.Type());
  const std::string neighbour = EnumName(CardsByColor::CardType(int(card.Type()) ^ 1));
  EXPECT_EQ(play.The<SpriteRenderer>("Shown").tint(),
            play.The<SpriteRenderer>(own + "/Back").colour());
  play.Press(card.object());
  play.Bring(card.object(), own + "/Back");
  play.Bring(card.object(), neighbour + "/Back");
  play.Lift();
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
  play.Wait(5);
  EXPECT_LT(Distance(Vec2(card.transform().position()), play.PlaceOf("Middle")), 0.01f);

  play.Press(card.object());
  play.Bring(card.object(), neighbour + "/Back");
  play.Bring(card.object(), (play.PlaceOf(own) + play.PlaceOf(neighbour)) * 0.5f);
  play.Lift();
  EXPECT_FALSE(AudioController::IsSoundPlaying("qm_hosp-14"));
  EXPECT_NE(CardOnTable(play).Type(), card.Type());
  EXPECT_EQ(card.object().parent()->name(), own);
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenRight(), 0.85f - 0.17f, 0.001f);
}

TEST(Cards, AFolderItsCardsAndTheComputerShowTheSameEmblem) {
  RoomPlay play("CardsByColor");
  std::set<std::string> emblems;
  for (int i = 0; i < 5; ++i) {
    const auto& card = CardOnTable(play);
    const std::string folder = EnumName(card.Type()),
                      emblem = play.PictureOf(folder + "/Front/Emblem");
    emblems.insert(emblem);
    EXPECT_EQ(card.object().Child("Emblem")->Get<SpriteRenderer>()->picture()->path(), emblem);
    EXPECT_EQ(play.PictureOf("Shown/Emblem"), emblem);
    play.Carry(card.object(), folder + "/Back");
  }
  EXPECT_GT(emblems.size(), 1u);
}

TEST(Cards, PraiseFollowsAboutEverySecondCardByChance) {
  RoomPlay play("CardsByColor");
  std::set<std::vector<bool>> courses;
  for (int visit = 0; visit < 4; ++visit) {
    World::Get().OpenScene("CardsByColor");
    std::vector<bool> praised;
    for (int i = 0; i < 4; ++i) {
      const auto& card = CardOnTable(play);
      play.Carry(card.object(), EnumName(card.Type()) + "/Back");
      play.WaitFor("it to be filed", [&] { return !card.enabled(); });
      praised.push_back(AudioController::IsSoundPlaying("qm_hosp-15"));
      play.Wait(3);
    }
    courses.insert(praised);
  }
  EXPECT_GT(courses.size(), 2u);
}

TEST(Cards, AFolderThatIsTappedFetchesItsOwnCard) {
  RoomPlay play("CardsByColor");
  const auto& card = CardOnTable(play);
  const std::string own = EnumName(card.Type());
  play.Tap((own == "Blue" ? "Pink" : "Blue") + std::string("/Back"));
  EXPECT_TRUE(AudioController::IsSoundPlaying("qm_hosp-14"));
  play.WaitForHintAt(card.object());
  play.Tap(own + "/Back");
  play.Wait(0.65f);
  play.Tap(own + "/Back");
  EXPECT_FALSE(AudioController::IsSoundPlaying("NotNow")) << "the card slides in";
  EXPECT_NE(CardOnTable(play).Type(), card.Type());
  EXPECT_EQ(card.object().parent()->name(), own);
  EXPECT_LT(card.transform().localScale().x, 0.7f) << "it fits in";
}

TEST(Cards, ADeckOfOneColourIsDrawnToo) {
  RoomPlay play("CardsOfOneColour");
  EXPECT_EQ(play.Thing("Pimsy/Deck").childCount(), 5);
}

TEST(Bubbles, ADrummingChildGetsOneSoapNinePushesAndThreeBubbles) {
  Visit play("Bubbles", "BubblesRoom");
  play.Tap("Scent");
  play.Wait(1.5f);
  EXPECT_LT(play.PlaceOf("Scent").y, 0) << "it is not its turn";
  MakeSoapyWater(play);
  EXPECT_EQ(play.The<SpriteRenderer>("Bottle/Look/Water").colour().a, 0) << "it is poured out";
  play.Tap("YellowSoap");
  play.Tap("GreenSoap");
  EXPECT_FALSE(play.Has("YellowPiece"));

  const double start = Time::Now();
  DrumOnThePump(play);
  EXPECT_GT(Time::Now() - start, 9.5 + 8 * 2.5) << "the pump rests after each push";
  play.Tap("Handle");
  EXPECT_NEAR(play.The<SpriteRenderer>("Bar/Fill").hiddenBottom(), 0, 0.001f);
  play.Wait(0.6f);
  play.Tap("Third");
  play.WaitUntilGone("Third", 1.2f);
  EXPECT_TRUE(std::ranges::any_of(play.All("Air/Bubble/Skin"), [](const auto& skin) {
    return skin->template Get<SpriteRenderer>()->picture()->name() != "Plain";
  }));
  play.WaitFor("WellDone");
  EXPECT_LT(play.PlaceOf("Pump").y, -10);
  EXPECT_EQ(play.PlaceOf("Blower"), play.PlaceOf("PumpPlace"));
  EXPECT_TRUE(play.The<Particles>("Breath").playing());
  play.LeaveByFinalPanel();
  EXPECT_EQ(play.gifts.size(), 1u);
}

TEST(Bubbles, ThePumpIsAlsoPushedAtItsArrowAndItsRing) {
  RoomPlay play("BubblesRoom");
  BubblesRoom::PimsyBubbleRoom::PimsyBlowBubble();
  play.Wait(4);
  const auto& bar = play.The<SpriteRenderer>("Bar/Fill");
  for (const Vec2 place :
       {play.PlaceOf("Marker") - Vec2(0.7f, 0), play.PlaceOf("Breath") + Vec2(0, 0.6f)}) {
    const float before = bar.hiddenBottom();
    play.Tap(place);
    EXPECT_LT(bar.hiddenBottom(), before);
    play.Wait(2.6f);
  }
}

TEST(Bubbles, GoOnRisingFromAPoolThatRunsDry) {
  RoomPlay play("FewBubbles");
  BubblesRoom::PimsyBubbleRoom::PimsyBlowBubble();
  play.Wait(25);
  play.WaitUntilGone("Air/Bubble", 12);
  play.WaitFor("Air/Bubble", 1);
}

TEST(Bubbles, CoverNothingOnceTheyHaveBurst) {
  RoomPlay play("FewBubbles");
  BubblesRoom::PimsyBubbleRoom::PimsyBlowBubble();
  play.Wait(1.5f);
  const Ref<SceneObject> bubble = play.All("Air/Bubble").front();
  const Vec2 place = bubble->transform().position();
  play.Tap(place);
  EXPECT_FALSE(bubble->Child("Skin")->Get<SpriteRenderer>()->enabled());
  EXPECT_NE(Fingers::ObjectAt(play.ScreenPoint(place)), bubble);
}

TEST(DressDoctor, TheWardrobeOpensWhenTheDoctorHasArrived) {
  Play play("DressDoctor");
  play.Wait(3.8f);
  EXPECT_FALSE(play.Has("Closet/Open"));
  play.WaitFor("Closet/Open", 0.5f);
}

}  // namespace
}  // namespace Tavimor::Playrooms
