#include "engine/Stages.h"

// Stands in until each subject has its own.
namespace engine::stages {
__attribute__((weak)) void PointerEvents() {}
__attribute__((weak)) void MoveBodies() {}
__attribute__((weak)) void Tweens() {}
__attribute__((weak)) void LateTweens() {}
__attribute__((weak)) void Sounds() {}
__attribute__((weak)) void Draw() {}
}  // namespace engine::stages
