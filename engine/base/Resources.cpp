#include "engine/base/Resources.h"

#include <unistd.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <fstream>
#include <sstream>

#include "engine/base/Log.h"

namespace fs = std::filesystem;

namespace engine {

namespace {

// The program finds its data from where it lies itself, so that either can be moved: installed,
// they are bin/hospital and share/hospital; else it lies in the tree that it was built from.
std::string FolderWithGame() {
  std::error_code unknown;
  fs::path above = fs::read_symlink("/proc/self/exe", unknown);
  while (above.has_relative_path()) {
    above = above.parent_path();
    for (const fs::path& folder : {above / "share/hospital", above}) {
      if (fs::is_directory(folder / "Game/Resources", unknown)) return folder;
    }
  }
  return ".";  // a tool that lies elsewhere is started in the tree
}

std::string DataRoot() {
  if (const char* root = std::getenv("HOSPITAL_DATA")) return root;
  static const std::string found = FolderWithGame();
  return found;
}

std::string StoreRoot() {
  if (const char* root = std::getenv("HOSPITAL_STORE")) return root;
  const char* home = std::getenv("HOME");
  const fs::path usual = fs::path(home ? home : "/tmp") / ".local/share/hospital";
  const char* data = std::getenv("XDG_DATA_HOME");
  if (!data || !fs::path(data).is_absolute()) return usual;
  const fs::path chosen = fs::path(data) / "hospital";
  // What has been played before that was set is not lost.
  std::error_code ignored;
  return fs::exists(usual, ignored) && !fs::exists(chosen, ignored) ? usual : chosen;
}

std::string MadeFolder(const std::string& path) {
  std::error_code ignored;
  fs::create_directories(path, ignored);
  return path;
}

}  // namespace

namespace Resources {

std::string Root() { return DataRoot() + "/Game/Resources"; }
std::string SceneRoot() { return DataRoot() + "/Game/Scenes"; }

bool IsSafe(std::string_view path) {
  if (path.empty() || path[0] == '/' || path.find('\\') != std::string_view::npos) return false;
  for (const auto& step : fs::path(path)) {
    if (step == "..") return false;
  }
  return path.find('\0') == std::string_view::npos;
}

std::string Find(std::string_view path, std::initializer_list<std::string_view> endings) {
  if (!IsSafe(path)) {
    if (!path.empty()) LogError("A resource's path leaves the resources: ", path);
    return {};
  }
  for (std::string_view ending : endings) {
    const std::string file = Join(Root(), "/", path, ending);
    if (fs::is_regular_file(file)) return file;
  }
  return {};
}

std::optional<std::string> ReadText(std::string_view path) {
  const std::string file = Find(path, {""});
  return file.empty() ? std::nullopt : ReadFile(file);
}

std::optional<Json> ReadJson(std::string_view path) {
  const std::string file = Find(path, {".json"});
  const auto text = file.empty() ? std::nullopt : ReadFile(file);
  if (!text) return std::nullopt;
  std::string error;
  auto json = ParseJson(*text, &error);
  if (!json) LogError(file, ": ", error);
  return json;
}

std::vector<std::string> List(std::string_view folder, bool deep) {
  std::vector<std::string> all;
  if (!folder.empty() && !IsSafe(folder)) return all;
  std::error_code missing;
  auto add = [&](const fs::directory_entry& entry) {
    if (!entry.is_regular_file()) return;
    all.push_back(entry.path().lexically_relative(Root()).replace_extension().generic_string());
  };
  const fs::path root = fs::path(Root()) / folder;
  if (deep) {
    for (const auto& entry : fs::recursive_directory_iterator(root, missing)) add(entry);
  } else {
    for (const auto& entry : fs::directory_iterator(root, missing)) add(entry);
  }
  std::sort(all.begin(), all.end());
  return all;
}

}  // namespace Resources

namespace Folders {
std::string Persistent() { return MadeFolder(StoreRoot()); }
std::string Cache() { return MadeFolder(StoreRoot() + "/cache"); }
std::string Shipped() { return DataRoot() + "/Game/Shipped"; }
}  // namespace Folders

std::optional<std::string> ReadFile(const std::string& path) {
  std::ifstream file(path, std::ios::binary);
  if (!file) return std::nullopt;
  std::ostringstream text;
  text << file.rdbuf();
  return std::move(text).str();
}

std::vector<std::string> FilesIn(const std::string& folder, std::string_view ending) {
  std::vector<std::string> names;
  std::error_code missing;
  for (const auto& entry : fs::directory_iterator(folder, missing)) {
    if (entry.path().extension() == ending) names.push_back(entry.path().stem().string());
  }
  std::sort(names.begin(), names.end());
  return names;
}

std::string SecondName(const std::string& path) { return Join(path, ".", getpid(), ".new"); }

bool WriteFile(const std::string& path, std::string_view content) {
  const std::string second = SecondName(path);
  std::FILE* file = std::fopen(second.c_str(), "wb");
  bool written = file && std::fwrite(content.data(), 1, content.size(), file) == content.size();
  written = file && std::fflush(file) == 0 && fsync(fileno(file)) == 0 && written;
  if (file) written = std::fclose(file) == 0 && written;
  if (written && std::rename(second.c_str(), path.c_str()) == 0) return true;
  std::remove(second.c_str());
  LogError("Can't write ", path);
  return false;
}

}  // namespace engine
