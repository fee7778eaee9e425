#include <atomic>
#include <cstdio>
#include <cstdlib>
#include <random>

#include "app/Options.h"
#include "core/Runtime/Localisation/Languages.h"
#include "engine/Player.h"
#include "engine/Window.h"
#include "engine/base/ScratchStore.h"
#include "engine/base/StoredFiles.h"
#include "engine/base/Texts.h"
#include "engine/base/Trace.h"
#include "engine/device/NextStart.h"

namespace {

constexpr int kWentWrong = 1, kRefused = 2;  // what the program ends with

void StoreAsWritten(const std::string& key, const std::string& value) {
  if (const auto whole = WholeTextAs<int>(value)) return Store::SetInt(key, *whole);
  const auto number =
      value.find('.') == std::string::npos ? std::nullopt : WholeTextAs<float>(value);
  number ? Store::SetFloat(key, *number) : Store::SetText(key, value);
}

// 0 once the first scene is open.
int Begin(const Options& options) {
  if (options.phone) Device::SetPlatform(Platform::Android);
  Device::SetDevelopmentBuild(options.development);
  if (options.seed) Random::Seed(*options.seed);
  for (const auto& [key, value] : options.stored) StoreAsWritten(key, value);
  if (options.start.Begin()) return 0;
  return SceneReport::All().empty() ? kRefused : kWentWrong;
}

int PlayHeadless(const Options& options) {
  if (options.width > 0) Screen::SetSize(options.width, options.height);
  if (!options.trace.empty() && !WriteTraceTo(options.trace)) {
    throw Options::Refusal("Can't write " + options.trace + ".");
  }
  if (const int failure = Begin(options)) return failure;

  Player player;
  player.Wait(Player::kFrame);
  for (const std::string& step : options.steps) player.Do(step);
  if (options.untilScene.empty()) {
    player.Wait(options.seconds);
  } else {
    player.WaitForScene(options.untilScene, options.seconds > 0 ? options.seconds : 60);
  }
  if (!options.picture.empty()) player.Photograph(options.picture);
  Program::Finish();
  return 0;
}

int PlayInWindow(const Options& options) {
  Window window;
  if (!window.Open(0, 0, options.fullScreen)) {
    std::fprintf(stderr,
                 "There is no display to open a window on; --headless plays without one "
                 "(./play --headless --seconds 5 --picture screen.png).\n");
    return kWentWrong;
  }
  const bool isRussian = Languages::DetectLanguage(true) == Languages::Language::Russian;
  window.SetTitle(isRussian ? "Больница" : "Hospital");  // as in the menu
  window.SetIcon("Icon");
  Random::Seed(std::random_device()());
  static std::string awaited = options.untilScene;
  if (!awaited.empty()) {
    Scene::ActiveChanged() += [](std::string, std::string scene) {
      if (scene != awaited) return;
      awaited.clear();
      Program::Quit();
    };
  }
  if (const int failure = Begin(options)) return failure;
  window.Run(options.seconds);
  if (!awaited.empty()) LogError("The scene ", awaited, " was not reached");
  return 0;
}

int Play(const Options& options) {
  const char* folder = std::getenv("HOSPITAL_STORE");
  if (folder && !*folder) throw Options::Refusal("HOSPITAL_STORE names no folder.");
  std::optional<ScratchStore> store;
  if (options.headless && !folder) {
    store.emplace();
  } else if (!ClaimStore()) {
    if (options.onlyStarts && NextStart::ShowTheFirst()) return 0;
    throw Options::Refusal("The game is running already, with the store " + Folders::Persistent() +
                           ".");
  }
  if (!options.headless) NextStart::Listen();
  static std::atomic<bool> wentWrong = false;
  if (options.headless || !options.untilScene.empty()) {
    ListenToLog([](LogLevel level, const std::string&) {
      if (level >= LogLevel::Error) wentWrong = true;
    });
  }
  const int failure = options.headless ? PlayHeadless(options) : PlayInWindow(options);
  return failure == 0 && wentWrong ? kWentWrong : failure;
}

int DoAsTold(const Options& options) {
  if (options.help) {
    const auto help = ReadFile(Resources::Root() + "/../../app/help.txt");
    std::fputs(help.value_or("app/help.txt is missing.\n").c_str(), stdout);
    return help ? 0 : kWentWrong;
  }
  for (const std::string& root : options.sceneRoots) Scene::AddFolder(root);
  if (options.listScenes) {
    for (const std::string& name : Scene::Names()) std::puts(name.c_str());
    return 0;
  }
  auto mustExist = [](const std::string& scene) {
    if (Scene::Exists(scene)) return;
    throw Options::Refusal("There is no scene " + scene + "; --list-scenes names them all.");
  };
  mustExist(options.start.scene);
  if (!options.untilScene.empty()) mustExist(options.untilScene);
  return Play(options);
}

}  // namespace

int main(int count, char** words) {
  try {
    return DoAsTold(Options::Read({words + 1, words + count}));
  } catch (const Options::Refusal& refusal) {
    std::fprintf(stderr, "%s\n", refusal.what());
    return kRefused;
  }
}
