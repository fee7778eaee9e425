#pragma once

#include "core/Runtime/Localisation/Language.h"

namespace JXT {

struct Hash128;

// Names one piece of content that each language has of its own, wherever it lies: on a server,
// beside the program, or in its resources.
struct PathInfo {
  using Language = Languages::Language;
  static constexpr const char* main_project_folder = "main";

  std::string prefix;   // the root; "main" is the project's storage root
  std::string postfix;  // what follows the language's name

  bool IsUnique() const { return prefix != main_project_folder; }
  void SetUnique(bool unique) { prefix = unique ? "" : main_project_folder; }

  // Languages that ship with the program have no root, if they are allowed to.
  std::string GetRoot(Language lang, bool allow_local_lang = true) const;
  bool IsHttps(Language lang, bool allow_local_lang = true) const;
  bool IsLocal(Language lang, bool allow_local_lang = true) const {
    return !IsHttps(lang, allow_local_lang);
  }

  // The address on the server, or the file beside the program.
  std::string Path(Language lang) const;
  std::string Path(Language lang, const std::string& local_root, const std::string& platform,
                   const std::string& version, bool allow_local_lang = true) const;
  // The path in the resources for languages that ship with the program, else the address.
  std::string PathResource(Language lang, bool allow_local_lang = true,
                           bool force_local = false) const;

  static std::string GetPlatformFolderName();  // "LinuxBundles"
  // Of the kept copies of a content pack, by its address, only that of one version stays.
  static void ClearOtherCachedVersions(std::string_view bundle, const Hash128& version);

  std::string ToString() const;
  bool operator==(const PathInfo&) const = default;

  RECORD(PathInfo, prefix, postfix)
};

}  // namespace JXT
