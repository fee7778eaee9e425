#pragma once

#include "Game/Scripts/Doable/DoableNode.h"

namespace Doable {

// Completes after its time. Started anew, it waits the whole time again.
class WaitNode : public DoableNode {
  SCENE(WaitNode, DoableNode, m_realtime)

 public:
  bool isRealtime() const { return m_realtime; }
  void SetRealtime(bool realtime) { m_realtime = realtime; }

  void Do() override { WaitFor({this, &WaitNode::OnComplete}); }
  bool Cancel() override;
  bool isUsed() const override { return m_routine.running(); }

 protected:
  void OnDisabled() override { m_routine.Stop(); }
  // Calls after the node's time; what waited before is given up.
  void WaitFor(Action<> call);

 private:
  bool m_realtime = false;  // goes on while the game is paused
  RoutineHandle m_routine;
};

// Calls what the scene has bound.
class ActionNode : public WaitNode {
  SCENE(ActionNode, WaitNode, m_action)

 protected:
  void OnComplete() override;

 private:
  Event<> m_action;
};

enum class WaitType { All, Any };

// Completes its time after other nodes have been completed, all of them or any one. Without other
// nodes it only waits.
class WaitForNode : public WaitNode {
  SCENE(WaitForNode, WaitNode, m_waitCondition, m_waitForNodes)

 public:
  void Do() override;
  bool Cancel() override;
  bool isUsed() const override { return m_active || WaitNode::isUsed(); }

 protected:
  void OnDisabled() override;
  void OnComplete() override;

 private:
  void OnNodeCompleted(Guid guid);
  void Listen(bool listen);

  WaitType m_waitCondition = WaitType::All;
  std::vector<Ref<DoableNode>> m_waitForNodes;
  std::set<Guid> m_cachedNodes;  // those that have been completed
  bool m_active = false;         // it listens
};

struct IConditionProvider {
  virtual ~IConditionProvider() = default;
  virtual bool Execute() = 0;
};
SCENE_INTERFACE(IConditionProvider)

// Goes one way or the other, at once. No room uses it yet.
class BranchNode : public DoableNode {
  SCENE(BranchNode, DoableNode, m_conditionProvider, m_trueNodes, m_falseNodes)

 public:
  void Do() override;
  bool Cancel() override { return false; }
  bool isUsed() const override { return false; }

 private:
  Ref<IConditionProvider> m_conditionProvider;  // without one it never completes
  std::vector<Ref<DoableNode>> m_trueNodes, m_falseNodes;
};

namespace Custom {

// Whether an earlier scene has left a "true" under a key. No room uses it yet.
class BufferManagerConditionProvider : public Component, public IConditionProvider {
  SCENE(BufferManagerConditionProvider, Component, m_key, m_invertResult)

 public:
  bool Execute() override;

 private:
  std::string m_key;
  bool m_invertResult = false;
};

}  // namespace Custom
}  // namespace Doable
