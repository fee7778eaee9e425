#include "engine/base/Enum.h"

namespace engine {

EnumNames EnumNames::Parse(std::string_view function) {
  // … E ...Values = {Game::Need::None, Game::Need::XRay, (Game::Need)2, …}
  EnumNames all;
  const size_t open = function.rfind('{');
  if (open == std::string_view::npos) return all;
  std::string_view list = function.substr(open + 1, function.find('}', open) - open - 1);
  for (int value = 0; !list.empty(); ++value) {
    const size_t comma = list.find(", ");
    const std::string_view entry = list.substr(0, comma);
    if (entry.find('(') == std::string_view::npos) {
      const size_t scope = entry.rfind("::");
      all.names.push_back(
          {value, std::string(scope == std::string_view::npos ? entry : entry.substr(scope + 2))});
    }
    list = comma == std::string_view::npos ? "" : list.substr(comma + 2);
  }
  return all;
}

}  // namespace engine
