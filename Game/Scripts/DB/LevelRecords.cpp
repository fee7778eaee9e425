#include "Game/Scripts/DB/LevelRecords.h"

namespace DB {

void LevelObject::Complete(int stars) {
  if (!IsCompleted()) SetIsCompleted(true);
  if (StarsCount() < stars) SetStarsCount(stars);
}

void DecoreObject::SetSkin(int skin) {
  if (skin == Skin() || skins.empty()) return;
  Store::SetInt(id + "_Level", std::clamp(skin, 0, static_cast<int>(skins.size()) - 1));
  OnSkinChanged();
}

int SeasonObject::StarsCount() const {
  int stars = 0;
  for (const auto& level : levels) stars += level->StarsCount();
  return stars;
}

}  // namespace DB
