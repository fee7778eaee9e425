#include <gmock/gmock.h>

#include <regex>

#include "Game/Scripts/GameEnums.h"
#include "Game/Scripts/Navigation.h"
#include "core/Runtime/GUI/PausePanel.h"
#include "core/Runtime/GUI/QuitMenu.h"
#include "core/Runtime/Services/PauseManager.h"
#include "tests/support/Play.h"

namespace Tavimor {
namespace {

std::string AllHeaders() {
  std::string text;
  for (const char* root : {"Game/Scripts", "core", "audio", "content", "services", "engine"}) {
    for (const auto& file : std::filesystem::recursive_directory_iterator(root)) {
      if (file.path().extension() == ".h") text += *ReadFile(file.path());
    }
  }
  return text;
}

// How a class declares a member that scene data may set, with the comments at it.
std::string Declaration(const std::string& type, const std::string& member) {
  static const std::string headers = AllHeaders();
  const size_t start = headers.find("class " + type + " ");
  if (start == std::string::npos) return "";
  const std::regex name("Ref<.*\\b" + member + "\\b");
  const size_t members = headers.find(")\n", headers.find("  SCENE(", start)) + 2;
  std::istringstream lines(headers.substr(members, headers.find("\n};", members) - members));
  std::string found, declaration;
  for (std::string line; std::getline(lines, line);) {
    declaration += line;
    if (line.substr(0, line.find("//")).find(';') == std::string::npos) continue;
    if (std::regex_search(declaration, name)) found += declaration;
    declaration.clear();
  }
  return found;
}

TEST(Scenes, StartWithoutAnError) {
  const auto names = Scene::Names();
  std::map<std::string, std::string> unset;  // members, with a place
  Play play("Empty");
  for (const std::string& name : names) {
    Log("Scene ", name);
    EXPECT_TRUE(World::Get().OpenScene(name)) << name;
    play.Wait(0.2f);
    const size_t hearTheBackKey = FindAllInScenes<JXT::PausePanel>().size() +
                                  FindAllInScenes<JXT::QuitMenu>().size() +
                                  FindAllInScenes<JXT::SceneManagement::SwitchBackToScene>().size();
    EXPECT_LE(hearTheBackKey, 1u) << name;
    for (const auto& component : FindAllInScenes<Component>()) {
      for (const TypeInfo* type = &component->type(); type; type = type->base) {
        for (const auto& field : type->fields) {
          if (field->IsUnsetIn(*component)) {
            unset.emplace(type->name + " " + field->name, component->Describe());
          }
        }
      }
    }
  }
  for (const auto& [member, place] : unset) {
    const size_t space = member.find(' ');
    EXPECT_THAT(Declaration(member.substr(0, space), member.substr(space + 1)),
                testing::HasSubstr("none"))
        << place << " lacks its " << member.substr(space + 1)
        << ", and no comment says when that may be none";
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
  Resources::AddSceneRoot(Folders::Cache());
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
