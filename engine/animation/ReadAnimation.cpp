#include "engine/animation/ReadAnimation.h"

#include "engine/base/Resources.h"

namespace engine {

std::optional<Json> ReadAnimation(std::string_view path) {
  auto own = Resources::ReadJson(Join("Animations/", path));
  const Json base = own && own->is_object() ? own->value("extends", Json()) : Json();
  if (!base.is_string()) return own;
  auto whole = ReadAnimation(base.get<std::string>());
  own->erase("extends");
  if (whole) whole->merge_patch(*own);
  return whole;
}

}  // namespace engine
