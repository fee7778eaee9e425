#include "engine/base/StoredFiles.h"

#include <fcntl.h>
#include <fnmatch.h>
#include <sys/file.h>
#include <unistd.h>

#include <deque>
#include <filesystem>
#include <future>
#include <map>
#include <mutex>
#include <set>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"
#include "engine/base/Trace.h"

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

std::string movedAside;

void MoveAside(const std::string& path, const std::string& reason) {
  std::error_code error;
  std::string aside;
  for (int number = 1; aside.empty() || std::filesystem::exists(aside, error); ++number) {
    aside = Join(path, ".unreadable-", number);
  }
  std::filesystem::rename(path, aside, error);
  if (!error) movedAside = aside;
  LogError(path, " can't be read (", reason, "); ",
           error ? "nor can it be moved: " + error.message() : "it is moved aside as " + aside);
}

// The files that are still to be written; until then they are read from here.
class WaitingFiles {
 public:
  static WaitingFiles& Get() {
    static WaitingFiles files;
    return files;
  }

  void Add(const std::string& path, std::string content) {
    const std::lock_guard lock(_mutex);
    if (_files.size() > 1 && _files.back().path == path) {
      _files.back().content = std::move(content);
    } else {
      _files.push_back({path, std::move(content)});
    }
    if (!std::exchange(_writes, true)) {
      _thread = std::async(std::launch::async, [this] { WriteAll(); });
    }
  }
  std::optional<std::string> Find(const std::string& path) {
    const std::lock_guard lock(_mutex);
    const auto last = std::find_if(_files.rbegin(), _files.rend(),
                                   [&](const File& file) { return file.path == path; });
    return last == _files.rend() ? std::nullopt : std::optional(last->content);
  }
  bool HasFailed(const std::string& path) {
    const std::lock_guard lock(_mutex);
    return _failed.contains(path);
  }
  void Wait() {
    if (_thread.valid()) _thread.wait();
  }

 private:
  struct File {
    std::string path, content;
  };

  void WriteAll() {
    std::unique_lock lock(_mutex);
    for (; !_files.empty(); _files.pop_front()) {
      const File& file = _files.front();  // it stays there while others join
      lock.unlock();
      const bool written = WriteFile(file.path, file.content);
      lock.lock();
      written ? void(_failed.erase(file.path)) : void(_failed.insert(file.path));
    }
    _writes = false;
  }

  std::mutex _mutex;
  std::deque<File> _files;        // the first one is being written
  std::set<std::string> _failed;  // when they were written last
  bool _writes = false;
  std::future<void> _thread;
};

// Since the file was written last.
void TraceChanges(const std::string& path, const std::string& content) {
  static std::map<std::string, Json> written;
  Json& before = written.try_emplace(path, Json::object()).first->second;
  const Json now = ParseJson(content).value_or(Json::object()).flatten();
  for (const auto& [key, value] : now.items()) {
    if (before.value(key, Json()) != value) Trace("stored", key + " = " + value.dump());
  }
  for (const auto& [key, value] : before.items()) {
    if (!now.contains(key)) Trace("removed", key);
  }
  before = now;
}

}  // namespace

void WriteStoredFile(const std::string& path, std::string content) {
  if (Traced()) TraceChanges(path, content);
  WaitingFiles::Get().Add(path, std::move(content));
}
bool HasFailed(const std::string& path) { return WaitingFiles::Get().HasFailed(path); }
void WaitForStoredFiles() { WaitingFiles::Get().Wait(); }

const std::string& MovedAside() { return movedAside; }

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
  auto text = WaitingFiles::Get().Find(path);
  if (std::error_code error; !text && !std::filesystem::exists(path, error)) return false;
  std::string reason = "it can't be opened";
  if (!text) text = ReadFile(path);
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
