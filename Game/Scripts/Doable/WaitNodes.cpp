#include "Game/Scripts/Doable/WaitNodes.h"

#include "core/Runtime/Services/BufferManager.h"

namespace Doable {

// --- WaitNode ---

void WaitNode::WaitFor(Action<> call) {
  m_routine.Stop();
  if (m_time == 0) return call();
  const Action<> over{this, [this, call] {
                        m_routine = {};
                        call();
                      }};
  m_routine = StartRoutine(DelayRoutine(over, m_time, m_realtime));
}

bool WaitNode::Cancel() {
  const bool waited = m_routine.running();
  m_routine.Stop();
  return waited;
}

void ActionNode::OnComplete() {
  WaitNode::OnComplete();
  m_action();
}

// --- WaitForNode ---

void WaitForNode::Do() {
  Cancel();
  if (std::ranges::none_of(m_waitForNodes, [](const auto& node) { return bool(node); })) {
    return WaitNode::Do();
  }
  m_cachedNodes.clear();
  Listen(true);
}

void WaitForNode::OnNodeCompleted(Guid guid) {
  const auto has = [&](const auto& node) { return node && node->guid() == guid; };
  if (std::ranges::none_of(m_waitForNodes, has) || !m_cachedNodes.insert(guid).second) return;
  const bool all = std::ranges::all_of(m_waitForNodes, [&](const auto& node) {
    return !node || m_cachedNodes.contains(node->guid());
  });
  if (all || m_waitCondition == WaitType::Any) WaitNode::Do();
}

void WaitForNode::Listen(bool listen) {
  if (std::exchange(m_active, listen) == listen) return;
  const Action<Guid> call{this, &WaitForNode::OnNodeCompleted};
  listen ? Completed += call : Completed -= call;
}

void WaitForNode::OnComplete() {
  Listen(false);
  WaitNode::OnComplete();
}

bool WaitForNode::Cancel() {
  const bool used = isUsed();
  Listen(false);
  WaitNode::Cancel();
  return used;
}

void WaitForNode::OnDisabled() { Cancel(); }

// --- BranchNode ---

void BranchNode::Do() {
  if (!m_conditionProvider) return;
  for (const auto& node : m_conditionProvider->Execute() ? m_trueNodes : m_falseNodes) {
    if (node) node->Do();
  }
  OnComplete();
}

bool Custom::BufferManagerConditionProvider::Execute() {
  return JXT::BufferManager::GetVar(m_key, false) != m_invertResult;
}

}  // namespace Doable
