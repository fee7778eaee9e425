#include <dlfcn.h>
#include <gmock/gmock.h>
#include <stdlib.h>

#include <cstdio>

#include "engine/base/ScratchStore.h"
#include "engine/drawing/Drawing.h"
#include "tests/support/Errors.h"
#include "tests/support/HeldLog.h"

// The libraries below the engine keep some memory until the process ends. What is freed is watched
// until 16 MB more have been: the usual 256 MB take a third of a test's time.
extern "C" const char* __asan_default_options() {
  return "detect_leaks=0:quarantine_size_mb=16:malloc_context_size=8";
}
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Runs the tests of the library that the first argument names, with an empty store of their own,
// and without a screen or a sound device. What they log as an error fails them: see Errors.h.
int main(int argc, char** argv) {
  if (argc < 2 || !dlopen(argv[1], RTLD_NOW)) {
    std::fprintf(stderr, "%s\n", argc < 2 ? "Whose tests? Name their library first." : dlerror());
    return 2;
  }
  testing::InitGoogleMock(&argc, argv);
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);

  engine::Drawing::Get().SetUnseen();
  const engine::ScratchStore store;
  testing::TestEventListeners& listeners = testing::UnitTest::GetInstance()->listeners();
  listeners.Append(engine::HoldLog());  // the last one is told first that a test has ended
  listeners.Append(engine::NewErrorListener());
  return RUN_ALL_TESTS();
}
