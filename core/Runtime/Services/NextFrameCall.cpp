#include "core/Runtime/Services/NextFrameCall.h"

#include <mutex>

#include "core/Runtime/Services/CatchedException.h"

namespace JXT {
namespace {

std::mutex queueLock;
std::vector<Action<>> queue;  // what was added since the last run

bool IsQueued(const Action<>& action) {
  return std::find(queue.begin(), queue.end(), action) != queue.end();
}

void Run() {
  std::vector<Action<>> actions;
  {
    std::lock_guard hold(queueLock);
    actions.swap(queue);
  }
  for (const Action<>& action : actions) {
    try {
      action();
    } catch (...) {
      CatchedException::Log("NextFrameCall");
    }
  }
}

void Put(Action<> action, bool oneTime) {
  if (!action.body()) return LogError("NextFrameCall Please remove call to empty Action");
  std::lock_guard hold(queueLock);
  if (oneTime && IsQueued(action)) return;
  if (queue.empty()) CallOnMainThread(&Run);
  queue.push_back(std::move(action));
}

}  // namespace

void NextFrameCall::Add(Action<> action) { Put(std::move(action), false); }
void NextFrameCall::AddOneTimeCall(Action<> action) { Put(std::move(action), true); }

bool NextFrameCall::Contains(const Action<>& action) {
  std::lock_guard hold(queueLock);
  return IsQueued(action);
}

void NextFrameCall::SavePrefs() { AddOneTimeCall(&Store::Save); }

}  // namespace JXT
