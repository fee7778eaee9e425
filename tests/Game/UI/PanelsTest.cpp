#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SceneSwitcher.h"
#include "Game/Scripts/Scenes.h"
#include "Game/Scripts/UI/FinalHearts.h"
#include "Game/Scripts/UI/FinalPanels.h"
#include "Game/Scripts/UI/MiniGamePanel.h"
#include "audio/AudioController.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

class Panels : public testing::Test {
 protected:
  void SetUp() override {
    SceneSwitcher::FinishScene += {&_owner, [this] { ++_left; }};
  }
  Play play{"Panels"};
  Object _owner;
  int _left = 0;
};

TEST_F(Panels, LeadOnByTheirButton) {
  SceneSwitcher::NextScene = Scenes::PharmacyPills;
  FinalPanelCameraRenderer::OnShowFinalPanel();
  play.Wait(1);
  play.Tap("FinalPanel/WellDone/Prize/Next");
  EXPECT_EQ(_left, 1);
}

TEST_F(Panels, PraiseInOtherWordsEachTime) {
  play.Tap(Vec2(0));  // who touches nothing is not praised
  std::string last;
  for (int round = 0; round < 12; ++round) {
    FinalPanelCameraRenderer::OnShowFinalPanel();
    play.Wait(1.4f);
    const auto words = AudioController::GetGroup(JXT::StreamGroup::VOICE)->GetAllPlaying();
    ASSERT_EQ(words.size(), 1u);
    const std::string word = words[0].Clip()->name();
    EXPECT_TRUE(word.starts_with("praise-")) << word;
    EXPECT_NE(word, last);
    last = word;
    play.Wait(4);
  }
}

TEST_F(Panels, PraiseNobodyWhoHearsNothing) {
  AudioController::Mute(true);
  FinalPanelCameraRenderer::OnShowFinalPanel();
  play.Wait(1.4f);
  EXPECT_FALSE(AudioController::GetGroup(JXT::StreamGroup::VOICE)->IsSoundPlayingAny());
}

TEST_F(Panels, LeadOnByTheirButtonInTheWorldToo) {
  SceneSwitcher::NextScene = Scenes::PharmacyPills;
  FinalPanel::ShowFinalPanel(Vec3(0, 1, -5));
  play.Wait(1);
  play.Tap("WellDonePanel/Star/Next");
  EXPECT_EQ(_left, 1);
}

TEST_F(Panels, OfHeartsEndWithTheLastOneEachTime) {
  int ended = 0;
  FinalHeartsPanel::OnHeartsHide += {&_owner, [&] { ++ended; }};
  for (int round = 1; round <= 2; ++round) {
    FinalHeartsPanel::OnShowHeart();
    play.Wait(2);
    int popped = 0;
    // The topmost one first, since they may lie over each other.
    for (auto hearts = FindAllInScenes<FinalHeart>(); !hearts.empty();
         hearts = FindAllInScenes<FinalHeart>()) {
      EXPECT_EQ(ended, round - 1);
      ASSERT_LT(popped++, 8);
      for (const auto& heart : hearts) {
        const Vec2 at = heart->transform().position();
        if (Fingers::ObjectAt(play.ScreenPoint(at)) == &heart->object()) {
          play.Tap(at);
          break;
        }
      }
      play.Wait(0.4f);
    }
    EXPECT_EQ(ended, round);
  }
}

TEST_F(Panels, WithARecipeHandThePatientOn) {
  SceneSwitcher::NextScene = Scenes::PharmacyMixture;
  DirectionPharmacy::OnMakeRecipe(Recipe::Mixture);
  play.WaitFor("Sheet/Mixture");
  EXPECT_FALSE(play.Has("Sheet/Drops"));
  play.Wait(1.3f);
  EXPECT_EQ(_left, 0);
  play.Wait(0.2f);
  EXPECT_EQ(_left, 1);
  EXPECT_TRUE(play.Has("Pimsy/Carried/Mixture"));
}

TEST_F(Panels, DoAsTheyWereToldLast) {
  MiniGamePanel& panel = *FindObject("MiniGame/Panel")->Get<MiniGamePanel>();
  int shown = 0, hidden = 0;
  panel.MiniGamePanelShow += {&_owner, [&] { ++shown; }};
  panel.MiniGamePanelHide += {&_owner, [&] { ++hidden; }};
  panel.Show();
  play.Wait(0.5f);
  panel.Hide();
  play.Wait(0.5f);
  EXPECT_FALSE(play.Has("MiniGame/Panel"));
  EXPECT_FALSE(play.Has("MiniGame/Veil"));
  panel.Show();
  play.Wait(0.1f);
  panel.Hide();
  play.Wait(0.1f);
  panel.Show();
  play.Wait(1);
  EXPECT_TRUE(play.Has("MiniGame/Panel"));
  EXPECT_FLOAT_EQ(panel.transform().localScale().x, 1);
  EXPECT_EQ(shown, 2);
  EXPECT_EQ(hidden, 1);
}

}  // namespace
}  // namespace Tavimor
