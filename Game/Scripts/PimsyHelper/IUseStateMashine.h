#pragma once

namespace Tavimor {

// Told when a marked state of the animator on or below its object begins and ends.
struct IUseStateMashine : IAnimatorState {
  virtual void EnterAnimation(const std::string& state) = 0;
  virtual void ExitAnimation(const std::string& state) = 0;

 private:
  void OnStateBegan(const std::string& state) final { EnterAnimation(state); }
  void OnStateEnded(const std::string& state) final { ExitAnimation(state); }
};

}  // namespace Tavimor
