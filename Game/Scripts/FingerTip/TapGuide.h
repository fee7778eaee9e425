#pragma once

#include "Game/Scripts/FingerTip/IHavePrompt.h"

namespace Tavimor::Prompt {

// One of many things that come and go, and are to be tapped.
struct IToBeTapped {
  virtual ~IToBeTapped() = default;
  virtual bool IsToBeTapped() const = 0;  // now
};

// Lets the scene's finger tap any of them after a time without a touch. It goes along with that
// one, and the finger with it. It stands beside the ParametersPrompt.
class TapGuide : public Component, public IHavePrompt {
  SCENE(TapGuide, Component)

 public:
  bool IsReady() override;

 private:
  void OnFrame() override;
  void OnDisabled() override;

  Ref<Transform> _thing;
  bool _asks = false;
};

}  // namespace Tavimor::Prompt

namespace Tavimor {
using Prompt::IToBeTapped;
}
