#pragma once

namespace Tavimor {

// Ends the turn of the current step and begins that of the next; false after the last. For steps
// that are no `Item`.
template <class Step>
bool EnableNextStep(const std::vector<Ref<Step>>& steps, size_t& current) {
  steps.at(current)->EnableAction(false);
  if (current + 1 == steps.size()) return false;
  steps[++current]->EnableAction(true);
  return true;
}

}  // namespace Tavimor
