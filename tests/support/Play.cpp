#include "tests/support/Play.h"

#include "engine/Launch.h"
#include "engine/drawing/Sprite.h"
#include "engine/interface/Interface.h"

namespace engine {

Play::Play(const std::string& scene, bool withEntries) {
  OnTrouble = [](const std::string& what) { ADD_FAILURE() << what; };
  // A test may play several times; its program starts once.
  static bool first = true;
  if (first) Resources::AddSceneRoot(HOSPITAL_DATA_ROOT "/tests/scenes");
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
