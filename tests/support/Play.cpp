#include "tests/support/Play.h"

#include <filesystem>
#include <fstream>

#include "engine/Launch.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Interface.h"

namespace engine {
namespace {

void AddScenesOfTests() {
  Resources::AddSceneRoot(HOSPITAL_DATA_ROOT "/tests/scenes");
  const std::string standIns = Folders::Persistent() + "/not-built-yet";
  std::filesystem::create_directory(standIns);
  for (const std::string& name : ScenesNotBuiltYet()) {
    std::ofstream(Join(standIns, "/", name, ".json")) << "{}";
  }
  Resources::AddSceneRoot(standIns);
}

}  // namespace

std::vector<std::string> ScenesNotBuiltYet() {
  std::vector<std::string> names;
  std::ifstream list(Resources::SceneRoot() + "/not-built-yet.txt");
  for (std::string line; std::getline(list, line);) {
    if (!line.empty() && line[0] != '#') names.push_back(line);
  }
  return names;
}

Play::Play(const std::string& scene, bool withEntries) {
  OnTrouble = [](const std::string& what) { ADD_FAILURE() << what; };
  // A test may play several times; its program starts once.
  static bool first = true;
  if (first) AddScenesOfTests();
  const bool launch = std::exchange(first, false) && withEntries;
  if (!(launch ? Launch(scene) : World::Get().OpenScene(scene)))
    Trouble("there is no scene " + scene);
  Wait(kFrame);
}

SceneObject& Play::Thing(const std::string& name) const {
  const auto thing = Has(name) ? Find(name) : FindObject(name);
  if (!thing) throw std::runtime_error(Join("there is no ", name, " in ", Scene::Active().name()));
  return *thing;
}

Vec2 Play::PlaceOf(const std::string& name) const { return Thing(name).transform().position(); }

std::string Play::PictureOf(const std::string& name) const {
  const SceneObject& thing = Thing(name);
  const auto image = thing.Get<Image>();
  const auto picture = image ? image->picture() : thing.Get<SpriteRenderer>()->picture();
  return picture ? picture->path() : "";
}

std::string Play::TextOf(const std::string& name) const { return The<Text>(name).text(); }

}  // namespace engine
