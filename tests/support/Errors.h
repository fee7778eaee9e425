#pragma once

#include <string>

namespace testing {
class TestEventListener;
}

namespace engine {

// A test fails on every error or exception in the log, unless it says, before or after, that it
// expects lines with this text in them. Then it fails if there is none.
void ExpectError(const std::string& text);
inline void ExpectErrors(std::initializer_list<const char*> texts) {
  for (const char* text : texts) ExpectError(text);
}

void TolerateError(const std::string& text);  // such lines may come, or not

testing::TestEventListener* NewErrorListener();  // for main()

}  // namespace engine
