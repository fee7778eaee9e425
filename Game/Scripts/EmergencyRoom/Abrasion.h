#pragma once

#include "Game/Scripts/DraggDropSystem/DragIndex.h"
#include "Game/Scripts/DraggDropSystem/DropSlotIndex.h"
#include "Game/Scripts/EmergencyRoom/EmergencyRoom.h"
#include "Game/Scripts/Items/PromptItem.h"

// The last steps for an abrasion. Let go anywhere, each tool finds its way to the paw.
namespace Tavimor::EmergencyRoom::Abrasion {

// Pours, and goes back to the tray.
class Antiseptic : public PouringItem, public IPointerDown, public IPointerUp, public IHavePrompt {
  SCENE(Antiseptic, PouringItem, _dragIndex, _dropSlotAntiseptic, _markAbrasion, _activeMarkAfter)

 public:
  void EnableAction(bool flag) override;
  void Action() override;
  void OnAnimationEnd() override;

 protected:
  void OnPointerDown(PointerEvent&) override;
  void OnPointerUp(PointerEvent&) override;

 private:
  Ref<DragDropSystem::DragIndex> _dragIndex;
  Ref<DragDropSystem::DropSlotIndex> _dropSlotAntiseptic;
  Ref<SpriteRenderer> _markAbrasion;
  bool _activeMarkAfter = false;  // the mark doesn't fade by the pouring
  Tween _flight;                  // to the slot, until that has taken it
};

// Stays on the paw.
class PatchClick : public PromptItem, public IPointerUp {
  SCENE(PatchClick, PromptItem, _positionOnCharacter, _particle, _characterSelector, _drag,
        _scaleOnDoll)

 public:
  void EnableAction(bool flag) override;
  void Action() override;

 protected:
  void OnEnabled() override { _drag->SetEnabled(false); }
  void OnPointerUp(PointerEvent&) override;

 private:
  void Stick();

  Ref<Transform> _positionOnCharacter;  // its object is the outline there
  Ref<Particles> _particle;
  Ref<CharacterSelector> _characterSelector;
  Ref<DragDropSystem::BaseDraggable> _drag;
  float _scaleOnDoll = 0.5f;  // a doll's arm is slender
};

// Flies in. Its step never ends, so it can only be the last one. No room uses it yet.
class PrescriptionToPharmacy : public Item {
  SCENE(PrescriptionToPharmacy, Item, _pointOnScreen)

 public:
  void EnableAction(bool flag) override {
    if (flag) MoveTo(transform(), _pointOnScreen->position(), 1);
  }

 private:
  Ref<Transform> _pointOnScreen;
};

}  // namespace Tavimor::EmergencyRoom::Abrasion
