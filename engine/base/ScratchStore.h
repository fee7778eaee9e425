#pragma once

#include <string>

namespace engine {

// While it lives, the program stores into an empty folder of its own, which goes with it; one whose
// program was killed goes with the next start. It must be there before the first stored value is
// read.
class ScratchStore {
 public:
  ScratchStore();
  ~ScratchStore();
  ScratchStore(const ScratchStore&) = delete;
  ScratchStore& operator=(const ScratchStore&) = delete;

 private:
  std::string _folder;
  int _lock = -1;  // tells others that the program still runs
};

}  // namespace engine
