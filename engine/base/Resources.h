#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

#include "engine/base/Json.h"

namespace engine {

// What ships with the game, below one root: Game/Resources. A path that leaves the root is refused.
namespace Resources {
// The file behind a path without its ending, tried with each of the endings; empty if there is
// none.
std::string Find(std::string_view path, std::initializer_list<std::string_view> endings);
std::optional<std::string> ReadText(std::string_view path);  // with its ending
std::optional<Json> ReadJson(std::string_view path);         // without; a broken file is logged
// Paths of the files in a folder, without endings, sorted; those of its folders too if asked.
std::vector<std::string> List(std::string_view folder, bool deep = false);
bool IsSafe(std::string_view path);  // stays below the root

std::string Root();       // Game/Resources
std::string SceneRoot();  // Game/Scenes
}  // namespace Resources

// Folders that the program may write to.
namespace Folders {
std::string Persistent();
std::string Cache();
std::string Shipped();  // content beside the program
}  // namespace Folders

std::optional<std::string> ReadFile(const std::string& path);
// Their names without the ending, sorted.
std::vector<std::string> FilesIn(const std::string& folder, std::string_view ending);
// Where a file lies until it is whole. No other running program uses that name.
std::string SecondName(const std::string& path);
// Written whole to a second name and then renamed: a crash leaves the old file or the new one.
bool WriteFile(const std::string& path, std::string_view content);

}  // namespace engine
