#include "Game/Scripts/Ambulance/Items/Tea.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Effects/TouchAnswers.h"
#include "Game/Scripts/SayInstead.h"

namespace Tavimor::Ambulance::SkiResort {

// --- Tea ---

void Tea::OnStarted() {
  for (const auto& water : _water) water->SetTint(_defaultColor);
}

void Tea::AddTeaBag() {
  for (const auto& water : _water) {
    water->SetTint({1, 1, 1, 1});
    TintTo(*water, _colorWithTea, 0.5f);
  }
}

// --- CupTea ---

void CupTea::OnEnabled() {
  Hear(_kettleSlot->ItemDelivered, {this, &CupTea::AddWater});
  Hear(_teaBagSlot->ItemDelivered, {this, &CupTea::AddTeaBag});
}

// --- Kettle ---

void Kettle::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (flag) SayInstead("qm_hosp-44");
}

void Kettle::OnPointerClick(PointerEvent&) {
  if (!_isEnabled) return;
  TouchAnswers::Use();  // also while it heats
  if (_canClick) StartRoutine(Heat());
}

Routine Kettle::Heat() {
  constexpr int kTapsToBoil = 3;
  _canClick = false;
  _slider->SetHiddenBottom(_slider->hiddenBottom() - 0.2f);
  _kattleAnimator->SetTrigger("Click");
  co_yield Seconds(2);
  if (++_currentClick < kTapsToBoil) {
    _canClick = true;
    co_return;
  }
  _drag->SetEnabled(true);
  _drag->StartPromptHelper(_slot->Get<ParametersPrompt>());
  Hear(_slot->ItemDelivered, {this, &Kettle::PourOut});
  co_yield _cup->Show();
  _slot->object().SetActive(true);
}

void Kettle::PourOut() {
  Action();
  _kattleAnimator->SetTrigger("PourOut");
  const auto fade = [this] { FadeSprites(GetAllInChildren<SpriteRenderer>(), 0, 0.3f); };
  After(RealSeconds(2.2f), {this, fade});
  After(RealSeconds(2.5f), SwitchOff(*this));
  After(RealSeconds(3), {this, &Item::ItemEndedWork});
}

// --- TeaBag ---

void TeaBag::EnableAction(bool flag) {
  CarriedItem::EnableAction(flag);
  if (!flag) return;
  _showSlot = After(RealSeconds(1.3f), {this, [this] { _slot->object().SetActive(true); }});
}

Routine TeaBag::Work() {
  Action();
  co_yield MoveTo(transform(), _slot->transform().position(), 1);
  _showSlot.Cancel();
  FadeOut(_slot->object());
  if (!_slot->DragIndex()) _slot->ItemDelivered();  // it has come by itself, and makes tea too
  _bag->SetKinematic(false);
  _label->SetKinematic(false);
  co_yield RealSeconds(4);
  ItemEndedWork();
}

}  // namespace Tavimor::Ambulance::SkiResort
