#pragma once

#include "engine/base/Json.h"

namespace engine {

// A file of Resources/Animations. One that "extends" another says only what differs from it.
std::optional<Json> ReadAnimation(std::string_view path);

}  // namespace engine
