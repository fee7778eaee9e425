#pragma once

#include <nlohmann/json.hpp>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace engine {

// Fields keep their order.
using Json = nlohmann::ordered_json;

// What an object has twice. Only the last one counts.
struct RepeatedKey {
  std::string key;
  std::string object;  // its path, of names and, where there is none, of keys
};

// None for text that is not JSON, or is nested more than 200 deep; comments are allowed.
std::optional<Json> ParseJson(std::string_view text, std::string* error = nullptr,
                              std::vector<RepeatedKey>* repeated = nullptr);

}  // namespace engine
