#pragma once

namespace DragDropSystem {

// Anything that tells when a finger touches it.
struct IInput : IPointerDown, IDrag, IPointerUp {
  Event<> OnTouched, OnDragged, OnEndTouched;
};
SCENE_INTERFACE(IInput)

// Only tells; it neither moves nor makes a sound.
class InputInformation : public Component, public IInput, public IGivesWay {
  SCENE(InputInformation, Component, OnTouched, OnDragged, OnEndTouched)

 protected:
  void OnPointerDown(PointerEvent&) override { OnTouched(); }
  void OnDrag(PointerEvent&) override { OnDragged(); }
  void OnPointerUp(PointerEvent&) override { OnEndTouched(); }
};

}  // namespace DragDropSystem
