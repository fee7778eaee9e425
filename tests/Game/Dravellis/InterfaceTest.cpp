#include "Game/Scripts/Dravellis/UI/PopupPanelManager.h"
#include "Game/Scripts/Dravellis/UI/ProgressBar.h"
#include "Game/Scripts/Dravellis/UI/ScrollFillers.h"
#include "tests/Game/Dravellis/Stage.h"

namespace Dravellis::UI {
namespace {

class Popups : public Stage {
 protected:
  Popups() : Stage("Strips") {}
  void TapBeside() { play.Tap(Vec2(6, 0)); }

  PopupPanelManager& manager = *PopupPanelManager::GetInstance();
  PopupPanel& popup = *manager.GetPanel(PopupPanelType::NoAds);
};

TEST_F(Popups, AreAcceptedAtOnceAndHiddenLater) {
  Event<> stale, accepted, closed;
  Hear(stale, "stale");
  Hear(accepted, "accepted");
  Hear(closed, "closed");
  const auto raise = [this](Event<>& event) { return Action<>(&owner, [&event] { event(); }); };
  manager.TryShowPanel(PopupPanelType::NoAds, {raise(stale), raise(stale)});
  manager.TryShowPanel(PopupPanelType::NoAds, {raise(accepted), raise(closed)});
  play.Wait(0.75f);
  EXPECT_EQ(popup.toggleState(), ToggleState::Shown);
  play.Tap(*popup.object().Child("Paper/OK"));
  EXPECT_EQ(Heard(), "accepted");
  play.Wait(0.45f);
  EXPECT_EQ(Heard(), "closed");
  EXPECT_FALSE(play.Has("Paper") || play.Has("Blocker"));

  EXPECT_FALSE(manager.TryShowPanel(PopupPanelType::Custom, {}));
  World::Get().OpenScene("Other");
  PopupPanelManager::ShowPanel("Hello", Picture::Load("Rooms/Star"));
  EXPECT_EQ(manager.GetInChildren<Text>()->text(), "Hello");
}

TEST_F(Popups, GoWithTheirScene) {
  for (const float seconds : {0.1f, 1.0f}) {
    PopupPanelManager::ShowPanel(PopupPanelType::NoAds);
    play.Wait(seconds);
    ASSERT_TRUE(play.Has("Paper"));
    World::Get().OpenScene("Other");
    EXPECT_FALSE(play.Has("Paper") || play.Has("Blocker"));
  }
}

TEST_F(Popups, GoAwayAtATapBesideThemIfTheyMay) {
  Hear(popup.shown, "shown");
  Hear(popup.hidden, "hidden");
  Hear(popup.accepted, "accepted");
  PopupPanelManager::ShowPanel(PopupPanelType::NoAds);
  TapBeside();
  play.Wait(1);
  EXPECT_EQ(Heard(), "hidden");

  popup.SetBlockerHidingPanel(false);
  popup.Show();
  TapBeside();
  play.Wait(1);
  EXPECT_EQ(Heard(), "shown");
  popup.ShowImmediate();
  TapBeside();
  play.Wait(1);
  EXPECT_EQ(Heard(), "shown hidden");
}

class Strips : public Stage {
 protected:
  Strips() : Stage("Strips") {}
  void Fill(size_t items) {
    strip.SetItems(std::vector<ScrollRectItemFilling>(items), -1);
    play.Wait(0.1f);
  }
  ScrollRectContentFiller& strip = The<ScrollRectContentFiller>("Strip");
};

TEST_F(Strips, TellEachTapOnceAndKeepTheirItems) {
  Hear(strip.itemSelected, "item");
  Fill(5);
  Fill(2);
  EXPECT_EQ(FindObject("Items")->childCount(), 5);
  EXPECT_FALSE(strip.GetItem(2).object().active());
  EXPECT_THROW(strip.UpdateSelectedItem({}), std::invalid_argument);
  strip.SetItem(1, {.childSprite = Picture::Load("Rooms/Star")});
  for (int i = 0; i < 2; ++i) play.Tap(strip.GetItem(1).object());
  for (const int index : {1, 7, -1, 1}) strip.SelectItem(index);
  EXPECT_EQ(Heard(), "item1 item1 item1");
  strip.SetInteractable(false);
  play.Tap(Vec2(strip.GetScrollRectItemPosition(0)));
  EXPECT_EQ(Heard(), "");
}

TEST_F(Strips, AreMovedByAnArrowAsFarAsTheyReach) {
  RectTransform& items = The<RectTransform>("Items");
  Fill(2);
  play.Tap("Down");
  play.Wait(0.06f);
  EXPECT_EQ(items.anchoredPosition(), Vec2(0));
  Fill(5);
  for (const float y : {200, 300}) {
    play.Tap("Down");
    play.Wait(0.2f);
    EXPECT_NEAR(items.anchoredPosition().y, y, 0.1f);
  }
}

TEST_F(Strips, OfPlainButtonsMarkTheLastOne) {
  auto& row = The<SimpleRectFiller>("Row");
  Hear(row.OnClick, "button");
  for (int i = 0; i < 2; ++i) row.CreateButtons({nullptr, nullptr, nullptr});
  play.Wait(0.1f);
  const auto buttons = FindObject("Buttons")->children();
  ASSERT_EQ(buttons.size(), 3u);
  for (const int i : {0, 2}) play.Tap(*buttons[i]);
  EXPECT_EQ(Heard(), "button0 button2");
  EXPECT_EQ(buttons[0]->Get<Image>()->picture()->name(), "Heart");
  EXPECT_EQ(buttons[2]->Get<Image>()->picture()->name(), "Star");
}

TEST_F(Strips, AScoreBarJumpsOrMovesToItsEnds) {
  auto& bar = The<ProgressBar>("Score");
  Hear(bar.filled, "filled");
  Hear(bar.emptied, "emptied");
  int steps = 0;
  bar.progressChanged += {&owner, [&] { ++steps; }};
  bar.SetProgress(0.5f, 0);
  EXPECT_EQ(The<Particles>("Score").count(), 3);
  EXPECT_EQ(steps, 0);
  bar.SetProgress(1.3f, -1);
  play.Wait(0.4f);
  EXPECT_EQ(Heard(), "");
  play.Wait(1);
  EXPECT_EQ(Heard(), "filled");
  EXPECT_GT(steps, 20);
  EXPECT_FALSE(The<Particles>("Score").playing());
  bar.SetProgress(0.5f, 1);
  bar.SetProgress(-2, 0);
  play.Wait(1.1f);
  EXPECT_EQ(Heard(), "emptied");
  EXPECT_EQ(bar.progress(), 0);
}

}  // namespace
}  // namespace Dravellis::UI
