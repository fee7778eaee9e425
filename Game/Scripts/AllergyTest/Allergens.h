#pragma once

#include "engine/Engine.h"

namespace Tavimor::AlergyTest {

enum class AllergyType { Orange, Tomato, Fish, Mushroom, Milk, Nuts };

// Under this key the scene buffer holds the patient's four allergens, in the order drawn.
constexpr const char* kAllergyTypes = "AllergyTypes";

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
