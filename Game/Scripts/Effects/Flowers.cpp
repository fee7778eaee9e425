#include "Game/Scripts/Effects/Flowers.h"

#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Effects/TouchAnswers.h"

namespace Tavimor {

namespace {
constexpr float kPouring = 3;  // seconds
}

void Bottle::PourOut() {
  _animator->SetTrigger("Pour");
  After(RealSeconds(kPouring), SwitchOff(*this));
}

void Flowers::OnPointerDown(PointerEvent&) {
  if (!_isWater) Water();
  if (_bottle->object().active()) TouchAnswers::Use();  // also while they drink
}

void Flowers::Water() {
  _isWater = true;
  _bottle->object().SetActive(true);
  _bottle->PourOut();
  _animator->SetTrigger("Water");
  After(RealSeconds(kPouring), {this, [this] { _animator->SetTrigger("Grow"); }});
}

void PlantOnTheWall::OnPointerDown(PointerEvent&) {
  TouchAnswers::Use();
  Get<Animator>()->SetTrigger("Plant");
}

}  // namespace Tavimor
