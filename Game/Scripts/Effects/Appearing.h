#pragma once

namespace Tavimor {

// Its pictures fade in whenever it is switched on, whoever does that: FadeIn without code.
class Appearing : public Component {
  SCENE(Appearing, Component, _seconds)

 protected:
  void OnEnabled() override {
    for (const auto& picture : GetAllInChildren<SpriteRenderer>(Inactive::Include)) {
      picture->SetTint(picture->tint().WithAlpha(0));
      TintTo(*picture, picture->tint().WithAlpha(1), _seconds);
    }
  }

 private:
  float _seconds = 0.25f;
};

}  // namespace Tavimor
