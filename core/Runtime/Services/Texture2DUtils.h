#pragma once

namespace JXT {

// The pictures of other applications, kept between runs.
class Texture2DUtils {
 public:
  // None for a missing file; a broken one is deleted.
  static std::shared_ptr<Picture> TryLoadSprite(const std::string& path);
  static std::shared_ptr<Picture> TryLoadIconFor(std::string_view alias);
  static void CacheLikeIconFor(std::string_view alias, const Picture& icon);
  // What its file would hold.
  static std::string EncodeToPNG(const Picture& texture);
  static std::string EncodeToJPG(const Picture& texture);
};

}  // namespace JXT
