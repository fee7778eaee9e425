#include "Game/Scripts/Effects/Afterimage.h"

namespace Tavimor {

Transform& Afterimage(const SceneObject& thing, float seconds) {
  SceneObject& image = CopyInactive(thing, thing.parent());
  for (const auto& part : image.GetAllInChildren<Component>(Inactive::Include)) {
    const bool shows = dynamic_cast<Transform*>(part.get()) || dynamic_cast<Visual*>(part.get()) ||
                       dynamic_cast<SortingGroup*>(part.get());
    if (!shows) Destroy(*part);
    part->object().SetLayer(Layers::kUntouchable);
    part->object().SetName("Afterimage");  // nobody takes it for the thing itself
  }
  image.SetSiblingIndex(thing.siblingIndex());
  image.SetActive(true);
  Destroy(image, seconds);
  return image.transform();
}

}  // namespace Tavimor
