#include <gmock/gmock.h>

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/Navigation.h"
#include "core/Runtime/GUI/PausePanel.h"
#include "core/Runtime/GUI/QuitMenu.h"
#include "core/Runtime/Services/PauseManager.h"
#include "engine/physics/Physics.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

TEST(Scenes, StartWithoutAnError) {
  const auto names = Scene::Names();
  Play play("Empty");
  for (const std::string& name : names) {
    Log("Scene ", name);
    EXPECT_TRUE(World::Get().OpenScene(name)) << name;
    play.Wait(0.2f);
    const size_t hearTheBackKey = FindAllInScenes<JXT::PausePanel>().size() +
                                  FindAllInScenes<JXT::QuitMenu>().size() +
                                  FindAllInScenes<JXT::SceneManagement::SwitchBackToScene>().size();
    EXPECT_LE(hearTheBackKey, 1u) << name;
  }
}

// The things that a finger finds in their middle, with their areas, in pixels.
std::map<SceneObject*, Box> ThingsToTouch(const Player& play) {
  std::map<SceneObject*, Box> things;
  for (const auto& collider : FindAllInScenes<Collider>()) {
    SceneObject& thing = collider->object();
    const Box area = play.ScreenArea(thing);
    if (Box{Vec2(0), Screen::Size()}.Contains(area.center()) &&
        Fingers::ObjectAt(area.center()) == &thing && thing.GetInChildren<SpriteRenderer>()) {
      things[&thing] = area;
    }
  }
  return things;
}

// Whether any pixel in one of the areas is another one in the second picture; or beside all of
// them.
bool Differ(const Pixels& a, const Pixels& b, const std::vector<Box>& areas, bool beside = false) {
  for (int y = 0; y < a.height; ++y) {
    for (int x = 0; x < a.width; ++x) {
      if (std::equal(a.At(x, y), a.At(x, y) + 4, b.At(x, y))) continue;
      const Vec2 pixel(x + 0.5f, a.height - y - 0.5f);
      const auto holds = [&](const Box& area) { return area.Contains(pixel); };
      if (std::ranges::any_of(areas, holds) != beside) return true;
    }
  }
  return false;
}

// A finger finds things without looking at the drawing. So here they are taken away, and that must
// be seen: else the room lies behind its own wall. What a mask cuts off must not be seen.
TEST(Scenes, ShowWhatCanBeTouchedAndNothingBesideAMask) {
  const auto names = Scene::Names();
  Screen::SetSize(320, 180);
  Play play("Empty");
  for (const std::string& name : names) {
    World::Get().OpenScene(name);
    play.Wait(1);
    Pixels seen = Screenshot();
    if (const auto masks = FindAllInScenes<RectMask>(); !masks.empty()) {
      std::vector<Box> areas;
      for (const auto& mask : masks) {
        const Box area = play.ScreenArea(mask->object());
        areas.push_back({area.min - Vec2(1), area.max + Vec2(1)});
        for (const auto& child : mask->object().children()) child->transform().SetLocalScale(0);
      }
      const Pixels unmasked = std::exchange(seen, Screenshot());
      EXPECT_FALSE(Differ(unmasked, seen, areas, true)) << name;
    }

    const auto things = ThingsToTouch(play);
    for (const auto& [thing, area] : things) thing->transform().SetLocalScale(0);
    const Pixels without = Screenshot();
    const auto hidden = std::ranges::count_if(
        things, [&](const auto& each) { return !Differ(seen, without, {each.second}); });
    // One alone may well wait behind a closed door.
    EXPECT_TRUE(hidden < 2 || hidden < std::ssize(things)) << "nothing is seen in " << name;
  }
}

TEST(Scenes, HaveAFileButForTwoThatNothingLeadsTo) {
  std::vector<std::string> missing;
  for (const auto& [value, name] : EnumValues<JXT::Scenes>()) {
    if (name != "None" && !Scene::Exists(name)) missing.push_back(name);
  }
  EXPECT_THAT(missing, testing::UnorderedElementsAre("NewAdsDemo", "GeneralInspection"));
}

// One that another file builds in may refer to that file's things, and is loaded with it. The
// others are put into a room.
TEST(Templates, LoadWithoutAnError) {
  std::string written;
  for (const std::string& root : {Resources::SceneRoot(), Resources::Root() + "/Templates"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
      if (file.path().extension() == ".json") written += *ReadFile(file.path());
    }
  }
  std::erase(written, ' ');

  Json room = {{"extends", "shared/Room"}};
  for (const std::string& file : Resources::List("Templates", true)) {
    const std::string path = file.substr(file.find('/') + 1);
    if (written.find(Join("\"template\":\"", path, "\"")) != std::string::npos) continue;
    room["objects"].push_back({{"template", path}, {"active", false}});
  }
  ASSERT_FALSE(room["objects"].empty());
  WriteFile(Folders::Cache() + "/AllTemplates.json", room.dump());
  Scene::AddFolder(Folders::Cache());
  Play play("AllTemplates");
}

TEST(Room, APauseLeadsOnOrHome) {
  Play play("HeightWeightMeasurement");
  for (const char* touch : {"GoOn", "Leave"}) {
    play.Tap("PauseButton");
    play.Wait(1);
    EXPECT_TRUE(JXT::PauseManager::IsPaused());
    play.Tap(touch);
    play.Wait(0.5f);
    EXPECT_FALSE(JXT::PauseManager::IsPaused());
  }
  play.WaitForScene("HospitalHallFirstFloor");
}

}  // namespace
}  // namespace Tavimor
