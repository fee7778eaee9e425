#include "Game/Scripts/Doable/DoableNode.h"

namespace Doable {

void DoableNode::OnCreated() {
  for (const auto& next : m_nextNodes) {
    if (!next || next->awakeType() == AwakeType::None) continue;
    LogWarning(next->name(), " node is child of ", name(),
               " node, but it's Awake Type is not set to None.");
  }
}

void DoableNode::OnEnabled() {
  if (m_awakeType == AwakeType::OnEnable) Do();
}

void DoableNode::OnStarted() {
  if (m_awakeType == AwakeType::Once) Do();
}

void DoableNode::OnComplete() {
  ++m_useCount;
  for (const auto& next : m_nextNodes) {
    if (next) next->Do();
  }
  Completed(m_guid);
  completed();
}

Ref<DoableNode> DoableNode::GetChild(int index) const {
  return index >= 0 && index < childCount() ? m_nextNodes[static_cast<size_t>(index)] : nullptr;
}

Routine DoableNode::DelayRoutine(Action<> action, float time, bool realtime) {
  if (!action) {
    LogError("Argument null exception: action");
    co_return;
  }
  if (time > 0) co_yield realtime ? Wait(RealSeconds(time)) : Wait(Seconds(time));
  action();
}

}  // namespace Doable
