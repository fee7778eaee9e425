#include "tests/support/Errors.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <mutex>
#include <set>

#include "engine/base/Log.h"

namespace engine {
namespace {

struct ErrorsOfTest {
  std::mutex lock;  // other threads log too
  std::set<std::string> heard, expected, tolerated;
};

ErrorsOfTest& Errors() {
  static auto* errors = new ErrorsOfTest;  // never destroyed: the log outlives main()
  return *errors;
}

class ErrorListener : public testing::EmptyTestEventListener {
  void OnTestEnd(const testing::TestInfo&) override {
    std::lock_guard hold(Errors().lock);
    const auto heard = std::exchange(Errors().heard, {});
    auto unexpected = heard;
    for (const std::string& text : std::exchange(Errors().expected, {})) {
      auto holdsIt = [&](const std::string& line) { return line.find(text) != std::string::npos; };
      if (std::ranges::none_of(heard, holdsIt)) ADD_FAILURE() << "No error says: " << text;
      std::erase_if(unexpected, holdsIt);
    }
    for (const std::string& text : std::exchange(Errors().tolerated, {})) {
      std::erase_if(unexpected, [&](auto& line) { return line.find(text) != std::string::npos; });
    }
    for (const std::string& line : unexpected) ADD_FAILURE() << "Unexpected error: " << line;
  }
};

}  // namespace

void ExpectError(const std::string& text) {
  std::lock_guard hold(Errors().lock);
  Errors().expected.insert(text);
}

void TolerateError(const std::string& text) {
  std::lock_guard hold(Errors().lock);
  Errors().tolerated.insert(text);
}

testing::TestEventListener* NewErrorListener() {
  ListenToLog([](LogLevel level, const std::string& line) {
    std::lock_guard hold(Errors().lock);
    if (level >= LogLevel::Error) Errors().heard.insert(line);
  });
  return new ErrorListener;
}

}  // namespace engine
