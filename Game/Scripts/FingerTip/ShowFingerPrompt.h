#pragma once

namespace Tavimor::Prompt {

// A hint of any kind that comes after a time without a touch.
class PromptAbstract : public Component {
  SCENE(PromptAbstract, Component, _frequency, StartTimer, StopTimer)

 public:
  virtual void StartTimer() {
    StopTimer();
    _wait = After(Seconds(_frequency), {this, &PromptAbstract::ShowPrompt});
  }
  virtual void StopTimer() { _wait.Cancel(); }
  virtual void HidePrompt() = 0;
  virtual void ShowPrompt() = 0;

 private:
  float _frequency = 5;  // seconds
  DelayHandle _wait;
};

// Lets the animator beside it play as the hint. No room uses it yet.
class ShowFingerPrompt : public PromptAbstract {
  SCENE(ShowFingerPrompt, PromptAbstract, HidePrompt, ShowPrompt)

 public:
  void HidePrompt() override { _animator->SetEnabled(false); }
  void ShowPrompt() override { _animator->SetEnabled(true); }

 protected:
  void OnStarted() override {
    _animator = Get<Animator>();
    HidePrompt();
  }

 private:
  Ref<Animator> _animator;
};

}  // namespace Tavimor::Prompt
