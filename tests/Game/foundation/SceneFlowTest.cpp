#include "Game/Scripts/Bank.h"
#include "Game/Scripts/Coins.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/HallMemory/HospitalHallLoader.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/NeedController.h"
#include "Game/Scripts/RemoteConfig/RemoteConfigScript.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneLoader.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Start.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/UIGiftCoins.h"
#include "audio/AudioController.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/support/RoomPlay.h"

namespace Tavimor {
namespace {

using HospitalHall::HospitalHallLoader;
using Place = HospitalHallLoader::HospitalPlace;

// In a room that can end in every way, with a patient who needs something.
struct Room : Play {
  Room(Character patient, Need need) : Play(Choose(patient, need)) {}
  static const char* Choose(Character patient, Need need) {
    HospitalHallLoader::SaveCharacterIn(patient, Place::Door);
    NeedController::SetSpecialNeed(patient, need);
    return "Endings";
  }
  void TouchFinalPanel() {
    Wait(1);
    Tap("FinalPanel/WellDone/Prize/Next");
  }
};

void ExpectCured(Character patient) {
  EXPECT_EQ(NeedController::GetNeed(patient), Need::None);
  EXPECT_EQ(HospitalHallLoader::LoadCharacterIn(patient).hospitalPlace, Place::Lift);
}

TEST(Start, GivesThePatientItsNeedAndRefusesUnknownNames) {
  ExpectErrors({"no patient Nobody", "no need Nothing"});
  EXPECT_FALSE((Start{"MainMenu", "Nobody", ""}.Begin()));
  EXPECT_FALSE((Start{"MainMenu", "", "Nothing"}.Begin()));
  EXPECT_TRUE((Start{"MainMenu", "Koala", "XRay"}.Begin()));
  EXPECT_EQ(Store::GetText("CharacterName"), "Koala");
  EXPECT_EQ(NeedController::GetNeed(Character::Koala), Need::XRay);
}

TEST(MainMenu, LeadsToTheStoryUntilThatHasEndedOrWasLeftInTheHospital) {
  const auto pressPlay = [](const char* next) {
    Play play("MainMenu");
    play.Wait(0.5f);
    play.Tap("Play");
    play.WaitForScene(next, 10);
  };
  const auto leave = [](const char* scene, const char* next) {
    Play play(scene);
    play.Wait(1);
    play.Tap("PauseButton");
    play.Wait(0.5f);
    play.Tap("Leave");
    play.WaitForScene(next);
  };
  pressPlay("StreetCutScene");
  Play("HospitalHallCutScene").Wait(3);  // the window is closed in the middle
  leave("StreetCutScene", "MainMenu");
  pressPlay("StreetCutScene");
  leave("HospitalHallCutScene", "HospitalHallZeroFloor");
  pressPlay("HospitalHallZeroFloor");
}

TEST(Ending, CureLeadsToTheHall) {
  Room room(Character::Koala, Need::Phonedo);
  EXPECT_TRUE(NeedController::CureAPatient(Character::Koala, Need::Phonedo));
  SceneSwitcher::NextScene = Scenes::HospitalHallZeroFloor;
  FinalPanelCameraRenderer::OnShowFinalPanel();
  room.TouchFinalPanel();
  room.WaitForScene("HospitalHallZeroFloor");
  ExpectCured(Character::Koala);
}

TEST(Ending, RecipeLeadsToThePharmacy) {
  Room room(Character::Cat, Need::Phonedo);
  ItemController::AllItemEndedWork();
  room.WaitForScene("PharmacyMixture");
  EXPECT_EQ(NeedController::GetNeed(Character::Cat), Need::PharmacyMixture);
  EXPECT_EQ(NeedController::recipe, Recipe::Mixture);
}

TEST(Ending, ANewNeedLeadsToItsRoom) {
  Room room(Character::Cat, Need::Phonedo);
  NeedController::SetNeed(Character::Cat, Need::Phonedo, Need::XRay);
  EXPECT_EQ(SceneSwitcher::NextScene, Scenes::XRayCabinet);
}

TEST(SceneList, LeadsToTheScenesThatAreThere) {
  Play play("SceneList");
  play.Wait(0.2f);
  EXPECT_TRUE(play.Has("TomographMRI"));
  play.Tap("MainMenu");
  play.WaitForScene("MainMenu");
}

// Somebody else who was sent to the pharmacy earlier still waits afterwards.
TEST(Ending, PharmacyCuresWhoHasComeForItsMedicine) {
  const struct {
    Need need;
    const char* next;
  } cases[] = {{Need::PharmacyMixture, "HospitalHallZeroFloor"},
               {Need::PharmacyDrops, "HospitalHallZeroFloor"},
               {Need::XRay, "HospitalHallSecondFloor"}};
  for (const auto& each : cases) {
    NeedController::SetSpecialNeed(Character::Lion, Need::PharmacyPills);
    NeedController::SavePharmacyPatient(Character::Lion);
    NeedController::ClearAllNeed(Character::Lion);
    Room room(Character::Dog2, each.need);
    PharmacySceneSwither::PharmacySceneEnded();
    room.TouchFinalPanel();
    if (each.need != Need::XRay) {
      ExpectCured(Character::Dog2);
    } else {
      EXPECT_EQ(NeedController::GetNeed(Character::Dog2), each.need);
    }
    EXPECT_EQ(NeedController::GetNeed(Character::Lion), Need::PharmacyPills);
    room.WaitForScene(each.next);
    room.Wait(1);
  }
}

TEST(Ending, WaitsForNothingOnceItsButtonIsTapped) {
  const auto voices = AudioController::GetGroup(JXT::StreamGroup::VOICE);
  for (const bool praised : {false, true}) {  // and shown by the hand
    RoomPlay play("Endings");
    FinalPanelCameraRenderer::OnShowFinalPanel();
    play.Wait(praised ? 4.6f : 1);
    EXPECT_EQ(play.HintShown(), praised);
    play.Tap("FinalPanel/WellDone/Prize/Next");
    play.Wait(0.4f);
    EXPECT_FALSE(play.HintShown());
    play.WaitFor("the way on", &JXT::SceneLoaderBase::IsLoadingLevel, 0.7f);
    EXPECT_FALSE(voices->IsSoundPlayingAny());
    play.WaitForScene("HospitalHallZeroFloor");
    play.Wait(1);
  }
}

TEST(Ending, GiftLeadsBack) {
  Play play("HospitalHallFirstFloor");
  JXT::SceneLoaderBase::SwitchToScene("Endings");
  play.WaitForScene("Endings");
  play.Wait(1);
  SwitchSceneAfterGift::SwitchSceneWithGift();
  play.Wait(0.5f);
  play.Tap("CoinGift");  // too early
  play.Wait(1.2f);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit);
  play.Tap("CoinGift");
  play.Wait(0.6f);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForTheFirstVisit + Coins::kForAGame);
  play.Wait(1.5f);
  play.Tap("FinalPanel/WellDone/Prize/Next");
  play.WaitForScene("HospitalHallFirstFloor");
}

