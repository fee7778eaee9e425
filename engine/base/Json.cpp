#include "engine/base/Json.h"

namespace engine {

std::optional<Json> ParseJson(std::string_view text, std::string* error) {
  try {
    return Json::parse(text, nullptr, true, /*ignore_comments=*/true);
  } catch (const std::exception& e) {
    if (error) *error = e.what();
    return std::nullopt;
  }
}

}  // namespace engine
