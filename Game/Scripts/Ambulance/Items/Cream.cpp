#include "Game/Scripts/Ambulance/Items/Cream.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/PatientFace.h"
#include "audio/AudioController.h"

namespace Tavimor::Ambulance {

void Wound::Treatments() {
  if (_isCured) return;
  FadeTo(*Get<SpriteRenderer>(), 0.5f, 0.5f);
  _saver->SelectedCharacter().Get<PatientFace>()->Soothe();
}

void Hike::Tube::EnableAction(bool flag) {
  CarriedItem::EnableAction(flag);
  if (flag) _dropSlot->object().SetActive(true);
}

Routine Hike::Tube::Work() {
  co_yield MoveTo(transform(), _dropSlot->transform().position(), 1);
  if (const auto collider = Get<Collider>()) collider->SetEnabled(false);
  FadeOut(_dropSlot->object());
  _animatorTube->SetTrigger("Delivered");
  AudioController::PlaySoundWithDelay(*this, "PressOutCream", 0.2f);
  CreamApplied();
  Action();
  co_yield Seconds(_timeEventAnimation);
  _wound->Treatments();
  FadeOut(object());
  ItemEndedWork();
}

void CreamTrace::SoakIn() {
  After(RealSeconds(_delay), {this, [this] { _trace->SetActive(true); }});
  const auto soakedIn = [this] { _trace->SetActive(false); };
  for (const auto& cream : _creamVisuals) {
    TintTo(*cream, cream->tint().WithAlpha(0), 1.5f).Delay(_delay).OnDone({this, soakedIn});
  }
}

}  // namespace Tavimor::Ambulance
