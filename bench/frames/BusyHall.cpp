#include <benchmark/benchmark.h>

#include <cstdlib>
#include <filesystem>
#include <mutex>

#include "engine/base/Resources.h"

namespace {

// Walks to and fro, as ten of the hall's visitors do.
class Wanderer : public Component {
  SCENE(Wanderer, Component)
  void OnFrame() override {
    transform().SetLocalPosition({std::sin(static_cast<float>(Time::Now())) * 5, 0, 0});
  }
};

// One object with what stands below it; 150 have a head that nods.
Json Branch(int& left, int level, int& index) {
  Json object = {{"name", Join("Object ", index)}, {"at", {index % 7 * 0.5, index % 5 * 0.4}}};
  if (index % 8 == 1 && index < 480) object["CircleCollider"] = {{"radius", 0.4}};  // 60
  if (index % 48 == 1 && index < 480)
    object["Global.Wanderer"] = Json::object();  // 10 of them move
  ++index;
  --left;
  if (index % 2 == 0 && index < 300 && left > 0) {  // 150
    object["Animator"] = {{"states", "Patients/Patient"}};
    object["children"].push_back({{"name", "Head"}, {"picture", "Patients/Cat/Head"}});
    --left;
  }
  for (int child = 0; child < 3 && level < 5 && left > 0; ++child) {
    object["children"].push_back(Branch(left, level + 1, index));
  }
  return object;
}

// 500 objects in 5 levels.
void WriteHall() {
  const std::string folder = std::filesystem::temp_directory_path() / "hospital-bench";
  std::filesystem::create_directories(folder);
  Json hall = {{"extends", "shared/Screen"}, {"objects", Json::array()}};
  for (int left = 500, index = 0; left > 0;) hall["objects"].push_back(Branch(left, 1, index));
  WriteFile(folder + "/BusyHall.json", hall.dump(1));
  Scene::AddFolder(folder);
}

Routine Blink() {
  while (true) co_yield Seconds(0.3f);
}

void OpenHall() {
  static std::once_flag isWritten;
  std::call_once(isWritten, &WriteHall);
  World::Get().OpenScene("BusyHall");
  int tweens = 0, routines = 0;
  for (auto& object : FindAllInScenes<Transform>()) {
    if (tweens < 100 && !object->Get<Animator>()) {
      ScaleTo(*object, 1.1f, 0.5f).Loops(kEndless, Loop::BackAndForth);
      ++tweens;
    }
    if (routines < 50) {
      if (auto animator = object->Get<Animator>()) {
        animator->StartRoutine(Blink());
        ++routines;
      }
    }
  }
  for (int i = 0; i < 5; ++i) World::Get().Frame(1 / 60.0f);
}

void BusyFrame(benchmark::State& state) {
  OpenHall();
  for (int i = 0; i < state.range(0); ++i) {
    SceneObject& idle = SceneObject::Make("Idle");
    idle.Add<SpriteRenderer>().SetPicture(Picture::Load("Patients/Cat/Head"));
    idle.transform().SetLocalPosition({static_cast<float>(i % 100), 0, 0});
  }
  for (int i = 0; i < 5; ++i) World::Get().Frame(1 / 60.0f);
  for (auto _ : state) World::Get().Frame(1 / 60.0f);
}
BENCHMARK(BusyFrame)->ArgName("idle objects")->Arg(0)->Arg(5000)->Unit(benchmark::kMicrosecond);

void LoadBusyHall(benchmark::State& state) {
  OpenHall();
  for (auto _ : state) World::Get().OpenScene("BusyHall");
}
BENCHMARK(LoadBusyHall)->Unit(benchmark::kMillisecond);

// The real program from its start to the main menu, with its fades.
void StartToMainMenu(benchmark::State& state) {
  const std::string program =
      std::filesystem::read_symlink("/proc/self/exe").parent_path() / "hospital";
  const std::string command =
      "env -u HOSPITAL_STORE " + program + " --headless --until-scene MainMenu 2>/dev/null";
  for (auto _ : state) {
    if (std::system(command.c_str()) != 0) state.SkipWithError("the main menu was not reached");
  }
}
BENCHMARK(StartToMainMenu)->Unit(benchmark::kMillisecond)->Iterations(5)->UseRealTime();

}  // namespace
