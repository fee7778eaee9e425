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
  if (m_startsOthers) return LogError(Describe(), " follows itself, and no time passes between");
  ++m_useCount;
  m_startsOthers = true;
  for (const auto& next : m_nextNodes) {
    if (next) Guarded(next.get(), "Do", [&] { next->Do(); });
  }
  m_startsOthers = false;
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
