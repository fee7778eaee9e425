#pragma once

#include "engine/base/Archive.h"

namespace JXT::AssetBundles {

// An archive with sounds and pictures, opened: one is found by its file's name without the ending,
// whatever folder it lies in. What has been taken from the pack stays usable when the pack closes.
class ContentPack {
 public:
  // None, with an error in the log, for a file that can't be read.
  static std::shared_ptr<ContentPack> Open(const std::string& file, std::string name);

  const std::string& name() const { return _name; }  // on the server: "russian.locale"

  // None if the pack has no such asset, or a broken one.
  std::shared_ptr<AudioClip> LoadSound(const std::string& name);
  std::shared_ptr<Picture> LoadPicture(const std::string& name);
  std::vector<std::string> Sounds() const;
  std::optional<Json> ReadJson(const std::string& name) const;

  void SilenceSounds();  // all that were taken from it

 private:
  using Places = std::map<std::string, std::string>;  // from an asset's name to its file's

  std::optional<std::string> Read(const Places& places, const std::string& name) const;

  std::string _name;
  std::shared_ptr<Archive> _archive;
  Places _sounds, _pictures;
  std::map<std::string, std::weak_ptr<AudioClip>> _taken;
};

using Pack = std::shared_ptr<ContentPack>;

}  // namespace JXT::AssetBundles
