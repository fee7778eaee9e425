#pragma once

#include "Game/Scripts/DraggDropSystem/IInput.h"

namespace DragDropSystem {

// The shadow that a thing throws on the floor: there is none while a finger carries it.
class GroundShadow : public Component {
  SCENE(GroundShadow, Component)

 protected:
  void OnStarted() override {
    const auto thing = GetInParents<IInput>();
    if (!thing) return;
    thing->OnDragged += {this, [this] { Get<SpriteRenderer>()->SetEnabled(false); }};
    thing->OnEndTouched += {this, [this] { Get<SpriteRenderer>()->SetEnabled(true); }};
  }
};

}  // namespace DragDropSystem
