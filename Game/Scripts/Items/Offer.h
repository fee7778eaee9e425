#pragma once

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"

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

// A thing that is in view already comes nearer. It can be taken as soon as it sets off: that ends
// its way.
inline void OfferOnItsWay(const Tween& arrival, DragDropSystem::BaseDraggable& grip,
                          Action<> showHand = nullptr) {
  grip.SetEnabled(true);
  grip.OnTouched += {&grip, [way = arrival]() mutable { way.Kill(); }};
  arrival.OnDone(std::move(showHand));
}

}  // namespace Tavimor
