#include "Game/Scripts/Effects/Fade.h"

#include "Game/Scripts/Effects/Afterimage.h"
#include "engine/interface/Canvas.h"

namespace Tavimor {

void FadeSprites(const std::vector<Ref<SpriteRenderer>>& sprites, float opacity, float seconds) {
  for (const auto& sprite : sprites) TintTo(*sprite, sprite->tint().WithAlpha(opacity), seconds);
}

void Reveal(const SceneObject& shown, float seconds) {
  const auto sprites = shown.GetAllInChildren<SpriteRenderer>(Inactive::Include);
  for (const auto& sprite : sprites) sprite->SetTint(sprite->tint().WithAlpha(0));
  FadeSprites(sprites, 1, seconds);
}

void FadeIn(SceneObject& thing, float seconds) {
  if (thing.active()) return;
  thing.SetActive(true);
  Reveal(thing, seconds);
}

void FadeOut(SceneObject& thing, float seconds) {
  if (thing.activeInScene() && !Scene::BeingLeft()) FadeImage(thing, seconds);
  thing.SetActive(false);
}

Transform& FadeImage(const SceneObject& gone, float seconds) {
  Transform& image = Afterimage(gone, seconds);
  FadeSprites(image.GetAllInChildren<SpriteRenderer>(), 0, seconds);
  for (const auto& graphic : image.GetAllInChildren<Graphic>()) {
    ColourTo(*graphic, graphic->colour().WithAlpha(0), seconds);
  }
  return image;
}

}  // namespace Tavimor
