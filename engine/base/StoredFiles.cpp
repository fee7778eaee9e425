#include "engine/base/StoredFiles.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

namespace engine {
namespace {

void RemoveSecondNames(const std::string& folder) {
  std::error_code error, ignored;
  std::filesystem::recursive_directory_iterator at(
      folder, std::filesystem::directory_options::skip_permission_denied, error);
  for (; !error && at != end(at); at.increment(error)) {
    const bool second = fnmatch("*.+([0-9]).new", at->path().filename().c_str(), FNM_EXTMATCH) == 0;
    if (second && at->is_regular_file(ignored)) std::filesystem::remove(at->path(), ignored);
  }
}

void MoveAside(const std::string& path, const std::string& reason) {
  std::error_code error;
  std::string aside;
  for (int number = 1; aside.empty() || std::filesystem::exists(aside, error); ++number) {
    aside = Join(path, ".unreadable-", number);
  }
  std::filesystem::rename(path, aside, error);
  LogError(path, " can't be read (", reason, "); ",
           error ? "nor can it be moved: " + error.message() : "it is moved aside as " + aside);
}

}  // namespace

bool ClaimStore() {
  // It stays open: the lock goes with the program, and no browser that it starts inherits it.
  const int folder = open(Folders::Persistent().c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC);
  if (flock(folder, LOCK_EX | LOCK_NB) == 0) {
    RemoveSecondNames(Folders::Persistent());
    return true;
  }
  const bool taken = errno == EWOULDBLOCK;  // a store that can't be locked is no reason not to play
  close(folder);
  return !taken;
}

bool ReadStoredJson(const std::string& path, const std::function<void(const Json&)>& take) {
  if (std::error_code error; !std::filesystem::exists(path, error)) return false;
  std::string reason = "it can't be opened";
  const auto text = ReadFile(path);
  try {
    if (const auto json = text ? ParseJson(*text, &reason) : std::nullopt) {
      take(*json);
      return true;
    }
  } catch (const Json::exception& error) {
    reason = error.what();
  }
  MoveAside(path, reason);
  return false;
}

}  // namespace engine
