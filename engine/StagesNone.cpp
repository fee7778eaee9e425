#include "engine/Stages.h"

// Stands in until each subject has its own.
namespace engine::stages {
__attribute__((weak)) void PointerEvents() {}
__attribute__((weak)) void MoveBodies() {}
}  // namespace engine::stages
