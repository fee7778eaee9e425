#pragma once

#include "Game/Scripts/Extensions/Constants.h"

namespace Tavimor::AlergyTest {

enum class AllergyType { Orange, Tomato, Fish, Mushroom, Milk, Nuts };

// The colour of an allergen's liquid.
struct AllergyTypeColor {
  RECORD(AllergyTypeColor, type, color)
  AllergyType type = AllergyType::Orange;
  Colour color;
};

// The picture of an allergen.
struct AllergyIcon {
  RECORD(AllergyIcon, type, image)
  AllergyType type = AllergyType::Orange;
  std::shared_ptr<Picture> image;
};

// Transparent if the list has none.
inline Colour ColourOf(const std::vector<AllergyTypeColor>& colours, AllergyType type) {
  const auto found = std::ranges::find(colours, type, &AllergyTypeColor::type);
  return found == colours.end() ? Colour{0, 0, 0, 0} : found->color;
}

}  // namespace Tavimor::AlergyTest
