#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>

namespace engine {

// Fields keep their order.
using Json = nlohmann::ordered_json;

// None for text that is not JSON, or is nested more than 200 deep; comments are allowed.
std::optional<Json> ParseJson(std::string_view text, std::string* error = nullptr);

}  // namespace engine
