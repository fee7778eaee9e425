#pragma once

#include <string>
#include <utility>
#include <vector>

namespace engine {

// What a test's witnesses have noted, in order.
inline std::vector<std::string> calls;
inline std::vector<std::string> Taken() { return std::exchange(calls, {}); }  // since the last time

}  // namespace engine
