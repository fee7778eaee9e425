#include "Game/Scripts/FingerTip/PromptController.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace Tavimor::Prompt {

void PromptController::OnStarted() {
  for (const auto& input : _inputs) AddInput(input);
  if (_isActivated && !_currentTransform) Activate(nullptr);
}

void PromptController::AddInput(Ref<DragDropSystem::IInput> input) {
  if (!input) return;
  input->OnTouched += {this, &PromptController::StopPrompt};
  input->OnEndTouched += {this, &PromptController::StartPrompt};
}

void PromptController::Activate(Ref<Transform> target) {
  LetGoOfTarget();
  _isActivated = true;
  if (target) {
    _currentTransform = target;
    _startScale = target->localScale();
    _fingerPromptSkeletonAnimation->OnStart += {this, &PromptController::ScalePrompt};
    _fingerPromptSkeletonAnimation->OnEnd += {this, &PromptController::SetStartScale};
  }
  StartPrompt();
}

void PromptController::Deactivate() {
  StopPrompt();
  _isActivated = false;
  LetGoOfTarget();
}

void PromptController::LetGoOfTarget() {
  if (!_currentTransform) return;
  _fingerPromptSkeletonAnimation->OnStart -= {this, &PromptController::ScalePrompt};
  _fingerPromptSkeletonAnimation->OnEnd -= {this, &PromptController::SetStartScale};
  _tweenScale.Kill();
  _currentTransform->SetLocalScale(_startScale);
  _currentTransform = nullptr;
}

void PromptController::StartPrompt() {
  if (_isActivated) ShowPrompt(_parametersPrompt, transform().position());
}

void PromptController::StopPrompt() {
  if (_isActivated) HidePrompt();
}

void PromptController::ScalePrompt() {
  _tweenScale.Kill();
  if (!_currentTransform) return;
  _tweenScale = Pulse(*_currentTransform, _startScale, _parametersPrompt->StrangeScale(),
                      _parametersPrompt->DurationScale())
                    .Delay(_parametersPrompt->Delay());
}

void PromptController::SetStartScale() {
  _tweenScale.Kill();
  if (_currentTransform) _tweenScale = ScaleTo(*_currentTransform, _startScale, 0.3f);
}

}  // namespace Tavimor::Prompt
