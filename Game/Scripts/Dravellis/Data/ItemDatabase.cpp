#include "Game/Scripts/Dravellis/Data/ItemDatabase.h"

#include "core/Runtime/Services/BufferManager.h"
#include "engine/interface/Canvas.h"

namespace Dravellis {

std::shared_ptr<Picture> ItemEntry::GetSprite(int index) const {
  return index >= 0 && index < variantsLength() ? skins[index].sprite : nullptr;
}

std::shared_ptr<Picture> ItemEntry::GetSprite(const std::string& name) const {
  if (name.empty()) return nullptr;
  for (const ItemSkinEntry& skin : skins) {
    if (skin.sprite && skin.sprite->name() == name) return skin.sprite;
  }
  LogError("Sprite with name \"", name, "\" for \"", key, "\" item not found!");
  return nullptr;
}

std::shared_ptr<ItemDatabase> ItemDatabase::GetInstance() {
  return LoadRecord<ItemDatabase>(instance_name);
}

void ItemDatabase::Choose(const std::string& key, std::shared_ptr<Picture> look) {
  JXT::BufferManager::SetVar(key + BUFFER_MANAGER_KEY_ENDING, std::move(look));
}

std::shared_ptr<Picture> ItemDatabase::Chosen(const std::string& key) {
  return JXT::BufferManager::GetVar<std::shared_ptr<Picture>>(key + BUFFER_MANAGER_KEY_ENDING);
}

void ItemDatabase::ForgetChosen() {
  const auto database = GetInstance();
  if (!database) return;
  for (const ItemEntry& entry : database->m_entries) {
    JXT::BufferManager::RemoveVar(entry.key + BUFFER_MANAGER_KEY_ENDING);
  }
}

const ItemEntry* ItemDatabase::FindEntry(const std::string& key) const {
  const auto entry = std::ranges::find(m_entries, key, &ItemEntry::key);
  return entry == m_entries.end() ? nullptr : &*entry;
}

void ItemSkinLoader::OnStarted() {
  if (!m_renderer) m_renderer = Get<SpriteRenderer>();
  if (!m_renderer) return LogError("No SpriteRenderer found on ", name());
  const auto chosen = ItemDatabase::Chosen(m_key);
  m_renderer->SetPicture(chosen ? chosen : m_defaultSprite);
}

std::shared_ptr<Picture> ItemLockData::GetSprite(ItemLockType lockType) const {
  const auto pair = std::ranges::find(m_pairs, LockHere(lockType), &ItemLockSpritePair::lockType);
  return pair == m_pairs.end() ? nullptr : pair->sprite;
}

void UI::LockImage::SetLockType(ItemLockType lockType) {
  m_lockType = lockType;
  Image& badge = *Get<Image>();
  badge.SetPicture(ItemLockData::Instance()->GetSprite(lockType));
  badge.SetEnabled(badge.picture() != nullptr);
}

}  // namespace Dravellis
