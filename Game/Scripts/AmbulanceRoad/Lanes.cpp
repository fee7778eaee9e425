#include "Game/Scripts/AmbulanceRoad/Lanes.h"

#include "Game/Scripts/AmbulanceRoad/Car.h"

namespace Game::AmbulanceRoad {

// --- TouchController ---

void TouchController::OnEnabled() {
  Hear(Fingers::Tapped(), {this, &TouchController::Tap});
  Hear(Fingers::Swiped(), {this, &TouchController::Swipe});
}

void TouchController::Tap(const PointerEvent& finger) {
  const auto hits = Physics::At(finger.world(), _layerMask);
  if (hits.empty()) return;
  Ref<SceneObject> chosen;
  for (const auto& hit : hits) {
    const auto touchable = hit->Get<ITouchable>();
    if (touchable &&
        (!chosen || touchable->TouchIndex() >= chosen->Get<ITouchable>()->TouchIndex())) {
      chosen = hit->object();
    }
  }
  OnTouchStart(chosen);
}

void TouchController::Swipe(SwipeDirection direction) {
  using enum SwipeDirection;
  Log("Swipe in  ", EnumName(direction));
  if (direction == Up || direction == UpLeft || direction == UpRight) swipped_up();
  if (direction == Down || direction == DownLeft || direction == DownRight) swipped_down();
}

// --- Lanes ---

void LineController::EnableCollider(bool enable) {
  for (const auto& collider : object().GetAll<Collider>()) collider->SetEnabled(enable);
}

void LineController::Touched(Ref<SceneObject> what) {
  if (what.get() == &object()) TapOn();
}

void AllLinesController::OnEnabled() {
  Hear(CarControl::CarMovementController::lineChangeStarted, {this, &AllLinesController::Lock});
  Hear(CarControl::CarMovementController::lineChangeFinished, {this, &AllLinesController::Unlock});
}

void AllLinesController::EnableLines(bool enable) {
  for (const auto& line : GetAllInChildren<LineController>()) line->EnableCollider(enable);
}

}  // namespace Game::AmbulanceRoad
