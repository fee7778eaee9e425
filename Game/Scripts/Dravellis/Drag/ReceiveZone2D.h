#pragma once

#include "Game/Scripts/Dravellis/Drag/DraggableItem2D.h"

namespace Dravellis {

class ReceiveZone2D;
using IReceiveZone = ReceiveZone2D;

// Something that a zone can take.
class ReceivableItem : public Component {
  SCENE(ReceivableItem, Component, m_whenReceived, m_received, m_overrideParent)

 public:
  // What it does to itself then.
  enum class ReceivedActionType : uint8_t {
    Nothing,
    DisableCollider,
    DisableObject,
    RemoveComponent,
    Destroy,
  };
  Event<IReceiveZone&> received;

  virtual void OnReceived(IReceiveZone& zone);
  ReceivedActionType whenReceived() const { return m_whenReceived; }
  Ref<Collider> collider() const { return m_colliders.empty() ? nullptr : m_colliders.front(); }
  // What the zone moves: the item itself, unless it is a part of something larger.
  Transform& parent() const { return m_overrideParent ? *m_overrideParent : transform(); }
  void OverrideParent(Ref<Transform> whole) { m_overrideParent = whole; }

 protected:
  void OnCreated() override;

 private:
  ReceivedActionType m_whenReceived = ReceivedActionType::DisableCollider;
  Event<> m_received;
  std::vector<Ref<Collider>> m_colliders;
  Maybe<Transform> m_overrideParent;
};

// One that can't be dragged any more once it is taken. No room uses it yet.
class DraggableReceivableItem : public ReceivableItem {
  SCENE(DraggableReceivableItem, ReceivableItem)

 public:
  void OnReceived(IReceiveZone& zone) override;
};

struct ReceivableEntry {
  RECORD(ReceivableEntry, item, transformParams)

  Ref<ReceivableItem> item;
  TransformParams transformParams{};  // where it ends, local to the zone
};

// A place that takes the items of its list when they are let go inside it: they become its children
// and glide into their poses. One that nobody drags is taken as soon as it is inside.
//
//   "ReceiveZone2D": { "receiveItems": [{ "item": "Crown", "transformParams": { "position": [0, 0]
//   } }] }
class ReceiveZone2D : public Component, public ITouch {
  SCENE(ReceiveZone2D, Component, itemReceived, zoneEmptied, m_collider, m_receiveItems,
        m_removeFromListOnRecieved, m_forceReceive, m_itemMoveTime, m_itemRotateTime,
        m_itemScaleTime)

 public:
  Event<ReceivableItem&> itemReceived;
  Event<> zoneEmptied;  // after an item, if the list is empty then

  void AddItem(Ref<ReceivableItem> item, const TransformParams& params = {});
  void SetItem(int index, Ref<ReceivableItem> item) { m_receiveItems.at(index).item = item; }
  bool RemoveItem(const Ref<ReceivableItem>& item);
  int RemoveAll();                                     // how many there were
  int IndexOf(const Ref<ReceivableItem>& item) const;  // -1 if it is not listed
  bool ContainsItem(const Ref<ReceivableItem>& item) const { return IndexOf(item) >= 0; }
  int itemCount() const { return static_cast<int>(m_receiveItems.size()); }

 protected:
  void OnCreated() override;
  void OnDisabled() override;
  void OnTouchBegan(Collider& other) override;
  void OnTouchEnded(Collider& other) override;
  virtual void OnReceived(const ReceivableEntry& entry);

  Maybe<Collider> m_collider;  // its own, if the scene names none

 private:
  // An item that is inside, and what listens for its release.
  struct Pending {
    Ref<ReceivableItem> item;
    Ref<IDraggableItem> draggable;
    Action<> onRelease;
  };
  enum class Moment { Entry, Release };
  void Receive(ReceivableItem& item, Moment moment);
  void Forget(Ref<ReceivableItem> item);

  std::vector<ReceivableEntry> m_receiveItems;
  bool m_removeFromListOnRecieved = false;
  bool m_forceReceive = false;  // takes it out of the hand
  float m_itemMoveTime = 0.5f, m_itemRotateTime = 0.5f, m_itemScaleTime = 0.25f;  // seconds
  std::vector<Pending> m_pendingItems;
};

}  // namespace Dravellis
