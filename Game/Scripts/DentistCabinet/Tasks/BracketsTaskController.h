#pragma once

#include "Game/Scripts/DentistCabinet/Instruments/Brackets.h"
#include "Game/Scripts/DentistCabinet/Tasks/Handover.h"
#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"

namespace Dravellis::DentistCabinet {

struct BracketPair {
  RECORD(BracketPair, lockType, sprite, index)
  ItemLockType lockType = ItemLockType::Unlocked;  // only the free ones are offered
  std::shared_ptr<Picture> sprite;
  int index = 0;  // its kind
};

// Every healthy tooth shows which bracket it wants, and the child brings it from a panel.
class BracketsTaskController : public DentistTaskController {
  SCENE(BracketsTaskController, DentistTaskController, m_loader, m_bracketPairs,
        m_placeholderPrefab, m_viewPrefab, m_helperDelay, m_bracketItem, m_holder, m_showNode,
        m_hideNode, bracketFixed)

 public:
  Event<> bracketFixed;

  DentistTaskType taskType() const override { return DentistTaskType::Brackets; }
  ChildsMove NextMove() const override;

 private:
  void OnTaskStarted() override;
  void OnTaskFinished() override;

  void Spawn();
  void OnDragStarted(BracketView& view);
  void OnDragEnded(BracketView& view);
  void PutOnTooth();
  Ref<BracketPlaceholder> OutlineAt(Vec2 place) const;
  void OnPlaceholderFinished(BracketPlaceholder& placeholder);
  void MarkPlaceholders(int kind);

  Ref<TeethLoader> m_loader;
  std::vector<BracketPair> m_bracketPairs;
  Ref<BracketPlaceholder> m_placeholderPrefab;
  Ref<BracketView> m_viewPrefab;
  float m_helperDelay = 4;  // real seconds that a bracket is held before the hint
  Ref<BracketItem> m_bracketItem;
  Ref<SceneObject> m_holder;  // of the pictures
  Ref<Doable::DoableNode> m_showNode, m_hideNode;

  std::vector<Ref<BracketPlaceholder>> m_placeholders;  // that still wait
  std::map<int, Ref<BracketView>> m_viewInstances;      // by kind
  Hint m_hint;
};

}  // namespace Dravellis::DentistCabinet
