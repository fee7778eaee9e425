#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/FingerTip/PromptWay.h"

namespace DragDropSystem {

// A thing that a small child only has to pick up: while it is held its place is shown, and let go
// anywhere, or brought to the place, it flies there. Once; switched on again, it can be taken anew.
class DragToPlace : public SimpleDrag, public ITouch, public Tavimor::Prompt::IHavePlace {
  SCENE(DragToPlace, SimpleDrag, _place, _duration, OnTaken, OnPlaced, FlyToPlace)

 public:
  DragToPlace();

  Event<> OnTaken;   // it begins to fly
  Event<> OnPlaced;  // it has arrived
  void FlyToPlace();
  Ref<Transform> Place() const override { return _place->transform(); }

 protected:
  void OnDisabled() override;
  void OnPointerDown(PointerEvent& event) override;
  void OnPointerUp(PointerEvent& event) override;
  void OnTouchBegan(Collider& other) override;

 private:
  Ref<SceneObject> _place;  // an outline, seen only while the thing is held
  float _duration = 0.5f;   // of its flight
};

}  // namespace DragDropSystem
