#pragma once

#include "Game/Scripts/Extensions/Extensions.h"

namespace Dravellis {

// Things of a few looks that are shown, done away with, and shown again. Whenever none is ready,
// one more of each look is made.
template <class T>
class Stock {
 public:
  // Any of the ready ones that is hidden by now; none only if there are no looks.
  Ref<T> Take(const std::vector<Ref<T>>& looks, SceneObject& parent) {
    std::erase(_ready, nullptr);
    auto hidden = _ready;
    std::erase_if(hidden, [](const Ref<T>& thing) { return thing->object().active(); });
    if (hidden.empty()) {
      for (const auto& look : looks) {
        hidden.push_back(CopyInactive(look->object(), &parent).template Get<T>());
      }
      _ready.insert(_ready.end(), hidden.begin(), hidden.end());
    }
    const Ref<T> thing = Extensions::RandomOne(hidden);
    if (std::erase(_ready, thing) > 0) _active.push_back(thing);
    return thing;
  }
  // False for one that was not taken from here.
  bool GiveBack(T& thing) {
    if (std::erase(_active, &thing) == 0) return false;
    _ready.push_back(thing);
    return true;
  }
  int activeCount() const { return static_cast<int>(_active.size()); }

 private:
  std::vector<Ref<T>> _ready, _active;
};

}  // namespace Dravellis
