#include "Game/Scripts/Ambulance/Items/Dressings.h"

#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Ambulance {

void Bandage::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  _canClick = flag;
  if (flag) SayInstead("qm_hosp-99");
}

void Bandage::OnPointerDown(PointerEvent&) {
  if (_isEnabled && _needClick >= 0) TouchAnswers::Use();  // also between two turns
  if (!_canClick) return;
  Item::Action();
  Wrap();
}

void Bandage::Wrap() {
  _canClick = false;
  _animatorBandage->SetTrigger("Wrap");
  if (--_needClick < 0) {
    StopShowPrompt();
    return ItemEndedWork();
  }
  After(Seconds(1), {this, [this] { _canClick = true; }});
}

}  // namespace Tavimor::Ambulance

namespace Tavimor::Hike {

void Patch::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (!flag) return;
  SayInstead("qm_hosp-28");
  _dropSlot->object().SetActive(true);
  _dropSlot->ItemDelivered -= {this, &Patch::Action};
  _dropSlot->ItemDelivered += {this, &Patch::Action};
}

void Patch::Action() {
  PromptItem::Action();
  if (_particle) {
    _particle->object().SetActive(true);
    _particle->Play();
  }
  After(Seconds(1), {this, &Item::ItemEndedWork});
}

}  // namespace Tavimor::Hike
