#include <gmock/gmock.h>
#include <stdlib.h>

#include <cstdio>
#include <filesystem>
#include <string>

// The libraries below the engine keep some memory until the process ends.
extern "C" const char* __asan_default_options() { return "detect_leaks=0"; }
extern "C" const char* __ubsan_default_options() { return "print_stacktrace=1"; }

// Runs the tests with an empty store of their own, and without a screen or a sound device.
int main(int argc, char** argv) {
  testing::InitGoogleMock(&argc, argv);
  setenv("SDL_VIDEODRIVER", "dummy", 1);
  setenv("SDL_AUDIODRIVER", "dummy", 1);
  setenv("ALSOFT_DRIVERS", "null", 1);

  std::string store = std::filesystem::temp_directory_path() / "hospital-test-XXXXXX";
  if (!mkdtemp(store.data())) {
    std::perror(store.c_str());
    return 1;
  }
  setenv("HOSPITAL_STORE", store.c_str(), 1);

  const int result = RUN_ALL_TESTS();
  std::error_code ignored;
  std::filesystem::remove_all(store, ignored);
  return result;
}
