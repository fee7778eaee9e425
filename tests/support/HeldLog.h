#pragma once

namespace testing {
class TestEventListener;
}

namespace engine {

// From now on the error output, with the game's log, is held back: a test shows it only if it
// fails, after its messages, or if the program breaks off.
testing::TestEventListener* HoldLog();  // for main()

}  // namespace engine
