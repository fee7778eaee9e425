#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/DraggDropSystem/EarlyGrab.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/FingerTip/PromptWay.h"

namespace DragDropSystem {

// What a slot can take.
struct IDraggableObject {
  virtual ~IDraggableObject() = default;
  virtual bool CanDrag() const = 0;  // it lies free: not held, not flying, not delivered
  virtual void SetPositionSlot(Vec3 position) = 0;
  virtual void ResetPosition() = 0;
};

// A thing that belongs into the slot with its number. Let go elsewhere, it flies back to where it
// was picked up on its parent, which may have slid or grown since; in a slot it stays for good. A
// room that moves the thing itself completes that move in OnTouched.
class DragIndex : public BaseDraggable,
                  public IDraggableObject,
                  public Tavimor::IHavePrompt,
                  public Tavimor::Prompt::IHavePlace,
                  public ITouchableAtTimes {
  SCENE(DragIndex, BaseDraggable, _index, _spriteRenderers, _maxSortingOrder, _sortingOrderDefault,
        _resetPosition, OnDelivered, OnResetedPos, SwitcherResetPosition, ResetPosition)

 public:
  Event<> OnDelivered;   // it has arrived in its slot
  Event<> OnResetedPos;  // it is back where it was picked up

  int Index() const { return _index; }
  bool IsDelivered() const { return _isDelivered; }  // from the moment when a slot takes it
  bool CanDrag() const override { return !_isDeliveredCorrect && !_pointerOnObject; }
  void SetPositionSlot(Vec3 position) override;
  void ResetPosition() override;
  // Not while it is switched off or flies back: touched then, it is in the hand when that ends.
  bool isItsTurn() const override {
    return enabled() && (!_pointerOnObject || _finger != kNoFinger);
  }
  Ref<Transform> Place() const override;  // the nearest slot that waits for it
  void SwitcherResetPosition(bool flyBack) { _resetPosition = flyBack; }
  // Asks for the finger that shows what to do with it.
  void StartPromptHelper(Ref<Tavimor::ParametersPrompt> parameters) {
    StartPrompt(*this, parameters);
  }

 protected:
  void OnEnabled() override;
  void OnStarted() override;
  void OnDisabled() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnDrag(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;

  bool _isDeliveredCorrect = false;  // a slot has it; until it is switched on again

 private:
  static constexpr int kNoFinger = -1;
  void SetOrderOnDrag(bool isHeld) override;
  Routine LetGo();

  int _index = 0;
  std::vector<Ref<SpriteRenderer>> _spriteRenderers;  // its own if the scene names none
  std::vector<int> _sortingOrders;                    // theirs, while it lies
  int _maxSortingOrder = 50;                          // how much higher they are while it is held
  int _sortingOrderDefault = 0;                       // and after that
  int _finger = kNoFinger;                            // that holds it
  Vec3 _startPosition{0};                             // where it was picked up, from its parent
  bool _resetPosition = true;
  bool _isDelivered = false;
  RoutineHandle _letGo;
  Tween _moveTween;
};

}  // namespace DragDropSystem
