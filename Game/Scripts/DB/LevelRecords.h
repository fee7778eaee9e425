#pragma once

#include "Game/Scripts/GameEnums.h"
#include "engine/Engine.h"

// The dentist's levels and what belongs to them. A record holds only what is fixed: the child's
// progress lies in the store, under keys made of the record's name or id.
namespace DB {

enum class TypeLevelTask {
  Another,
  ToothScaner,
  ProductSorter,
  BrushingTeeth,
  Microbe,
  SearchMicrobe,
  Xray,
  Patients,
  Sweets,
  MicrobeAndInflammation,
  XrayImages,
  MicrobeHunting,
};

// Something that is completed once and for all. Records of one name share that.
class CompletableRecord : public SharedRecord {
 public:
  bool IsCompleted() const { return Store::GetInt(CompletedKey()) == 1; }
  void SetIsCompleted(bool completed) { Store::SetInt(CompletedKey(), completed ? 1 : 0); }

 private:
  std::string CompletedKey() const { return name() + "_IsCompleted"; }
};

// One level; they are the records of Dentist/Levels.
class LevelObject : public CompletableRecord {
 public:
  RECORD(LevelObject, type, m_levelIndex)

  TypeLevelTask type = TypeLevelTask::Another;

  int levelIndex() const { return m_levelIndex; }
  int StarsCount() const { return Store::GetInt(StarsKey()); }
  void SetStarsCount(int stars) { Store::SetInt(StarsKey(), stars); }
  void Complete(int stars);  // the best count is kept

 private:
  std::string StarsKey() const { return name() + "_StarsCount"; }

  int m_levelIndex = 0;
};

struct SkinInfo {
  RECORD(SkinInfo, icon, price)

  std::shared_ptr<Picture> icon;
  int price = 0;  // 0: open from the start
};

// A decoration with several looks. It belongs to a season, and the game has none yet.
class DecoreObject : public SharedRecord {
 public:
  RECORD(DecoreObject, id, skins)

  Event<> OnSkinChanged;
  std::string id = "id";
  std::vector<SkinInfo> skins;

  int Skin() const { return Store::GetInt(id + "_Level"); }
  void SetSkin(int skin);  // the nearest one that there is
  bool IsOpened(int skin) const {
    return GetPrice(skin) == 0 || Store::GetInt(OpenedKey(skin)) != 0;
  }
  void Open(int skin) { Store::SetInt(OpenedKey(skin), 1); }
  const std::shared_ptr<Picture>& GetIcon(int skin) const { return skins.at(skin).icon; }
  int GetPrice(int skin) const { return skins.at(skin).price; }

 private:
  std::string OpenedKey(int skin) const { return Join(id, "_Skin_", skin, "_IsOpened"); }
};

class CookingCompetitionObject : public CompletableRecord {
 public:
  RECORD(CookingCompetitionObject, starsCountForOpen)

  int starsCountForOpen = 20;

  void Complete() { SetIsCompleted(true); }
};

// A group of levels.
class SeasonObject : public SharedRecord {
 public:
  RECORD(SeasonObject, decors, levels, cookingCompetition, cafeScene, cafeEditorScene,
         cookingCompetitionScene)

  std::vector<std::shared_ptr<DecoreObject>> decors;
  std::vector<std::shared_ptr<LevelObject>> levels;
  std::shared_ptr<CookingCompetitionObject> cookingCompetition;
  JXT::Scenes cafeScene{}, cafeEditorScene{}, cookingCompetitionScene{};

  int StarsCount() const;  // of all its levels
};

}  // namespace DB
