#pragma once

#include "Game/Scripts/FingerTip/ParametersPrompt.h"

namespace Tavimor::Prompt {

struct IHeedPrompt {
  virtual ~IHeedPrompt() = default;
  Event<Ref<ParametersPrompt>, Vec3> ShowPrompt;
  Event<> HidePrompt;
};
SCENE_INTERFACE(IHeedPrompt)

// Lets its target pulse while the scene's finger plays.
class PromptController : public Component, public IHeedPrompt {
  SCENE(PromptController, Component, _inputs, _fingerPromptSkeletonAnimation, _isActivated,
        Deactivate)

 public:
  virtual void Activate(Ref<Transform> target);
  virtual void Deactivate();
  void StartPrompt();
  void StopPrompt();
  bool isActivated() const { return _isActivated; }

 protected:
  void OnEnabled() override { _parametersPrompt = Get<ParametersPrompt>(); }
  void OnStarted() override;
  void AddInput(Ref<DragDropSystem::IInput> input);  // one more whose touch pauses the prompt

 private:
  void LetGoOfTarget();
  void ScalePrompt();
  void SetStartScale();

  std::vector<Ref<DragDropSystem::IInput>> _inputs;  // while one is held, the prompt pauses
  Maybe<Figure> _fingerPromptSkeletonAnimation;
  Ref<ParametersPrompt> _parametersPrompt;
  Ref<Transform> _currentTransform;  // what pulses
  Vec3 _startScale{1};
  Tween _tweenScale;
  bool _isActivated = false;  // in the scene: from its start on
};

}  // namespace Tavimor::Prompt
