#pragma once

#include "Game/Scripts/Dravellis/DentistCabinet/DentistTaskController.h"
#include "Game/Scripts/FingerTip/IHavePrompt.h"
#include "Game/Scripts/FingerTip/PromptWay.h"

namespace Dravellis::DentistCabinet {

// Asks for the hand on what a running step wants done next; the template Dentist/Guide.
class StepGuide : public Component, public Tavimor::IHavePrompt {
  SCENE(StepGuide, Component, _step, _way, _tap)

  void OnFrame() override;

  Ref<DentistTaskController> _step;
  Ref<Tavimor::Prompt::PromptWay> _way;  // beside the ParametersPrompt for what is carried
  Ref<Tavimor::ParametersPrompt> _tap;
  Ref<Transform> _asked;
};

}  // namespace Dravellis::DentistCabinet
