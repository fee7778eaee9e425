#include <cstdio>
#include <cstdlib>
#include <cstring>

#include "Game/Scripts/Start.h"
#include "engine/drawing/Painter.h"
#include "engine/Player.h"
#include "engine/Window.h"

namespace {

struct Options {
  Start start;
  bool headless = false;
  float seconds = 0;
  std::string untilScene;
  std::string picture;
  int width = 0, height = 0;  // of the screen; 0: as it is
  std::vector<std::string> steps;
  std::vector<std::string> sceneRoots;
  bool listScenes = false;
};

// Exits with a clear sentence where an option can't be read.
Options Read(int count, char** words) {
  Options options;
  for (int i = 1; i < count; ++i) {
    const std::string_view option = words[i];
    auto value = [&]() -> std::string {
      if (++i < count) return words[i];
      std::fprintf(stderr, "%s needs a value; --help tells more.\n", words[i - 1]);
      std::exit(2);
    };
    if (option == "--scene") {
      options.start.scene = value();
    } else if (option == "--patient") {
      options.start.patient = value();
    } else if (option == "--need") {
      options.start.need = value();
    } else if (option == "--headless") {
      options.headless = true;
    } else if (option == "--seconds") {
      options.seconds = std::strtof(value().c_str(), nullptr);
    } else if (option == "--until-scene") {
      options.untilScene = value();
    } else if (option == "--picture") {
      options.picture = value();
    } else if (option == "--size") {
      const std::string size = value();
      if (std::sscanf(size.c_str(), "%dx%d", &options.width, &options.height) != 2 ||
          options.width <= 0 || options.height <= 0) {
        std::fprintf(stderr, "%s is no size; 1024x768 is one.\n", size.c_str());
        std::exit(2);
      }
    } else if (option == "--do") {
      std::istringstream steps(value());
      for (std::string step; std::getline(steps, step, ';');) options.steps.push_back(step);
    } else if (option == "--scenes") {
      options.sceneRoots.push_back(value());
    } else if (option == "--list-scenes") {
      options.listScenes = true;
    } else {
      std::fprintf(stderr, "%s is no option; --help tells which there are.\n", words[i]);
      std::exit(2);
    }
  }
  return options;
}

int PlayHeadless(const Options& options) {
  Player player;
  bool trouble = false;
  player.OnTrouble = [&](const std::string& what) {
    std::fprintf(stderr, "%s\n", what.c_str());
    trouble = true;
  };
  for (const std::string& step : options.steps) player.Do(step);
  if (options.untilScene.empty()) {
    player.Wait(options.seconds);
  } else {
    player.WaitForScene(options.untilScene, options.seconds > 0 ? options.seconds : 60);
  }
  if (!options.picture.empty() && !WriteScreenshot(options.picture)) trouble = true;
  Program::Finish();
  return trouble ? 1 : 0;
}

}  // namespace

int main(int count, char** words) {
  const Options options = Read(count, words);
  for (const std::string& root : options.sceneRoots) Resources::AddSceneRoot(root);
  if (options.listScenes) {
    for (const std::string& name : Scene::Names()) std::puts(name.c_str());
    return 0;
  }
  if (options.headless) {
    if (options.width > 0) Screen::SetSize(options.width, options.height);
    return options.start.Begin() ? PlayHeadless(options) : 2;
  }

  Window window;
  if (!window.Open()) {
    std::fprintf(stderr,
                 "There is no display to open a window on; --headless plays without one "
                 "(./play --headless --seconds 5 --picture screen.png).\n");
    return 1;
  }
  return options.start.Begin() ? window.Run(options.seconds) : 2;
}
