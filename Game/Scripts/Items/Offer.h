#pragma once

namespace Tavimor {

// A thing comes in, then it can be taken, and then the hand shows it:
//
//   Offer(MoveTo(transform(), _table->position(), 1), *_drag, {this, &Pad::ShowHand});
//
// `grip` takes the finger; it is switched off until then.
inline void Offer(const Tween& arrival, Component& grip, Action<> showHand = nullptr) {
  const auto offer = [&grip, showHand = std::move(showHand)] {
    grip.SetEnabled(true);
    showHand();
  };
  arrival.OnDone({&grip, offer});
}

}  // namespace Tavimor
