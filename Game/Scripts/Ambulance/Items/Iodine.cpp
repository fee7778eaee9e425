#include "Game/Scripts/Ambulance/Items/Iodine.h"

#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

Routine Iodine::Work() {
  AudioController::PlaySound("Click");
  co_yield MoveTo(transform(), _tartgetPoint->position(), 1);
  Action();
  _animator->SetEnabled(true);
  _particle->Play();
  co_yield Seconds(1);
  AudioController::PlaySound("AddOintment");
  co_yield Seconds(3);
  ItemEndedWork();
}

void TraceIodine::EnableAction(bool flag) {
  Item::EnableAction(flag);
  if (flag) Action();
}

void TraceIodine::Action() {
  Item::Action();
  for (const auto& mark : _traceIodine) FadeTo(*mark, 0.6f, 0.5f);
  After(Seconds(1), {this, &Item::ItemEndedWork});
}

Routine CottonWoolIodine::Work() {
  Action();
  AudioController::PlaySound("Click");
  co_yield MoveTo(transform(), _targetPoint->position(), 0.5f);
  AudioController::PlaySound("WipePawCotton");
  IodineDelivered();
  co_yield ShakePosition(transform(), 2, Vec2(0.5f, 0), 2, true, 0);
  ActivateNextItem();
}

void CottonWoolIodine::ActivateNextItem() { After(Seconds(1), {this, &Item::ItemEndedWork}); }

void IodineTrace::ShowForAWhile() {
  FadeTo(*_spriteRenderer, 1, 1.5f).OnDone({this, [this] { FadeTo(*_spriteRenderer, 0, 3); }});
}

}  // namespace Tavimor::Ambulance
