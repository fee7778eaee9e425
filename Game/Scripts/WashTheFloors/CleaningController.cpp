#include "Game/Scripts/WashTheFloors/CleaningController.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayBoth.h"
#include "Game/Scripts/SayInstead.h"
#include "core/Runtime/Utils/Utils.h"

namespace Tavimor::WashTheFloors {

// --- Cleaner ---

void Cleaner::OnEnabled() {
  for (const auto& piece : _clean) {
    Hear(piece->Get<IWachRoomItem>()->Cleaned, {this, &Cleaner::CountCleaned});
  }
}

void Cleaner::Show() {
  Activated();
  MoveTo(transform(), _startPoint->position(), 1).OnDone({this, &Cleaner::Arrive});
}

void Cleaner::Arrive() {
  if (!enabled()) return;
  if (_drag) _drag->SetEnabled(true);
  GoOn();
}

void Cleaner::CountCleaned(Ref<SceneObject> piece) {
  std::erase(_clean, piece);
  GoOn();
}

void Cleaner::GoOn() {
  _hint.Stop();
  if (!_clean.empty()) {
    _hint = StartRoutine(Hint());
    return;
  }
  if (_drag) _drag->SetEnabled(false);
  AllClean();
  SetEnabled(false);
}

Routine Cleaner::Hint() {
  while (true) {
    co_yield Seconds(5);
    Transform& piece = JXT::Utils::GetRandomElement(_clean)->transform();
    Pulse(piece, piece.localScale(), 0.1f, 0.2f, 4);
    co_yield Seconds(1);
  }
}

// --- CleaningController ---

namespace {
Wait CleanWith(Cleaner& cleaner) {
  cleaner.Show();
  return Until([&cleaner] { return !cleaner.enabled(); });
}
}  // namespace

Routine CleaningController::CleanTheRoom() {
  SayBoth(*this, "qm_hosp-17", "qm_hosp-18");
  co_yield CleanWith(*_trashUrn);
  SayInstead("qm_hosp-19");
  co_yield CleanWith(*_sponge);
  SayInstead("qm_hosp-20");
  co_yield CleanWith(*_mop);

  SwitchSceneAfterGift::Earned();
  AudioController::PlaySound("WellDone panel");
  _finalParticle->ShowParticle();
  co_yield Seconds(2);
  SwitchSceneAfterGift::SwitchSceneWithGift();
}

}  // namespace Tavimor::WashTheFloors
