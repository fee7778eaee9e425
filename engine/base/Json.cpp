#include "engine/base/Json.h"

#include <set>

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

// Hears of each key while a text is read.
class RepeatedKeys {
 public:
  explicit RepeatedKeys(std::vector<RepeatedKey>& found) : _found(found) {}

  void Hear(Json::parse_event_t event, const Json& value) {
    if (event == Json::parse_event_t::object_start) {
      _open.push_back({{}, "", _found.size()});
    } else if (event == Json::parse_event_t::key) {
      Open& object = _open.back();
      object.lastKey = value;
      if (!object.keys.insert(object.lastKey).second) _found.push_back({object.lastKey, ""});
    } else if (event == Json::parse_event_t::object_end) {
      const size_t first = _open.back().firstFound;
      _open.pop_back();
      for (size_t i = first; i < _found.size(); ++i) {
        std::string& path = _found[i].object;
        const std::string name = NameOf(value);
        path = name + (name.empty() || path.empty() ? "" : "/") + path;
      }
    }
  }

 private:
  struct Open {
    std::set<std::string> keys;
    std::string lastKey;
    size_t firstFound;  // in it, or in what it holds
  };

  // One without a name is called by the key that it stands under.
  std::string NameOf(const Json& object) const {
    const auto name = object.find("name");
    if (name != object.end() && name->is_string()) return *name;
    return _open.empty() ? "" : _open.back().lastKey;
  }

  std::vector<Open> _open;  // the objects that haven't ended yet, from the outermost on
  std::vector<RepeatedKey>& _found;
};

}  // namespace

std::optional<Json> ParseJson(std::string_view text, std::string* error,
                              std::vector<RepeatedKey>* repeated) {
  if (NestedTooDeeply(text)) {
    if (error) *error = "nested too deeply";
    return std::nullopt;
  }
  try {
    Json::parser_callback_t hear;
    if (repeated) {
      hear = [keys = RepeatedKeys(*repeated)](int, Json::parse_event_t event,
                                              const Json& value) mutable {
        keys.Hear(event, value);
        return true;
      };
    }
    return Json::parse(text, hear, true, /*ignore_comments=*/true);
  } catch (const std::exception& e) {
    if (error) *error = e.what();
    return std::nullopt;
  }
}

}  // namespace engine
