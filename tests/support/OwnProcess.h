#pragma once

#include <functional>

// Runs it in a process of its own, so that nothing of it lasts but what it has stored. True if it
// passes; an error that is logged fails it.
bool RunAndQuit(const std::function<void()>& run);
