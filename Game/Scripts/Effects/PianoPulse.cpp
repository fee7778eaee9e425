#include "Game/Scripts/Effects/PianoPulse.h"

namespace Tavimor {

void PianoPulse::OnEnabled() {
  if (fillFromChildren && items.empty()) {
    for (SceneObject* child : object().children()) items.push_back(child->transform());
  }
  _base.clear();
  for (const auto& item : items) _base.push_back(item ? item->localScale() : Vec3(1));
  StartPulsing();
}

void PianoPulse::StartPulsing() {
  StopPulsing(false);
  if (!items.empty()) _runner = StartRoutine(Play());
}

void PianoPulse::StopPulsing(bool resetScales) {
  _runner.Stop();
  _pulse.Kill();
  if (!resetScales) return;
  for (size_t i = 0; i < _base.size(); ++i) {
    if (items[i]) items[i]->SetLocalScale(_base[i]);
  }
}

Routine PianoPulse::Play() {
  const size_t count = _base.size();
  for (bool forward = true;; forward = !pingPong || !forward) {
    for (size_t i = 0; i < count; ++i) {
      const size_t at = forward ? i : count - 1 - i;
      if (const auto item = items[at]) {
        co_yield _pulse = ScaleTo(*item, _base[at] * peakScale, upTime).Eased(&Smooth);
        if (item) co_yield _pulse = ScaleTo(*item, _base[at], downTime).Eased(&Smooth);
      }
      if (delayBetween > 0) co_yield Seconds(delayBetween);
    }
    if (!loop) co_return;
    co_yield NextFrame();  // whatever is left of the items and pauses
  }
}

}  // namespace Tavimor
