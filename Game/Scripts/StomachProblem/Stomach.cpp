#include "Game/Scripts/StomachProblem/Stomach.h"

#include "Game/Scripts/DraggDropSystem/BaseDraggable.h"
#include "Game/Scripts/Effects/Fade.h"
#include "Game/Scripts/Effects/Pulse.h"
#include "Game/Scripts/Effects/SwitchOff.h"
#include "Game/Scripts/Extensions/Extensions.h"
#include "audio/AudioController.h"

namespace Tavimor::StomachProblem {

// --- InedibleItem ---

Ref<engine::SpriteRenderer> InedibleItem::SpriteRenderer() const {
  return GetInChildren<engine::SpriteRenderer>(Inactive::Include);
}

void InedibleItem::OnEnabled() {
  _startScale = transform().localScale();
  _scaling = Pulse(transform(), _startScale, 0.05f, 0.4f);
}

void InedibleItem::OnPointerDown(PointerEvent&) {
  _scaling.Kill();
  transform().SetLocalScale(WithZ(_startScale));
}

void InedibleItem::Reveal() {
  engine::SpriteRenderer& picture = *SpriteRenderer();
  picture.SetEnabled(true);
  picture.SetColour(picture.colour().WithAlpha(0));
  FadeTo(picture, 1, 0.2f);
  Get<Collider>()->SetEnabled(true);
}

void InedibleItem::Lock() {
  _isLocked = true;
  Get<DragDropSystem::SimpleDrag>()->SetEnabled(false);
  Get<Collider>()->SetEnabled(false);
}

Tween InedibleItem::MoveToUrn(std::vector<Vec3> path) {
  Lock();
  return FollowPath(transform(), std::move(path), 2, false);
}

// --- SpawnItemInStomach ---

void SpawnItemInStomach::Spawn() {
  for (const auto& point : _pointsToSpawn) {
    if (_sprites.empty()) return LogError(Describe(), ": fewer pictures than points");
    const auto sprite = Extensions::TakeRandom(_sprites);
    InedibleItem& item = Copy(*_itemPrefab, _parentSpawn.get());
    item.transform().SetPosition(point->position());
    item.SpriteRenderer()->SetPicture(sprite);
    _inedibleItems.push_back(item);
  }
}

// --- ScanLine ---

Tween ScanLine::Scanning() {
  return Sequence(this)
      .Then(MoveXTo(transform(), _rightPoint->position().x, 1.5f))
      .Call({this, [this] { transform().Turn(180); }})
      .Then(MoveXTo(transform(), _leftPoint->position().x, 1.5f))
      .Call({this, [this] { transform().SetAngles(Vec3(0)); }});
}

// --- Stomach ---

Tween Stomach::MoveOnScreen() {
  _scanLine->Scanning();
  _stomachSVG->DoColor(Colour{}, 3).OnDone({this, &Stomach::EndScan});
  return MoveYTo(transform(), -3, 1).Eased(Ease::OutBack, 1);
}

void Stomach::EndScan() {
  OnScanningEnd();
  StartRoutine(ShowStomatch());
}

Routine Stomach::ShowStomatch() {
  FadeOut(_scanLine->object(), 0.2f);
  for (const auto& item : _spawnerItemInStomach->InedibleItems()) {
    co_yield Seconds(0.55f);
    item->Reveal();
  }
  AudioController::PlayVoice("qm_hosp-67");
}

void Stomach::OnTouchEnded(Collider& other) {
  if (const auto item = other.Get<InedibleItem>()) ItemOutFromStomach(*item);
}

void Stomach::MoveOutScreen() {
  MoveYTo(transform(), _startPosition.y, 1).Eased(Ease::InBack, 1).OnDone(SwitchOff(*this));
}

// --- TrashUrn ---

void TrashUrn::MoveOnScreen() {
  const auto arrived = [this] { UrnOnPosition(); };
  MoveTo(transform(), _pointOnScreen->position(), _duration).OnDone({this, arrived});
}

void TrashUrn::MoveOutScreen() {
  MoveTo(transform(), _pointOutScreen->position(), _duration).OnDone(SwitchOff(*this));
}

void TrashUrn::ReactionOnTrash() {
  AudioController::PlaySound("PutToTrash");
  _animator->SetTrigger("Scale");
  _particle->Play();
}

}  // namespace Tavimor::StomachProblem
