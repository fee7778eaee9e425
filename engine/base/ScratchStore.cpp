#include "engine/base/ScratchStore.h"

#include <fcntl.h>
#include <stdlib.h>
#include <sys/file.h>
#include <unistd.h>

#include <filesystem>
#include <system_error>

#include "engine/base/Log.h"
#include "engine/base/StoredFiles.h"

namespace engine {
namespace {

namespace fs = std::filesystem;

constexpr std::string_view kPrefix = "hospital-scratch-";

// The folder's lock, which ends with the program that holds it; -1 if there is none to be had.
int Lock(const fs::path& folder, int wait) {
  const int lock = open(folder.c_str(), O_RDONLY | O_DIRECTORY | O_NOFOLLOW | O_CLOEXEC);
  if (lock >= 0 && flock(lock, LOCK_EX | wait) == 0) return lock;
  if (lock >= 0) close(lock);
  return -1;
}

void Remove(const fs::path& folder, int lock) {
  std::error_code ignored;
  fs::remove_all(folder, ignored);
  if (lock >= 0) close(lock);
}

void ClearDeserted() {
  std::error_code ignored;
  for (const auto& entry : fs::directory_iterator(fs::temp_directory_path(), ignored)) {
    if (!entry.path().filename().string().starts_with(kPrefix)) continue;
    if (const int lock = Lock(entry.path(), LOCK_NB); lock >= 0) Remove(entry.path(), lock);
  }
}

}  // namespace

ScratchStore::ScratchStore() {
  ClearDeserted();
  const std::string pattern = fs::temp_directory_path() / Join(kPrefix, "XXXXXX");
  do {
    if (_lock >= 0) close(_lock);
    _folder = pattern;
    if (!mkdtemp(_folder.data())) throw std::system_error(errno, std::generic_category(), _folder);
    _lock = Lock(_folder, 0);
  } while (!fs::exists(_folder));  // another start took it for a deserted one before it was locked
  setenv("HOSPITAL_STORE", _folder.c_str(), 1);
}

ScratchStore::~ScratchStore() {
  WaitForStoredFiles();
  Remove(_folder, _lock);
}

}  // namespace engine
