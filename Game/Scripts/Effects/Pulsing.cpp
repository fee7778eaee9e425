#include "Game/Scripts/Effects/Pulsing.h"

#include "Game/Scripts/Effects/Pulse.h"

namespace Tavimor {

Sequence PulsingBase::Cycle(float pause) {
  Stop();
  _startScale = _startCustomScale.z >= 0 ? Vec2(_startCustomScale) : Vec2(transform().localScale());
  transform().SetLocalScale(WithZ(*_startScale, transform().localScale().z));
  const Tween pulse = Pulse(transform(), *_startScale, _strength, _duration, 4)
                          .OnStart({this, [this] { OnStartPulsation(); }})
                          .OnLoop({this, [this] { OnStepCompletePulsation(); }});
  return Sequence(this).Pause(pause).Then(pulse);
}

void PulsingBase::OnDisabled() {
  Stop();
  if (_startScale) transform().SetLocalScale(WithZ(*_startScale));
}

void Pulsing::PlayPulsing() { _sequence = Cycle().Delay(_delay).Loops(kEndless); }

void PulsingUnscaledTime::OnEnabled() { _sequence = Cycle(_delay).On(Clock::Real).Loops(kEndless); }

Routine Ripple::Begin() {
  co_yield Seconds(_startDelay);
  _sequence = Cycle().Delay(_delay).Loops(kEndless);
}

void Ripple::OnDisabled() {
  _start.Stop();
  Stop();
}

}  // namespace Tavimor
