#include "engine/device/Device.h"

#include <SDL.h>
#include <spawn.h>
#include <sys/utsname.h>
#include <sys/wait.h>

#include <algorithm>
#include <atomic>
#include <cstdlib>
#include <map>
#include <sstream>
#include <string_view>
#include <thread>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/base/Store.h"
#include "engine/base/StoredFiles.h"
#include "engine/base/Texts.h"
#include "engine/scene/World.h"

extern char** environ;

namespace engine {
namespace {

// The language of a locale, e.g. of "zh_TW.UTF-8".
std::string LanguageOf(std::string_view locale) {
  const std::string_view language = locale.substr(0, locale.find_first_of("_.@"));
  if (language != "zh") return std::string(language);
  const bool traditional = locale.starts_with("zh_TW") || locale.starts_with("zh_HK");
  return traditional ? "zh-Hant" : "zh-Hans";
}

// That of the desktop that the window is on; several if it names them.
std::string SystemLanguage() {
  std::string locale;
  for (const char* variable : {"LC_ALL", "LC_MESSAGES", "LANG"}) {
    const char* value = std::getenv(variable);
    if (locale.empty() && value) locale = value;
  }
  const std::string own = LanguageOf(locale);
  if (own.empty() || own == "C" || own == "POSIX") return "en";
  // Its texts may be in another language than its dates, with others to fall back on: "tt:ru".
  const char* texts = std::getenv("LANGUAGE");
  std::istringstream wanted(texts ? texts : "");
  std::string all;
  for (std::string each; std::getline(wanted, each, ':');) {
    if (!each.empty()) all += LanguageOf(each) + ":";
  }
  return all + own;
}

struct Settings {
  engine::Platform platform = Platform::Linux;
  bool development = false;
  std::string language;  // empty: the system's
  engine::Reachability reachability = Reachability::LocalNetwork;
  int sleepTimeout = 60;
  std::vector<std::string> openedLinks;
};

Settings& Current() {
  static Settings settings;
  return settings;
}

bool CanBeOpened(const std::string& url) {
  const std::string scheme = LowerCase(url.substr(0, url.find("://")));
  if (scheme.size() + 3 >= url.size()) return false;
  if (scheme != "http" && scheme != "https" && scheme != "market") return false;
  return std::none_of(url.begin(), url.end(), [](unsigned char c) { return c <= ' ' || c == 127; });
}

}  // namespace

// --- Device ---

namespace Device {

engine::Platform Platform() { return Current().platform; }
void SetPlatform(engine::Platform platform) { Current().platform = platform; }
bool IsMobile() {
  return Platform() == engine::Platform::Android || Platform() == engine::Platform::IPhone;
}

std::string ApplicationId() { return "com.tavimor.hospital"; }
std::string Version() { return HOSPITAL_VERSION; }
bool DevelopmentBuild() { return Current().development; }
void SetDevelopmentBuild(bool development) { Current().development = development; }

std::string Language() {
  if (!Current().language.empty()) return Current().language;
  return Program::Headless() ? "en" : SystemLanguage();
}
void SetLanguage(std::string tag) { Current().language = std::move(tag); }
engine::Reachability Reachability() { return Current().reachability; }
void SetReachability(engine::Reachability reachability) { Current().reachability = reachability; }

int SleepTimeout() { return Current().sleepTimeout; }
void SetSleepTimeout(int seconds) {
  Current().sleepTimeout = seconds;
  if (Program::Headless()) return;
  if (seconds == kNeverSleep) {
    SDL_DisableScreenSaver();
  } else {
    SDL_EnableScreenSaver();
  }
}

void SetClipboard(std::string text) {
  if (!Program::Headless()) SDL_SetClipboardText(text.c_str());
}

bool OpenLink(const std::string& url) {
  if (!CanBeOpened(url)) {
    LogWarning("This link can't be opened: ", url);
    return false;
  }
  if (Program::Headless()) {
    OpenedLinks().push_back(url);
    return true;
  }
  std::string opener = "xdg-open", argument = url;
  char* const arguments[] = {opener.data(), argument.data(), nullptr};
  pid_t process = 0;
  if (posix_spawnp(&process, opener.c_str(), nullptr, nullptr, arguments, environ) != 0) {
    LogWarning("There is nothing that opens links");
    return false;
  }
  std::thread([process] { waitpid(process, nullptr, 0); }).detach();
  return true;
}
std::vector<std::string>& OpenedLinks() { return Current().openedLinks; }

std::string Describe() {
  utsname system{};
  uname(&system);
  const char* video = SDL_GetCurrentVideoDriver();
  const auto kilohertz = ReadFile("/sys/devices/system/cpu/cpu0/cpufreq/cpuinfo_max_freq");
  const auto videoBytes = ReadFile("/sys/class/drm/card0/device/mem_info_vram_total");
  const auto told = [](const std::optional<std::string>& number, long long unit) {
    return number ? std::to_string(std::atoll(number->c_str()) / unit) : "?";
  };
  return Join("Core: ", SDL_GetCPUCount(), "x", told(kilohertz, 1000), "Mhz ", system.sysname, " ",
              system.release, " ", system.machine, " RAM: ", SDL_GetSystemRAM(),
              " GPU: ", told(videoBytes, 1 << 20), " ", video ? video : "no screen");
}

}  // namespace Device

// --- Program ---

namespace Program {
namespace {

std::atomic<bool> quitting = false;
bool paused = false, focused = true, finished = false, headless = true;

struct Entry {
  Moment moment;
  int order;
  std::string name;
  void (*call)();
};
std::vector<Entry>& Entries() {
  static std::vector<Entry> entries;
  return entries;
}

}  // namespace

void Quit() { quitting = true; }
bool Quitting() { return quitting; }

void Finish() {
  if (std::exchange(finished, true)) return;
  quitting = true;
  Leaving()();
  World::Get().CloseAll();
  Store::Save();
  WaitForStoredFiles();
}

void SetPaused(bool now) {
  if (std::exchange(paused, now) == now) return;
  Paused()(now);
  if (!now) return;
  Store::Save();
  WaitForStoredFiles();  // in the background it may be ended at any time
}
void SetFocused(bool now) {
  if (std::exchange(focused, now) != now) Focused()(now);
}

Event<bool>& Paused() {
  static Event<bool> event;
  return event;
}
Event<bool>& Focused() {
  static Event<bool> event;
  return event;
}
Event<>& Leaving() {
  static Event<> event;
  return event;
}

RunOnLoad::RunOnLoad(Moment moment, int order, std::string name, void (*entry)()) {
  Entries().push_back({moment, order, std::move(name), entry});
}

void RunEntries(Moment moment) {
  std::vector<Entry> due;
  std::copy_if(Entries().begin(), Entries().end(), std::back_inserter(due),
               [&](const Entry& entry) { return entry.moment == moment; });
  std::sort(due.begin(), due.end(), [](const Entry& a, const Entry& b) {
    return std::tie(a.order, a.name) < std::tie(b.order, b.name);
  });
  for (const Entry& entry : due) Guarded(nullptr, entry.name.c_str(), entry.call);
}

bool Headless() { return headless; }
void SetHeadless(bool now) { headless = now; }

}  // namespace Program

// --- Plugins ---

namespace Plugins {
namespace {

std::map<std::pair<std::string, std::string>, Call>& Calls() {
  static std::map<std::pair<std::string, std::string>, Call> calls;
  return calls;
}

}  // namespace

void Register(const std::string& type, const std::string& function, Call call) {
  Calls()[{type, function}] = std::move(call);
}

Json CallStatic(const std::string& type, const std::string& function, std::vector<Json> arguments,
                Listener listener) {
  const auto found = Calls().find({type, function});
  if (found == Calls().end() || !found->second) {
    throw Missing(Join("The device has no ", type, ".", function));
  }
  return Call(found->second)(arguments, listener);
}

}  // namespace Plugins

}  // namespace engine
