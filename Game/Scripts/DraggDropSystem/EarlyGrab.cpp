#include "Game/Scripts/DraggDropSystem/EarlyGrab.h"

#include "Game/Scripts/Effects/SeenAt.h"
#include "engine/physics/Physics.h"

namespace DragDropSystem {

namespace {

bool CanBeTaken(const SceneObject& thing) {
  const auto atTimes = thing.Get<ITouchableAtTimes>();
  return thing.HasLive<Collider>() && thing.layer() != Layers::kUntouchable &&
         thing.HasLive<IDrag>() && (!atTimes || atTimes->isItsTurn());
}

Ref<Transform> CarriedBy(const Ref<SceneObject>& part) {
  const auto grip = part ? part->GetInParents<IDrag>() : nullptr;
  if (!grip) return nullptr;
  return dynamic_cast<Component&>(*grip).transform();
}

Ref<Transform> PressedTooEarly() {
  const auto thing = ThingToCarryFrom(Fingers::Position());
  return thing && !CanBeTaken(thing->object()) ? thing : nullptr;
}

}  // namespace

Ref<Transform> ThingToCarryFrom(Vec2 screen) {
  if (const auto thing = CarriedBy(Tavimor::SeenAt(screen))) return thing;
  // Beside it, where it is thin, or where it stands in a glass, something else is seen.
  return CarriedBy(Fingers::ObjectAt(screen));
}

void EarlyGrab::OnFrame() {
  if (Fingers::Phase() == FingerPhase::Began) _thing = PressedTooEarly();
  if (Fingers::Phase() == FingerPhase::Ended) _thing = nullptr;
  if (_thing && _thing->localScale() == Vec3(0)) _thing = nullptr;  // used up
  // A thumb that merely rests there takes nothing.
  if (!_thing || !CanBeTaken(_thing->object()) || !Fingers::AtPlay()) return;
  Fingers::Take(std::exchange(_thing, nullptr)->object());
}

}  // namespace DragDropSystem
