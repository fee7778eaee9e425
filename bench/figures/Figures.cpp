// What the whole game costs, scene by scene. With a display it also draws:
//
//   scripts/build release hospital figures
//   xvfb-run -s "-screen 0 1280x720x24" build/release/figures

#include <cstdio>
#include <ctime>
#include <fstream>

#include "engine/Launch.h"
#include "engine/Window.h"
#include "engine/base/ScratchStore.h"

namespace {

constexpr float kStep = 1 / 60.0f;

template <class Work>
double MillisecondsOf(Work work, int times = 1) {
  const auto start = std::chrono::steady_clock::now();
  for (int i = 0; i < times; ++i) work();
  const std::chrono::duration<double, std::milli> all = std::chrono::steady_clock::now() - start;
  return all.count() / times;
}

template <class Measure>
void PrintSlowest(const char* what, Measure millisecondsOf) {
  std::multimap<double, std::string, std::greater<>> scenes;
  for (const std::string& scene : Scene::Names()) scenes.emplace(millisecondsOf(scene), scene);
  std::printf("%s\n", what);
  auto scene = scenes.begin();
  for (int i = 0; i < 5; ++i, ++scene)
    std::printf("%10.3f ms  %s\n", scene->first, scene->second.c_str());
}

double Megabytes() {
  size_t pages = 0;
  std::ifstream("/proc/self/statm") >> pages >> pages;
  return static_cast<double>(pages) * 4096 / (1 << 20);
}

void WithoutDrawing() {
  PrintSlowest("A frame without drawing, over ten seconds", [](const std::string& scene) {
    World::Get().OpenScene(scene);
    World::Get().Frame(kStep);
    return MillisecondsOf([] { World::Get().Frame(kStep); }, 600);
  });
}

void InAWindow(Window& window) {
  const auto show = [&window](const std::string& scene) {
    World::Get().OpenScene(scene);
    window.Frame(kStep);
  };
  show("MainMenu");
  const double menu = Megabytes();
  for (const char* round : {"first", "second"}) {
    PrintSlowest("From the file to the first picture", [&](const std::string& scene) {
      show("shared/Screen");
      return MillisecondsOf([&] { show(scene); });
    });
    show("MainMenu");
    std::printf("After the %s round: %.0f MB above the main menu's %.0f\n", round,
                Megabytes() - menu, menu);
  }
  PrintSlowest("The longest frame in the first three seconds, after the first picture",
               [&](const std::string& scene) {
                 show(scene);
                 double longest = 0;
                 for (int i = 0; i < 180; ++i) {
                   longest = std::max(longest, MillisecondsOf([&] { window.Frame(kStep); }));
                 }
                 return longest;
               });
  for (const char* scene : {"MainMenu", "HospitalHallZeroFloor", "XRayCabinet", "AmbulanceRoad"}) {
    show(scene);
    const std::clock_t begin = std::clock();
    const double each = MillisecondsOf([&] { window.Frame(kStep); }, 600);
    const double busy = static_cast<double>(std::clock() - begin) / CLOCKS_PER_SEC / 600;
    std::printf("%s: %.0f pictures a second; 62 of them take %.0f %% of a core\n", scene,
                1000 / each, 62 * 100 * busy);
  }
}

void FirstPicture() {
  const auto program = std::filesystem::read_symlink("/proc/self/exe").parent_path() / "hospital";
  const std::string oneFrame = program.string() + " --seconds 0.000001 2>/dev/null";
  std::printf("The program's start, first picture and end: %.0f ms\n",
              MillisecondsOf([&] { return std::system(oneFrame.c_str()); }, 5));
}

}  // namespace

int main() {
  const ScratchStore store;
  if (!std::getenv("DISPLAY")) {
    Launch("MainMenu");
    WithoutDrawing();
    return 0;
  }
  FirstPicture();
  Window window;
  if (!window.Open()) return 1;
  Launch("MainMenu");
  InAWindow(window);
}
