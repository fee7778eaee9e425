#pragma once

namespace Doable {

enum class AwakeType {
  None,      // only when another node or code starts it
  Once,      // when the scene starts
  OnEnable,  // each time it is switched on
};

// Names a node as long as it lives.
using Guid = uint64_t;

// One step of a small script that a scene writes without code: it does something, and then starts
// the nodes that follow. Nodes that follow others are of the type None.
//
//   "MoveNode": { "axis": "Y", "value": [0, 2, 0], "nextNodes": ["Bell:PlayLocalizedSoundNode"] }
class DoableNode : public Component {
  SCENE(DoableNode, Component, m_awakeType, m_nextNodes, m_time, completed, Do, Cancel)

 public:
  static inline Event<Guid> Completed;  // any node of the game
  Event<> completed;

  virtual void Do() = 0;
  virtual bool Cancel() = 0;  // stops it without completing it; false if there was nothing to stop
  virtual bool isUsed() const = 0;  // it is doing it now
  virtual float totalTime() const { return m_time; }

  AwakeType awakeType() const { return m_awakeType; }
  float time() const { return m_time; }
  int childCount() const { return static_cast<int>(m_nextNodes.size()); }
  Ref<DoableNode> GetChild(int index) const;   // none outside the list
  int useCount() const { return m_useCount; }  // how often it was completed
  bool wasUsed() const { return m_useCount > 0; }
  Guid guid() const { return m_guid; }

  // At once if there is no time to wait; in real time also while the game is paused.
  static Routine DelayRoutine(Action<> action, float time, bool realtime);

 protected:
  void OnCreated() override;
  void OnEnabled() override;
  void OnStarted() override;
  virtual void OnComplete();

  AwakeType m_awakeType = AwakeType::OnEnable;
  std::vector<Ref<DoableNode>> m_nextNodes;
  float m_time = 1;  // seconds

 private:
  static inline Guid s_lastGuid = 0;

  const Guid m_guid = ++s_lastGuid;
  int m_useCount = 0;
  bool m_startsOthers = false;  // its next nodes, at this moment
};

}  // namespace Doable
