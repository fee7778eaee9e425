#include "engine/animation/ReadAnimation.h"

#include "engine/base/Log.h"
#include "engine/base/Resources.h"

namespace engine {
namespace {

// `extending`: for which files it is read. One of these would go on in a circle.
std::optional<Json> Read(const std::string& path, std::vector<std::string> extending) {
  if (std::ranges::count(extending, path) > 0) return std::nullopt;
  auto own = Resources::ReadJson("Animations/" + path);
  const Json base = own && own->is_object() ? own->value("extends", Json()) : Json();
  if (!base.is_string()) return own;
  extending.push_back(path);
  auto whole = Read(base.get<std::string>(), std::move(extending));
  if (!whole) {
    LogError("Animations/", path, " can't extend ", base.get<std::string>());
    return std::nullopt;
  }
  own->erase("extends");
  whole->merge_patch(*own);
  return whole;
}

}  // namespace

std::optional<Json> ReadAnimation(std::string_view path) { return Read(std::string(path), {}); }

}  // namespace engine
