#pragma once

#include <stdlib.h>

#include <filesystem>
#include <string>
#include <system_error>

namespace engine {

// While it lives, the program stores into an empty folder of its own, which goes with it. It must
// be there before the first stored value is read.
class ScratchStore {
 public:
  ScratchStore() {
    if (!mkdtemp(_folder.data())) throw std::system_error(errno, std::generic_category(), _folder);
    setenv("HOSPITAL_STORE", _folder.c_str(), 1);
  }
  ~ScratchStore() {
    std::error_code ignored;
    std::filesystem::remove_all(_folder, ignored);
  }
  ScratchStore(const ScratchStore&) = delete;
  ScratchStore& operator=(const ScratchStore&) = delete;

 private:
  std::string _folder = std::filesystem::temp_directory_path() / "hospital-XXXXXX";
};

}  // namespace engine
