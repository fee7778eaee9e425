#include "content/ContentPack.h"

#include "engine/drawing/PictureFile.h"

namespace JXT::AssetBundles {

Pack ContentPack::Open(const std::string& file, std::string name) {
  const auto archive = Archive::Open(file);
  if (!archive) return nullptr;
  const auto pack = std::make_shared<ContentPack>();
  pack->_name = std::move(name);
  pack->_archive = archive;
  for (const std::string& each : archive->Names()) {
    const std::filesystem::path path(each);
    const std::string ending = path.extension();
    const bool sound = ending == ".ogg" || ending == ".wav";
    if (sound || ending == ".png" || ending == ".svg" || ending == ".jpg") {
      (sound ? pack->_sounds : pack->_pictures).emplace(path.stem(), each);
    }
  }
  return pack;
}

std::optional<std::string> ContentPack::Read(const Places& places, const std::string& name) const {
  const auto found = places.find(name);
  return found == places.end() ? std::nullopt : _archive->Read(found->second);
}

std::shared_ptr<AudioClip> ContentPack::LoadSound(const std::string& name) {
  if (auto clip = _taken[name].lock()) return clip;
  auto content = Read(_sounds, name);
  if (!content) return nullptr;
  auto clip = AudioClip::FromMemory(std::move(*content), name);
  _taken[name] = clip;
  return clip;
}

std::shared_ptr<Picture> ContentPack::LoadPicture(const std::string& name) {
  const auto content = Read(_pictures, name);
  if (!content) return nullptr;
  auto picture = ReadPicture(*content, name);
  if (!picture) LogError("The picture ", name, " of a pack can't be read.");
  return picture;
}

std::vector<std::string> ContentPack::Sounds() const {
  std::vector<std::string> names;
  for (const auto& [name, file] : _sounds) names.push_back(name);
  return names;
}

std::optional<Json> ContentPack::ReadJson(const std::string& name) const {
  const auto content = _archive->Read(name + ".json");
  return content ? ParseJson(*content) : std::nullopt;
}

void ContentPack::SilenceSounds() {
  for (const auto& [name, taken] : _taken) {
    if (const auto clip = taken.lock()) clip->Unload();
  }
  _taken.clear();
}

}  // namespace JXT::AssetBundles
