#include "Game/Scripts/HospitalHall/Interaction/InteractiveObject.h"

#include "Game/Scripts/DraggDropSystem/WithinReach.h"

namespace Tavimor::HospitalHall {

using Lock = GlobalSceneInteractionController;

void InteractiveObject::SetInteractive(bool flag) {
  if (!Lock::isGlobalLockInteractive()) isInteractive = flag;
}

void InteractiveObject::OnEnabled() {
  Hear(Lock::OnEnableSceneInteraction, {this, &InteractiveObject::SetInteractiveTruePrivate});
  Hear(Lock::OnDisableSceneInteraction, {this, &InteractiveObject::SetInteractiveFalsePrivate});
}

void DragingObject::MoveToFloor(float y, Action<> onStartMove, Action<> onEndMove) {
  Fall(&MoveYTo, y, onStartMove, onEndMove);
}

void DragingObject::LocalMoveToFloor(float y, Action<> onStartMove, Action<> onEndMove) {
  Fall(&LocalMoveYTo, y, onStartMove, onEndMove);
}

void DragingObject::StayWithinReach() {
  _keeping.Stop();
  if (object().activeInScene()) _keeping = StartRoutine(KeepUntilScrolled());
}

Routine DragingObject::KeepUntilScrolled() {
  using DragDropSystem::WithinReach;
  const auto viewX = [] { return Camera::Main()->transform().position().x; };
  WithinReach::Keep(transform(), WithinReach::Slides::Sideways);
  const float x = viewX();
  co_yield Until([&] { return viewX() != x; });
  Get<WithinReach>()->SetEnabled(false);
}

void DragingObject::Fall(Tween (*move)(Transform&, float, float), float y, Action<> onStartMove,
                         Action<> onEndMove) {
  SetInteractive(false);
  onStartMove();
  _moveTween.Kill();
  _moveTween = move(transform(), y, 0.5f).Eased(Ease::OutBounce).OnDone({this, [this, onEndMove] {
                                                                           SetInteractive(true);
                                                                           onEndMove();
                                                                           OnTheFloor();
                                                                         }});
}

}  // namespace Tavimor::HospitalHall
