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

std::string Root();                            // Game/Resources
std::string SceneRoot();                       // Game/Scenes
void AddSceneRoot(const std::string& folder);  // tests add their own scenes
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

// Settings that last: a value under a key. Read as another type than it was written, a value gives
// the default. A file of settings that can't be read is moved aside, and they begin anew.
namespace Store {
int GetInt(std::string_view key, int otherwise = 0);
float GetFloat(std::string_view key, float otherwise = 0);
std::string GetText(std::string_view key, std::string_view otherwise = "");
void SetInt(std::string_view key, int value);
void SetFloat(std::string_view key, float value);
void SetText(std::string_view key, std::string_view value);
bool Has(std::string_view key);
void Delete(std::string_view key);
void DeleteAll();
void Save();         // also when the program pauses or quits
bool SavingFails();  // when it was done last: the disk is full, say
}  // namespace Store

}  // namespace engine
