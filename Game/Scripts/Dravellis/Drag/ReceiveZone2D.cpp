#include "Game/Scripts/Dravellis/Drag/ReceiveZone2D.h"

namespace Dravellis {

// --- Items ---

void ReceivableItem::OnCreated() {
  m_colliders = object().GetAll<Collider>();
  for (const auto& each : m_colliders) each->SetTrigger(true);
}

void ReceivableItem::OnReceived(IReceiveZone& zone) {
  switch (m_whenReceived) {
    case ReceivedActionType::Nothing:
      break;
    case ReceivedActionType::DisableCollider:
      for (const auto& each : m_colliders) each->SetEnabled(false);
      break;
    case ReceivedActionType::DisableObject:
      object().SetActive(false);
      break;
    case ReceivedActionType::RemoveComponent:
      Destroy(*this);
      break;
    case ReceivedActionType::Destroy:
      Destroy(object());
      break;
  }
  m_received();
  received(zone);
}

void DraggableReceivableItem::OnReceived(IReceiveZone& zone) {
  const auto draggable = Get<IDraggableItem>();
  ReceivableItem::OnReceived(zone);
  if (!draggable) return;
  if (whenReceived() == ReceivedActionType::RemoveComponent) return Destroy(*draggable);
  draggable->SetEnabled(false);
}

// --- The zone's list ---

void ReceiveZone2D::AddItem(Ref<ReceivableItem> item, const TransformParams& params) {
  m_receiveItems.push_back({item, params});
}

int ReceiveZone2D::IndexOf(const Ref<ReceivableItem>& item) const {
  const auto at = std::ranges::find_if(
      m_receiveItems, [&](const auto& entry) { return entry.item.life() == item.life(); });
  return at == m_receiveItems.end() ? -1 : static_cast<int>(at - m_receiveItems.begin());
}

bool ReceiveZone2D::RemoveItem(const Ref<ReceivableItem>& item) {
  const int index = IndexOf(item);
  if (index >= 0) m_receiveItems.erase(m_receiveItems.begin() + index);
  return index >= 0;
}

int ReceiveZone2D::RemoveAll() {
  return static_cast<int>(std::exchange(m_receiveItems, {}).size());
}

// --- Items come and go ---

void ReceiveZone2D::OnCreated() {
  if (!m_collider) m_collider = Get<Collider>();
}

// It will not hear of those that leave meanwhile.
void ReceiveZone2D::OnDisabled() {
  while (!m_pendingItems.empty()) Forget(m_pendingItems.back().item);
}

void ReceiveZone2D::OnTouchBegan(Collider& other) {
  const auto item = other.Get<ReceivableItem>();
  if (!item || !ContainsItem(item)) return;
  const auto draggable = item->GetInParents<IDraggableItem>();
  if (m_forceReceive || !draggable) return Receive(*item, Moment::Entry);
  const bool glidesIn = !draggable->isPicked() && !draggable->returnBackWhenReleased;
  if (glidesIn) return Receive(*item, Moment::Release);

  // An item is also let go by being hidden; that doesn't put it here.
  const auto onRelease = [this, item] {
    if (item && item->object().activeInScene()) Receive(*item, Moment::Release);
  };
  m_pendingItems.push_back({item, draggable, {this, onRelease}});
  draggable->released += m_pendingItems.back().onRelease;
}

void ReceiveZone2D::OnTouchEnded(Collider& other) { Forget(other.Get<ReceivableItem>()); }

void ReceiveZone2D::Forget(Ref<ReceivableItem> item) {
  std::erase_if(m_pendingItems, [&](const Pending& pending) {
    if (pending.item != item) return false;
    if (pending.draggable) pending.draggable->released -= pending.onRelease;
    return true;
  });
}

void ReceiveZone2D::Receive(ReceivableItem& item, Moment moment) {
  const int index = IndexOf(item);
  if (index < 0) return;
  const ReceivableEntry entry = m_receiveItems[index];
  using Reaction = ReceivableItem::ReceivedActionType;
  if (m_removeFromListOnRecieved || item.whenReceived() == Reaction::Destroy ||
      item.whenReceived() == Reaction::RemoveComponent) {
    RemoveItem(item);
  }
  if (const auto draggable = item.GetInParents<IDraggableItem>()) draggable->ForceRelease();

  if (moment == Moment::Entry) item.OnReceived(*this);
  OnReceived(entry);
  if (moment == Moment::Release) item.OnReceived(*this);
  itemReceived(item);
  if (m_receiveItems.empty()) zoneEmptied();
}

void ReceiveZone2D::OnReceived(const ReceivableEntry& entry) {
  Transform& body = entry.item->parent();
  body.SetParent(transform());
  const TransformParams& pose = entry.transformParams;
  if (pose.position) LocalMoveTo(body, *pose.position, m_itemMoveTime).Eased(Ease::OutSine);
  if (pose.rotation) LocalTurnTo(body, *pose.rotation, m_itemRotateTime).Eased(Ease::OutSine);
  if (pose.scale) ScaleTo(body, *pose.scale, m_itemScaleTime).Eased(Ease::OutSine);
}

}  // namespace Dravellis
