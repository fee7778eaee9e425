#include "Game/Scripts/PharmacyOintment/OintmentJar.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Items/ItemController.h"
#include "Game/Scripts/Items/Offer.h"
#include "Game/Scripts/PharmacyOintment/Stupa.h"
#include "Game/Scripts/Routing.h"
#include "Game/Scripts/SayInstead.h"
#include "Game/Scripts/ShowJoy.h"
#include "audio/AudioController.h"

namespace Tavimor::PharmacyOintment {

// --- DropSlotStupa ---

void DropSlotStupa::OnTouching(Collider& other) {
  const auto item = other.Get<DragDropSystem::DragIndex>();
  if (!item || other.object().layer() == Layers::kUntouchable || item->Index() != _index ||
      !item->enabled())
    return;
  if (const auto stupa = other.Get<Stupa>()) {
    stupa->PourOut();
    stupa->AnimationFinish += {this, &DropSlotStupa::AnimationFinished};
  }
  if (_deactivate) MakeInVisible();
  Take(*item);
}

void DropSlotStupa::SetParent() {
  DragIndex()->transform().SetParent(transform());
  After(RealSeconds(1), {this, [] { AudioController::PlaySound("AddAromaIntoWater"); }});
}

void DropSlotStupa::AnimationFinished() {
  ItemDelivered();
  SetEnabled(false);
}

// --- JarComponent ---

void JarComponent::OnStarted() {
  _dragIndex = Get<DragDropSystem::DragIndex>();
  Hear(_dragIndex->OnDelivered, {this, &JarComponent::Delivered});
  _startScale = transform().localScale();
}

void JarComponent::Activate() {
  _scalingTween = Pulse(transform(), _startScale, 0.2f, 0.5f);
  Offer(MoveTo(transform(), _pointStart->position(), 1).Eased(Ease::OutBack), *_dragIndex,
        {this, &JarComponent::Arrived});
}

void JarComponent::Arrived() {
  SayInstead(_audioClipOnEnable);
  _dropSlot->object().SetActive(true);
}

void JarComponent::Delivered() {
  particle->Play();
  AudioController::StopSound(_audioClipOnEnable, 0.1f);
  OnDelivered();
}

// --- OintmentJar ---

void OintmentJar::OnStarted() {
  PromptItem::OnStarted();
  for (const auto& part : _jarComponents)
    part->OnDelivered += {this, &OintmentJar::ActivateNextComponent};
  _dropSlotStupa->ItemDelivered += {this, &OintmentJar::ActivateNextComponent};
}

void OintmentJar::EnableAction(bool flag) {
  PromptItem::EnableAction(flag);
  if (!flag) return;
  _dropSlotStupa->object().SetActive(true);
  SayInstead("qm_hosp-66");
}

void OintmentJar::ActivateNextComponent() {
  StopShowPrompt();
  if (_componentsIndex >= _jarComponents.size()) return ItemEndedWork();
  JarComponent& part = *_jarComponents[_componentsIndex++];
  part.object().SetActive(true);
  part.Activate();
}

// --- InvokePharmacySwitchAfterItemController ---

void InvokePharmacySwitchAfterItemController::OnEnabled() {
  Hear(ItemController::AllItemEndedWork,
       {this, &InvokePharmacySwitchAfterItemController::InvokePharmacySwitch});
}

void InvokePharmacySwitchAfterItemController::InvokePharmacySwitch() {
  SetEnabled(false);
  PharmacySceneSwither::PharmacySceneEnded();
  // Beside the star, whose jingle is enough.
  ShowSilentJoy(*CharacterSelector::s_instance->characterAnimatorController(),
                AnimatorParameters::Joi);
}

}  // namespace Tavimor::PharmacyOintment
