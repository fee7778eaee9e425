#include "tests/support/OwnProcess.h"

#include <gtest/gtest.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdio>

#include "engine/base/Log.h"
#include "engine/scene/World.h"

bool RunAndQuit(const std::function<void()>& run) {
  std::fflush(nullptr);
  const pid_t process = fork();
  if (process == 0) {
    ListenToLog([](LogLevel level, const std::string& line) {
      if (level >= LogLevel::Error) ADD_FAILURE() << "Unexpected error: " << line;
    });
    EXPECT_NO_THROW(run());
    Program::Finish();
    std::fflush(nullptr);
    _exit(testing::Test::HasFailure());
  }
  int status = 0;
  return process > 0 && waitpid(process, &status, 0) == process && status == 0;
}
