#include "Game/Scripts/Masseur/MasseurCats.h"

#include "Game/Scripts/Masseur/AromaOil.h"
#include "services/AdsManager.h"

namespace Tavimor::Masseur {

namespace {

void WalkIn(PimsyGiver& cat, bool carrying) {
  cat.TakeSmth(carrying);
  cat.Enter();
}

void WalkOut(PimsyGiver& cat, bool carrying) {
  cat.TakeSmth(carrying);
  cat.Exit();
}

}  // namespace

void PimsyShakinIngridients::OnEnabled() {
  Hear(_pimsyGiver->OnPimsyEndMoving, {this, &PimsyShakinIngridients::PlaceBath});
  Hear(AromaOil::OnAddAromaOil, {this, &PimsyShakinIngridients::TakeBath});
}

void PimsyShakinIngridients::OnStarted() {
  _bathLocalPosition = _bath->localPosition();
  WalkIn(*_pimsyGiver, true);
}

void PimsyShakinIngridients::PlaceBath() {
  StartRoutine(std::exchange(_isPlaceBath, true) ? TakeBathAsync() : PlaceBathAsync());
}

Routine PimsyShakinIngridients::PlaceBathAsync() {
  HopTo(*_bath, _bathTarget->position(), 3).OnDone({this, &PimsyShakinIngridients::OnTubLanded});
  co_yield Seconds(1);
  WalkOut(*_pimsyGiver, false);
}

void PimsyShakinIngridients::OnTubLanded() {
  _bath->SetParent(*_bathTarget);
  _bath->SetLocalPosition(Vec3(0));
  _bath->Get<SortingGroup>()->SetEnabled(false);
  OnPlaceBath();
}

void PimsyShakinIngridients::TakeBath() { WalkIn(*_pimsyGiver, false); }

Routine PimsyShakinIngridients::TakeBathAsync() {
  constexpr float kTiltInHand = -28.29f;
  _bath->SetParent(*_pimsyHand);
  _bath->SetLocalPosition(_tableBathPos);
  _bath->SetLocalAngles(Vec3(0, 0, kTiltInHand));
  _bath->Get<SortingGroup>()->SetEnabled(true);
  LocalMoveTo(*_bath, _bathLocalPosition, 1);
  co_yield Seconds(1);
  WalkOut(*_pimsyGiver, true);
  co_yield Seconds(1);
  _pimsyGiver->object().SetActive(false);
  OnTakeBath();
}

void PimsyGIverMasseur::OnEnabled() {
  Hear(_pimsyGiver->OnPimsyEndMoving, {this, &PimsyGIverMasseur::PlaceBath});
  Hear(_pimsyShakinIngridients->OnTakeBath, {this, &PimsyGIverMasseur::EnterScene});
}

void PimsyGIverMasseur::EnterScene() {
  JXT::AdsManager::ShowSmallBanner(BannerPosition::BottomCenter);
  WalkIn(*_pimsyGiver, true);
}

Routine PimsyGIverMasseur::PlaceBathAsync() {
  _bath->PlaceBath();
  co_yield Seconds(1);
  WalkOut(*_pimsyGiver, false);
  OnPlaceBath();
}

}  // namespace Tavimor::Masseur
