#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Items/PromptItem.h"

namespace Tavimor::Ambulance {

// A step whose thing the child picks up when it is its turn. Let go anywhere, it does its work,
// once, and the step ends.
class CarriedItem : public PromptItem, public IPointerUp {
  SCENE(CarriedItem, PromptItem, _drag)

 public:
  void EnableAction(bool flag) override;

 protected:
  virtual std::string Voice() const = 0;  // tells the child what to do
  virtual Routine Work() = 0;
  void OnPointerUp(PointerEvent&) override;

  Ref<DragDropSystem::BaseDraggable> _drag;
};

}  // namespace Tavimor::Ambulance
