#pragma once

#include <cctype>
#include <charconv>
#include <optional>
#include <string>
#include <string_view>
#include <utility>

namespace engine {

// The first character of a text that isn't empty, and its number of bytes. A broken one reads as
// U+FFFD and takes one byte.
inline std::pair<char32_t, size_t> ReadUtf8(std::string_view text) {
  const auto byte = [&](size_t i) { return static_cast<unsigned char>(text[i]); };
  const size_t length = byte(0) < 0x80           ? 1
                        : (byte(0) >> 5) == 0x6  ? 2
                        : (byte(0) >> 4) == 0xE  ? 3
                        : (byte(0) >> 3) == 0x1E ? 4
                                                 : 0;
  if (length == 1) return {byte(0), 1};
  if (length == 0 || length > text.size()) return {0xFFFD, 1};
  char32_t code = byte(0) & (0xFFu >> (length + 1));
  for (size_t i = 1; i < length; ++i) {
    if (byte(i) >> 6 != 2) return {0xFFFD, 1};
    code = code << 6 | (byte(i) & 0x3Fu);
  }
  return {code, length};
}

// So many characters from the beginning, or all there are.
inline std::string FirstCharacters(std::string_view text, int count) {
  size_t end = 0;
  for (; count > 0 && end < text.size(); --count) end += ReadUtf8(text.substr(end)).second;
  return std::string(text.substr(0, end));
}

// With small Latin letters.
inline std::string LowerCase(std::string_view text) {
  std::string lower(text);
  for (char& c : lower) c = static_cast<char>(std::tolower(static_cast<unsigned char>(c)));
  return lower;
}

// The number that the whole text is.
template <class T>
std::optional<T> WholeTextAs(std::string_view text) {
  T number{};
  const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
  if (error != std::errc() || end != text.data() + text.size()) return std::nullopt;
  return number;
}

}  // namespace engine
