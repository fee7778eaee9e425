#include "engine/base/Enum.h"

#include <cctype>

namespace engine {
namespace {

// The word that an entry ends with; none where that is a number.
std::string_view NameIn(std::string_view entry) {
  size_t begin = entry.size();
  while (begin > 0 &&
         (std::isalnum(static_cast<unsigned char>(entry[begin - 1])) || entry[begin - 1] == '_')) {
    --begin;
  }
  const std::string_view word = entry.substr(begin);
  return word.empty() || std::isdigit(static_cast<unsigned char>(word[0])) ? "" : word;
}

}  // namespace

EnumNames EnumNames::Parse(std::string_view function) {
  // g++:   … Values = {Game::Need::None, Game::Need::XRay, (Game::Need)2, …}
  // clang: … Values = <Game::Need::None, Game::Need::XRay, 2, …>
  // The scopes before a name may hold brackets and commas of their own.
  constexpr std::string_view kList = "Values = ", kOpening = "{<(", kClosing = "}>)";
  EnumNames all;
  const size_t list = function.rfind(kList);
  if (list == std::string_view::npos) return all;
  int depth = 1, value = 0;
  for (size_t at = list + kList.size() + 1; at < function.size() && depth > 0; ++at) {
    if (kOpening.find(function[at]) != std::string_view::npos) ++depth;
    if (kClosing.find(function[at]) != std::string_view::npos) --depth;
    if (depth == 0 || (depth == 1 && function[at] == ',')) {
      const std::string_view name = NameIn(function.substr(0, at));
      if (!name.empty()) all.names.push_back({value, std::string(name)});
      ++value;
    }
  }
  return all;
}

}  // namespace engine
