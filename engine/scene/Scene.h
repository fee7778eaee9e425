#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/scene/SceneObject.h"

namespace engine {

enum class SceneMode { Single, OnTop };  // Single leaves every open scene

// A scene change on its way. It comes at the start of a frame, after at least one whole frame in
// which the progress read 0.9.
class SceneLoad : public Running {
 public:
  const std::string& name() const { return _name; }
  float progress() const { return _progress; }  // 0 to 0.9, and 1 when the scene is active
  bool done() const { return _progress >= 1; }
  bool running() const override { return !done(); }

  bool activationAllowed = true;  // held back, it waits at 0.9

 private:
  friend class Scene;
  friend class World;
  std::string _name;
  SceneMode _mode = SceneMode::Single;
  float _progress = 0;
  bool _unload = false;  // leaves the scene instead
};

// A scene that is open: the topmost objects, in drawing order.
class Scene : public Object {
 public:
  explicit Scene(std::string name) : _name(std::move(name)) {}

  const std::string& name() const { return _name; }
  bool kept() const { return _kept; }  // the one that survives every change
  std::vector<SceneObject*> roots() const;
  // By name or path, inactive ones too.
  Ref<SceneObject> Find(std::string_view path) const;

  static Scene& Active();
  static void SetActive(Scene& scene);
  static std::vector<Scene*> Open();  // the kept one last
  static Scene* FindOpen(std::string_view name);
  static Scene& MakeEmpty(std::string name);  // open at once, on top

  // None for a name without a file. The active scene can be loaded again.
  static std::shared_ptr<SceneLoad> Load(std::string_view name, SceneMode mode = SceneMode::Single);
  static std::shared_ptr<SceneLoad> Unload(Scene& scene);
  static bool Exists(std::string_view name);
  static std::vector<std::string> Names();           // of all scene files
  static void AddFolder(const std::string& folder);  // with more of them
  // While a scene is being left, and while the program quits.
  static bool BeingLeft();

  // Old and new scene's name; after the last OnEnabled and before the first OnStarted.
  static Event<std::string, std::string>& ActiveChanged();
  static Event<std::string>& Unloaded();

 private:
  friend class World;
  friend class SceneObject;

  std::string _name;
  bool _kept = false;
  bool _live = false;  // its objects take part in the game; templates never do
  std::vector<std::unique_ptr<SceneObject>> _roots;
};

// Looks in all open scenes, the active one first, inactive objects too.
Ref<SceneObject> FindObject(std::string_view path);
std::vector<SceneObject*> TopObjects();

template <class T>
Ref<T> FindInScenes(Inactive inactive = Inactive::Skip) {
  for (SceneObject* top : TopObjects()) {
    if (auto found = top->GetInChildren<T>(inactive)) return found;
  }
  return nullptr;
}
template <class T>
std::vector<Ref<T>> FindAllInScenes(Inactive inactive = Inactive::Skip) {
  std::vector<Ref<T>> all;
  for (SceneObject* top : TopObjects()) {
    for (auto& each : top->GetAllInChildren<T>(inactive)) all.push_back(each);
  }
  return all;
}

// Writes what is wrong in scene data, with file, object and field; reports are counted for tests.
struct SceneReport {
  static void Add(const std::string& file, const std::string& object, const std::string& what);
  static const std::vector<std::string>& All();
};

}  // namespace engine
