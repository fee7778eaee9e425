#pragma once

#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor {

// Its pictures fade in whenever it is switched on, whoever does that: FadeIn without code.
class Appearing : public Component {
  SCENE(Appearing, Component, _seconds)

 protected:
  void OnEnabled() override { Reveal(object(), _seconds); }

 private:
  float _seconds = 0.25f;
};

}  // namespace Tavimor
