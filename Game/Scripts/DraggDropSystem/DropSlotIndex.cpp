#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

#include "audio/AudioController.h"

namespace DragDropSystem {

// --- DropSlotIndex ---

void DropSlotIndex::OnCreated() {
  if (_index >= 0 && !Get<Collider>())
    LogError(Describe(), ": nothing can get into it without a collider");
  if (_spriteRenderers.empty()) _spriteRenderers.push_back(Get<SpriteRenderer>());
}

void DropSlotIndex::OnTouching(Collider& other) {
  if (!_isEmpty) return;
  const auto item = other.Get<class DragIndex>();
  if (!item || (_needDrop && item->Place() != &transform())) return;  // another one is nearer
  SetItemSlot(*item);
}

void DropSlotIndex::SetItemSlot(class DragIndex& item) {
  if (item.Index() != _index || !item.enabled() || (_needDrop && !item.CanDrag())) return;
  _isEmpty = false;
  if (_deactivate) MakeInVisible();
  Take(item);
}

void DropSlotIndex::Take(class DragIndex& item) {
  item.SetPositionSlot(transform().position());
  _dragIndex = item;
  item.OnDelivered += {this, &DropSlotIndex::Arrived};
}

void DropSlotIndex::Arrived() {
  _dragIndex->OnDelivered -= {this, &DropSlotIndex::Arrived};
  SetParent();
}

void DropSlotIndex::SetParent() {
  _dragIndex->transform().SetParent(object().parent());
  AudioController::PlaySound("Drop");
  ItemDelivered();
  SetEnabled(false);
}

void DropSlotIndex::MakeInVisible() {
  for (const auto& sprite : _spriteRenderers) {
    if (!sprite) continue;
    const auto hide = [&sprite = *sprite] { sprite.SetEnabled(false); };
    TintTo(*sprite, sprite->tint().WithAlpha(0), 0.2f).OnDone({sprite.get(), hide});
  }
}

// --- ParticleDropSlot ---

void ParticleDropSlot::OnStarted() {
  if (!_particle) _particle = GetInChildren<Particles>(Inactive::Include);
  if (!_dropSlot) _dropSlot = Get<DropSlotIndex>();
  Hear(_dropSlot->ItemDelivered, {this, &ParticleDropSlot::PlayParticle});
}

void ParticleDropSlot::PlayParticle() {
  _particle->object().SetActive(true);
  _particle->Play();
}

}  // namespace DragDropSystem
