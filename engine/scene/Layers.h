#pragma once

#include <cstdint>
#include <string_view>

namespace engine {

class SceneValue;

// The layers of objects. Resources/Layers.json names them and says who meets whom.
namespace Layers {
constexpr int kCount = 32;
constexpr int kUntouchable = 2;     // never under a finger
int Number(std::string_view name);  // an unknown name is logged, and is layer 0
int Read(const SceneValue& from);   // a name or a number
uint32_t MetBy(int layer);          // a mask of those that its line of the table lets it meet
}  // namespace Layers

// Some layers; in scene data a list of their names.
struct LayerMask {
  static LayerMask Of(std::string_view name) { return {1u << Layers::Number(name)}; }
  bool Has(int layer) const { return bits >> (layer & 31) & 1; }
  operator uint32_t() const { return bits; }

  uint32_t bits = 0;  // 1 << layer
};
void ReadValue(const SceneValue& from, LayerMask& into);

}  // namespace engine
