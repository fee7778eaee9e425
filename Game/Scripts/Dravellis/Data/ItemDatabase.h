#pragma once

#include "Game/Scripts/Dravellis/Utils/Singleton.h"

// The looks of the dentist's instruments, and the child's choice among them.
namespace Dravellis {

enum class ItemLockType : uint8_t { Unlocked, Rewarded };  // free, or after an advert
// Where no adverts come, nothing waits for one.
inline ItemLockType LockHere(ItemLockType lock) {
  return Device::IsMobile() ? lock : ItemLockType::Unlocked;
}

struct ItemSkinEntry {
  RECORD(ItemSkinEntry, lockType, sprite, prefab)
  ItemLockType lockType = ItemLockType::Unlocked;
  std::shared_ptr<Picture> sprite;
  Ref<SceneObject> prefab;  // an instrument of its own, where a picture is not enough
};

// One instrument with all its looks.
struct ItemEntry {
  RECORD(ItemEntry, key, skins)
  std::string key;
  std::vector<ItemSkinEntry> skins;

  int variantsLength() const { return static_cast<int>(skins.size()); }
  const ItemSkinEntry& GetSkin(int index) const { return skins.at(index); }
  std::shared_ptr<Picture> GetSprite(int index) const;  // none outside the list
  std::shared_ptr<Picture> GetSprite(const std::string& name) const;
};

// All instruments; there is one, the record of its name.
class ItemDatabase : public SharedRecord {
 public:
  RECORD(ItemDatabase, m_entries)

  static constexpr const char* BUFFER_MANAGER_KEY_ENDING = "/sprite";
  static constexpr const char* instance_name = "Item Database";

  static std::shared_ptr<ItemDatabase> GetInstance();  // none if the record is missing

  // The look that the child has chosen for an instrument; it lasts for one visit.
  static void Choose(const std::string& key, std::shared_ptr<Picture> look);
  static std::shared_ptr<Picture> Chosen(const std::string& key);  // may be none
  static void ForgetChosen();

  const ItemEntry* FindEntry(const std::string& key) const;
  int length() const { return static_cast<int>(m_entries.size()); }
  const ItemEntry& operator[](int index) const { return m_entries.at(index); }

 private:
  std::vector<ItemEntry> m_entries;
};

// Shows an instrument in the look that was chosen for it.
class ItemSkinLoader : public Component {
  SCENE(ItemSkinLoader, Component, m_key, m_defaultSprite, m_renderer)

  void OnStarted() override;

  std::string m_key;
  std::shared_ptr<Picture> m_defaultSprite;
  Maybe<SpriteRenderer> m_renderer;  // none: the one beside it
};

// Chooses a look when the scene says so. No room uses it yet.
class ItemSkinSetter : public Component {
  SCENE(ItemSkinSetter, Component, m_key, m_sprite, Apply)

 public:
  void Apply() { ItemDatabase::Choose(m_key, m_sprite); }

 private:
  std::string m_key;
  std::shared_ptr<Picture> m_sprite;
};

struct ItemLockSpritePair {
  RECORD(ItemLockSpritePair, lockType, sprite)
  ItemLockType lockType = ItemLockType::Unlocked;
  std::shared_ptr<Picture> sprite;
};

// The badges of a scene; the template Dentist/LockData.
class ItemLockData : public Singleton<ItemLockData> {
  SCENE(ItemLockData, Component, m_pairs)

 public:
  std::shared_ptr<Picture> GetSprite(ItemLockType lockType) const;  // may be none

 private:
  int StartOrder() const override { return -100; }  // badges ask when they are created

  std::vector<ItemLockSpritePair> m_pairs;
};

}  // namespace Dravellis

namespace Dravellis::UI {

// The badge on something locked, shown by the image beside it.
class LockImage : public Component {
  SCENE(LockImage, Component, m_lockType)

 public:
  ItemLockType lockType() const { return m_lockType; }
  void SetLockType(ItemLockType lockType);

 private:
  void OnCreated() override { SetLockType(m_lockType); }

  ItemLockType m_lockType = ItemLockType::Unlocked;
};

}  // namespace Dravellis::UI

namespace Dravellis::DentistCabinet {

// Chooses a look when it is tapped. No room uses it yet.
class ItemSetter : public Component, public IPointerClick {
  SCENE(ItemSetter, Component, m_key, m_value, Apply)

 public:
  virtual void Apply() { ItemDatabase::Choose(m_key, m_value); }

 private:
  void OnPointerClick(PointerEvent&) override { Apply(); }

  std::string m_key;
  std::shared_ptr<Picture> m_value;
};

}  // namespace Dravellis::DentistCabinet
