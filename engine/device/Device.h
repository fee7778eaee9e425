#pragma once

#include <functional>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/base/Json.h"
#include "engine/scene/Answer.h"

namespace engine {

enum class Platform { Android, IPhone, Windows, Mac, Linux };
enum class Reachability { None, MobileData, LocalNetwork };
enum class Orientation { Unknown, Portrait, PortraitUpsideDown, LandscapeLeft, LandscapeRight };

// The program and the device it believes to run on. What has a setter is a setting of our builds.
namespace Device {
engine::Platform Platform();  // Linux
void SetPlatform(engine::Platform platform);
bool IsMobile();

std::string ApplicationId();
std::string Version();
bool DevelopmentBuild();
void SetDevelopmentBuild(bool development);

std::string Language();  // language tags, the best first: "en", "zh-Hant" or "tt:ru"
void SetLanguage(std::string tag);
engine::Reachability Reachability();
void SetReachability(engine::Reachability reachability);
constexpr engine::Orientation Orientation() { return Orientation::LandscapeLeft; }

int SleepTimeout();  // seconds; kNeverSleep
void SetSleepTimeout(int seconds);
constexpr int kNeverSleep = -1;

void SetClipboard(std::string text);
// Http, https and store links; false for others, and if there is nothing that opens it.
bool OpenLink(const std::string& url);
std::vector<std::string>& OpenedLinks();  // headless, links are only noted here
std::string Describe();                   // model, memory, graphics: for the tester menu
}  // namespace Device

// The program's life.
namespace Program {
void Quit();  // at the end of the frame; from anywhere, any thread
bool Quitting();
void Finish();  // what runs the frames calls this after the last one: scenes close, settings last
void SetPaused(bool paused);  // what the window, or a test, reports
void SetFocused(bool focused);
Event<bool>& Paused();  // true: it goes to the background
Event<bool>& Focused();
Event<>& Leaving();  // it quits now

// Called in a fixed order: before the first scene, and when it has loaded. Registered at program
// start by a static RunOnLoad object.
enum class Moment { BeforeFirstScene, AfterFirstScene };
struct RunOnLoad {
  RunOnLoad(Moment moment, int order, std::string name, void (*entry)());
};
void RunEntries(Moment moment);

bool Headless();  // true until the program opens its window
void SetHeadless(bool headless);
}  // namespace Program

// Parts of the device that are called by class and function name. One that is missing throws.
namespace Plugins {
// Hears what a part calls back: the function's name and its arguments.
using Listener = Answer<std::string, std::vector<Json>>;
using Call = std::function<Json(const std::vector<Json>& arguments, const Listener& listener)>;
struct Missing : std::runtime_error {
  using std::runtime_error::runtime_error;
};
void Register(const std::string& type, const std::string& function, Call call);
Json CallStatic(const std::string& type, const std::string& function,
                std::vector<Json> arguments = {}, Listener listener = {});
}  // namespace Plugins

}  // namespace engine
