#include "engine/base/Archive.h"

#include <zip.h>

#include <algorithm>

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

namespace engine {

std::shared_ptr<Archive> Archive::Open(const std::string& file) {
  int error = 0;
  std::shared_ptr<zip> opened(zip_open(file.c_str(), ZIP_RDONLY, &error), [](zip* archive) {
    if (archive) zip_discard(archive);
  });
  const auto count = opened ? zip_get_num_entries(opened.get(), 0) : 0;
  if (!opened || count > static_cast<zip_int64_t>(kMostFiles)) {
    LogError("The archive ", file, " can't be read");
    return nullptr;
  }
  auto archive = std::make_shared<Archive>();
  archive->_file = file;
  archive->_zip = opened;
  for (zip_int64_t i = 0; i < count; ++i) {
    const auto place = static_cast<zip_uint64_t>(i);
    const char* name = zip_get_name(opened.get(), place, 0);
    if (!name || std::string_view(name).ends_with('/')) continue;
    if (Resources::IsSafe(name)) {
      archive->_places.emplace(name, place);
    } else {
      LogWarning("A file in ", file, " has an unsafe name: ", name);
    }
  }
  return archive;
}

std::vector<std::string> Archive::Names() const {
  std::vector<std::string> names;
  for (const auto& [name, place] : _places) names.push_back(name);
  std::sort(names.begin(), names.end());
  return names;
}

std::optional<std::string> Archive::Read(std::string_view name) const {
  const auto found = _places.find(std::string(name));
  if (found == _places.end()) return std::nullopt;
  zip_stat_t about;
  std::string content;
  bool whole = zip_stat_index(_zip.get(), found->second, 0, &about) == 0 &&
               about.valid & ZIP_STAT_SIZE && about.size <= kLargestFile;
  if (whole) {
    const std::unique_ptr<zip_file_t, int (*)(zip_file_t*)> file(
        zip_fopen_index(_zip.get(), found->second, 0), zip_fclose);
    content.resize(about.size);
    // The read past the end compares the checksum.
    char past = 0;
    whole =
        file &&
        zip_fread(file.get(), content.data(), about.size) == static_cast<zip_int64_t>(about.size) &&
        zip_fread(file.get(), &past, 1) == 0;
  }
  if (whole) return content;
  LogError("The file ", name, " in ", _file, " is damaged or too large");
  return std::nullopt;
}

}  // namespace engine
