#pragma once

namespace JXT {

// Tells the versions of a content pack apart: the MD5 sum of its content, or a plain number.
struct Hash128 {
  std::array<uint32_t, 4> parts{};

  static Hash128 FromNumber(uint32_t number) { return {{0, 0, 0, number}}; }
  static std::optional<Hash128> FromText(std::string_view text);  // 32 hexadecimal digits

  bool isValid() const { return *this != Hash128(); }
  bool IsOfContent() const { return parts[0] || parts[1] || parts[2]; }
  std::string ToString() const;
  bool operator==(const Hash128&) const = default;
};

// The downloaded packs that are kept on disk, each by its file name and version.
namespace PackCache {
// The last segment of an address; empty if no file should be called that.
std::string FileName(std::string_view address);
// Where that version of a pack lies, or will; empty for an address without a name.
std::string PathOf(std::string_view address, const Hash128& version);
bool IsCached(std::string_view address, const Hash128& version);
void Remove(std::string_view address, const Hash128& version);
void RemoveOthers(std::string_view address, const Hash128& version);
}  // namespace PackCache

}  // namespace JXT
