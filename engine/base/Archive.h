#pragma once

#include <memory>
#include <optional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

struct zip;

namespace engine {

// A zip file with content, read file by file. Those whose names lead out of the archive are left
// out.
class Archive {
 public:
  static constexpr size_t kLargestFile = 64u << 20;  // bytes, unpacked
  static constexpr size_t kMostFiles = 20000;

  // None, with an error in the log, if it can't be read.
  static std::shared_ptr<Archive> Open(const std::string& file);

  std::vector<std::string> Names() const;  // with their folders and endings, sorted
  // None if there is no such file, or if it is damaged or too large.
  std::optional<std::string> Read(std::string_view name) const;

 private:
  std::string _file;
  std::shared_ptr<zip> _zip;
  std::unordered_map<std::string, uint64_t> _places;
};

}  // namespace engine
