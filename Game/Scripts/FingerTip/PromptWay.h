#pragma once

#include "engine/Engine.h"

namespace Tavimor::Prompt {

// Makes the hint's finger show the whole way that a thing is to be carried, wherever that lies by
// now. It stands beside the ParametersPrompt or, where several things share one, on each thing; it
// takes the place of their animation and offset.
class PromptWay : public Component {
  SCENE(PromptWay, Component, _from, _to)

 public:
  static constexpr const char* kAnimation = "Carry";

  Routine Lead(Ref<Transform> finger, Vec3 thing) const;  // again and again

 private:
  Ref<Transform> _from;  // if that is not the thing that the hint is asked for
  Ref<Transform> _to;
};

}  // namespace Tavimor::Prompt
