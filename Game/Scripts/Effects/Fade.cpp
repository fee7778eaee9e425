#include "Game/Scripts/Effects/Fade.h"

#include "Game/Scripts/Effects/Afterimage.h"

namespace Tavimor {

void FadeIn(SceneObject& thing, float seconds) {
  if (thing.active()) return;
  thing.SetActive(true);
  for (const auto& picture : thing.GetAllInChildren<SpriteRenderer>()) {
    picture->SetTint(picture->tint().WithAlpha(0));
    TintTo(*picture, picture->tint().WithAlpha(1), seconds);
  }
}

void FadeOut(SceneObject& thing, float seconds) {
  if (thing.activeInScene()) {
    const auto pictures = Afterimage(thing, seconds).GetAllInChildren<SpriteRenderer>();
    for (const auto& picture : pictures) {
      TintTo(*picture, picture->tint().WithAlpha(0), seconds);
    }
  }
  thing.SetActive(false);
}

}  // namespace Tavimor
