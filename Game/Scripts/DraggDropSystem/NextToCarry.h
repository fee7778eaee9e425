#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"

namespace DragDropSystem {

// Lets the finger take the first of these things that can still be carried, whenever the child
// touches nothing for a while.
class NextToCarry : public Component, public Tavimor::IHavePrompt {
  SCENE(NextToCarry, Component, _things)

 protected:
  // Who pulls any of them half way, again and again, is helped as with the one that is shown.
  void OnStarted() override {
    for (const auto& thing : _things) Get<Tavimor::ParametersPrompt>()->HideAtATouchOf(thing);
  }
  void OnFrame() override {
    const auto canBeTaken = [](const auto& thing) { return thing && thing->live(); };
    const auto first = std::ranges::find_if(_things, canBeTaken);
    const Ref<BaseDraggable> next = Fingers::AtPlay() || first == _things.end() ? nullptr : *first;
    if (next == _next) return;
    _next = next;
    if (!next) return StopShowPrompt();
    StartShowPrompt(Get<Tavimor::ParametersPrompt>(), next->transform(),
                    next->transform().position());
  }

 private:
  std::vector<Ref<BaseDraggable>> _things;
  Ref<BaseDraggable> _next;  // that the finger shows, or will
};

}  // namespace DragDropSystem
