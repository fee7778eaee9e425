#pragma once

#include <functional>
#include <string>

#include "engine/base/Json.h"

namespace engine {

// Makes the store this program's own until it ends, however it ends, and clears away what a killed
// one has left half written. False if another program has it.
bool ClaimStore();

// Hands the content of a stored file to `take`, which throws if it is not of the right shape. False
// if there is no such file, or if it can't be read: then it is moved aside, since what the child
// has earned may still be rescued from it and the next save would replace it.
bool ReadStoredJson(const std::string& path, const std::function<void(const Json&)>& take);
const std::string& MovedAside();  // where the last such file lies now; empty if there was none

// Writes a stored file as WriteFile does, but by a thread, so that no picture waits for the disk.
// All of them are written in order, but for what has been replaced before its turn.
void WriteStoredFile(const std::string& path, std::string content);
bool HasFailed(const std::string& path);  // when it was written last
void WaitForStoredFiles();                // until they lie on the disk

}  // namespace engine
