#pragma once

namespace Tavimor {

// Switches a thing's object off when it is called: MoveTo(…).OnDone(SwitchOff(*this)).
inline Action<> SwitchOff(Component& thing) {
  return {&thing, [&thing] { thing.object().SetActive(false); }};
}

}  // namespace Tavimor
