#include "core/Runtime/Services/Texture2DUtils.h"

#include "core/Runtime/Services/ConstSettings.h"
#include "engine/drawing/PictureFile.h"

namespace JXT {

std::shared_ptr<Picture> Texture2DUtils::TryLoadSprite(const std::string& path) {
  std::error_code ignored;
  if (!std::filesystem::exists(path, ignored)) return nullptr;
  auto picture = ReadPicture(path);
  if (!picture) {
    LogError("Can't read content at ", path);
    std::filesystem::remove(path, ignored);
  }
  return picture;
}

std::shared_ptr<Picture> Texture2DUtils::TryLoadIconFor(std::string_view alias) {
  return TryLoadSprite(ConstSettings::GetStorageIconPath(alias));
}

void Texture2DUtils::CacheLikeIconFor(std::string_view alias, const Picture& icon) {
  const std::string path = ConstSettings::GetStorageIconPath(alias);
  if (!path.empty() && !WritePicture(path, icon.Render(1))) LogError("Save Icon. ", path);
}

std::string Texture2DUtils::EncodeToPNG(const Picture& texture) {
  return EncodePicture(texture.Render(1), PictureFormat::Png);
}

std::string Texture2DUtils::EncodeToJPG(const Picture& texture) {
  return EncodePicture(texture.Render(1), PictureFormat::Jpeg);
}

}  // namespace JXT
