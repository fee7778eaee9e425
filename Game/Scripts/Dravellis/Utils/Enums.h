#pragma once

namespace Dravellis {

enum class UpdateType { Normal, Late, Fixed };  // in each frame, late in it, in each physics step
enum class Axis : uint8_t { X = 1, Y = 2, Z = 4 };
enum class MultipleAxis : uint8_t { None, X, Y, XY, Z, XZ, YZ, XYZ = 255 };
enum class ToggleState : uint8_t { Hidden, Showing, Hiding, Shown };

}  // namespace Dravellis

template <>
inline constexpr int engine::kLargestEnumValue<Dravellis::MultipleAxis> = 255;

namespace Dravellis::SEnumExtensions {

// Throws for a number that has no name.
template <class E>
std::string ToString(E e) {
  std::string name = EnumName(e);
  if (name.empty()) throw std::out_of_range(Join("e: ", static_cast<int>(e)));
  return name;
}

}  // namespace Dravellis::SEnumExtensions
