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

Ref<Transform> PressedTooEarly() {
  const Vec2 finger = Fingers::Position();
  auto thing = ThingToCarry(Tavimor::SeenAt(finger));
  // Where it is thin, or stands in a glass, something else is seen.
  if (!thing) thing = ThingToCarry(Fingers::ObjectAt(finger));
  return thing && !CanBeTaken(thing->object()) ? thing : nullptr;
}

}  // namespace

Ref<Transform> ThingToCarry(const Ref<SceneObject>& part) {
  const auto grip = part ? part->GetInParents<IDrag>() : nullptr;
  if (!grip) return nullptr;
  return dynamic_cast<Component&>(*grip).transform();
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
