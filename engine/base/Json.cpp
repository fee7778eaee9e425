#include "engine/base/Json.h"

namespace engine {
namespace {

// Copying and writing a value take stack for each of its levels.
constexpr int kDeepestNesting = 200;

bool NestedTooDeeply(std::string_view text) {
  int depth = 0;
  for (size_t at = 0; at < text.size(); ++at) {
    const char letter = text[at];
    if (letter == '"') {
      for (++at; at < text.size() && text[at] != '"'; ++at) at += text[at] == '\\';
    } else if (letter == '/') {
      const bool block = text.substr(at).starts_with("/*");
      at = block ? text.find("*/", at + 2) : text.find_first_of("\r\n", at);
      if (at == std::string_view::npos) break;
      at += block;
    } else if (letter == '[' || letter == '{') {
      if (++depth > kDeepestNesting) return true;
    } else if (letter == ']' || letter == '}') {
      --depth;
    }
  }
  return false;
}

}  // namespace

std::optional<Json> ParseJson(std::string_view text, std::string* error) {
  if (NestedTooDeeply(text)) {
    if (error) *error = "nested too deeply";
    return std::nullopt;
  }
  try {
    return Json::parse(text, nullptr, true, /*ignore_comments=*/true);
  } catch (const std::exception& e) {
    if (error) *error = e.what();
    return std::nullopt;
  }
}

}  // namespace engine
