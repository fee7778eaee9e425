#include "Game/Scripts/PlayroomAssembleSkeletonModel/Skeleton.h"

#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Gifts.h"
#include "Game/Scripts/SayBoth.h"
#include "core/Runtime/Utils/Utils.h"

namespace PlayroomAssembleSkeletonModel {

// --- BoneDropSlot ---

bool BoneDropSlot::WaitsFor(const DragDropSystem::DragIndex& item) const {
  const auto type = item.Get<TypeBones>();
  return live() && _isEmpty && type && type->bones() == _typeBone;
}

void BoneDropSlot::OnTouching(Collider& other) {
  const auto bone = other.Get<DragDropSystem::DragIndex>();
  if (!bone || !bone->CanDrag()) return;
  if (bone->Place() != &transform()) return;  // it is another one's, or nearer to the other leg's
  _isEmpty = false;
  Take(*bone);
}

void BoneDropSlot::SetParent() {
  DropSlotIndex::SetParent();
  Log("Delivered Slot");
  BoneDelivered();
}

// --- The room ---

void InitController::OnStarted() {
  const Skeleton& skeleton =
      Copy(*JXT::Utils::GetRandomElement(_silhouettes), _pointSpawnSilhouette.get());
  _headOnMonitor->SetPicture(skeleton.HeadSprite());
  _tailOnMonitor->SetPicture(skeleton.TailSprite());
  _headBonesOnTray->SetPicture(skeleton.HeadSprite());
  if (skeleton.TailSprite()) {
    _taiBonesOnTray->SetPicture(skeleton.TailSprite());
    _taiBonesOnTray->object().SetActive(true);
  }
  DropSlotInited(skeleton.ParentDropSlots());
  Tavimor::SayBoth(*this, "qm_hosp-60", "qm_hosp-61");
}

void SuppliedItemsController::OnCreated() {
  InitController::DropSlotInited += {this, &SuppliedItemsController::CollectSlots};
}

void SuppliedItemsController::CollectSlots(Ref<Transform> parent) {
  InitController::DropSlotInited -= {this, &SuppliedItemsController::CollectSlots};
  for (const auto& slot : parent->GetAllInChildren<BoneDropSlot>()) {
    ++_amountDropSlots;
    slot->BoneDelivered += {this, &SuppliedItemsController::CheckNumberSlots};
  }
}

void SuppliedItemsController::CheckNumberSlots() {
  if (--_amountDropSlots == 0) Tavimor::SwitchSceneAfterGift::SwitchSceneWithGift();
}

// --- ScalingIfIdle ---

void ScalingIfIdle::OnStarted() {
  for (const auto& bone : _items) {
    const auto input = bone->Get<DragDropSystem::InputInformation>();
    if (input) Hear(input->OnTouched, {this, &ScalingIfIdle::RestartTimer});
  }
  RestartTimer();
}

void ScalingIfIdle::RestartTimer() {
  _wait.Stop();
  _scaling.Complete();  // its last leg ends at rest
  _wait = StartRoutine(Hint());
}

Routine ScalingIfIdle::Hint() {
  while (true) {
    co_yield Seconds(_duration);
    const auto next = std::ranges::find_if(_items, [](const auto& bone) { return bone->live(); });
    if (next == _items.end()) co_return;
    Transform& bone = (*next)->transform();
    _scaling = Tavimor::Pulse(bone, bone.localScale(), _strangeSceling, 0.3f, 4);
    co_yield _scaling;
  }
}

}  // namespace PlayroomAssembleSkeletonModel
