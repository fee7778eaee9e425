#pragma once

namespace engine {

// Stands beside IPointerClick on a thing that moves by itself once it is tapped. Small children
// carry what they want to move: a press on it that is let go anywhere is a click too. Not for
// buttons, nor for what costs something or leads away.
struct IClickWhenCarried {
  virtual ~IClickWhenCarried() = default;
};

}  // namespace engine
