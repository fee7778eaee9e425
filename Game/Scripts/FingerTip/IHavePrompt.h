#pragma once

#include "Game/Scripts/FingerTip/ParametersPrompt.h"

namespace Tavimor::Prompt {

// A thing that the child may have to touch next. It calls StartPrompt(*this) when it is its turn,
// and StopShowPrompt() when it has been used. The scene's PromptComtroller hears it.
struct IHavePrompt {
  virtual ~IHavePrompt() = default;

  // How, or as before; what to point at; and where that is.
  Event<Ref<ParametersPrompt>, Ref<Transform>, Vec3> StartShowPrompt;
  Event<> StopShowPrompt;

  virtual bool IsReady() { return true; }  // asked when the finger is due; else it waits
  virtual void HandCame() {}               // that it has asked for

 protected:
  // Asks for the finger on its own object, as the ParametersPrompt there says.
  void StartPrompt(Component& self) { StartPrompt(self, self.Get<ParametersPrompt>()); }
  void StartPrompt(Component& self, Ref<ParametersPrompt> parameters) {
    StartShowPrompt(parameters, self.transform(), self.transform().position());
  }
};
SCENE_INTERFACE(IHavePrompt)

// Asks for the finger once, when the scene starts.
class PromptMixture : public Component, public IHavePrompt {
  SCENE(PromptMixture, Component)

 protected:
  void OnStarted() override { StartPrompt(*this); }
};

}  // namespace Tavimor::Prompt

namespace Tavimor {
using Prompt::IHavePrompt;
}