TEST(CoinGift, FollowsTheRemoteSettingsAndIsNeverLost) {
  using Remote::MinigameSettings;
  const struct {
    std::optional<MinigameSettings> remote;
    int coins;
  } cases[] = {{{}, Coins::kMoreForAGame},
               {MinigameSettings{true}, Coins::kMoreForAGame},
               {MinigameSettings{false}, Coins::kForAGame}};
  Play play("Endings");
  auto& remote = SceneObject::Make("Remote").Add<RemoteConfigScript>();
  int sum = 0;
  for (const auto& each : cases) {
    remote.MinigameSettings = each.remote;
    SwitchSceneAfterGift::SwitchSceneWithGift();  // the next one waits for the last one
    sum += each.coins;
  }
  play.Wait(5.7f);
  EXPECT_EQ(Bank::GetCoins(), cases[0].coins);  // it has closed by itself
  World::Get().CloseAll();
  EXPECT_EQ(Bank::GetCoins(), sum);
}

TEST(CoinGift, IsPaidOnceByAPanelThatIsSwitchedOff) {
  Play play("Endings");
  SwitchSceneAfterGift::SwitchSceneWithGift();
  play.Wait(1);
  FindInScenes<HospitalHall::UIGiftCoins>()->SetEnabled(false);
  play.Wait(7);
  EXPECT_EQ(Bank::GetCoins(), Coins::kForAGame);
}

// Whichever way a room ends while the child looks at the pause box.
TEST(SceneSwitcher, LeavesAPausedRoomOnlyWhenTheChildGoesOn) {
  const std::function<void()> ways[] = {[] { SceneSwitcher::FinishScene(); },
                                        [] { SceneSwitcher::FinishSceneWithDelay(1); },
                                        [] { SceneSwitcher::FinishNGoToPrevios(); }};
  for (const auto& leave : ways) {
    Play play("Endings");
    JXT::PauseManager::SetPause(true);
    play.Wait(0.5f);
    leave();
    play.Wait(10);
    EXPECT_EQ(Scene::Active().name(), "Endings");
    EXPECT_TRUE(JXT::PauseManager::IsPaused());
    JXT::PauseManager::SetPause(false);
    play.WaitForScene("HospitalHallZeroFloor", 10);
    play.Wait(1);
  }
}

}  // namespace
}  // namespace Tavimor
