#include "Game/Scripts/SceneLoader.h"
#include "tests/support/Play.h"

namespace JXT {
namespace {

TEST(SceneLoader, NamesScenesByTheirEnumeration) {
  ExpectError("Switch to Null scene");
  Play play("Empty");
  EXPECT_EQ(SceneLoader::GetCurrentScene(), Scenes::None);
  std::vector<std::pair<Scenes, Scenes>> heard;
  SceneLoader::OnSceneLoaded() += Action<Scenes, Scenes>(
      nullptr, [&](Scenes from, Scenes to) { heard.emplace_back(from, to); });

  EXPECT_FALSE(SceneLoader::SwitchToScene(Scenes::None));
  SceneLoader::SwitchToScene(Scenes::MainMenu, TransitionMethod::None);
  EXPECT_TRUE(play.WaitForScene("MainMenu", 0.3f));
  EXPECT_EQ(SceneLoader::GetCurrentScene(), Scenes::MainMenu);
  play.Wait(0.1f);
  SceneLoaderBase::SwitchToScene("Empty");
  play.WaitForScene("Empty");
  EXPECT_THAT(heard, testing::ElementsAre(std::pair(Scenes::None, Scenes::MainMenu),
                                          std::pair(Scenes::MainMenu, Scenes::None)));
}

}  // namespace
}  // namespace JXT
