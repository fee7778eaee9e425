#include "Game/Scripts/Ambulance/Items/Cooling.h"

#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/PatientFace.h"
#include "Game/Scripts/SayInstead.h"
#include "engine/physics/Physics.h"

namespace Tavimor::Ambulance {

using DragDropSystem::DragIndex;

// --- Ice ---

namespace {
constexpr float kBetweenPulses = 3;  // seconds
constexpr int kInTheBowl = 20;       // the order of what lies there, behind its front
}  // namespace

void Ice::OnEnabled() {
  _drag = Get<DragIndex>();
  _drag->SetEnabled(true);
  Hear(_drag->OnDelivered, {this, &Ice::Fall});
  _restScale = transform().localScale();
  _isActive = true;
  _beckoning = StartRoutine(Beckon(0));
}

void Ice::OnPointerUp(PointerEvent&) {
  if (!_isActive) return;
  _beckoning.Stop();
  _beckoning = StartRoutine(Beckon(kBetweenPulses));
  if (std::exchange(_hasFlown, true) || _drag->IsDelivered()) return;
  _drag->SwitcherResetPosition(false);
  _move = MoveTo(transform(), _targetPoint->position(), 1);
}

Routine Ice::Beckon(float after) {
  if (after > 0) co_yield Seconds(after);
  while (true) {
    _scaling = Pulse(transform(), Vec2(_restScale.x), 0.05f, 0.3f, 4);
    co_yield Seconds(kBetweenPulses);
  }
}

void Ice::Rest() {
  _beckoning.Stop();
  _scaling.Kill();
  transform().SetLocalScale(_restScale);
}

void Ice::Fall() {
  _isActive = false;
  _move.Kill();
  _beckoning.Stop();
  _scaling.Kill();
  Get<SpriteRenderer>()->SetOrder(kInTheBowl);
  Get<Collider>()->SetTrigger(false);
  Get<Body>()->SetKinematic(false);
}

// --- Bowl ---

void Bowl::OnEnabled() {
  Hear(_towel->OnDelivered, {this, &Bowl::TowelHasCome});
  for (const auto& slot : _dropSlotsIce) Hear(slot->ItemDelivered, {this, &Bowl::IceHasCome});
}

void Bowl::EnableAction(bool flag) {
  if (!flag) return;
  SayInstead("qm_hosp-30");
  for (const auto& ice : _ices) ice->SetEnabled(true);
  AskForNext();
}

void Bowl::AskForNext() {
  if (_currentIndex < _ices.size()) {
    _dropSlotsIce[_currentIndex]->object().SetActive(true);
    const auto lies = [](const Ref<Ice>& ice) { return !ice->Get<DragIndex>()->IsDelivered(); };
    const Ref<Ice> next = *std::ranges::find_if(_ices, lies);
    next->Get<DragIndex>()->StartPromptHelper(Get<ParametersPrompt>());
  } else {
    FadeIn(_towel->object());
    _towel->StartPromptHelper(Get<ParametersPrompt>());
    SayInstead("qm_hosp-31");
  }
}

void Bowl::IceHasCome() {
  ++_currentIndex;
  AskForNext();
}

void Bowl::TowelHasCome() {
  SetEnabled(false);
  After(Seconds(2.5f), {this, &Item::ItemEndedWork});
}

// --- Towel ---

void Towel::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (!flag) return;
  _dragIndex->SetEnabled(true);
  SayInstead("qm_hosp-32");
}

void Towel::Cool() {
  Action();
  const auto done = [this] {
    _saver->SelectedCharacter().Get<PatientFace>()->TakeHeart();
    ItemEndedWork();
    FadeOut(object());
  };
  After(Seconds(2), {this, done});
}

// --- Brow ---

Transform& Brow::Forehead() const {
  return Pose::Find(_saver->SelectedCharacter().object(), "ForeheadPoint")->transform();
}

void Brow::SetParent() {
  DropSlotIndex::SetParent();
  Transform& towel = DragIndex()->transform();
  towel.SetParent(Forehead());
  FadeImage(towel.object(), 0.2f);
  towel.Get<SpriteRenderer>()->SetPicture(Picture::Load("Ambulance/Tools/TowelOnBrow"));
  ScaleTo(towel, 1, 0.2f);
}

}  // namespace Tavimor::Ambulance
