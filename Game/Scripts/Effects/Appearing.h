#pragma once

#include "Game/Scripts/Effects/Fade.h"

namespace Tavimor {

// Its pictures fade in whenever it is switched on, whoever does that: FadeIn without code.
class Appearing : public Component {
  SCENE(Appearing, Component, _seconds)

 protected:
  void OnEnabled() override { Reveal(object(), _seconds); }

  float _seconds = 0.25f;
};

// They also fade out when it is switched off by itself, not with all that it belongs to.
class ComingAndGoing : public Appearing {
  SCENE(ComingAndGoing, Appearing)

  void OnDisabled() override {
    const bool isAlone =
        !object().active() && object().parent() && object().parent()->activeInScene();
    if (!isAlone || Scene::BeingLeft()) return;
    Transform& image = FadeImage(object(), _seconds);
    // It stays there, though its owner may be carried off.
    const auto stay = [&image, place = image.position()](float) { image.SetPosition(place); };
    Change(image, [] { return 0.0f; }, stay, 1, _seconds);
  }
};

}  // namespace Tavimor
