#include "Game/Scripts/DraggDropSystem/DragIndex.h"

#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"

namespace DragDropSystem {

namespace {
constexpr float kFlight = 0.2f;  // seconds, into the slot or back
}

void DragIndex::OnEnabled() {
  _startPosition = transform().localPosition();
  _isDeliveredCorrect = false;
}

void DragIndex::OnStarted() {
  if (_spriteRenderers.empty()) _spriteRenderers.push_back(Get<SpriteRenderer>());
  std::erase(_spriteRenderers, nullptr);
  for (const auto& sprite : _spriteRenderers) _sortingOrders.push_back(sprite->order());
}

void DragIndex::OnDisabled() {
  _finger = kNoFinger;
  BaseDraggable::OnDisabled();
  StopShowPrompt();
}

void DragIndex::OnPointerDown(PointerEvent& event) {
  if (_pointerOnObject) return;  // held by another finger, or flying back
  _finger = event.finger;
  BaseDraggable::OnPointerDown(event);
  if (!_pointerOnObject) return;  // whoever heard of the touch has switched it off
  // Caught again before it could fly back, it still belongs where it lay.
  if (!_letGo.running()) _startPosition = transform().localPosition();
  _letGo.Stop();
}

void DragIndex::OnDrag(PointerEvent& event) {
  if (event.finger == _finger) BaseDraggable::OnDrag(event);
}

void DragIndex::OnPointerUp(PointerEvent& event) {
  if (event.finger != _finger) return;
  _finger = kNoFinger;
  BaseDraggable::OnPointerUp(event);
  _letGo = StartRoutine(LetGo());
}

// For one physics step it lies free, so that a slot below it can take it.
Routine DragIndex::LetGo() {
  co_yield AfterPhysicsStep();
  if (!_isDeliveredCorrect) ResetPosition();
}

void DragIndex::ResetPosition() {
  constexpr float kSamePlace = 1e-5f;
  if (!_resetPosition || Distance(transform().localPosition(), _startPosition) < kSamePlace) return;
  _pointerOnObject = true;
  _moveTween.Kill();
  const Action<> arrived{this, [this] {
                           _pointerOnObject = false;
                           OnResetedPos();
                         }};
  _moveTween = LocalMoveTo(transform(), _startPosition, kFlight).OnDone(arrived);
}

Ref<Transform> DragIndex::Place() const {
  auto slots = FindAllInScenes<DropSlotIndex>();
  std::erase_if(slots, [&](const auto& slot) { return !slot->WaitsFor(*this); });
  if (slots.empty()) return nullptr;
  const auto distance = [&](const auto& slot) {
    return Distance(slot->transform().position(), transform().position());
  };
  return std::ranges::min(slots, {}, distance)->transform();
}

void DragIndex::SetPositionSlot(Vec3 position) {
  SetEnabled(false);
  WithinReach::Release(transform());
  _moveTween.Kill();
  SetOrderOnDrag(false);
  _isDeliveredCorrect = true;
  StopShowPrompt();
  _moveTween = MoveTo(transform(), position, kFlight).OnDone({this, [this] { OnDelivered(); }});
  _isDelivered = true;
}

void DragIndex::SetOrderOnDrag(bool isHeld) {
  const int lift = isHeld ? _maxSortingOrder : _sortingOrderDefault;
  for (size_t i = 0; i < _sortingOrders.size(); ++i) {
    if (_spriteRenderers[i]) _spriteRenderers[i]->SetOrder(lift + _sortingOrders[i]);
  }
}

}  // namespace DragDropSystem
