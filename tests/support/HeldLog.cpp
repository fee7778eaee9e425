#include "tests/support/HeldLog.h"

#include <fcntl.h>
#include <gtest/gtest.h>
#include <sys/mman.h>
#include <unistd.h>

#include <csignal>
#include <cstdio>

// Of the memory checks' own library; g++ has no header for it.
extern "C" __attribute__((weak)) void __sanitizer_set_death_callback(void (*)());

namespace engine {
namespace {

int held = -1;

void Show() {
  char part[4096];
  lseek(held, 0, SEEK_SET);
  for (ssize_t size; (size = read(held, part, sizeof(part))) > 0;) {
    if (write(STDOUT_FILENO, part, static_cast<size_t>(size)) < 0) return;
  }
}

void ShowAndBreakOff(int signal) {
  Show();
  std::signal(signal, SIG_DFL);
  std::raise(signal);
}

struct LogListener : testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo& test) override {
    std::fflush(stdout);
    if (test.result()->Failed()) Show();
    if (ftruncate(held, 0) != 0) std::perror("The held log");
  }
};

}  // namespace

testing::TestEventListener* HoldLog() {
  held = memfd_create("log", 0);
  fcntl(held, F_SETFL, O_APPEND);
  dup2(held, STDERR_FILENO);
  for (const int signal : {SIGABRT, SIGSEGV, SIGFPE}) {
    if (!__sanitizer_set_death_callback || signal == SIGABRT) std::signal(signal, ShowAndBreakOff);
  }
  if (__sanitizer_set_death_callback) __sanitizer_set_death_callback(Show);
  return new LogListener;
}

}  // namespace engine
