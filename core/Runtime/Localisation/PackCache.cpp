#include "core/Runtime/Localisation/PackCache.h"

#include <charconv>
#include <iomanip>

namespace JXT {
namespace {

constexpr const char* cacheFolder = "/Packs/";

std::string FolderOf(std::string_view address) {
  const std::string name = PackCache::FileName(address);
  return name.empty() ? "" : Folders::Cache() + cacheFolder + name;
}

}  // namespace

std::optional<Hash128> Hash128::FromText(std::string_view text) {
  Hash128 hash;
  if (text.size() != 32) return std::nullopt;
  for (size_t i = 0; i < 4; ++i) {
    const char* from = text.data() + i * 8;
    const auto [end, error] = std::from_chars(from, from + 8, hash.parts[i], 16);
    if (error != std::errc() || end != from + 8) return std::nullopt;
  }
  return hash;
}

std::string Hash128::ToString() const {
  std::ostringstream text;
  text << std::hex << std::setfill('0');
  for (uint32_t part : parts) text << std::setw(8) << part;
  return std::move(text).str();
}

std::string PackCache::FileName(std::string_view address) {
  const std::string_view name = address.substr(address.rfind('/') + 1);
  const auto isPlain = [](unsigned char c) {
    return std::isalnum(c) || c == '.' || c == '-' || c == '_';
  };
  if (name.empty() || name.front() == '.' || name.size() > 200) return "";
  return std::all_of(name.begin(), name.end(), isPlain) ? std::string(name) : "";
}

std::string PackCache::PathOf(std::string_view address, const Hash128& version) {
  const std::string folder = FolderOf(address);
  if (folder.empty()) return "";
  std::error_code error;
  std::filesystem::create_directories(folder, error);
  return folder + "/" + version.ToString();
}

bool PackCache::IsCached(std::string_view address, const Hash128& version) {
  const std::string folder = FolderOf(address);
  std::error_code missing;
  return !folder.empty() &&
         std::filesystem::is_regular_file(folder + "/" + version.ToString(), missing);
}

void PackCache::Remove(std::string_view address, const Hash128& version) {
  std::error_code missing;
  if (IsCached(address, version)) std::filesystem::remove(PathOf(address, version), missing);
}

void PackCache::RemoveOthers(std::string_view address, const Hash128& version) {
  const std::string folder = FolderOf(address);
  std::error_code missing;
  std::vector<std::filesystem::path> old;
  if (folder.empty()) return;
  for (const auto& entry : std::filesystem::directory_iterator(folder, missing)) {
    if (entry.path().filename() != version.ToString()) old.push_back(entry.path());
  }
  for (const auto& file : old) std::filesystem::remove(file, missing);
}

}  // namespace JXT
