#include "engine/scene/Layers.h"

#include "engine/base/Resources.h"
#include "engine/scene/SceneData.h"

namespace engine {
namespace {

struct NamedLayer {
  RECORD(NamedLayer, number, meets)

  int number = 0;
  std::optional<std::vector<std::string>> meets;
};

const std::map<std::string, NamedLayer>& LayerTable() {
  static const auto table = [] {
    std::map<std::string, NamedLayer> read;
    if (const auto file = Resources::ReadJson("Layers")) {
      ReadValue(SceneValue(*file, nullptr, "", "Layers"), read);
    }
    return read;
  }();
  return table;
}

std::optional<int> FindLayer(const Json& nameOrNumber) {
  int number = nameOrNumber.is_number_integer() ? nameOrNumber.get<int>() : -1;
  if (nameOrNumber.is_string()) {
    const auto named = LayerTable().find(nameOrNumber.get<std::string>());
    if (named != LayerTable().end()) number = named->second.number;
  }
  return number >= 0 && number < Layers::kCount ? std::optional(number) : std::nullopt;
}

}  // namespace

int Layers::Number(std::string_view name) {
  const auto number = FindLayer(std::string(name));
  if (!number) LogError("There is no layer ", name);
  return number.value_or(0);
}

int Layers::Read(const SceneValue& from) {
  const auto number = FindLayer(from.json());
  if (!number) from.Report("no such layer");
  return number.value_or(0);
}

uint32_t Layers::MetBy(int layer) {
  for (const auto& [name, each] : LayerTable()) {
    if (each.number != layer || !each.meets) continue;
    uint32_t met = 0;
    for (const std::string& other : *each.meets) met |= LayerMask::Of(other);
    return met;
  }
  return ~0u;
}

void ReadValue(const SceneValue& from, LayerMask& into) {
  if (!from.json().is_array()) return from.Report("not a list of layers");
  into = {};
  for (size_t i = 0; i < from.size(); ++i) into.bits |= 1u << Layers::Read(from.At(i));
}

}  // namespace engine
